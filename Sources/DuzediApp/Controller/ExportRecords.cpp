#include "Controller/ExportRecords.h"

#include "Controller/FlowHost.h"
#include "Library/VisualMemoryLibrary.h"
#include "Memory/VisualMemoryStore.h"
#include "Memory/VisualMemorySummaryTagger.h"
#include "Preferences/AppPreferences.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Storage/Files.h"

#include <QFile>
#include <QFileInfo>
#include <QMessageBox>
#include <QPushButton>

namespace duzedi {

namespace {

bool shouldSaveVisualMemory(const AppPreferences &preferences, ExportKind kind)
{
    switch (kind) {
    case ExportKind::screenshot:
    case ExportKind::zivudev:
        return preferences.saveScreenshotToVisualMemory;
    case ExportKind::longshot:
        return preferences.saveLongshotToVisualMemory;
    case ExportKind::gif:
        return preferences.saveGIFToVisualMemory;
    case ExportKind::clipboardText:
        return preferences.saveClipboardTextToVisualMemory;
    case ExportKind::clipboardImage:
        return preferences.saveClipboardImageToVisualMemory;
    case ExportKind::videoMP4:
    case ExportKind::videoMOV:
        return preferences.saveVideoToVisualMemory;
    }
    return false;
}

/// As much as can be said of a file before anybody has looked into it.
VisualMemoryItem itemFor(const ExportRecords::Entry &entry)
{
    const QFileInfo file(entry.url.toLocalFile());
    const VisualMemorySummaryTagger::Subject subject{file.fileName(), {}, entry.source, entry.kind};
    VisualMemoryItem item;
    item.url = entry.url;
    item.kind = entry.kind;
    item.createdAt = Date::now();
    item.sourceApp = entry.source.appName;
    item.sourceWindow = entry.source.windowTitle;
    item.sourceURL = entry.source.url;
    item.summary = VisualMemorySummaryTagger::makeSummary(subject);
    item.tags = VisualMemorySummaryTagger::makeTags(subject);
    item.byteCount = file.size();
    return item;
}

}

ExportRecords::ExportRecords(FlowHost &host, VisualMemoryLibrary &library)
    : m_host(host)
    , m_library(library)
    , m_recentStore(UserDefaults::standard())
{
}

ExportRecords::~ExportRecords()
{
    delete m_question;
}

void ExportRecords::recordExport(const Entry &entry, bool force)
{
    m_recentStore.record({entry.url, entry.kind, Date::now(), QFileInfo(entry.url.toLocalFile()).size()});
    recordVisualMemory(entry, force);
}

void ExportRecords::recordVisualMemory(const Entry &entry, bool force)
{
    if (force || shouldSaveVisualMemory(m_host.preferences(), entry.kind))
        m_library.record(itemFor(entry));
}

void ExportRecords::deleteFile(const QUrl &url, std::function<void()> deleted)
{
    const QString path = url.toLocalFile();
    // The library erases its own.
    if (!m_library.owns(url) && QFileInfo::exists(path) && !moveToTrash(path))
        askToErase(url, std::move(deleted));
    else
        forget(url, deleted);
}

void ExportRecords::askToErase(const QUrl &url, std::function<void()> deleted)
{
    delete m_question;
    m_question = new QMessageBox(QMessageBox::Question, QStringLiteral("Ruzidizo"),
                                 text(L10nKey::alertDeleteWithoutTrash) + u'\n' + url.fileName());
    m_question->setAttribute(Qt::WA_DeleteOnClose);
    m_question->setModal(false);
    m_question->setTextFormat(Qt::PlainText);
    m_question->setDefaultButton(m_question->addButton(text(L10nKey::genericCancel), QMessageBox::RejectRole));
    const auto *erase = m_question->addButton(text(L10nKey::alertDelete), QMessageBox::DestructiveRole);
    QObject::connect(erase, &QPushButton::clicked, m_question, [this, url, deleted = std::move(deleted)] {
        QFile file(url.toLocalFile());
        if (!file.exists() || file.remove()) {
            forget(url, deleted);
            return;
        }
        RuntimeLogger::log(QStringLiteral("export delete failed url=%1 error=%2").arg(url.path(), file.errorString()));
        m_host.showError(text(L10nKey::alertDeleteFailed));
    });
    m_question->show();
}

void ExportRecords::forget(const QUrl &url, const std::function<void()> &deleted)
{
    m_recentStore.remove(url);
    m_library.remove(url);
    if (onFileDeleted)
        onFileDeleted(url);
    deleted();
}

}
