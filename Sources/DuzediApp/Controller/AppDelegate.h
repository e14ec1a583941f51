#pragma once

#include <QObject>

#include <memory>

namespace duzedi {

class AppController;
class DebugAutomation;

/// Carries the program from its start to its end: one instance, one controller, one way out.
class AppDelegate : public QObject {
    Q_OBJECT

public:
    /// After an update: the program is to start again.
    static constexpr int restartStatus = 75;

    AppDelegate();
    ~AppDelegate() override;

    /// Runs until somebody ends the program; at once when it runs already. Answers its exit status.
    int run();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void applicationDidFinishLaunching();
    void startDebugAutomation();
    void applicationWillTerminate();

    std::unique_ptr<AppController> m_controller;
    std::unique_ptr<DebugAutomation> m_debugAutomation;
};

}
