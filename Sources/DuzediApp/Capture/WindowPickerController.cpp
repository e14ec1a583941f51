#include "Capture/WindowPickerController.h"

#include "Capture/WindowPickerView.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QCloseEvent>
#include <QDialog>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr QSize windowSize(520, 420);

/// A dialog for its default button. Its owner hides it; who closes it cancels.
class PickerWindow : public QDialog {
public:
    explicit PickerWindow(std::function<void()> onCancel)
        : QDialog(nullptr, Qt::Window | Qt::WindowTitleHint | Qt::WindowCloseButtonHint | Qt::WindowStaysOnTopHint)
        , m_onCancel(std::move(onCancel))
    {
    }
    void reject() override { m_onCancel(); }

protected:
    void closeEvent(QCloseEvent *event) override
    {
        event->accept();
        m_onCancel();
    }

private:
    std::function<void()> m_onCancel;
};

}

WindowPickerController::WindowPickerController(const std::vector<CapturedWindowInfo> &windows,
                                               std::function<void(const CapturedWindowInfo &)> onSelect,
                                               std::function<void()> onCancel)
    : m_window(std::make_unique<PickerWindow>(onCancel))
{
    auto *column = new QVBoxLayout(m_window.get());
    column->setContentsMargins(0, 0, 0, 0);
    auto *view = new WindowPickerView(windows, std::move(onSelect), std::move(onCancel));
    column->addWidget(view);
    view->setFocus();
    m_window->setFixedSize(windowSize);

    followLanguage(m_window.get(),
                   [window = m_window.get()] { window->setWindowTitle(text(L10nKey::windowPickerTitle)); });
}

WindowPickerController::~WindowPickerController()
{
    // The owner may let go of it in one of its own callbacks.
    m_window->hide();
    m_window.release()->deleteLater();
}

void WindowPickerController::showWindow()
{
    m_window->show();
    m_window->raise();
    m_window->activateWindow();
}

}
