#include "Editor/Text/TextBlock.h"

#include "Annotations/AnnotationFont.h"
#include "Annotations/GlyphPicture.h"
#include "Geometry/UpwardSpace.h"

#include <QCache>
#include <QCoreApplication>
#include <QFontMetricsF>
#include <QPainter>
#include <QTextLayout>
#include <QThread>
#include <QThreadStorage>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr double unlimited = 1e6; // in the units of the reference size

/// What stands between two line breaks that were typed.
struct Paragraph {
    std::unique_ptr<QTextLayout> layout;
    int start = 0; // in the whole text
    int firstLine = 0;
};

QTextOption lineOption(QTextOption::WrapMode mode)
{
    QTextOption option;
    option.setWrapMode(mode);
    if (mode == QTextOption::NoWrap)
        option.setFlags(QTextOption::IncludeTrailingSpaces);
    return option;
}

/// Breaks a paragraph into lines and returns the width of the longest one.
double breakLines(QTextLayout &layout, QTextOption::WrapMode mode, double width)
{
    layout.setTextOption(lineOption(mode));
    double longest = 0;
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        line.setLineWidth(width);
        longest = std::max(longest, line.naturalTextWidth());
    }
    layout.endLayout();
    return longest;
}

}

struct TextBlock::Lines {
    std::vector<Paragraph> paragraphs;
    GlyphPicture glyphs;
    double scale = 1; // of the reference size
    double baseline = 0; // below the top of its line
    double lineHeight = 0;
    double textWidth = 0;
    int lineCount = 0;
    Size size;

    void splitAtLineBreaks(const QString &text);
    double measure();
    void wrap(QTextOption::WrapMode mode, double width);
    void collectGlyphs();

    [[nodiscard]] const Paragraph &paragraphWithPosition(int position) const;
    [[nodiscard]] const Paragraph &paragraphWithLine(int line) const;
    [[nodiscard]] Rect lineRect(int line, double fromX, double toX) const;
};

void TextBlock::Lines::splitAtLineBreaks(const QString &text)
{
    int start = 0;
    for (const QString &line : text.split(u'\n')) {
        paragraphs.push_back({std::make_unique<QTextLayout>(line, annotationFont(QFont::DemiBold)), start});
        paragraphs.back().layout->setCacheEnabled(true);
        start += static_cast<int>(line.size()) + 1;
    }
}

double TextBlock::Lines::measure()
{
    double longest = 0;
    for (const Paragraph &paragraph : paragraphs)
        longest = std::max(longest, breakLines(*paragraph.layout, QTextOption::NoWrap, unlimited) * scale);
    const double space = QFontMetricsF(annotationFont(QFont::DemiBold)).horizontalAdvance(u' ') * scale;
    return std::max(1.0, std::ceil(std::max(longest, space)));
}

void TextBlock::Lines::wrap(QTextOption::WrapMode mode, double width)
{
    lineCount = 0;
    for (Paragraph &paragraph : paragraphs) {
        breakLines(*paragraph.layout, mode, width / scale);
        paragraph.firstLine = lineCount;
        lineCount += paragraph.layout->lineCount();
    }
}

void TextBlock::Lines::collectGlyphs()
{
    for (const Paragraph &paragraph : paragraphs) {
        for (int i = 0; i < paragraph.layout->lineCount(); ++i) {
            // Every line has the same height, whatever fonts help out in it, so that nothing jumps while typing.
            const QTextLine line = paragraph.layout->lineAt(i);
            const double top = (paragraph.firstLine + i) * lineHeight;
            glyphs.add(line.glyphRuns(), {0, (top + baseline) / scale - line.y() - line.ascent()});
        }
    }
}

const Paragraph &TextBlock::Lines::paragraphWithPosition(int position) const
{
    const auto after = std::find_if(paragraphs.begin() + 1, paragraphs.end(),
                                    [position](const Paragraph &paragraph) { return paragraph.start > position; });
    return *std::prev(after);
}

const Paragraph &TextBlock::Lines::paragraphWithLine(int line) const
{
    const auto after = std::find_if(paragraphs.begin() + 1, paragraphs.end(),
                                    [line](const Paragraph &paragraph) { return paragraph.firstLine > line; });
    return *std::prev(after);
}

Rect TextBlock::Lines::lineRect(int line, double fromX, double toX) const
{
    const double left = std::clamp(std::min(fromX, toX) * scale, 0.0, size.width);
    const double right = std::clamp(std::max(fromX, toX) * scale, 0.0, size.width);
    return {left, size.height - (line + 1) * lineHeight, right - left, lineHeight};
}

TextBlock::TextBlock(const TextBlockRequest &request)
    : m_lines(std::make_unique<Lines>())
{
    Lines &lines = *m_lines;
    lines.scale = std::max(request.fontSize, 0.01) / annotationFontPixels;
    const QFontMetricsF metrics(annotationFont(QFont::DemiBold));
    const double fontHeight = (metrics.ascent() + metrics.descent() + metrics.leading()) * lines.scale;
    lines.lineHeight = std::ceil(fontHeight);
    lines.baseline = metrics.ascent() * lines.scale + (lines.lineHeight - fontHeight) / 2;

    lines.splitAtLineBreaks(request.text);
    lines.textWidth = lines.measure();
    const double wanted = std::max({lines.textWidth, request.preferredWidth.value_or(0), request.minimumWidth});
    const double width = std::min(wanted, request.maximumWidth);
    const bool wraps = width + 0.5 < lines.textWidth;
    lines.wrap(wraps ? QTextOption::WrapAtWordBoundaryOrAnywhere : QTextOption::NoWrap, width);
    lines.textWidth = std::min(lines.textWidth, width);
    lines.size = {width, lines.lineHeight * lines.lineCount};
    lines.collectGlyphs();
}

TextBlock::~TextBlock() = default;

Size TextBlock::size() const
{
    return m_lines->size;
}

double TextBlock::textWidth() const
{
    return m_lines->textWidth;
}

int TextBlock::lineCount() const
{
    return m_lines->lineCount;
}

double TextBlock::lineHeight() const
{
    return m_lines->lineHeight;
}

Rect TextBlock::caretRect(int position) const
{
    const Paragraph &paragraph = m_lines->paragraphWithPosition(position);
    const int inParagraph = std::clamp(position - paragraph.start, 0, int(paragraph.layout->text().size()));
    const QTextLine line = paragraph.layout->lineForTextPosition(inParagraph);
    const double x = line.cursorToX(inParagraph);
    return m_lines->lineRect(paragraph.firstLine + line.lineNumber(), x, x);
}

int TextBlock::positionAt(Point point) const
{
    const int line =
        std::clamp(static_cast<int>((m_lines->size.height - point.y) / m_lines->lineHeight), 0, m_lines->lineCount - 1);
    const Paragraph &paragraph = m_lines->paragraphWithLine(line);
    return paragraph.start + paragraph.layout->lineAt(line - paragraph.firstLine).xToCursor(point.x / m_lines->scale);
}

std::vector<Rect> TextBlock::rangeRects(int from, int to) const
{
    std::vector<Rect> rects;
    for (const Paragraph &paragraph : m_lines->paragraphs) {
        for (int i = 0; i < paragraph.layout->lineCount(); ++i) {
            const QTextLine line = paragraph.layout->lineAt(i);
            const int start = std::max(from - paragraph.start, line.textStart());
            const int end = std::min(to - paragraph.start, line.textStart() + line.textLength());
            if (start < end)
                rects.push_back(m_lines->lineRect(paragraph.firstLine + i, line.cursorToX(start), line.cursorToX(end)));
        }
    }
    return rects;
}

void TextBlock::paint(QPainter &painter, const QColor &color) const
{
    painter.save();
    painter.translate(0, m_lines->size.height);
    painter.scale(m_lines->scale, -m_lines->scale);
    m_lines->glyphs.paint(painter, color);
    painter.restore();
}

static size_t qHash(const TextBlockRequest &request, size_t seed)
{
    return qHashMulti(seed, request.text, request.fontSize, request.preferredWidth.value_or(0), request.minimumWidth,
                      request.maximumWidth);
}

using TextBlockCache = QCache<TextBlockRequest, std::shared_ptr<const TextBlock>>;
Q_GLOBAL_STATIC(QThreadStorage<TextBlockCache *>, textBlockCaches)

static TextBlockCache &textBlockCache()
{
    constexpr int keptBlocks = 1000;
    if (!textBlockCaches->hasLocalData()) {
        textBlockCaches->setLocalData(new TextBlockCache(keptBlocks));
        // Fonts can't outlive the application. Other threads end before it does.
        if (QThread::currentThread() == QCoreApplication::instance()->thread())
            qAddPostRoutine([] { textBlockCaches->setLocalData(nullptr); });
    }
    return *textBlockCaches->localData();
}

std::shared_ptr<const TextBlock> textBlock(const TextBlockRequest &request)
{
    TextBlockCache &cache = textBlockCache();
    if (const auto *known = cache.object(request))
        return *known;
    const auto block = std::make_shared<const TextBlock>(request);
    cache.insert(request, new std::shared_ptr<const TextBlock>(block));
    return block;
}

}
