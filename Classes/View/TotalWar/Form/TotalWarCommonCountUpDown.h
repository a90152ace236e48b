#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

#include <functional>

// Stand-in: shows nothing. A plus and a minus, which go on while they are held. Who uses it keeps the number
// and its limits.
class TotalWarCommonCountUpDown : public Node {
public:
    static TotalWarCommonCountUpDown* create() { return engine::make<TotalWarCommonCountUpDown>(); }

    void setPlusDisable(bool) {}
    void setMinusDisable(bool) {}
    void setButtonVisible(bool) {}

    std::function<void(int step)> onStep;  // 1 or -1
};
