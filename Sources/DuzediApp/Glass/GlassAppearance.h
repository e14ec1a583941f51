#pragma once

#include "Glass/RuzidizoGlassTheme.h"
#include "Preferences/BehaviourChoices.h"

#include <QObject>

class QPalette;
class QWidget;

namespace duzedi {

class CompositorWatch;
class DesktopColorScheme;

/// How the program looks right now: the user's preference, the desktop's light or dark setting,
/// and whether windows can be translucent. Belongs to the application object.
class GlassAppearance : public QObject {
    Q_OBJECT

public:
    static GlassAppearance &shared();

    /// Dresses every widget of the program in the glass look.
    void install();
    void setMode(VisualAppearanceMode mode);

    [[nodiscard]] ColorScheme desktopScheme() const;
    [[nodiscard]] const RuzidizoGlassTheme &theme() const;
    [[nodiscard]] bool isComposited() const;

Q_SIGNALS:
    void themeChanged();
    void compositingChanged();

private:
    explicit GlassAppearance(QObject *parent);
    void applyTheme();

    DesktopColorScheme *m_desktopScheme;
    CompositorWatch *m_compositor;
    VisualAppearanceMode m_mode = VisualAppearanceMode::system;
    bool m_installed = false;
};

/// The theme that a widget is shown in. It comes with the palette, so children follow their window.
[[nodiscard]] const RuzidizoGlassTheme &glassTheme(const QWidget &widget);
[[nodiscard]] const RuzidizoGlassTheme &glassTheme(const QPalette &palette);

/// Keeps a widget and its children in one theme, whatever the program's is.
void fixGlassTheme(QWidget &widget, const RuzidizoGlassTheme &theme);

}
