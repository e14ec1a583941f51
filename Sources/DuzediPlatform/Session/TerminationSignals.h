#pragma once

#include <QObject>

namespace duzedi {

/// Tells of SIGTERM, SIGINT and SIGHUP inside the event loop, so that the program ends in its usual way.
/// One that the program was started to ignore stays ignored.
/// One instance a process.
class TerminationSignals : public QObject {
    Q_OBJECT

public:
    explicit TerminationSignals(QObject *parent = nullptr);
    ~TerminationSignals() override;

Q_SIGNALS:
    void received(int signal);
};

}
