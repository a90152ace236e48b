#pragma once

#include "platform/engine/node/Layer.h"

#include <deque>
#include <string>

namespace engine {
class Label;
}

namespace Battle {

// Short notices, one after the other.
class SystemMessageLayer : public engine::Layer {
public:
    bool init() override;
    // With the unit's picture; below 1 there is none.
    virtual void entryMessage(int unitId, const std::string& text);

private:
    void popMessage();

    engine::Label* label = nullptr;
    std::deque<std::string> waiting;
};

}  // namespace Battle
