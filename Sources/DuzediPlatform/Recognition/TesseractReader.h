#pragma once

#include "Recognition/ReadLine.h"

#include <QImage>
#include <QStringList>

#include <memory>
#include <optional>
#include <stop_token>

namespace tesseract {
class TessBaseAPI;
}

namespace duzedi {

/// Reads text in many languages, with more errors than the networks make. For one thread at a time.
class TesseractReader {
public:
    /// `languages` are names of its data: "eng", "chi_sim". Nothing where none of them is installed.
    [[nodiscard]] static std::optional<TesseractReader> open(const QStringList &languages);

    /// Finds the lines of a picture. Nothing when it was stopped or failed.
    [[nodiscard]] std::optional<std::vector<ReadLine>> readPicture(const QImage &picture, const std::stop_token &stop);
    /// Reads what is known to be one line.
    [[nodiscard]] std::optional<ReadLine> readLine(const QImage &picture, const QRect &line,
                                                   const std::stop_token &stop);

private:
    explicit TesseractReader(std::shared_ptr<tesseract::TessBaseAPI> engine)
        : m_engine(std::move(engine))
    {
    }
    [[nodiscard]] bool read(const QImage &picture, double magnification, const std::stop_token &stop);

    std::shared_ptr<tesseract::TessBaseAPI> m_engine;
};

}
