#include "Controller/Recordings/RecordingWindows.h"

#include "Clipboard/Clipboard.h"
#include "Controller/FlowHost.h"
#include "Preferences/AppPreferences.h"
#include "Recording/PostProcessingWindow.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Jobs.h"

#include <QCoreApplication>
#include <QPointer>

#include <algorithm>

namespace duzedi {

RecordingWindows::RecordingWindows(FlowHost &host, ExportResults &results, Clipboard &clipboard)
    : m_host(host)
    , m_results(results)
    , m_clipboard(clipboard)
{
}

RecordingWindows::~RecordingWindows() = default;

void RecordingWindows::open(const FinishedRecording &recording)
{
    const auto open = std::make_shared<const FinishedRecording>(recording);
    m_open.push_back(open);
    PostProcessingWindow *window = open->window.get();
    const std::weak_ptr<const FinishedRecording> weak = open;
    const auto with = [weak](auto act) {
        return [weak, act] {
            if (const Open alive = weak.lock())
                act(alive);
        };
    };
    connect(window, &PostProcessingWindow::exportChosen, this,
            with([this](const Open &chosen) { exportFile(chosen); }));
    connect(window, &PostProcessingWindow::cancelChosen, this, with([this](const Open &dropped) {
                close(dropped);
                dropped->erase();
            }));
    update();
}

void RecordingWindows::update()
{
    const auto isNew = [](const Open &recording) { return !recording->window->isPresented(); };
    if (std::none_of(m_open.begin(), m_open.end(), isNew))
        return;
    QMetaObject::invokeMethod( // the next state may follow at once
        this,
        [this, isNew] {
            for (const Open &recording : std::vector(m_open)) {
                if (countsAsIdle(m_host.state()) && isNew(recording))
                    recording->window->presentToFront();
            }
        },
        Qt::QueuedConnection);
}

void RecordingWindows::exportFile(const Open &recording)
{
    Activity activity = recording->exporting ? m_host.activities().begin(*recording->exporting) : Activity();
    if (activity)
        m_host.setLastMessage(text(L10nKey::messageEndingGif));
    const auto report = [window = QPointer(recording->window.get())](double progress) {
        QMetaObject::invokeMethod(
            QCoreApplication::instance(),
            [window, progress] {
                if (window)
                    window->setExportProgress(progress);
            },
            Qt::QueuedConnection);
    };
    const auto write = recording->prepareExport(m_host.preferences().exportDirectoryPath());
    startJob(
        recording->window.get(), [write, report](const std::stop_token &stop) { return write(stop, report); },
        [this, weak = std::weak_ptr(recording), activity](const std::optional<QUrl> &file) mutable {
            const Activity last = std::exchange(activity, {}); // until there is something else to show
            const Open exported = weak.lock();
            if (last)
                m_host.setLastMessage({});
            if (!file) {
                exported->window->showFailure(text(exported->failure));
                exported->window->presentToFront();
                return;
            }
            close(exported);
            exported->erase();
            if (exported->isCopied)
                m_clipboard.copyFiles({*file});
            FinishedExport result = exported->result;
            result.file.url = *file;
            m_results.succeed(result);
        });
}

void RecordingWindows::close(const Open &recording)
{
    recording->window->hide();
    std::erase(m_open, recording);
    // One of its own signals, or its job, is reporting.
    QMetaObject::invokeMethod(
        this, [recording] {}, Qt::QueuedConnection);
}

bool RecordingWindows::show()
{
    for (const Open &recording : m_open)
        recording->window->presentToFront();
    return !m_open.empty();
}

void RecordingWindows::closeAll()
{
    m_open.clear();
}

}
