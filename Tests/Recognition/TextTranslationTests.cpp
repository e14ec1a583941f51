#include "Recognition/Networks/OnnxNetwork.h"
#include "Recognition/TextTranslation.h"
#include "TinyTranslationModel.h"

#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

class TextTranslation : public testing::Test {
protected:
    TextTranslation() { qputenv("XDG_DATA_HOME", QFile::encodeName(m_data.path())); }
    ~TextTranslation() override { qunsetenv("XDG_DATA_HOME"); }

    QTemporaryDir m_data;
};

}

TEST_F(TextTranslation, usesModelsThatPeopleAdd)
{
    if (!QFile::exists(networkFolder() + "/libonnxruntime.so"))
        GTEST_SKIP() << "ONNX Runtime couldn't be fetched";
    makeTinyTranslationModel(translationModelFolder() + "/en-zh");
    EXPECT_EQ(translateText("open the file\ncopy the window", "en", "zh-Hans"), "打开 这个 文件\n复制 这个 窗口");
    // Spanish goes through English.
    const auto throughEnglish = translateText("la ventana", "es", "zh-Hans");
    ASSERT_TRUE(throughEnglish);
    EXPECT_TRUE(throughEnglish->endsWith("窗口")) << throughEnglish->toStdString();

    std::stop_source source;
    source.request_stop();
    EXPECT_EQ(translateText("open", "en", "zh-Hans", source.get_token()).error().kind,
              TextTranslationError::Kind::cancelled);
}

TEST_F(TextTranslation, tellsAModelForSeveralLanguagesWhichOneIsMeant)
{
    if (!QFile::exists(networkFolder() + "/libonnxruntime.so"))
        GTEST_SKIP() << "ONNX Runtime couldn't be fetched";
    const QString model = translationModelFolder() + "/en-ja";
    makeTinyTranslationModel(model);
    QFile vocabulary(model + "/vocab.json");
    ASSERT_TRUE(vocabulary.open(QIODevice::ReadWrite));
    QJsonObject tokens = QJsonDocument::fromJson(vocabulary.readAll()).object();
    const QJsonValue save = tokens[QChar(0x2581) + QString("保存")];
    tokens[">>jpn<<"] = save; // so that the mark can be seen
    vocabulary.resize(0);
    vocabulary.seek(0);
    vocabulary.write(QJsonDocument(tokens).toJson());
    vocabulary.close();
    EXPECT_EQ(translateText("open the window", "en", "ja"), "保存 打开 这个 窗口");
}

TEST_F(TextTranslation, knowsEnglishAndSpanishByItself)
{
    EXPECT_EQ(translateText("The house is white.\nGood morning", "en", "es"), "La casa es blanca.\nBuenos días");
    qputenv("LC_ALL", "xx_XX.UTF-8"); // not installed
    EXPECT_EQ(translateText("La casa es blanca.", "es", "en"), "The house is white.");
    qunsetenv("LC_ALL");
}

TEST_F(TextTranslation, namesTheModelsThatAreMissing)
{
    EXPECT_EQ(translateText("Save", "en", "de").error().missingModels, QStringList("en-de"));
    EXPECT_EQ(translateText("保存", "zh-Hans", "ja").error().missingModels, (QStringList{"zh-en", "en-ja"}));
    EXPECT_EQ(translateText("Guardar", "es", "fr").error().missingModels, QStringList("en-fr"));
}
