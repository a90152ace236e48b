#pragma once

#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/node/Layer.h"

#include <string>

class SerifModel;
class UnitModel;
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// What a unit shows in battles when it uses a skill, for somebody who looks at it outside of them. It lies on
// its side, as the large picture below it, and is gone once it has played.
class UnitDetailCutinLayer : public engine::Layer, public Drelm::Framework::UI::IUILayerDelegate {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    // Each for a unit that has such a skill.
    void startCutinAnimation(UnitModel* unit);         // crash skill
    void onInvokeUnitSkillAnimation(UnitModel* unit);  // skill
    void OnEventCallback(Node* layer, const std::string& name) override;

private:
    void play(UILayer* layout, int zOrder);
    void setSkillInfo(UILayer* layout, UnitModel* unit);
    void setSerif(UILayer* layout, const Vector<SerifModel*>& lines, int skinId, bool isLarge);
    void playBlackOut();
    static float calcCutinPosX(float width, float scale);

    std::string voice;  // of the line, until it is heard
};

}  // namespace Battle
