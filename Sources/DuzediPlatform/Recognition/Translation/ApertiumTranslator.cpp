#include "Recognition/Translation/ApertiumTranslator.h"

#include <QElapsedTimer>
#include <QFile>
#include <QProcess>

#include <chrono>

namespace duzedi {

namespace {

/// "eng-spa"; Apertium names languages by three letters.
QString modeOf(const QString &from, const QString &to)
{
    const auto longCode = [](const QString &language) {
        return language == QLatin1String("en") ? QStringLiteral("eng")
            : language == QLatin1String("es")  ? QStringLiteral("spa")
                                               : language;
    };
    return longCode(from) + u'-' + longCode(to);
}

}

bool canApertiumTranslate(const QString &from, const QString &to)
{
    return QFile::exists(QStringLiteral("/usr/share/apertium/modes/%1.mode").arg(modeOf(from, to)));
}

std::optional<QString> translateWithApertium(const QString &text, const QString &from, const QString &to,
                                             const std::stop_token &stop)
{
    using namespace std::chrono_literals;
    constexpr std::chrono::milliseconds patience = 30s;
    constexpr std::chrono::milliseconds glance = 20ms; // between looks at whether it shall stop

    QProcess apertium;
    // It says nothing at all, and calls that a success, where the user's locale isn't installed.
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert(QStringLiteral("LC_ALL"), QStringLiteral("C.UTF-8"));
    apertium.setProcessEnvironment(environment);
    // Without "-u" it marks every word that it doesn't know.
    apertium.start(QStringLiteral("apertium"), {QStringLiteral("-u"), modeOf(from, to)});
    if (!apertium.waitForStarted())
        return std::nullopt;
    apertium.write(text.toUtf8());
    apertium.closeWriteChannel();
    QElapsedTimer time;
    time.start();
    while (!apertium.waitForFinished(static_cast<int>(glance.count())) && apertium.state() != QProcess::NotRunning) {
        if (stop.stop_requested() || time.hasExpired(patience.count())) {
            apertium.kill();
            apertium.waitForFinished();
            return std::nullopt;
        }
    }
    if (apertium.exitStatus() != QProcess::NormalExit || apertium.exitCode() != 0)
        return std::nullopt;
    const QString translated = QString::fromUtf8(apertium.readAllStandardOutput()).trimmed();
    return translated.isEmpty() ? std::nullopt : std::optional(translated);
}

}
