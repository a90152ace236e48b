#include "Classes/Battle/Common/Record/RandomGenerator.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/debug/SampleBattle.h"
#include "Classes/debug/ShowcaseScene.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"

namespace {

using namespace Battle;

// Tells the state that the battle is in.
class SampleScene : public BattleSceneBase {
public:
    bool init() override {
        if (!initBattleScene(SampleBattle(2).root, false)) return false;
        stateName = engine::Label::createWithSystemFont("", "", 30);
        stateName->setColor({40, 40, 60});
        stateName->setPosition(320, 900);
        addChild(stateName, 2000);
        loadResources(nullptr);
        return true;
    }
    void update(float seconds) override {
        BattleSceneBase::update(seconds);
        stateName->setString(battleManager->getCurrentStateName());
    }

private:
    engine::Label* stateName = nullptr;
};

ShowcaseScene battle("battle", "A battle: tap the panels, turn after turn", [] {
    auto* scene = engine::Scene::create();
    scene->addChild(engine::make<SampleScene>());
    return scene;
});

}  // namespace
