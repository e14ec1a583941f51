#include "Recognition/TesseractReader.h"
#include "Recognition/TextLanguage.h"
#include "Recognition/TextRecognition.h"

#include <QPainter>
#include <QStringList>

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

QFont font()
{
    QFont font(QStringLiteral("Noto Sans CJK SC"));
    font.setPixelSize(18);
    return font;
}

/// Text as an interface shows it, in a picture whose background is transparent.
QImage pictureOf(const QStringList &lines, QSize size = {400, 120})
{
    QImage picture(size, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setFont(font());
    for (int i = 0; i < lines.size(); ++i)
        painter.drawText(QPoint(20, 40 + 40 * i), lines[i]);
    return picture;
}

}

TEST(TextRecognition, findsLinesAndTheirWords)
{
    const auto lines = recognizeText(pictureOf({"Save the picture", "保存图片"}));
    ASSERT_TRUE(lines);
    ASSERT_EQ(lines->size(), 2U);
    EXPECT_EQ(lines->front().text, "Save the picture");
    EXPECT_EQ(lines->front().recognizedLanguage, "en");
    EXPECT_EQ(lines->back().text, "保存图片");
    EXPECT_EQ(lines->back().words.size(), 1U);

    ASSERT_EQ(lines->front().words.size(), 3U);
    const RecognizedTextItem &last = lines->front().words.back();
    EXPECT_EQ(last.text, "picture");
    // The picture is read at twice its size; y grows upwards.
    const QFontMetrics metrics(font());
    EXPECT_NEAR(last.bounds.x, 2 * (20 + metrics.horizontalAdvance("Save the ")), 6);
    EXPECT_NEAR(last.bounds.maxX(), 2 * (20 + metrics.horizontalAdvance("Save the picture")), 8);
    EXPECT_TRUE(last.bounds.contains(Point{last.bounds.midX(), 2 * (120 - 36)}));
}

TEST(TextRecognition, readsLettersAtTheEdge)
{
    const QFontMetrics metrics(font());
    const QString text = "int main(int argc)";
    const QRect letters = metrics.tightBoundingRect(text).translated(20, 40);
    const auto lines = recognizeText(pictureOf({text}).copy(letters));
    ASSERT_TRUE(lines);
    ASSERT_EQ(lines->size(), 1U);
    EXPECT_EQ(lines->front().text, text);
    EXPECT_GE(lines->front().bounds.x, 0);
    EXPECT_LE(lines->front().bounds.maxX(), 2 * letters.width());
}

TEST(TextRecognition, readsTheLanguageOfTheInterfaceToo)
{
    const QStringList texts{"Où êtes-vous ?", "Déjà reçu", "Save as copy", "保存文件"};
    const auto readTexts = [&] {
        QStringList read;
        const auto lines = recognizeText(pictureOf(texts, {400, 200}));
        for (const auto &line : lines.value())
            read << line.text;
        return read;
    };
    setInterfaceLanguageToRecognize("fr");
    EXPECT_EQ(readTexts(), texts);
    setInterfaceLanguageToRecognize("en");
    EXPECT_EQ(readTexts().mid(2), texts.mid(2));
}

TEST(TextRecognition, readsAccentsOfALanguageThatTheLineTells)
{
    const QString text = "Los niños leen periódicos en la biblioteca";
    const auto lines = recognizeText(pictureOf({text, "The library opens on Sundays"}, {500, 120}));
    ASSERT_TRUE(lines);
    ASSERT_EQ(lines->size(), 2U);
    EXPECT_EQ(lines->front().text, text);
    EXPECT_EQ(lines->back().text, "The library opens on Sundays");
}

/// Where the networks can't be had
TEST(TesseractReader, readsWholePictures)
{
    auto reader = TesseractReader::open({"chi_sim", "eng"});
    ASSERT_TRUE(reader);
    const QImage text = pictureOf({"Save the picture", "保存图片"});
    QImage picture(text.size(), QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter(&picture).drawImage(0, 0, text);
    picture.invertPixels();
    const auto lines = reader->readPicture(picture, {});
    ASSERT_TRUE(lines);
    ASSERT_EQ(lines->size(), 2U);
    EXPECT_EQ(lines->back().characters.size(), 4U);
}

TEST(TextRecognition, anEmptyPictureIsNoError)
{
    const auto lines = recognizeText(pictureOf({}));
    ASSERT_TRUE(lines);
    EXPECT_TRUE(lines->empty());
    EXPECT_EQ(recognizeText({}).error(), TextRecognitionError::recognitionFailed);
}

TEST(TextRecognition, canBeCancelled)
{
    std::stop_source source;
    source.request_stop();
    EXPECT_EQ(recognizeText(pictureOf({"Save"}), source.get_token()).error(), TextRecognitionError::cancelled);
}

TEST(TextLanguage, isToldFromAFewWords)
{
    for (const auto &[text, language] : {std::pair{"Save file", "en"},
                                         {"Guardar como", "es"},
                                         {"Datei öffnen", "de"},
                                         {"Enregistrer sous", "fr"},
                                         {"保存文件", "zh-Hans"},
                                         {"未安装", "zh-Hans"},
                                         {"Python 版本", "zh-Hans"},
                                         {"檔案管理員設定", "zh-Hant"},
                                         {"設定を開く", "ja"},
                                         {"파일 열기", "ko"},
                                         {"བོད་ཡིག", "bo"}})
        EXPECT_EQ(languageOf(text), language) << text;
    EXPECT_EQ(languageOf("1234 ..."), std::nullopt);
}
