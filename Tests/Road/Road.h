#pragma once

#include "Exports/RecentExportStore.h"
#include "Memory/VisualMemoryStore.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QDir>
#include <QTemporaryDir>

#include <gmock/gmock.h>

namespace duzedi::testing {

/// The real program on its first start, beside a document whose pixels are all different.
struct Road : ::testing::Test {
    Road();
    ~Road() override;

    /// Until it runs, whatever it shows then.
    void launch();
    /// Until it has greeted the user, who doesn't care.
    void start();
    /// By a signal, as the session does it. Answers the exit code.
    std::optional<int> end(int signal);
    /// With these stored, as JSON, and all others as they are at first.
    void restartWith(const QByteArray &preferences);

    /// As a panel does it that draws the program's menu.
    void choose(const QString &entry) const;
    /// As a panel tells of it.
    void clickIcon() const;
    /// Waits until the screen stands still.
    void waitForSelection();
    /// Presses a shortcut that opens the selection, and drags over a part of the screen.
    void select(const QString &shortcut, const QRect &pixels);
    /// As `select`, and waits until the editor takes keys that end it.
    void openEditor(const QRect &pixels);
    /// For the next one after those that were waited for.
    void waitForEditor();
    /// With the editor's second tool.
    void drawArrow(const QRect &selection, QPoint from, QPoint to);
    /// What the user sees of a part of the document.
    [[nodiscard]] QImage document(const QRect &pixels) const;

    /// The windows of the program that a person sees.
    [[nodiscard]] std::vector<DesktopWindow> windows() const;
    /// Waits until one card is there.
    [[nodiscard]] QRect waitForCard();
    /// Clicks the button at this place in the card's bar, counted from the left.
    void clickCard(int button);

    [[nodiscard]] QStringList exports() const;
    /// Waits for the first one. While it's being written, it's a hidden file.
    void waitForExport();
    [[nodiscard]] QImage exported(int index = 0) const { return QImage(exports().value(index)); }
    [[nodiscard]] QStringList temporaryFiles() const;
    [[nodiscard]] std::vector<ExportedAsset> recentExports() const;
    [[nodiscard]] QList<VisualMemoryItem> library() const;
    [[nodiscard]] static QImage clipboardImage();
    [[nodiscard]] QByteArray log() const; // of all runs
    [[nodiscard]] qsizetype logged(const QByteArray &message) const;

    QTemporaryDir home;
    OtherProgram program{{.pixels = {200, 100, 600, 400}, .title = "Annual report", .name = "Writer"}};
    OwnedProcess ruzidizo;
    qsizetype editors = 0; // that were opened
    DesktopInput &input = VirtualDesktop::shared().input();
};

/// Whether two pictures show the same, whatever their formats.
[[nodiscard]] bool isSame(const QImage &a, const QImage &b);

}
