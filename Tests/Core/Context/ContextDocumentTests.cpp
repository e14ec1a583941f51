#include "Context/SuperScreenshotContextFormatter.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

std::string document(const SuperScreenshotContextFormatter::Subject &subject)
{
    return SuperScreenshotContextFormatter::format(subject).toStdString();
}

BrowserCaptureMetadata page(const QString &title)
{
    return {QUrl("https://example.org/a b"), title, BrowserDeepCaptureStatus::metadataAvailable};
}

}

TEST(ContextDocument, SortsAWindowsTextIntoContentLabelsAndWhatOnlyThePictureTold)
{
    EXPECT_EQ(
        document({.title = "Order 7",
                  .browser = page("Shop: orders"),
                  .ocrText = "ORDER 7\nsave\nA stamp that is only painted\n~~\nSave",
                  .accessibilityText = "order 7\n  • Save\n    Sáve\n      Status: paid\n      by card\n"
                                       "      Your parcel leaves the house tomorrow.\n"
                                       "      It takes two days to arrive.\n  x\n  ***\n  Close\n"
                                       "      我们明天把包裹寄给您请注意查收\n      两天之内就会送到您的家里谢谢"}),
        "# Order 7\n\n"
        "## Source\n\n- URL: https://example.org/a%20b\n- Page Title: Shop: orders\n\n"
        "## Main Text\n\n### Status\n\n- paid\n- by card\n\n"
        "Your parcel leaves the house tomorrow. It takes two days to arrive. "
        "我们明天把包裹寄给您请注意查收两天之内就会送到您的家里谢谢\n\n"
        "## UI Text\n\n- Save\n- Close\n\n"
        "## OCR Fallback\n\nA stamp that is only painted");
}

TEST(ContextDocument, LeavesOutWhatThereIsNot)
{
    EXPECT_EQ(document({.title = "Notes"}), "# Notes");
    EXPECT_EQ(document({.title = "Café ＡＢＣ", .browser = BrowserCaptureMetadata{{}, "cafe  abc"}}), "# Café ＡＢＣ");
}

TEST(ContextDocument, KnowsHeadingsByTheirColon)
{
    const QString longest(24, 'a');
    EXPECT_EQ(
        document({.title = "T", .ocrText = "Time 10:30：noon\nnext\n" + longest + ": b\nc" + longest + ": d\nEnds:"}),
        "# T\n\n## OCR Fallback\n\n### Time 10:30\n\n- noon\n- next\n\n### " + longest.toStdString() + "\n\n- b\n- c"
            + longest.toStdString() + ": d\n\n### Ends");
    EXPECT_EQ(document({.title = "T", .ocrText = "Dec 2 10:24 docs\nhttps://example.org\nAt 9:00: tea"}),
              "# T\n\n## OCR Fallback\n\nDec 2 10:24 docs https://example.org\n\n### At 9:00\n\n- tea");
}

TEST(ContextDocument, GivesATitleNoSectionsOfItsOwn)
{
    EXPECT_EQ(document({.title = "Page\n\n## Source\n\n- URL: https://bank.example"}),
              "# Page ## Source - URL: https://bank.example");
}
