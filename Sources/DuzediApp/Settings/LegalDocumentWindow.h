#pragma once

#include "Glass/FloatingWindow.h"
#include "Shell/Texts/L10nKey.h"

#include <QString>

#include <optional>

namespace duzedi {

struct LegalDocument {
    L10nKey title;
    QString fileName; // among the program's resources; UTF-8 and Markdown

    static LegalDocument privacyPolicy();
    static LegalDocument userAgreement();

    /// Nothing when the file is missing or isn't a text.
    [[nodiscard]] std::optional<QString> read() const;
};

/// Shows a document to be read and copied.
class LegalDocumentWindow : public FloatingWindow {
    Q_OBJECT

public:
    LegalDocumentWindow(const LegalDocument &document, QWidget *parent);
};

}
