#include "Background/SystemWallpaperCatalog.h"

#include "Imaging/PictureFile.h"

#include <QCollator>
#include <QDateTime>
#include <QDirIterator>
#include <QHash>
#include <QImageReader>
#include <QMutex>
#include <QStandardPaths>

#include <algorithm>
#include <map>

namespace duzedi::SystemWallpaperCatalog {

namespace {

constexpr QSize thumbnailSize{180, 180};

struct Candidate {
    QString path;
    QString name;
    QSize size;

    [[nodiscard]] bool fillsScreen() const
    {
        return std::max(size.width(), size.height()) >= 1000 && std::min(size.width(), size.height()) >= 700;
    }
    /// Wide, tall or about square.
    [[nodiscard]] int orientation() const
    {
        const double ratio = size.isEmpty() ? 1 : double(size.width()) / size.height();
        return ratio >= 1.25 ? 0 : ratio <= 0.85 ? 1 : 2;
    }
};

/// KDE keeps the sizes of one picture in a folder with its name, beside a small preview.
QString pictureOf(const QString &path)
{
    return path.left(path.indexOf(QLatin1String("/contents/")));
}

std::vector<Candidate> candidates(const QStringList &folders)
{
    const QStringList patterns{QStringLiteral("*.jpg"),  QStringLiteral("*.jpeg"), QStringLiteral("*.png"),
                               QStringLiteral("*.heic"), QStringLiteral("*.tiff"), QStringLiteral("*.webp")};
    std::map<QString, Candidate> largest; // by picture
    for (const QString &folder : folders) {
        QDirIterator files(folder, patterns, QDir::Files, QDirIterator::Subdirectories | QDirIterator::FollowSymlinks);
        while (files.hasNext()) {
            const QString path = QFileInfo(files.next()).canonicalFilePath();
            const QSize size = QImageReader(path).size();
            Candidate &known = largest[pictureOf(path)];
            if (known.path.isEmpty() || size.width() > known.size.width())
                known = {path, QFileInfo(pictureOf(path)).completeBaseName(), size};
        }
    }
    std::vector<Candidate> found;
    for (auto &[picture, candidate] : largest)
        found.push_back(std::move(candidate));
    return found;
}

/// The most suitable first. Looked for once: there may be hundreds of them, and they hardly ever change.
std::vector<Candidate> sortedCandidates(const QStringList &folders)
{
    static QMutex mutex;
    static QHash<QStringList, std::vector<Candidate>> known;
    const QMutexLocker lock(&mutex);
    std::vector<Candidate> &found = known[folders];
    if (!found.empty())
        return found;
    found = candidates(folders);
    QCollator names(QLocale::English); // without a language, numbers would be compared letter by letter
    names.setNumericMode(true);
    names.setCaseSensitivity(Qt::CaseInsensitive);
    std::sort(found.begin(), found.end(), [&](const Candidate &a, const Candidate &b) {
        const auto rank = [](const Candidate &one) { return std::pair(!one.fillsScreen(), one.orientation()); };
        return rank(a) != rank(b) ? rank(a) < rank(b) : names.compare(a.name, b.name) < 0;
    });
    return found;
}

/// Kept, since reading a large picture takes its time.
QImage thumbnail(const QString &path)
{
    static QMutex mutex;
    static QHash<std::pair<QString, QDateTime>, QImage> known;
    const QMutexLocker lock(&mutex);
    QImage &image = known[{path, QFileInfo(path).lastModified()}];
    if (image.isNull())
        image = readPicture(path, thumbnailSize);
    return image;
}

}

QStringList folders()
{
    QStringList folders;
    for (const char *name : {"backgrounds", "wallpapers"})
        folders += QStandardPaths::locateAll(QStandardPaths::GenericDataLocation, QString::fromLatin1(name),
                                             QStandardPaths::LocateDirectory);
    return folders;
}

std::vector<SystemWallpaper> wallpapers(const QString &current, const QStringList &folders, int limit)
{
    const std::vector<Candidate> found = sortedCandidates(folders);
    std::vector<SystemWallpaper> chosen;
    const auto add = [&](const QString &path, const QString &name) {
        if (const QImage image = thumbnail(path); !image.isNull())
            chosen.push_back({path, name, image});
    };
    const QString shown = QFileInfo(current).canonicalFilePath();
    if (!shown.isEmpty())
        add(shown, QFileInfo(shown).completeBaseName());
    const bool hasOthers = !chosen.empty() || (!found.empty() && found.front().fillsScreen());
    for (const Candidate &candidate : found) {
        if (static_cast<int>(chosen.size()) >= limit || (hasOthers && !candidate.fillsScreen()))
            break;
        if (candidate.path != shown)
            add(candidate.path, candidate.name);
    }
    return chosen;
}

}
