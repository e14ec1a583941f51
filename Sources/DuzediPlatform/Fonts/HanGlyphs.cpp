#include "Fonts/HanGlyphs.h"

#include <QFont>
#include <QFontDatabase>
#include <private/qfont_p.h>

#include <fontconfig/fontconfig.h>

#include <memory>

namespace duzedi {

namespace {

using Pattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;

QString familyFor(const QString &language)
{
    const QByteArray name = "sans-serif:lang=" + language.toLatin1();
    const Pattern wanted(FcNameParse(reinterpret_cast<const FcChar8 *>(name.constData())), &FcPatternDestroy);
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result{};
    const Pattern found(FcFontMatch(nullptr, wanted.get(), &result), &FcPatternDestroy);
    FcChar8 *family = nullptr;
    if (!found || FcPatternGetString(found.get(), FC_FAMILY, 0, &family) != FcResultMatch)
        return {};
    return QString::fromUtf8(reinterpret_cast<const char *>(family));
}

}

void preferHanGlyphs(const QString &language)
{
    const QString han = language.isEmpty() ? QString() : familyFor(language);
    for (const auto kind : {QFontDatabase::GeneralFont, QFontDatabase::FixedFont}) {
        const QString family = QFontDatabase::systemFont(kind).family();
        QFont::removeSubstitutions(family);
        if (!han.isEmpty() && han != family)
            QFont::insertSubstitution(family, han);
    }
    QFontCache::instance()->clear(); // it remembers what stood in for which font
}

}
