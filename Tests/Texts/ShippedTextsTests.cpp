#include "Shell/Texts/LocalizationStore.h"
#include "Shell/Texts/StringsFile.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>

#include <gtest/gtest.h>

#include <map>

using namespace duzedi;

namespace {

/// Sample arguments, as the callers of each template pass them.
const std::map<L10nKey, QVariantList> templates = {
    {L10nKey::settingsVersion, {"A"}},
    {L10nKey::settingsUpdateDownloaded, {"A"}},
    {L10nKey::settingsUpdateDownloadedOfTotal, {"A", "B"}},
    {L10nKey::settingsFrameRateValue, {41}},
    {L10nKey::settingsDurationValue, {41}},
    {L10nKey::settingsHotkeySystemReservedMessage, {"A"}},
    {L10nKey::settingsHotkeyConflictMessage, {"A", "B"}},
    {L10nKey::settingsCleanupCompleted, {41}},
    {L10nKey::settingsStorageUsageLimited, {"A", "B"}},
    {L10nKey::settingsStorageUsageUnlimited, {"A"}},
    {L10nKey::updatePromptVersionDetail, {"A", "B"}},
    {L10nKey::updaterInstalledTitle, {"A"}},
    {L10nKey::updaterUpdateAvailableTitle, {"A"}},
    {L10nKey::updaterDownloadingTitle, {"A"}},
    {L10nKey::updaterDownloadingDetail, {41}},
    {L10nKey::updaterAwaitingInstallDetail, {"A"}},
    {L10nKey::updaterUpToDateDetail, {"A"}},
    {L10nKey::updaterNoInstallerAsset, {"A"}},
    {L10nKey::updaterHTTPStatus, {41}},
    {L10nKey::updaterAssetDownloadFailed, {"A", 41}},
    {L10nKey::updaterStartInstallerFailed, {"A"}},
    {L10nKey::overlayFullScreenShortcutHint, {"A"}},
    {L10nKey::longshotPreviewFrames, {41}},
    {L10nKey::longshotPreviewHeight, {41}},
    {L10nKey::messageRecordingProgress, {41, 42}},
    {L10nKey::messageRecordingWindowProgress, {41, 42}},
    {L10nKey::messageNoFileManager, {"A"}},
    {L10nKey::errorTranslationResourcesNeedDownload, {"A"}},
    {L10nKey::messageShortcutsTaken, {"A"}},
    {L10nKey::editorTranslateCTA, {"A"}},
    {L10nKey::gifEditorCurrentFrame, {"A"}},
    {L10nKey::gifEditorPlayhead, {"A"}},
    {L10nKey::translationPanelTranslatingTo, {"A"}},
    {L10nKey::translationPanelTranslatedTo, {"A"}},
    {L10nKey::translationPanelAlreadyIn, {"A"}},
    {L10nKey::backgroundPanelPresetReplaceQuestion, {"A"}},
};

class ShippedTexts : public testing::TestWithParam<AppLanguage> {
protected:
    static std::optional<StringsTable> table()
    {
        QFile file(QCoreApplication::applicationDirPath() + "/../share/ruzidizo/" + localizationIdentifier(GetParam())
                   + ".lproj/Localizable.strings");
        if (!file.open(QIODevice::ReadOnly))
            return std::nullopt;
        return parseStringsFile(QString::fromUtf8(file.readAll()));
    }
};

}

TEST_P(ShippedTexts, AreCompleteAndTakeTheirArguments)
{
    const auto table = this->table();
    ASSERT_TRUE(table);

    for (const auto &key : table->keys())
        EXPECT_TRUE(fromRawValue<L10nKey>(key)) << "unknown key " << key.toStdString();

    LocalizationStore store([] { return QStringList(); }, GetParam());
    for (const auto key : allCases<L10nKey>()) {
        const auto name = rawValue(key);
        // What can't be said well in Tibetan yet is shown in English.
        EXPECT_TRUE(GetParam() == AppLanguage::tibetan || !table->value(name).isEmpty())
            << "no text for " << name.toStdString();

        const auto found = templates.find(key);
        const auto arguments = found == templates.end() ? QVariantList() : found->second;
        const auto text = store.format(key, arguments);
        for (const auto &argument : arguments)
            EXPECT_TRUE(text.contains(argument.toString())) << name.toStdString() << ": " << text.toStdString();
        EXPECT_TRUE(key == L10nKey::updaterDownloadingDetail || !text.contains('%'))
            << name.toStdString() << ": " << text.toStdString();
    }
}

INSTANTIATE_TEST_SUITE_P(Languages, ShippedTexts,
                         testing::Values(AppLanguage::simplifiedChinese, AppLanguage::traditionalChinese,
                                         AppLanguage::english, AppLanguage::japanese, AppLanguage::korean,
                                         AppLanguage::french, AppLanguage::german, AppLanguage::spanish,
                                         AppLanguage::tibetan),
                         [](const auto &test) { return localizationIdentifier(test.param).remove('-').toStdString(); });
