#include "Context/KnowledgePackageMetadata.h"

#include "Storage/JsonWriter.h"

#include <QLocale>

namespace duzedi {

constexpr auto jsonFields(const SuperScreenshotCapture *)
{
    using T = SuperScreenshotCapture;
    return std::tuple{required("mode", &T::mode), required("rect", &T::rect)};
}

constexpr auto jsonFields(const SuperScreenshotSource *)
{
    using T = SuperScreenshotSource;
    return std::tuple{required("appName", &T::appName),
                      optional("bundleIdentifier", &T::bundleIdentifier),
                      required("processIdentifier", &T::processIdentifier),
                      optional("windowID", &T::windowID),
                      optional("windowTitle", &T::windowTitle),
                      optional("sourceURL", &T::sourceURL)};
}

constexpr auto jsonFields(const BrowserCaptureMetadata *)
{
    using T = BrowserCaptureMetadata;
    return std::tuple{optional("url", &T::url), optional("title", &T::title), required("status", &T::status)};
}

constexpr auto jsonFields(const KnowledgePackageFiles *)
{
    using T = KnowledgePackageFiles;
    return std::tuple{required("screenshot", &T::screenshot), required("contextMarkdown", &T::contextMarkdown),
                      required("metadata", &T::metadata)};
}

constexpr auto jsonFields(const KnowledgePackageTextMetadata *)
{
    using T = KnowledgePackageTextMetadata;
    return std::tuple{required("ocrLength", &T::ocrLength),
                      required("accessibilityTextLength", &T::accessibilityTextLength),
                      required("accessibilityNodeCount", &T::accessibilityNodeCount),
                      required("accessibilityTextWasTruncated", &T::accessibilityTextWasTruncated)};
}

constexpr auto jsonFields(const KnowledgePackageMetadata *)
{
    using T = KnowledgePackageMetadata;
    return std::tuple{required("schemaVersion", &T::schemaVersion),
                      required("createdAt", &T::createdAt),
                      required("capture", &T::capture),
                      required("source", &T::source),
                      optional("browser", &T::browser),
                      required("files", &T::files),
                      required("text", &T::text)};
}

namespace {

QString quoted(const QString &text)
{
    // Qt escapes everything but slashes.
    const QByteArray list = QJsonDocument(QJsonArray{text}).toJson(QJsonDocument::Compact);
    return QString::fromUtf8(list.mid(1, list.size() - 2)).replace(u'/', QStringLiteral("\\/"));
}

/// Qt's own layout differs: four spaces, and none before a colon.
QString layOut(const QJsonValue &json, const QString &indentation = {})
{
    const QString inner = indentation + QStringLiteral("  ");
    QStringList lines;
    const auto enclose = [&](QChar opening, QChar closing) {
        return opening + u'\n' + lines.join(QStringLiteral(",\n")) + u'\n' + indentation + closing;
    };
    switch (json.type()) {
    case QJsonValue::Object: {
        const QJsonObject object = json.toObject(); // its keys are sorted
        for (auto member = object.begin(); member != object.end(); ++member)
            lines += inner + quoted(member.key()) + QStringLiteral(" : ") + layOut(member.value(), inner);
        return enclose(u'{', u'}');
    }
    case QJsonValue::Array:
        for (const QJsonValue &element : json.toArray())
            lines += inner + layOut(element, inner);
        return enclose(u'[', u']');
    case QJsonValue::String:
        return quoted(json.toString());
    case QJsonValue::Bool:
        return json.toBool() ? QStringLiteral("true") : QStringLiteral("false");
    default:
        return QString::number(json.toDouble(), 'g', QLocale::FloatingPointShortest);
    }
}

}

tl::expected<QByteArray, JsonError> metadataJson(const KnowledgePackageMetadata &metadata)
{
    JsonWriter writer(JsonDates::iso8601);
    const QJsonValue json = writeJson(writer, metadata);
    if (writer.problem())
        return tl::unexpected(JsonError{*writer.problem()});
    return layOut(json).toUtf8();
}

}
