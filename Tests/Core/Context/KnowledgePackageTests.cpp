#include "Context/KnowledgePackageWriter.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

const Date noon = Date::fromDateTime(QDateTime({2025, 1, 31}, {12, 15, 42}));

KnowledgePackageContent capture(const QString &title)
{
    return {.png = "picture",
            .capture = {SuperScreenshotCaptureMode::window, {0, 25, 800, 600.5}},
            .source = {.appName = "Files", .processIdentifier = 42, .windowID = 7, .windowTitle = title}};
}

QByteArray contentOf(const QString &path)
{
    QFile file(path);
    EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << path.toStdString();
    return file.readAll();
}

struct Packages : testing::Test {
    QTemporaryDir root;
    KnowledgePackageWriter writer{root.path() + "/Library"};

    QString nameFor(const KnowledgePackageContent &content)
    {
        const auto written = writer.writePackage(content, noon);
        return written ? QDir(written->packageDirectory).dirName() : written.error().text();
    }
};

}

TEST_F(Packages, HoldThePictureADocumentAndADescription)
{
    auto content = capture("a/b \"c\"\\");
    content.browser =
        BrowserCaptureMetadata{QUrl("https://example.org/"), {}, BrowserDeepCaptureStatus::metadataAvailable};
    content.ocrText = QString::fromUtf8("ab\n🇩🇪d");
    content.accessibility = {"Grüße", 3, true};
    const Date inUtc = Date::fromDateTime(QDateTime({2025, 1, 31}, {9, 15, 42}, Qt::UTC));
    const auto written = writer.writePackage(content, inUtc);
    ASSERT_TRUE(written);
    EXPECT_EQ(contentOf(written->screenshotPath), "picture");
    EXPECT_EQ(contentOf(written->packageDirectory + "/context.md"), written->contextText.toUtf8());
    EXPECT_EQ(contentOf(written->packageDirectory + "/metadata.json"), R"({
  "browser" : {
    "status" : "metadataAvailable",
    "url" : "https:\/\/example.org\/"
  },
  "capture" : {
    "mode" : "window",
    "rect" : [
      [
        0,
        25
      ],
      [
        800,
        600.5
      ]
    ]
  },
  "createdAt" : "2025-01-31T09:15:42Z",
  "files" : {
    "contextMarkdown" : "context.md",
    "metadata" : "metadata.json",
    "screenshot" : "screenshot.png"
  },
  "schemaVersion" : 1,
  "source" : {
    "appName" : "Files",
    "processIdentifier" : 42,
    "windowID" : 7,
    "windowTitle" : "a\/b \"c\"\\"
  },
  "text" : {
    "accessibilityNodeCount" : 3,
    "accessibilityTextLength" : 5,
    "accessibilityTextWasTruncated" : true,
    "ocrLength" : 5
  }
})");
}

TEST_F(Packages, AreNamedAfterTheirTimeAndTitle)
{
    const std::pair<QString, QString> names[] = {
        {" Report:  Q1/Q2 ", "Report--Q1-Q2"},
        {" \t\n", "zivudev"},
        {"???", "---"},
        {"Notes", "Notes"},
        {"Notes", "Notes-2"},
        {"Notes", "Notes-3"},
        {QString(100, 'a'), QString(64, 'a')},
        {"../../etc", "..-..-etc"},
    };
    for (const auto &[title, name] : names)
        EXPECT_EQ(nameFor(capture(title)), "20250131-121542-" + name);
}

TEST_F(Packages, HaveNamesThatTheDiskTakes)
{
    const QString family = QString::fromUtf8("👨‍👩‍👧‍👦");
    for (int i = 0; i < 2; ++i) {
        const QString name = nameFor(capture(family.repeated(64)));
        EXPECT_TRUE(QDir(root.path() + "/Library/Packages/" + name).exists("metadata.json")) << name.toStdString();
        EXPECT_TRUE(name.startsWith("20250131-121542-" + family.repeated(9))) << name.toStdString();
    }
}

TEST_F(Packages, FailWithoutAPicture)
{
    auto content = capture("Notes");
    content.png.clear();
    EXPECT_FALSE(writer.writePackage(content, noon));
}
