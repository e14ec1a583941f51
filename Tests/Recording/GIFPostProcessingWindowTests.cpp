#include "Recording/GIFPostProcessingWindow.h"

#include <QPushButton>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <algorithm>

using namespace duzedi;

TEST(GIFPostProcessingWindow, FinishesAnExportAlthoughItIsClosed)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("frames");
    QImage picture(40, 30, QImage::Format_RGB32);
    picture.fill(Qt::red);
    ASSERT_TRUE(FrameFileWriter(path, picture.size()).add(picture, picture.rect(), 0));
    GIFPostProcessingWindow window(FrameFileReader::open(path).value(), {.recordingDuration = 1});
    int closed = 0;
    QObject::connect(&window, &GIFPostProcessingWindow::closed, [&] { ++closed; });
    window.show();

    const auto buttons = window.findChildren<QPushButton *>();
    const auto start = std::find_if(buttons.begin(), buttons.end(), [](auto *button) { return button->isDefault(); });
    ASSERT_NE(start, buttons.end());
    (*start)->click();
    window.close();
    EXPECT_FALSE(window.isVisible());
    EXPECT_EQ(closed, 0);

    window.showFailure("full");
    window.show();
    window.close();
    EXPECT_EQ(closed, 1);
}
