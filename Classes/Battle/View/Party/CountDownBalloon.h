#pragma once

#include "platform/engine/base/Color.h"
#include "platform/engine/node/Node.h"

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
}

namespace Battle {

// The seconds left for the player's tap. Others count; it turns red for the last ones.
class CountDownBalloon : public engine::Node {
public:
    static constexpr engine::Color3B RED{255, 38, 38};

    bool init() override;
    void setInitialCount(unsigned char count) { initialCount = count; }
    void setWarningStartCount(unsigned char count) { warningStartCount = count; }
    void setCount(unsigned char count);

    void setVisible(bool on) override;  // fades
    bool isVisible() const override { return shown; }

private:
    virtual void setWarningAnimation();
    virtual void setDefaultAnimation();

    unsigned char initialCount = 0, warningStartCount = 0, currentCount = 0;
    Drelm::Framework::UI::UILayer* layout = nullptr;  // null without its file
    engine::Label* countLabel = nullptr;
    engine::Color3B defaultColor;
    bool shown = true;
};

}  // namespace Battle
