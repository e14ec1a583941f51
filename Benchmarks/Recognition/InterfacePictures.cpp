#include "InterfacePictures.h"

#include <QPainter>
#include <QPainterPath>
#include <QStringList>

#include <array>

namespace duzedi {

namespace {

struct Theme {
    QString name;
    QColor window;
    QColor field;
    QColor text;
    QColor quiet;
    QColor accent;
    QColor onAccent;
};

struct Language {
    QString name;
    QStringList labels;
    QStringList values;
    QStringList paragraphs; // a line each
};

const std::array themes{
    Theme{"light", {246, 246, 246}, Qt::white, {30, 30, 34}, {105, 105, 112}, {28, 113, 216}, Qt::white},
    Theme{"dark", {36, 37, 41}, {26, 27, 30}, {232, 232, 236}, {150, 152, 160}, {98, 160, 234}, {20, 22, 26}},
};

const std::array languages{
    Language{"english",
             {"General", "Appearance", "Keyboard shortcuts", "Save pictures to", "Show hidden files",
              "Open the last project at start", "Automatic updates", "Network proxy", "Text size", "Advanced options"},
             {"Enabled", "/home/anna/Pictures", "Ctrl+Shift+P", "Every day at 18:30", "127.0.0.1:8080", "12.5 MB",
              "2024-11-03 09:41", "Never", "report-final_v2.pdf", "anna@example.org"},
             {"The quick brown fox jumps over the lazy dog while it rains.",
              "Each window keeps its own history, so that closing one", "doesn't change what the others remember.",
              "You can undo up to 50 steps (or more, if memory allows).", "Warning: 3 files could not be copied!",
              "Search results are sorted by date, then by name.", "Was this page helpful? Tell us what is missing.",
              "Version 4.2.1 was released on 12 March 2025."}},
    Language{"chinese",
             {"常规设置", "外观与主题", "键盘快捷键", "图片保存位置", "显示隐藏文件", "启动时打开上次的项目",
              "自动更新", "网络代理服务器", "文字大小", "高级选项"},
             {"已启用", "图片文件夹", "每天下午六点", "从不提醒", "下载已完成", "正在连接服务器", "无法打开文件",
              "全部用户", "重新启动电脑", "清除历史记录"},
             {"今天天气很好，我们一起去公园散步吧。", "每个窗口都会保存自己的历史记录，",
              "关闭其中一个不会影响其他窗口。", "最多可以撤销五十个步骤。", "警告：有三个文件无法复制！",
              "搜索结果先按日期排序，再按名称排序。", "这个页面对您有帮助吗？请告诉我们。",
              "新版本已经发布，请及时更新软件。"}},
    Language{"mixed",
             {"设置 Settings", "Wi-Fi 网络", "USB 设备", "导出为 PDF", "GitHub 账号", "使用 GPU 加速", "Python 版本",
              "Docker 容器", "API 密钥", "SSH 连接"},
             {"已连接", "192.168.1.20", "Chrome 浏览器", "main 分支", "3.11.7", "Ubuntu 22.04", "未安装", "16 GB 内存",
              "config.yaml", "重启 nginx"},
             {"请在终端中运行 npm install 命令。", "Visual Studio Code 已更新到最新版本", "下载速度 12.5 MB/s",
              "The file 报告.docx was saved.", "点击 OK 按钮继续安装程序", "错误代码 404：找不到页面",
              "支持 Windows、macOS 和 Linux 系统", "会议时间 Monday 10:00"}},
};

const QStringList codeLines{
    "int main(int argc, char **argv)",
    "{",
    "    std::vector<int> values = readAll(argv[1]);",
    "    for (const int value : values) {",
    "        if (value > limit && !isHidden)",
    "            total += value * 2; // twice",
    "    }",
    "    printf(\"%d items\\n\", total);",
    "    return total == 0 ? 1 : 0;",
    "}",
    "# include the default settings",
    "def load_config(path: str) -> dict:",
    "    with open(path) as file:",
    "        return json.load(file)",
};

/// Draws text and remembers where.
class Page {
public:
    Page(const Theme &theme, int fontSize, double scale)
        : m_theme(theme)
        , m_fontSize(fontSize)
        , m_scale(scale)
        , m_image(QSize(960, 600) * scale, QImage::Format_RGB32)
    {
        m_image.setDevicePixelRatio(scale);
        m_image.fill(theme.window);
        m_painter.begin(&m_image);
        m_painter.setRenderHint(QPainter::Antialiasing);
        setFont("Noto Sans CJK SC");
    }

    void setFont(const QString &family, bool isBold = false)
    {
        QFont font(family);
        font.setPixelSize(m_fontSize);
        font.setBold(isBold);
        m_painter.setFont(font);
    }
    [[nodiscard]] double width(const QString &text) { return m_painter.fontMetrics().horizontalAdvance(text); }
    [[nodiscard]] int lineHeight() const { return m_fontSize * 2; }

    void text(double x, double baseline, const QString &text, const QColor &color)
    {
        m_painter.setPen(color);
        m_painter.drawText(QPointF(x, baseline), text);
        const QRectF box(x, baseline - m_fontSize, width(text), m_fontSize * 1.3);
        m_lines.push_back({text.trimmed(), QRectF(box.topLeft() * m_scale, box.size() * m_scale)});
    }
    void text(double x, double baseline, const QString &line) { text(x, baseline, line, m_theme.text); }

    void box(const QRectF &frame, const QColor &color)
    {
        QPainterPath path;
        path.addRoundedRect(frame, 5, 5);
        m_painter.fillPath(path, color);
        m_painter.setPen(QPen(m_theme.quiet, 0.5));
        m_painter.drawPath(path);
    }
    void button(double x, double baseline, const QString &label)
    {
        box({x, baseline - m_fontSize * 1.5, width(label) + 24, m_fontSize * 2.1}, m_theme.accent);
        text(x + 12, baseline, label, m_theme.onAccent);
    }

    [[nodiscard]] const Theme &theme() const { return m_theme; }
    [[nodiscard]] InterfacePicture finish(const QString &name)
    {
        m_painter.end();
        return {name, m_image, m_lines};
    }

private:
    const Theme &m_theme;
    int m_fontSize;
    double m_scale;
    QImage m_image;
    QPainter m_painter;
    std::vector<ShownLine> m_lines;
};

void drawForm(Page &page, const Language &language)
{
    double y = 50;
    page.setFont("Noto Sans CJK SC", true);
    page.text(30, y, language.paragraphs[5]);
    page.setFont("Noto Sans CJK SC");
    for (int row = 0; row < language.labels.size(); ++row) {
        y += page.lineHeight() * 1.25;
        page.text(50, y, language.labels[row], row % 3 == 2 ? page.theme().quiet : page.theme().text);
        page.box({340, y - page.lineHeight() * 0.72, 260, page.lineHeight() * 1.05}, page.theme().field);
        page.text(350, y, language.values[row]);
    }
    page.button(640, 100, language.labels[0]);
    page.button(640, 150, language.labels[2]);
}

void drawTable(Page &page, const Language &language)
{
    page.box({20, 20, 920, 560}, page.theme().field);
    for (int row = 0; row < 10; ++row) {
        const double y = 50 + row * page.lineHeight() * 1.1;
        const auto cell = [&](const QStringList &texts, int step) { return texts[(row * step + step) % texts.size()]; };
        page.text(40, y, cell(language.labels, 1));
        page.text(330, y, cell(language.values, 3), page.theme().quiet);
        page.text(560, y, QString("2025-0%1-1%2 1%3:4%1").arg(row % 9 + 1).arg(row).arg(row % 10));
        page.text(760, y, QString("%1 KB").arg(row * row * 137 + 128));
    }
}

void drawArticle(Page &page, const Language &language)
{
    double y = 50;
    for (int repeat = 0; repeat < 2; ++repeat) {
        for (const QString &line : language.paragraphs) {
            page.text(40, y, line, repeat ? page.theme().quiet : page.theme().text);
            y += page.lineHeight() * 0.9;
        }
        y += page.lineHeight();
    }
}

void drawCode(Page &page, const Language &)
{
    page.box({0, 0, 960, 600}, page.theme().field);
    page.setFont("Noto Sans Mono");
    double y = 40;
    for (const QString &line : codeLines) {
        const auto indent = line.size() - line.trimmed().size();
        if (line.size() > 2)
            page.text(60 + page.width(QString(indent, u' ')), y, line.trimmed(),
                      line.contains("//") || line.startsWith('#') ? page.theme().quiet : page.theme().text);
        y += page.lineHeight() * 0.85;
    }
}

}

std::vector<InterfacePicture> interfacePictures()
{
    struct Kind {
        const char *name;
        void (*draw)(Page &, const Language &);
    };
    std::vector<InterfacePicture> pictures;
    int fontSize = 0;
    for (const Kind &kind :
         {Kind{"form", drawForm}, Kind{"table", drawTable}, Kind{"article", drawArticle}, Kind{"code", drawCode}}) {
        for (const Language &language : languages) {
            for (const Theme &theme : themes) {
                for (const double scale : {1.0, 2.0}) {
                    const int pixels = 11 + fontSize++ % 6;
                    Page page(theme, pixels, scale);
                    kind.draw(page, language);
                    pictures.push_back(page.finish(QString("%1, %2, %3, %4 px, scale %5")
                                                       .arg(kind.name, language.name, theme.name)
                                                       .arg(pixels)
                                                       .arg(scale)));
                }
            }
        }
    }
    return pictures;
}

}
