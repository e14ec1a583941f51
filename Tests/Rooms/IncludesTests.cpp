#include <QDirIterator>
#include <QFile>
#include <QRegularExpression>

#include <gtest/gtest.h>

#include <map>
#include <set>

namespace {

using Rooms = std::set<QString>;

/// The rooms of Sources/DuzediApp, each with those that it may include. Below them everything is open to all.
const std::map<QString, Rooms> allowed = {
    {"Shell", {}},
    {"Glass", {"Shell"}},

    // Shared pieces
    {"Capture", {"Glass", "Shell"}},
    {"Selection", {"Capture", "Glass", "Shell"}},
    {"Text", {"Glass", "Shell"}},
    {"Background", {"Glass", "Shell"}},
    {"Annotations", {"Glass", "Shell"}},
    {"Overlays", {"Glass", "Shell"}},
    {"Library", {"Text", "Selection", "Capture", "Glass", "Shell"}},

    // Windows and tools
    {"Editor", {"Annotations", "Background", "Text", "Selection", "Glass", "Shell"}},
    {"Recording", {"Annotations", "Background", "Overlays", "Selection", "Capture", "Glass", "Shell"}},
    {"Scrolling", {"Overlays", "Selection", "Capture", "Glass", "Shell"}},
    {"Context", {"Text", "Capture", "Glass", "Shell"}},
    {"LibraryWindow", {"Library", "Glass", "Shell"}},
    {"Menu", {"Library", "Glass", "Shell"}},
    {"Settings", {"Glass", "Shell"}},
    {"Updater", {"Glass", "Shell"}},
    {"Pins", {"Glass", "Shell"}},
    {"Thumbnails", {"Glass", "Shell"}},
    {"Exports", {"Glass", "Shell"}},
};

/// The room of a path like "Menu/MainMenuView.h".
QString roomOf(const QString &path)
{
    return path.section(u'/', 0, 0);
}

QStringList includes(const QString &path)
{
    QFile file(path);
    EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << path.toStdString();
    static const QRegularExpression line(R"re(^#include "(.+)"$)re", QRegularExpression::MultilineOption);
    QStringList result;
    for (auto matches = line.globalMatch(QString::fromUtf8(file.readAll())); matches.hasNext();)
        result += matches.next().captured(1);
    return result;
}

}

TEST(Rooms, IncludeOnlyThoseBelowThem)
{
    const QDir sources(RUZIDIZO_APP_SOURCES);
    int files = 0;
    for (QDirIterator it(sources.path(), {"*.h", "*.cpp"}, QDir::Files, QDirIterator::Subdirectories); it.hasNext();) {
        const QString path = sources.relativeFilePath(it.next());
        const QString room = roomOf(path);
        if (room == "Controller" || room == "main.cpp") // they may know everything
            continue;
        ++files;
        const auto entry = allowed.find(room);
        ASSERT_NE(entry, allowed.end()) << room.toStdString() << " is new: add it to the table and ARCHITECTURE.md";
        for (const QString &include : includes(it.filePath())) {
            const QString other = roomOf(include);
            const bool isOutside = other != room && sources.exists(include);
            EXPECT_TRUE(!isOutside || entry->second.contains(other))
                << path.toStdString() << " includes " << include.toStdString();
        }
    }
    EXPECT_GT(files, 100);
}
