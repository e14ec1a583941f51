#include "Settings/LibraryUsage.h"

#include "Settings/ByteCountText.h"
#include "Settings/Controls/SettingsBadge.h"
#include "Settings/Controls/SettingsLabel.h"
#include "Settings/SettingsContext.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPointer>
#include <QPushButton>

namespace duzedi {

namespace {

QString sizeText(std::int64_t bytes)
{
    const QLocale locale(localizationIdentifier(LocalizationStore::shared().resolvedAppLanguage()));
    return byteCountText(bytes, ByteUnit::megabyte, locale);
}

}

LibraryUsage::LibraryUsage(SettingsContext &context)
    : m_context(context)
    , m_usage(glassLabel({}, 12, QFont::Medium, GlassTextLevel::secondary))
    , m_result(glassLabel({}, 11.5, QFont::DemiBold, GlassTextLevel::secondary))
{
    auto *button = new QPushButton;
    showText(*button, L10nKey::settingsCleanNow);
    connect(button, &QPushButton::clicked, this, &LibraryUsage::cleanUp);

    m_result->setWordWrap(true);
    m_result->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(12);
    row->addWidget(m_usage);
    row->addWidget(m_result, 1);
    row->addWidget(button);

    context.follow(this, [this] { showTexts(); });
    followLanguage(this, [this] { showTexts(); });
    connect(&context, &SettingsContext::libraryChanged, this, &LibraryUsage::measure);
    measure();
}

void LibraryUsage::measure()
{
    m_context.host().measureLibrary([self = QPointer(this)](std::int64_t bytes) {
        if (!self)
            return;
        self->m_bytes = bytes;
        self->showTexts();
    });
}

void LibraryUsage::cleanUp()
{
    m_context.host().cleanUpLibrary([self = QPointer(this)](int removed) {
        if (!self)
            return;
        self->m_removed = removed;
        self->showTexts();
    });
}

void LibraryUsage::showTexts()
{
    const LocalizationStore &store = LocalizationStore::shared();
    if (m_bytes) {
        const auto limit = byteLimit(m_context.host().preferences().visualMemoryStorageLimit);
        m_usage->setText(
            limit ? store.format(L10nKey::settingsStorageUsageLimited, {sizeText(*m_bytes), sizeText(*limit)})
                  : store.format(L10nKey::settingsStorageUsageUnlimited, {sizeText(*m_bytes)}));
    }
    if (m_removed)
        m_result->setText(*m_removed > 0 ? store.format(L10nKey::settingsCleanupCompleted, {*m_removed})
                                         : store.text(L10nKey::settingsCleanupNoFiles));
}

}
