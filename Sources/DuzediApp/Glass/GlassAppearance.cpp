#include "Glass/GlassAppearance.h"

#include "Appearance/CompositorWatch.h"
#include "Appearance/DesktopColorScheme.h"
#include "Fonts/HanGlyphs.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassPalette.h"
#include "Glass/GlassStyle.h"
#include "Glass/RuzidizoGlassThemeResolver.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QPointer>
#include <QToolTip>
#include <QWidget>

namespace duzedi {

namespace {

QString hanLanguage(AppLanguage language)
{
    switch (language) {
    case AppLanguage::simplifiedChinese:
        return QStringLiteral("zh-cn");
    case AppLanguage::traditionalChinese:
        return QStringLiteral("zh-tw");
    case AppLanguage::japanese:
    case AppLanguage::korean:
        return localizationIdentifier(language);
    default:
        return {};
    }
}

}

GlassAppearance &GlassAppearance::shared()
{
    static QPointer<GlassAppearance> appearance;
    if (!appearance)
        appearance = new GlassAppearance(qApp);
    return *appearance;
}

GlassAppearance::GlassAppearance(QObject *parent)
    : QObject(parent)
    , m_desktopScheme(new DesktopColorScheme(this))
    , m_compositor(new CompositorWatch(this))
{
    connect(m_desktopScheme, &DesktopColorScheme::changed, this, &GlassAppearance::applyTheme);
    connect(m_compositor, &CompositorWatch::changed, this, &GlassAppearance::compositingChanged);
}

void GlassAppearance::install()
{
    followLanguage(this, [] { preferHanGlyphs(hanLanguage(LocalizationStore::shared().resolvedAppLanguage())); });
    m_installed = true;
    QApplication::setStyle(new GlassStyle);
    QApplication::setFont(glassFont(13));
    QToolTip::setFont(glassFont(12));
    applyTheme();
}

void GlassAppearance::setMode(VisualAppearanceMode mode)
{
    if (m_mode == mode)
        return;
    m_mode = mode;
    applyTheme();
}

ColorScheme GlassAppearance::desktopScheme() const
{
    return m_desktopScheme->isDark() ? ColorScheme::dark : ColorScheme::light;
}

const RuzidizoGlassTheme &GlassAppearance::theme() const
{
    return RuzidizoGlassThemeResolver::theme(m_mode, desktopScheme());
}

bool GlassAppearance::isComposited() const
{
    return m_compositor->isRunning();
}

void GlassAppearance::applyTheme()
{
    if (m_installed) {
        QApplication::setPalette(glassPalette(theme()));
        QToolTip::setPalette(glassPalette(theme()));
    }
    Q_EMIT themeChanged();
}

const RuzidizoGlassTheme &glassTheme(const QWidget &widget)
{
    return glassTheme(widget.palette());
}

const RuzidizoGlassTheme &glassTheme(const QPalette &palette)
{
    const bool dark = palette.color(QPalette::Window).lightnessF() < palette.color(QPalette::WindowText).lightnessF();
    return RuzidizoGlassThemeResolver::theme(dark ? ColorScheme::dark : ColorScheme::light);
}

void fixGlassTheme(QWidget &widget, const RuzidizoGlassTheme &theme)
{
    widget.setPalette(glassPalette(theme));
}

}
