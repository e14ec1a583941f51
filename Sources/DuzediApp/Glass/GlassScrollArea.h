#pragma once

class QScrollArea;
class QWidget;

namespace duzedi {

/// Scrolls `content` up and down on the ground that lies below it.
[[nodiscard]] QScrollArea *glassScrollArea(QWidget *content);

}
