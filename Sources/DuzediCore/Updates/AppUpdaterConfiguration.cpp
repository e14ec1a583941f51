#include "Updates/AppUpdaterConfiguration.h"

#include <QStringList>

namespace duzedi {

namespace {

std::optional<QUrl> webAddress(const QString &text)
{
    const QUrl url(text, QUrl::StrictMode);
    const bool isWeb = url.scheme() == QStringLiteral("http") || url.scheme() == QStringLiteral("https");
    return isWeb && !url.host().isEmpty() ? std::optional(url) : std::nullopt;
}

}

AppUpdaterConfiguration::AppUpdaterConfiguration(const QJsonObject &info)
{
    const auto value = [&](const QString &key) {
        const QJsonValue found = info[QStringLiteral("RuzidizoUpdate") + key];
        return found.isString() ? std::optional(found.toString().trimmed()) : std::nullopt;
    };
    repository = value(QStringLiteral("Repository"));
    updateFeedURL = webAddress(value(QStringLiteral("FeedURL")).value_or(QString()));
    const QString suffix = value(QStringLiteral("AssetNameSuffix")).value_or(QString());
    if (!suffix.isEmpty())
        assetNameSuffix = suffix;
    publicKey = QByteArray::fromBase64(value(QStringLiteral("PublicKey")).value_or(QString()).toLatin1());
}

std::optional<QString> AppUpdaterConfiguration::normalizedRepository() const
{
    const QStringList parts = repository.value_or(QString()).split(u'/', Qt::SkipEmptyParts);
    return parts.size() == 2 ? std::optional(parts.join(u'/')) : std::nullopt;
}

std::optional<QUrl> AppUpdaterConfiguration::latestReleaseURL() const
{
    if (updateFeedURL)
        return updateFeedURL;
    const auto name = normalizedRepository();
    if (!name)
        return std::nullopt;
    return QUrl(QStringLiteral("https://api.github.com/repos/%1/releases/latest").arg(*name));
}

}
