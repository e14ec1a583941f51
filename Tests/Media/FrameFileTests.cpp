#include "Media/FrameFile.h"

#include "Support/FullDisk.h"

#include <QPainter>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

class FrameFile : public ::testing::Test {
protected:
    /// Every second one changes a small part, the others nearly everything.
    void write(int count)
    {
        FrameFileWriter writer(path, size);
        QImage picture(size, QImage::Format_RGB32);
        picture.fill(Qt::white);
        for (int i = 0; i < count; ++i) {
            const QRect changed = i % 2 ? QRect(i % 90, 5, 20, 9) : QRect(0, 0, 90, 61);
            QPainter painter(&picture);
            for (int y = changed.top(); y <= changed.bottom(); ++y)
                painter.fillRect(QRect(changed.x(), y, changed.width(), 1),
                                 QColor::fromHsv((i * 37 + y * 91) % 360, 200, 255));
            painter.end();
            ASSERT_TRUE(writer.add(picture, changed, i * 0.1));
            pictures.push_back(picture);
        }
    }

    const QSize size{111, 63};
    QTemporaryDir folder;
    QString path = folder.filePath("frames");
    std::vector<QImage> pictures;
};

}

TEST_F(FrameFile, GivesEveryPictureBackInAnyOrder)
{
    write(60);
    auto reader = FrameFileReader::open(path);
    ASSERT_TRUE(reader);
    EXPECT_EQ(reader->size(), size);
    ASSERT_EQ(reader->times().size(), 60U);
    EXPECT_DOUBLE_EQ(reader->times()[59], 5.9);
    for (std::size_t i = 0; i < 60; ++i)
        EXPECT_EQ(reader->picture(i), pictures[i]) << i;
    for (const std::size_t i : {59U, 0U, 31U, 30U, 58U, 7U})
        EXPECT_EQ(reader->picture(i), pictures[i]) << i;
}

TEST_F(FrameFile, EndsWhereTheRecordingWasCutOff)
{
    write(10);
    QFile file(path);
    ASSERT_TRUE(file.resize(file.size() - 3));
    auto reader = FrameFileReader::open(path);
    ASSERT_TRUE(reader);
    ASSERT_EQ(reader->times().size(), 9U);
    EXPECT_EQ(reader->picture(8), pictures[8]);

    ASSERT_TRUE(file.resize(20));
    EXPECT_FALSE(FrameFileReader::open(path));
}

TEST_F(FrameFile, NeverReplacesAnotherRecording)
{
    write(3);
    FrameFileWriter writer(path, size);
    const auto added = writer.add(pictures[0], QRect({}, size), 0);
    ASSERT_FALSE(added);
    EXPECT_EQ(added.error().code, std::errc::file_exists);
    EXPECT_EQ(FrameFileReader::open(path)->times().size(), 3U);
}

TEST_F(FrameFile, KeepsNoHalfPictureOnAFullDisk)
{
    write(2);
    const qint64 complete = QFileInfo(path).size();
    ASSERT_TRUE(QFile::remove(path));

    const duzedi::testing::FullDisk full(static_cast<rlim_t>(complete + 40));
    FrameFileWriter writer(path, size);
    EXPECT_TRUE(writer.add(pictures[0], pictures[0].rect(), 0));
    EXPECT_TRUE(writer.add(pictures[1], QRect(1, 5, 20, 9), 0.1));
    EXPECT_FALSE(writer.add(pictures[0], pictures[0].rect(), 0.2));
    EXPECT_EQ(QFileInfo(path).size(), complete);
}
