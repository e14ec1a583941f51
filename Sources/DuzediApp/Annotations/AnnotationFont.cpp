#include "Annotations/AnnotationFont.h"

#include <QFontDatabase>
#include <QStringList>

namespace duzedi {

QFont annotationFont(QFont::Weight weight)
{
    // Asked for once: workers need it too, and texts keep their lines when the desktop's font changes.
    static const QFont systemFont = QFontDatabase::systemFont(QFontDatabase::GeneralFont);
    QFont font(systemFont.families());
    font.setPixelSize(annotationFontPixels);
    font.setWeight(weight);
    font.setHintingPreference(QFont::PreferNoHinting);
    return font;
}

}
