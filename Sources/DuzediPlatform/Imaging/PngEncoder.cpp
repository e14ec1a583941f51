#include "Imaging/PngEncoder.h"

#include <csetjmp>
#include <png.h>
#include <zlib.h>

namespace duzedi {

namespace {

struct Compression {
    int filters = PNG_FILTER_NONE;
    int strategy = Z_DEFAULT_STRATEGY;
};

/// What programs draw repeats itself, and compresses best as it is. In photographs neighbouring pixels are only alike:
/// there the filters pay, and looking for repetitions doesn't.
Compression compressionFor(const QImage &image)
{
    constexpr int rowStep = 16;
    qint64 repeated = 0;
    qint64 all = 0;
    for (int y = 0; y < image.height(); y += rowStep) {
        const auto *row = reinterpret_cast<const QRgb *>(image.constScanLine(y));
        for (int x = 1; x < image.width(); ++x)
            repeated += row[x] == row[x - 1];
        all += image.width();
    }
    if (repeated * 4 > all)
        return {};
    return {PNG_ALL_FILTERS, Z_RLE};
}

void append(png_structp png, png_bytep data, png_size_t size)
{
    static_cast<QByteArray *>(png_get_io_ptr(png))
        ->append(reinterpret_cast<const char *>(data), static_cast<qsizetype>(size));
}

/// An error jumps back out of the library: nothing in here may need a destructor.
bool write(png_structp png, png_infop info, const QImage &image, const Compression &compression)
{
    if (setjmp(png_jmpbuf(png))) // NOLINT(cert-err52-cpp): the library knows no other way
        return false;
    constexpr int level = 2; // the higher ones take longer for a few percent
    const bool hasAlpha = image.format() == QImage::Format_ARGB32;
    png_set_IHDR(png, info, static_cast<png_uint_32>(image.width()), static_cast<png_uint_32>(image.height()), 8,
                 hasAlpha ? PNG_COLOR_TYPE_RGB_ALPHA : PNG_COLOR_TYPE_RGB, PNG_INTERLACE_NONE,
                 PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_set_compression_level(png, level);
    png_set_compression_strategy(png, compression.strategy);
    png_set_compression_buffer_size(png, 1 << 18);
    png_set_filter(png, PNG_FILTER_TYPE_BASE, compression.filters);
    png_write_info(png, info);
    if constexpr (Q_BYTE_ORDER == Q_LITTLE_ENDIAN) {
        png_set_bgr(png);
    } else {
        png_set_swap_alpha(png);
    }
    if (!hasAlpha)
        png_set_filler(png, 0, Q_BYTE_ORDER == Q_LITTLE_ENDIAN ? PNG_FILLER_AFTER : PNG_FILLER_BEFORE);
    for (int y = 0; y < image.height(); ++y)
        png_write_row(png, image.constScanLine(y));
    png_write_end(png, info);
    return true;
}

}

QByteArray encodedPng(const QImage &image)
{
    const QImage pixels = image.convertToFormat(image.hasAlphaChannel() ? QImage::Format_ARGB32 : QImage::Format_RGB32);
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png ? png_create_info_struct(png) : nullptr;
    QByteArray file;
    if (info && !pixels.isNull()) {
        png_set_write_fn(png, &file, &append, [](png_structp) {});
        if (!write(png, info, pixels, compressionFor(pixels)))
            file.clear();
    }
    png_destroy_write_struct(&png, &info);
    return file;
}

}
