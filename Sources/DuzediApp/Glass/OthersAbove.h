#pragma once

#include <QPointer>
#include <QWindow>

#include <vector>

namespace duzedi {

/// As long as it lives, the program's windows don't cover those of others: a question for a password, say.
class OthersAbove {
public:
    OthersAbove();
    ~OthersAbove();
    OthersAbove(const OthersAbove &) = delete;
    OthersAbove &operator=(const OthersAbove &) = delete;

private:
    std::vector<QPointer<QWindow>> m_lowered;
};

}
