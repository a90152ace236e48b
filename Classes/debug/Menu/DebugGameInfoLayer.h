#pragma once

#include "platform/engine/node/Node.h"

#include <string>

namespace engine {
class Label;
}

// Six running figures of a battle, in a corner of it. They change when its owner says so.
class DebugGameInfoLayer : public engine::Node {
public:
    bool init() override;
    void updateLabel();

private:
    engine::Label* addLabel(const std::string& text, float x, float y);

    engine::Label *tapLabel = nullptr, *turnLabel = nullptr, *continueLabel = nullptr, *feverLabel = nullptr,
                  *memoryLabel = nullptr, *panelLabel = nullptr;
};
