#pragma once

#include "LibraryWindow/LibraryContents.h"
#include "LibraryWindow/LibraryHost.h"
#include "Shell/Texts/L10nKey.h"

#include <QWidget>

class QLabel;
class QScrollArea;
class QStackedLayout;

namespace duzedi {

class EditableTagWrap;
class ItemPreview;
class LongText;
class ManualTagEditor;
class ShortText;
class VisualMemoryImages;

/// Everything about one item of the library, with its tags to be changed.
class LibraryDetailPanel : public QWidget {
    Q_OBJECT

public:
    static constexpr int panelWidth = 238;

    LibraryDetailPanel(LibraryContents &contents, VisualMemoryImages &images, const LibraryHost &host);

private:
    [[nodiscard]] QWidget *emptyState() const;
    [[nodiscard]] QWidget *details(VisualMemoryImages &images);
    [[nodiscard]] QWidget *actions();
    [[nodiscard]] QWidget *scrolledDetails();
    [[nodiscard]] QLayout *metadataRow(L10nKey title, ShortText *&value) const;
    void showItem();
    void fill();

    LibraryContents &m_contents;
    const LibraryHost &m_host;
    VisualMemoryItem m_item; // that is shown
    QStackedLayout *m_pages;
    ItemPreview *m_preview = nullptr;
    ShortText *m_summary = nullptr;
    EditableTagWrap *m_autoTags = nullptr;
    ManualTagEditor *m_manualTags = nullptr;
    ShortText *m_type = nullptr;
    ShortText *m_source = nullptr;
    ShortText *m_created = nullptr;
    QLabel *m_textTitle = nullptr;
    LongText *m_text = nullptr;
    QScrollArea *m_scrollArea = nullptr;
};

}
