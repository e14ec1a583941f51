#include "Memory/ClipboardTextClassifier.h"
#include "Memory/VisualMemorySummaryTagger.h"

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::VisualMemorySummaryTagger;

namespace {

const QString screenshotName = "screenshot_2025-01-01_10-00-00.png";
const VisualMemorySource notes{"Notes", "Notes", std::nullopt};

TEST(VisualMemorySummary, IsTheFirstLineThatSaysSomething)
{
    struct Case {
        Subject subject;
        QString summary;
    };
    const QString sentence = QString("word ").repeated(40).trimmed();
    const Case cases[] = {
        {{screenshotName, "3 minutes ago\nQuarterly revenue grew 12% in Q3. Next steps", notes},
         "Quarterly revenue grew 12% in Q3"},
        {{screenshotName, "# Notes\nOK\nDeploy the new build", notes}, "Deploy the new build"},
        {{screenshotName, "my  PLAN for today\nSomething else", {"Writer", "My plan for today", {}}}, "Something else"},
        {{screenshotName, "hello\n你好\n你好世界", notes}, "你好世界"},
        {{screenshotName, sentence, notes}, sentence.left(86)},
        {{screenshotName, "", {"Writer", "Annual report", {}}}, "Annual report"},
        {{screenshotName, "", notes}, "Screenshot"},
        {{"gif_2025-01-01_10-00-00.gif", "", notes, ExportKind::gif}, "gif 2025 01 01 10 00 00"},
        {{"clipboard-0123.txt", "https://example.com/a/long/path", notes, ExportKind::clipboardText}, "example.com"},
        {{"clipboard-0123.txt", "\n  int x = 1;\nreturn x;", notes, ExportKind::clipboardText}, "int x = 1;"},
        {{"", "", {}, ExportKind::videoMOV}, "MOV video recording"},
    };
    for (const Case &c : cases)
        EXPECT_EQ(makeSummary(c.subject).toStdString(), c.summary.toStdString());
}

TEST(VisualMemoryTags, NameTopicsThenTheProgramThenTheKind)
{
    EXPECT_EQ(makeTags({screenshotName, "Payment failed: timeout", notes}),
              QStringList({"error", "payment", "notes", "screenshot"}));
    EXPECT_EQ(makeTags({"clipboard.txt", "https://example.com", {"Text Edit", {}, {}}, ExportKind::clipboardText}),
              QStringList({"link", "text-edit", "clipboard", "text"}));
    const QString everything = "github error figma chart claude invoice api price paper";
    EXPECT_EQ(makeTags({screenshotName, everything, notes}).size(), 8);
}

TEST(ClipboardText, IsALinkOnlyWithFewWordsBesideTheAddress)
{
    using Kind = ClipboardContentKind;
    const std::pair<const char *, Kind> cases[] = {
        {" https://example.com ", Kind::link},
        {"someone@example.com", Kind::link},
        {"see www.example.com", Kind::link},
        {"Read the docs at https://example.com", Kind::plainText},
        {"let me check", Kind::codeSnippet},
        {"x = f(a);", Kind::plainText},
        {"a = 1\nb = (2)", Kind::codeSnippet},
        {"{ a: 1 }", Kind::codeSnippet},
        {"", Kind::plainText},
    };
    for (const auto &[text, kind] : cases)
        EXPECT_EQ(ClipboardTextClassifier::classify(text), kind) << text;
    EXPECT_EQ(ClipboardTextClassifier::primaryURL("Look (at http://example.com/a?b=1)."),
              QUrl("http://example.com/a?b=1"));
    EXPECT_EQ(ClipboardTextClassifier::primaryURL("ask someone@example.com."), QUrl("mailto:someone@example.com"));
}

}
