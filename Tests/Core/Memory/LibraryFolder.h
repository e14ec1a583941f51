#pragma once

#include "Memory/VisualMemoryStore.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace duzedi {

/// A home folder of its own, with a trash, a library and a folder for exports.
class LibraryFolder : public testing::Test {
protected:
    LibraryFolder()
    {
        qputenv("HOME", QFile::encodeName(home.path()));
        qputenv("XDG_DATA_HOME", QFile::encodeName(home.filePath("data")));
    }
    ~LibraryFolder() override
    {
        const auto restore = [](const char *name, const QByteArray &value) {
            value.isNull() ? qunsetenv(name) : qputenv(name, value);
        };
        restore("HOME", m_home);
        restore("XDG_DATA_HOME", m_dataHome);
    }

    QString write(const QString &name, const QByteArray &content = "x", qint64 size = -1) const
    {
        const auto path = home.filePath(name);
        QDir().mkpath(QFileInfo(path).path());
        QFile file(path);
        EXPECT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(content);
        if (size >= 0)
            file.resize(size); // takes no room on the disk
        return path;
    }
    QByteArray read(const QString &name) const
    {
        QFile file(home.filePath(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }
    bool exists(const QString &name) const { return QFileInfo::exists(home.filePath(name)); }
    bool isInTrash(const QString &fileName) const { return exists("data/Trash/files/" + fileName); }

    static VisualMemoryItem item(const QString &path, double createdAt = 0)
    {
        VisualMemoryItem item;
        item.url = QUrl::fromLocalFile(path);
        item.createdAt = {createdAt};
        item.summary = "summary";
        return item;
    }
    static QStringList names(const VisualMemoryResult &result)
    {
        QStringList names;
        for (const auto &item : result.items)
            names += item.url.fileName();
        return names;
    }

    const QTemporaryDir home;
    VisualMemoryStore store{home.filePath("data/Ruzidizo/VisualMemory")};
    const QString index = "data/Ruzidizo/VisualMemory/index.json";
    const QString library = "data/Ruzidizo/VisualMemory/";

private:
    const QByteArray m_home = qgetenv("HOME");
    const QByteArray m_dataHome = qgetenv("XDG_DATA_HOME");
};

}
