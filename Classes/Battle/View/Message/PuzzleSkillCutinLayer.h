#pragma once

#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class UILayerPool;
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class SkillSerifNode;
class UnitNode;

// Over the board: whose panels let off a skill, what it is called and what the unit says. Up to three at a
// time stand one below the other.
class PuzzleSkillCutinLayer : public engine::Layer,
                              public Drelm::Framework::Battle::IStateDelegate,
                              public Drelm::Framework::UI::IUILayerDelegate {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    PuzzleSkillCutinLayer();
    ~PuzzleSkillCutinLayer() override;
    bool init() override;

    void startStandAloneCutinAnimation(UnitNode* unit);
    void setSkipCutinCallback(std::function<void()> callback) { skipCutinCallback = std::move(callback); }
    void OnEventCallback(Node* layer, const std::string& name) override;
    float calcCutinPosY() const;  // of the next one

private:
    void generateCutinPool();
    void setSerif(UILayer* layout, const std::vector<SkillSerifNode*>& lines, int skinId);
    void loudShout();

    int cutinIndex = 0;
    std::unique_ptr<UILayerPool> cutinPool;
    std::string shoutVoiceId;
    std::function<void()> skipCutinCallback;
};

}  // namespace Battle
