#include "Text/RecognizedTextSelection.h"

#include "RecognizedLines.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(RecognizedTextSelection, takesTheWordsBetweenTwoOfThemInEitherDirection)
{
    const std::vector lines{recognizedLine("open the file"), recognizedLine("and save it")};
    std::vector<RecognizedTextItem> words;
    for (const auto &line : lines)
        words.insert(words.end(), line.words.begin(), line.words.end());

    const auto forwards = RecognizedTextSelection::rangeWordIDs(words[2].id, words[4].id, words);
    EXPECT_EQ(RecognizedTextSelection::joinedText(lines, forwards), "file\nand save");
    EXPECT_EQ(RecognizedTextSelection::rangeWordIDs(words[4].id, words[2].id, words), forwards);
    EXPECT_TRUE(RecognizedTextSelection::rangeWordIDs(words[2].id, QUuid::createUuid(), words).isEmpty());

    const auto secondLine = RecognizedTextSelection::lineWordIDs(lines[1]);
    EXPECT_EQ(RecognizedTextSelection::joinedText(lines, secondLine), "and save it");
}
