#pragma once

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "platform/engine/node/Layer.h"

#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class ClippingRectangleNode;
}

namespace Battle {

// The hits that the turn's taps have earned: a bar that grows and changes its colour, each tap's count with
// its bonuses, and what the unit in front would deal.
class AttackGaugeLayer : public engine::Layer {
public:
    using CountData = DamageController::CountData;

    bool init() override;
    void reset();

    void setCount(int count);
    void setCount(const std::vector<CountData>& taps, long long attack, int color);  // at least one tap
    void decrementCount();
    void decrementCount(int hits);
    void startDecrementAnimation();
    void showPreviewCount(const CountData& data, int color);  // of the chain under the finger
    void hidePreviewCount();
    void setShowTotalPower(bool on);
    void updateTotalPower();
    void update(float seconds) override;

    static float getGaugeWidth(int count);
    static const char* getCountFileName(int count);

private:
    using CountType = DamageController::CountType;

    void setGaugeSize(float width);
    void showCount(int count);
    void setTotalPower();
    void startGaugeAnimation();
    void liftBadge();
    void showBadge(const std::string& text, const char* timeline);
    void showBonuses(const std::vector<CountType>& kinds, int color, const char* timeline);
    void growBar();

    Drelm::Framework::UI::UILayer* itemLayout = nullptr;  // null without their files
    Drelm::Framework::UI::UILayer* panelCountLayout = nullptr;
    engine::ClippingRectangleNode* gaugeClip = nullptr;
    float gaugeWidth = 0, fromWidth = 0, toWidth = 0, elapsed = 0;
    int fromCount = 0, shownCount = 0, toCount = 0;
    bool animating = false, countPreviewShown = false, totalPowerShown = true;
    int unitColor = 0;
    long long attackPower = 0;
};

}  // namespace Battle
