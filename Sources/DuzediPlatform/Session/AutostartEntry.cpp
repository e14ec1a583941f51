#include "Session/AutostartEntry.h"

#include "Storage/Files.h"

#include <QStandardPaths>

#include <unistd.h>

namespace duzedi {

namespace {

/// The Exec line of a desktop entry: the path quoted as a program's argument, then escaped as a text value.
QByteArray execLine(const QString &executable)
{
    QString quoted;
    for (const QChar character : executable) {
        if (QStringLiteral("\"`$\\").contains(character))
            quoted += u'\\';
        quoted += character;
    }
    quoted.replace(u'\\', QStringLiteral("\\\\")).replace(u'%', QStringLiteral("%%"));
    return "Exec=\"" + quoted.toUtf8() + "\"\n";
}

}

AutostartEntry::AutostartEntry(QString path)
    : m_path(std::move(path))
{
}

AutostartEntry AutostartEntry::standard()
{
    return AutostartEntry(QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation)
                          + QStringLiteral("/autostart/ruzidizo.desktop"));
}

AutostartEntry::Result AutostartEntry::write(const QString &executable) const
{
    const QByteArray exec = execLine(executable);
    if (const auto present = readFile(m_path); present && present->data.contains('\n' + exec))
        return {};
    const auto folder = makePrivateFolder(m_path.section(u'/', 0, -2));
    if (!folder)
        return folder;
    const auto written =
        replaceFile(m_path,
                    "[Desktop Entry]\n"
                    "Type=Application\n"
                    "Name=Ruzidizo\n"
                    "Icon=ruzidizo\n"
                    "TryExec="
                        + QString(executable).replace(u'\\', QStringLiteral("\\\\")).toUtf8() + '\n' + exec);
    return written ? Result() : tl::unexpected(written.error());
}

AutostartEntry::Result AutostartEntry::remove() const
{
    if (unlink(m_path.toLocal8Bit().constData()) == 0 || errno == ENOENT)
        return {};
    return tl::unexpected(FileError::last(m_path));
}

}
