#include "Shell/Texts/StringsFile.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(StringsFile, ReadsEntriesBetweenComments)
{
    const auto table = parseStringsFile(uR"(/* A heading; with "signs" = in it */
"plain" = "Text";
// "skipped" = "Text";
"escaped"="say \"hi\"\n\\ 你好" ; "empty" = "";)");

    const StringsTable expected{
        {"plain", "Text"}, {"escaped", QString::fromUtf8("say \"hi\"\n\\ 你好")}, {"empty", ""}};
    EXPECT_EQ(table, expected);
}

TEST(StringsFile, RefusesAFileWithAMistake)
{
    for (const auto *text : {u"\"a\" = \"b\"", u"\"a\" \"b\";", u"\"a\" = \"b;", u"\"a\" = b;", u"/* \"a\" = \"b\";",
                             u"\"a\" = \"b\"; rest", u"\"a\" = \"b\\"})
        EXPECT_FALSE(parseStringsFile(text)) << QString::fromUtf16(text).toStdString();
}
