#include "Thumbnails/FloatingThumbnailStackHandle.h"

#include "Glass/GlassLabel.h"
#include "Glass/GlassSymbolView.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>

namespace duzedi {

FloatingThumbnailStackHandle::FloatingThumbnailStackHandle()
{
    GlassPanelSurface surface;
    surface.cornerRadius = 14;
    surface.shadowRadius = 10;
    surface.shadowYOffset = 4;
    setSurface(surface);
    setCursor(Qt::OpenHandCursor);

    auto *title = glassLabel({}, 12, QFont::DemiBold);
    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(10, 5, 12, 5);
    layout->setSpacing(6);
    layout->addWidget(new GlassSymbolView(QStringLiteral("rectangle.stack"), 14));
    layout->addWidget(title);
    followLanguage(title, [title] { title->setText(text(L10nKey::floatingThumbnailDragStack)); });
}

}
