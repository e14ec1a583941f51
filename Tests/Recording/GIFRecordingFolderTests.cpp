#include "Recording/GIFRecordingFolder.h"

#include <QFileInfo>

#include <gtest/gtest.h>

using namespace duzedi;

TEST(GIFRecordingFolder, ErasesWhatHasNoPictureButNothingThatCannotBeRead)
{
    const QString empty = GIFRecordingFolder::create().value().framesPath(); // nobody uses them any more
    const QString unreadable = GIFRecordingFolder::create().value().framesPath();
    ASSERT_TRUE(QFile::link(unreadable, unreadable)); // a circle, for the superuser can read any file

    EXPECT_TRUE(GIFRecordingFolder::unfinished().empty());
    EXPECT_FALSE(QFileInfo::exists(QFileInfo(empty).path()));
    EXPECT_TRUE(QFileInfo(unreadable).isSymLink());
}
