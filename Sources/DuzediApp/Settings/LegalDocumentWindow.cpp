#include "Settings/LegalDocumentWindow.h"

#include "Glass/GlassFont.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Shell/Bundle/AppBundle.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QFile>
#include <QLabel>
#include <QStringDecoder>
#include <QTextBlock>
#include <QTextBrowser>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr QSize windowSize{720, 820};
constexpr int padding = 24;

/// Shows no pictures: a text needs none, and they could come from anywhere.
class DocumentView : public QTextBrowser {
public:
    DocumentView()
    {
        setFrameShape(QFrame::NoFrame);
        viewport()->setAutoFillBackground(false);
        setFont(glassFont(13.5));
        setOpenExternalLinks(true);
        document()->setDocumentMargin(0);
    }

    QVariant loadResource(int, const QUrl &) override { return {}; }
};

void giveLinesRoom(QTextDocument &document)
{
    constexpr double spacing = 4;
    for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
        QTextBlockFormat format = block.blockFormat();
        format.setLineHeight(spacing, QTextBlockFormat::LineDistanceHeight);
        QTextCursor(block).setBlockFormat(format);
    }
}

}

LegalDocument LegalDocument::privacyPolicy()
{
    return {L10nKey::legalPrivacyPolicyTitle, QStringLiteral("PrivacyPolicy.md")};
}

LegalDocument LegalDocument::userAgreement()
{
    return {L10nKey::legalUserAgreementTitle, QStringLiteral("UserAgreement.md")};
}

std::optional<QString> LegalDocument::read() const
{
    const auto path = AppBundle::main().resource(fileName);
    QFile file(path.value_or(QString()));
    if (!path || !file.open(QIODevice::ReadOnly))
        return std::nullopt;
    QStringDecoder utf8(QStringDecoder::Utf8);
    QString content = utf8(file.readAll());
    return utf8.hasError() ? std::nullopt : std::optional(std::move(content));
}

LegalDocumentWindow::LegalDocumentWindow(const LegalDocument &document, QWidget *parent)
    : FloatingWindow(windowSize, parent)
{
    setWindowTitle(text(document.title));
    auto *view = new DocumentView;
    followLanguage(this, [view, document] {
        if (const auto content = document.read())
            view->document()->setMarkdown(*content, QTextDocument::MarkdownNoHTML);
        else
            view->setPlainText(text(L10nKey::legalDocumentLoadFailed));
        giveLinesRoom(*view->document());
        view->moveCursor(QTextCursor::Start);
    });

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(padding, padding, padding, padding);
    column->setSpacing(8);
    column->addWidget(glassLabel(windowTitle(), 24, QFont::DemiBold));
    column->addWidget(settingsLabel(L10nKey::legalDocumentHeaderHint, 13, QFont::Medium, GlassTextLevel::secondary));
    column->addSpacing(10);
    column->addWidget(view, 1);
}

}
