#include "Support/WaitUntil.h"
#include "Text/ScreenshotTranslationService.h"

#include <gtest/gtest.h>

#include <latch>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

using Kind = ScreenshotTranslationError::Kind;

/// "Translates" by quoting, except what holds "bad".
tl::expected<QString, TextTranslationError> quote(const QString &text, const QString &from, const QString &to,
                                                  const std::stop_token &)
{
    if (to == "ja")
        return tl::unexpected(TextTranslationError{TextTranslationError::Kind::missingModels, {from + "-ja"}});
    if (text.contains("bad"))
        return tl::unexpected(TextTranslationError{TextTranslationError::Kind::failed, {}});
    return u'"' + text + u'"';
}

std::vector<RecognizedTextLine> linesOf(const QStringList &texts)
{
    std::vector<RecognizedTextLine> lines;
    for (const QString &text : texts)
        lines.push_back({.text = text});
    return lines;
}

}

TEST(ScreenshotTranslator, translatesLineByLineWhereTheWholeFails)
{
    const ScreenshotTranslator translator(quote);
    const auto translate = [&](const QStringList &lines, TranslationTargetLanguage target) {
        return translator.translate(linesOf(lines), target, {});
    };
    using Target = TranslationTargetLanguage;
    EXPECT_EQ(translate({"Open the window", "Close it"}, Target::spanish)->translatedText,
              "\"Open the window\nClose it\"");
    EXPECT_EQ(translate({"Open the window", "This is bad", "Close the door"}, Target::spanish)->translatedText,
              "\"Open the window\"\nThis is bad\n\"Close the door\"");
    EXPECT_EQ(translate({"This is bad"}, Target::spanish).error().kind, Kind::internalFailure);
    EXPECT_EQ(translate({}, Target::spanish).error().kind, Kind::emptyText);
    EXPECT_EQ(translate({"Open the window"}, Target::english).error(),
              (ScreenshotTranslationError{Kind::alreadyInTargetLanguage, {}, "Open the window"}));
    EXPECT_EQ(translate({"Open the window and the door", "Abra la ventana por favor"}, Target::english)->translatedText,
              "Open the window and the door\n\"Abra la ventana por favor\"");
    EXPECT_EQ(translate({"Open the window"}, Target::japanese).error(),
              (ScreenshotTranslationError{Kind::translationResourcesNeedDownload, {"en-ja"}}));
}

TEST(ScreenshotTranslationService, answersOnlyTheNewestRequest)
{
    std::latch secondHasBegun(1);
    const auto translate = [&](const QString &text, const QString &from, const QString &to,
                               const std::stop_token &stop) {
        if (text.startsWith("First"))
            secondHasBegun.wait(); // it ends only when it is outdated
        return quote(text, from, to, stop);
    };
    ScreenshotTranslationService service{ScreenshotTranslator(translate)};
    QStringList answers;
    const auto answer = [&](const ScreenshotTranslator::Outcome &outcome) { answers << outcome->sourceText; };
    service.translate(QString("First open the window"), TranslationTargetLanguage::spanish, answer);
    service.translate(QString("Then close the window"), TranslationTargetLanguage::spanish, answer);
    secondHasBegun.count_down();
    ASSERT_TRUE(waitUntil([&] { return !answers.isEmpty(); }));
    service.translate(QString("Now open the door"), TranslationTargetLanguage::spanish, answer);
    ASSERT_TRUE(waitUntil([&] { return answers.size() > 1; }));
    EXPECT_EQ(answers, (QStringList{"Then close the window", "Now open the door"}));
}
