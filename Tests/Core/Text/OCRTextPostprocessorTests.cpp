#include "Text/OCRTextPostprocessor.h"

#include "RecognizedLines.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(OCRTextPostprocessor, dropsWhatIsNoText)
{
    struct Case {
        const char16_t *text;
        double height;
        float confidence;
        bool isKept;
    };
    const Size picture{2500, 1000}; // text is at least 10 high
    for (const auto &[text, height, confidence, isKept] : {
             Case{u"Save as", 20, 0.21F, false},
             Case{u"Save as", 20, 0.22F, true},
             Case{u"OK", 20, 0.9F, false},
             Case{u"UI", 20, 0.9F, true},
             Case{u"U I", 3, 0.9F, true},
             Case{u"保存", 20, 0.8F, true},
             Case{u"保存", 20, 0.7F, false},
             Case{u"保存", 9, 0.8F, false},
             Case{u"— • —", 20, 0.9F, false},
             Case{u"<a/b/c>", 20, 0.9F, false},
             Case{u"Help", 9, 0.9F, false},
             Case{u"Help", 10, 0.9F, true},
             Case{u"Library", 9, 0.9F, true},
         }) {
        const auto line = recognizedLine(QString::fromUtf16(text), {0, 0, 90, height}, confidence);
        EXPECT_EQ(OCRTextPostprocessor::shouldKeepLine(line, picture), isKept)
            << line.text.toStdString() << ", " << height << " high, confidence " << confidence;
    }
}

TEST(OCRTextPostprocessor, readsRowsFromTheTopAndEachFromTheLeft)
{
    const auto lines = OCRTextPostprocessor::cleanedLines(
        {
            recognizedLine("below", {0, 100, 90, 20}),
            recognizedLine("right part", {300, 204, 90, 20}),
            recognizedLine("left", {0, 193, 90, 20}),
            recognizedLine("above", {500, 300, 90, 20}),
        },
        {1000, 800});
    EXPECT_EQ(textsOf(lines), (QStringList{"above", "left", "right part", "below"}));
    EXPECT_EQ(lines.back().index, 3);
    EXPECT_EQ(lines.back().words.front().lineIndex, 3);
    EXPECT_EQ(lines.back().words.front().order, 4);
}
