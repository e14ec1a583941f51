#include "Shell/Texts/LocalizationCatalog.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

class LocalizationCatalogTest : public testing::Test {
protected:
    void write(const QString &directory, const QByteArray &contents)
    {
        ASSERT_TRUE(QDir(m_folder.path()).mkpath(directory));
        QFile file(m_folder.filePath(directory + "/Localizable.strings"));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(contents);
    }

    LocalizationCatalog catalog() { return LocalizationCatalog({m_folder.filePath("a"), m_folder.filePath("b")}); }

private:
    QTemporaryDir m_folder;
};

}

TEST_F(LocalizationCatalogTest, FallsBackToEnglishThenToTheKey)
{
    write("a/en.lproj", R"("toolbarCopy" = "Copy"; "toolbarSave" = "Save";)");
    write("a/de.lproj", R"("toolbarCopy" = "Kopieren"; "toolbarSave" = "";)");

    const auto texts = catalog();
    EXPECT_EQ(texts.text(L10nKey::toolbarCopy, AppLanguage::german), "Kopieren");
    EXPECT_EQ(texts.text(L10nKey::toolbarSave, AppLanguage::german), "Save");
    EXPECT_EQ(texts.text(L10nKey::toolbarUndo, AppLanguage::german), "toolbarUndo");
    EXPECT_EQ(texts.text(L10nKey::toolbarCopy, AppLanguage::korean), "Copy");
    EXPECT_EQ(texts.text(L10nKey::toolbarCopy, AppLanguage::system), "Copy");
}

TEST_F(LocalizationCatalogTest, TakesTheFirstReadableTable)
{
    write("a/ja.lproj", R"("toolbarCopy" = "first)");
    write("b/ja.lproj", R"("toolbarCopy" = "second";)");
    write("a/ko.lproj", R"("toolbarCopy" = "first";)");
    write("b/ko.lproj", R"("toolbarCopy" = "second";)");
    write("b/zh-hans.lproj", R"("toolbarCopy" = "lower case";)");

    const auto texts = catalog();
    EXPECT_EQ(texts.text(L10nKey::toolbarCopy, AppLanguage::japanese), "second");
    EXPECT_EQ(texts.text(L10nKey::toolbarCopy, AppLanguage::korean), "first");
    EXPECT_EQ(texts.text(L10nKey::toolbarCopy, AppLanguage::simplifiedChinese), "lower case");
}
