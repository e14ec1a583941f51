#pragma once

#include "Controller/Activities.h"
#include "Controller/ExportResults.h"
#include "Shell/Texts/L10nKey.h"

#include <memory>
#include <stop_token>

namespace duzedi {

class Clipboard;
class FlowHost;
class PostProcessingWindow;

/// What was recorded, until the user has decided about it.
struct FinishedRecording {
    std::shared_ptr<PostProcessingWindow> window;
    FinishedExport result; // has no file yet
    bool isCopied = false; // as soon as it has one
    std::function<void()> erase; // what the program keeps of it

    /// Makes the file, away from the main thread. When there is none in the end, the log says why.
    using Export =
        std::function<std::optional<QUrl>(const std::stop_token &, const std::function<void(double)> &progress)>;
    std::function<Export(const QString &folder)> prepareExport; // as the window says now
    std::optional<AppViewState> exporting; // what the program shows meanwhile
    L10nKey failure; // what the user reads then
};

/// The windows in which recordings are finished, any number at a time.
class RecordingWindows : public QObject {
public:
    RecordingWindows(FlowHost &host, ExportResults &results, Clipboard &clipboard);
    ~RecordingWindows() override;

    /// When nothing goes on that it would disturb.
    void open(const FinishedRecording &recording);
    /// To be called with every change of the program's state.
    void update();
    /// Brings them to the front; false when there are none.
    bool show();
    /// The recordings are there again at the next start.
    void closeAll();

private:
    using Open = std::shared_ptr<const FinishedRecording>;

    void exportFile(const Open &recording);
    void close(const Open &recording);

    FlowHost &m_host;
    ExportResults &m_results;
    Clipboard &m_clipboard;
    std::vector<Open> m_open;
};

}
