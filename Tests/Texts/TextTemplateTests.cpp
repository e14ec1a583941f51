#include "Shell/Texts/TextTemplate.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(TextTemplate, FillsWhatFitsAndLeavesTheRest)
{
    struct Case {
        QString text;
        QVariantList arguments;
        QString expected;
    };
    const Case cases[] = {
        {"%@ of %@", {"1 MB", "2 MB"}, "1 MB of 2 MB"},
        {"%2$@ before %1$@", {"a", "b"}, "b before a"},
        {"%d%% of %d", {7, 12000LL}, "7% of 12000"},
        {"%.1f s", {2.25}, "2,3 s"},
        {"%@", {"%@ %d"}, "%@ %d"},
        // Arguments that are missing, too many or of another kind.
        {"%@ and %@", {"a"}, "a and %@"},
        {"%d", {"text"}, "%d"},
        {"%@", {5}, "%@"},
        {"%9$@ %s %n 100 %", {"a", "b"}, "%9$@ %s %n 100 %"},
    };
    for (const auto &[text, arguments, expected] : cases)
        EXPECT_EQ(fillTemplate(text, arguments, QLocale("fr")), expected) << text.toStdString();
}
