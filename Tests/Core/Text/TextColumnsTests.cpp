#include "Text/OCRTextPostprocessor.h"

#include "RecognizedLines.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

/// Lines below each other, named after their column.
void appendColumn(std::vector<RecognizedTextLine> &lines, const QString &name, double x,
                  const std::vector<double> &widths, double top = 800, double step = 30)
{
    int number = 0;
    for (const double width : widths) {
        lines.push_back(recognizedLine(name + QString::number(++number), {x, top - 20, width, 20}));
        top -= step;
    }
}

QStringList readingOrder(const std::vector<RecognizedTextLine> &lines)
{
    return textsOf(OCRTextPostprocessor::cleanedLines(lines, {1000, 1000}));
}

}

TEST(TextColumns, aPageIsReadColumnByColumnBelowItsTitle)
{
    std::vector<RecognizedTextLine> lines{recognizedLine("title", {100, 900, 700, 40})};
    appendColumn(lines, "left", 0, {390, 400, 380, 200});
    appendColumn(lines, "right", 450, {400, 395, 400, 300});
    EXPECT_EQ(readingOrder(lines),
              (QStringList{"title", "left1", "left2", "left3", "left4", "right1", "right2", "right3", "right4"}));
}

TEST(TextColumns, textBelowTheColumnsComesAfterBoth)
{
    std::vector<RecognizedTextLine> lines{recognizedLine("short", {0, 620, 200, 20}),
                                          recognizedLine("wide", {0, 580, 700, 20})};
    // Their paragraphs end at the same height.
    appendColumn(lines, "left", 0, {390, 400, 380}, 800, 25);
    appendColumn(lines, "left, on", 0, {400, 380}, 700, 25);
    appendColumn(lines, "right", 450, {400, 395, 400}, 800, 25);
    appendColumn(lines, "right, on", 450, {300}, 700, 25);
    EXPECT_EQ(readingOrder(lines),
              (QStringList{"left1", "left2", "left3", "left, on1", "left, on2", "right1", "right2", "right3",
                           "right, on1", "short", "wide"}));
}

TEST(TextColumns, messagesOnBothSidesStayInTheirOrder)
{
    std::vector<RecognizedTextLine> lines;
    appendColumn(lines, "question", 0, {300, 300}, 800, 25);
    appendColumn(lines, "answer", 450, {300, 290}, 740, 25);
    appendColumn(lines, "thanks", 0, {300, 280}, 680, 25);
    appendColumn(lines, "welcome", 450, {300, 290}, 620, 25);
    EXPECT_EQ(
        readingOrder(lines),
        (QStringList{"question1", "question2", "answer1", "answer2", "thanks1", "thanks2", "welcome1", "welcome2"}));
}

TEST(TextColumns, aListBesideOtherContentIsReadFirst)
{
    std::vector<RecognizedTextLine> lines;
    appendColumn(lines, "place", 0, {60, 90, 50, 80}, 800, 44);
    appendColumn(lines, "text", 250, {500, 520, 480, 510, 300}, 788, 27);
    EXPECT_EQ(readingOrder(lines),
              (QStringList{"place1", "place2", "place3", "place4", "text1", "text2", "text3", "text4", "text5"}));
}

TEST(TextColumns, theRowsOfATableStayWhole)
{
    std::vector<RecognizedTextLine> lines;
    appendColumn(lines, "name", 0, {60, 190, 100, 80});
    appendColumn(lines, "size", 300, {50, 40, 60, 50});
    appendColumn(lines, "date", 500, {120, 120, 120, 120});
    EXPECT_EQ(readingOrder(lines).mid(0, 6), (QStringList{"name1", "size1", "date1", "name2", "size2", "date2"}));
}
