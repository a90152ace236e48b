#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <array>
#include <deque>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// Short notices, two at a time: the newer one below the older. The others wait.
class SystemMessageLayer : public engine::Layer {
public:
    bool init() override;
    // With the unit's picture; below 1 there is none.
    virtual void entryMessage(int unitId, const std::string& text);

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    struct Notice {
        int unitId;
        std::string text;
    };
    void popMessage();
    void ended(UILayer* place);
    void updateSystemMessageTab();

    std::array<UILayer*, 2> places = {};  // null without their file
    std::deque<UILayer*> shown;           // the oldest first
    std::deque<Notice> waiting;
};

}  // namespace Battle
