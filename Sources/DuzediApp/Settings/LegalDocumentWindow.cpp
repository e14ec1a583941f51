#include "Settings/LegalDocumentWindow.h"

#include "Glass/DocumentView.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Shell/Bundle/AppBundle.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QFile>
#include <QLabel>
#include <QStringDecoder>
#include <QVBoxLayout>

namespace duzedi {

namespace {

constexpr QSize windowSize{720, 820};
constexpr int padding = 24;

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
    auto *view = new DocumentView(13.5);
    followLanguage(this, [view, document] {
        view->showMarkdown(document.read().value_or(text(L10nKey::legalDocumentLoadFailed)));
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
