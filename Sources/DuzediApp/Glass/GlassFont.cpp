#include "Glass/GlassFont.h"

#include <QFontDatabase>
#include <QGuiApplication>
#include <QScreen>

namespace duzedi {

namespace {

QFont sized(QFont font, double size, QFont::Weight weight)
{
    // Qt takes only whole sizes in pixels, but any in typographic points.
    const QScreen *screen = QGuiApplication::primaryScreen();
    const double dotsPerInch = screen ? screen->logicalDotsPerInchY() : 96;
    font.setPointSizeF(size * 72 / dotsPerInch);
    font.setWeight(weight);
    return font;
}

}

QFont glassFont(double size, QFont::Weight weight)
{
    return sized(QFontDatabase::systemFont(QFontDatabase::GeneralFont), size, weight);
}

QFont glassMonospacedFont(double size, QFont::Weight weight)
{
    return sized(QFontDatabase::systemFont(QFontDatabase::FixedFont), size, weight);
}

}
