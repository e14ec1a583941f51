#include "Text/UnwrappedLines.h"

#include "RecognizedLines.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(UnwrappedLines, joinsSentencesButNoEntriesOfAList)
{
    const auto line = [](const QString &text, double top) {
        RecognizedTextLine result = recognizedLine(text, {50, 900 - top, 10.0 * static_cast<double>(text.size()), 20});
        for (RecognizedTextItem &word : result.words)
            word.bounds.width = 10.0 * static_cast<double>(word.text.size());
        return result;
    };
    const std::vector lines{
        line("The train leaves at nine and", 0), // two paragraphs
        line("arrives at noon.", 25),
        line("Bring something to eat for the", 60),
        line("Way.", 85),
        line("Open a file", 150), // a menu
        line("Save", 175),
        line("Print the page", 200),
    };
    EXPECT_EQ(unwrappedLines(lines),
              (QStringList{"The train leaves at nine and arrives at noon.", "Bring something to eat for the Way.",
                           "Open a file", "Save", "Print the page"}));
    EXPECT_TRUE(unwrappedLines({}).isEmpty());
}
