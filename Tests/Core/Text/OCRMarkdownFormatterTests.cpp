#include "Text/OCRMarkdownFormatter.h"

#include "RecognizedLines.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

QString markdownOf(const QStringList &texts)
{
    std::vector<RecognizedTextLine> lines;
    double top = 1000;
    for (const QString &text : texts)
        lines.push_back(recognizedLine(text, {0, top -= 30, 200, 20}));
    return OCRMarkdownFormatter::markdown(lines);
}

}

TEST(OCRMarkdownFormatter, tellsHeadingsListsAndParagraphsApart)
{
    EXPECT_EQ(markdownOf({"Shopping list:", "• milk", "* two  eggs", "· bread", "Bring a bag", "with you.",
                          "BRING A BAG", "-not an item", "- Later:"}),
              "## Shopping list\n\n- milk\n- two eggs\n- bread\n\nBring a bag with you.\n\n-not an item\n\n## - Later");
    EXPECT_EQ(markdownOf({"设置：", "选择要保存的", "文件夹", "and a name"}),
              "## 设置\n\n选择要保存的文件夹 and a name");
    EXPECT_EQ(markdownOf({QString(47, u'a') + ":", QString(48, u'b') + ":", ":", " "}),
              "## " + QString(47, u'a') + "\n\n" + QString(48, u'b') + ": :");
    EXPECT_EQ(markdownOf({}), "");
}

TEST(OCRMarkdownFormatter, beginsAParagraphWhereLinesAreApart)
{
    const auto joined = [](double gap, double height) {
        const std::vector lines{recognizedLine("first", {0, 500, 90, height}),
                                recognizedLine("second", {0, 500 - gap - height, 90, height})};
        return OCRMarkdownFormatter::markdown(lines);
    };
    EXPECT_EQ(joined(22, 15), "first second");
    EXPECT_EQ(joined(23, 15), "first\n\nsecond");
    EXPECT_EQ(joined(46, 40), "first second");
}
