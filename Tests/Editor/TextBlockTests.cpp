#include "Editor/Text/AnnotationText.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

TextBlockRequest request(const QString &text, double maximumWidth = 1e6)
{
    return {.text = text, .fontSize = 20, .maximumWidth = maximumWidth};
}

}

TEST(TextBlock, isAsWideAsItsLongestLineAndAsHighAsAllOfThem)
{
    const TextBlock one(request(QStringLiteral("longer line")));
    const TextBlock two(request(QStringLiteral("short\nlonger line\n")));
    EXPECT_EQ(two.size(), (Size{one.size().width, 3 * one.lineHeight()}));
    EXPECT_EQ(TextBlock(request(QString())).size().height, one.lineHeight());
}

TEST(TextBlock, wrapsOnlyWhatIsReallyTooWide)
{
    const QString text = QStringLiteral("some words that need room");
    const double width = TextBlock(request(text)).size().width;
    EXPECT_EQ(TextBlock(request(text, width - 0.4)).lineCount(), 1);
    const TextBlock wrapped(request(text, width / 2));
    EXPECT_GE(wrapped.lineCount(), 2);
    EXPECT_EQ(wrapped.size().width, width / 2);
}

TEST(TextBlock, otherWritingSystemsDoNotMoveTheLines)
{
    EXPECT_EQ(TextBlock(request(QStringLiteral("abc"))).lineHeight(),
              TextBlock(request(QString::fromUtf8("abc 截图"))).lineHeight());
}

TEST(TextBlock, caretsAndPointsMatchAcrossLines)
{
    const QString text = QStringLiteral("first words wrap here\nand another line\n");
    const TextBlock block(request(text, 120));
    ASSERT_GT(block.lineCount(), 3);
    for (int position = 0; position <= text.size(); ++position) {
        const Rect caret = block.caretRect(position);
        EXPECT_EQ(block.positionAt({caret.x, caret.midY()}), position) << position;
    }
    EXPECT_EQ(block.caretRect(0).maxY(), block.size().height);
    EXPECT_EQ(block.caretRect(int(text.size())).minY(), 0);
    EXPECT_EQ(block.rangeRects(0, int(text.size())).size(), std::size_t(block.lineCount() - 1));
}

TEST(AnnotationText, keepsItsLinesWhenItIsShownEnlarged)
{
    const TextAnnotation text{
        .text = QStringLiteral("A few words that wrap in a narrow box"), .fontSize = 16, .layoutWidth = 100};
    const auto written = textBlock(text, TextLimits{});
    const auto shown = textBlock(text, {.minimumFontSize = 24});
    EXPECT_EQ(shown->lineCount(), written->lineCount());
    EXPECT_EQ(shown->size().width, 150);
}
