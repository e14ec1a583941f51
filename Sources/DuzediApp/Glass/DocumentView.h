#pragma once

#include <QTextBrowser>

namespace duzedi {

/// A text in Markdown, to be read and copied. Its links open in the browser; it shows no pictures: a text needs none,
/// and they could come from anywhere.
class DocumentView : public QTextBrowser {
    Q_OBJECT

public:
    explicit DocumentView(double fontSize);

    void showMarkdown(const QString &text);

protected:
    QVariant loadResource(int type, const QUrl &name) override;
};

}
