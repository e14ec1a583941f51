#include "Clipboard/Clipboard.h"

#include "Clipboard/OfferedContents.h"
#include "Clipboard/PendingImage.h"
#include "Clipboard/SelectionReader.h"
#include "Threads/Background.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>
#include <QTimer>

#include <chrono>

namespace duzedi {

namespace {

using namespace std::chrono_literals;

constexpr auto patience = 2s;

void readImage(SelectionReader &reader, const QList<QByteArray> &offered, ClipboardContents &contents)
{
    for (const QByteArray &format : offeredImageFormats(offered)) {
        contents.imageData = reader.read(format).value_or(QByteArray());
        if (contents.image.loadFromData(contents.imageData))
            return;
    }
    contents.imageData.clear();
}

ClipboardContents contentsOfOtherProgram(ClipboardKinds wanted, QClipboard::Mode source)
{
    SelectionReader reader(QDeadlineTimer(patience), source == QClipboard::Selection ? "PRIMARY" : "CLIPBOARD");
    const QList<QByteArray> offered = reader.formats();
    ClipboardContents contents;
    if (wanted.testFlag(ClipboardKind::image))
        readImage(reader, offered, contents);
    if (wanted.testFlag(ClipboardKind::files) && offered.contains("text/uri-list"))
        contents.files = filesOfUriList(reader.read("text/uri-list").value_or(QByteArray()));
    if (wanted.testFlag(ClipboardKind::text))
        contents.text = readOfferedText(reader, offered);
    return contents;
}

ClipboardContents contentsOfOurOwn(ClipboardKinds wanted, const QMimeData &data)
{
    ClipboardContents contents;
    if (wanted.testFlag(ClipboardKind::image)) {
        contents.imageData = data.data(QStringLiteral("image/png"));
        contents.image.loadFromData(contents.imageData);
    }
    if (wanted.testFlag(ClipboardKind::files))
        contents.files = localFiles(data.urls());
    if (wanted.testFlag(ClipboardKind::text) && data.hasText())
        contents.text = data.text();
    return contents;
}

}

Clipboard::Clipboard(QObject *parent)
    : QObject(parent)
{
    connect(QGuiApplication::clipboard(), &QClipboard::dataChanged, this, [this] {
        ++m_changeCount;
        Q_EMIT changed();
    });
}

void Clipboard::copyText(const QString &text)
{
    auto *data = new QMimeData;
    data->setText(text);
    write(data);
}

void Clipboard::copyImage(const QImage &image)
{
    write(new PendingImage(image));
}

void Clipboard::copyFiles(const QList<QUrl> &files)
{
    auto *data = new QMimeData;
    data->setUrls(files);
    // Several file managers paste files only in this form.
    QByteArray copied = "copy";
    for (const QUrl &file : files)
        copied += '\n' + file.toEncoded();
    data->setData(QStringLiteral("x-special/gnome-copied-files"), copied);
    write(data);
}

void Clipboard::write(QMimeData *data)
{
    // The count is recorded before anybody hears of the change, so that a listener can skip it at once.
    m_writeTracker.record(m_changeCount + 1, AppClipboardWriteTracker::Policy::ignore);
    QGuiApplication::clipboard()->setMimeData(data);
}

void Clipboard::read(ClipboardKinds wanted, QObject *context, std::function<void(const ClipboardContents &)> done,
                     QClipboard::Mode source)
{
    // Our own contents can't be asked for over X: this thread would have to answer while it waits.
    const QClipboard *clipboard = QGuiApplication::clipboard();
    if (source == QClipboard::Selection ? clipboard->ownsSelection() : clipboard->ownsClipboard())
        QTimer::singleShot(0, context,
                           [contents = contentsOfOurOwn(wanted, *clipboard->mimeData(source)), done = std::move(done)] {
                               done(contents);
                           });
    else
        inBackground(
            context, [wanted, source] { return contentsOfOtherProgram(wanted, source); }, std::move(done));
}

}
