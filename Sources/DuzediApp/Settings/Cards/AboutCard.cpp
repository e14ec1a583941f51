#include "Glass/GlassFont.h"
#include "Glass/SymbolImageResolver.h"
#include "Settings/Cards/SettingsCards.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/Controls/SettingsLink.h"
#include "Settings/LegalDocumentWindow.h"
#include "Settings/SettingsCard.h"
#include "Settings/SettingsContext.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPointer>
#include <QPushButton>

namespace duzedi {

namespace {

/// Each document has one window, which the settings keep.
SettingsLink *documentLink(L10nKey title, const LegalDocument &document, QWidget *owner)
{
    auto *link = new SettingsLink(title);
    QObject::connect(link, &QAbstractButton::clicked, owner,
                     [owner, document, window = QPointer<LegalDocumentWindow>()]() mutable {
                         if (!window)
                             window = new LegalDocumentWindow(document, owner);
                         window->present();
                     });
    return link;
}

}

SettingsCard *aboutCard(SettingsContext &context)
{
    auto *card = new SettingsCard;
    auto *links = new QHBoxLayout;
    links->setSpacing(14);
    links->addStretch();
    links->addWidget(documentLink(L10nKey::settingsPrivacyPolicy, LegalDocument::privacyPolicy(), card));
    links->addWidget(documentLink(L10nKey::settingsUserAgreement, LegalDocument::userAgreement(), card));
    links->addStretch();

    QLabel *description =
        settingsLabel(L10nKey::settingsLegalDescription, 11, QFont::Medium, GlassTextLevel::secondary);
    description->setAlignment(Qt::AlignCenter);

    const QColor red(232, 72, 62);
    auto *quit = new QPushButton(SymbolImageResolver::icon(QStringLiteral("power"), red), {});
    quit->setFont(glassFont(12, QFont::DemiBold));
    showText(*quit, L10nKey::footerQuit);
    QObject::connect(quit, &QPushButton::clicked, &context, context.host().quit);
    auto *quitRow = new QHBoxLayout;
    quitRow->addWidget(quit, 0, Qt::AlignCenter);

    card->add(links);
    card->add(description);
    card->add(quitRow);
    return card;
}

}
