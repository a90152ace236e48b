/*
 * Brings debug variants into a battle in two ways: by a creator that registers node factories, and
 * by a function for each scene or layer class that makes the variant instead. The solo and total
 * war scenes also store their model as a backup once they are initialised. installDebugTools sets
 * up both ways, hasDebugTools asks the creator, and showBattle loads a scene that is already built
 * and then fades over to it.
 */
#include "Classes/debug/DebugTools.h"

#include "Classes/Battle/Common/Enemy/EnemyModel.h"
#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Factory/DebugCreator.h"
#include "Classes/Battle/Common/Factory/FactoryPair.h"
#include "Classes/Battle/Common/Unit/PartyModel.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneGuest.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneHost.h"
#include "Classes/Battle/View/Scene/SoloBattleScene.h"
#include "Classes/Battle/View/Scene/TutorialBattleScene.h"
#include "Classes/Battle/View/Scene/TutorialExamBattleScene.h"
#include "Classes/Battle/View/Scene/TutorialWeaponBattleScene.h"
#include "Classes/Battle/View/TotalWar/TotalWarBattleScene.h"
#include "Classes/debug/Character/DebugEnemyLayer.h"
#include "Classes/debug/Character/DebugEnemyNode.h"
#include "Classes/debug/Character/DebugPartyLayer.h"
#include "Classes/debug/Character/DebugPartyNode.h"
#include "Classes/debug/Menu/DebugBattleSceneBase.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "platform/engine/base/Color.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

using namespace Battle;

namespace {

// These two keep the battle as it began, so that it can be fought again with other numbers.
class SoloDebugBattleScene : public DebugBattleSceneBase<SoloBattleScene> {
    bool init(BattleModel* model) override {
        // The backup is taken only after the base has succeeded, so a battle that fails to start
        // leaves the earlier backup in place.
        if (!SoloBattleScene::init(model)) return false;
        DebugSetting::getInstance()->setBackupJson(model);
        return true;
    }
};

class TotalWarDebugBattleScene : public DebugBattleSceneBase<TotalWarBattleScene> {
    bool init(BattleModel* model, BattleInformationModel* information) override {
        if (!TotalWarBattleScene::init(model, information)) return false;
        DebugSetting::getInstance()->setBackupJson(model);
        return true;
    }
};

// Puts them in their places among the nodes.
class Creator : public DebugCreator {
    void initNodeFactories() override {
        DebugCreator::initNodeFactories();
        addFactoryPair<Battle::PartyModel, DebugPartyNode>();
        addFactoryPair<Battle::EnemyModel, DebugEnemyNode>();
    }
};

template <class T, class Variant>
void putInPlaceOf() {
    // Variant has to derive from T, or the pointer won't convert. There is one such function for
    // each T, so a second call for the same T replaces the first. Whoever calls it gets a bare new
    // object.
    DebugCreator::form<T> = []() -> T* { return new Variant; };
}

}  // namespace

void installDebugTools() {
    BattleFactory::getInstance()->setCreator(std::make_unique<Creator>());
    putInPlaceOf<SoloBattleScene, SoloDebugBattleScene>();
    putInPlaceOf<TotalWarBattleScene, TotalWarDebugBattleScene>();
    putInPlaceOf<MultiBattleSceneHost, MultiDebugSceneBase<MultiBattleSceneHost>>();
    putInPlaceOf<MultiBattleSceneGuest, MultiDebugSceneBase<MultiBattleSceneGuest>>();
    putInPlaceOf<TutorialBattleScene, DebugBattleSceneBase<TutorialBattleScene>>();
    putInPlaceOf<TutorialExamBattleScene, DebugBattleSceneBase<TutorialExamBattleScene>>();
    putInPlaceOf<TutorialWeaponBattleScene, DebugBattleSceneBase<TutorialWeaponBattleScene>>();
    putInPlaceOf<PartyLayer, DebugPartyLayer>();
    putInPlaceOf<EnemyLayer, DebugEnemyLayer>();
}

bool hasDebugTools() {
    // Looks at the creator alone: the functions set by putInPlaceOf don't count here.
    return BattleFactory::getInstance()->getCreator().kind == BaseCreator::Debug;
}

bool showBattle(engine::Scene* scene) {
    if (!scene || scene->getChildren().empty()) return false;
    // The first child must be a BattleSceneBase, as the cast doesn't check. The callback's RefPtr
    // keeps the scene alive while it loads, until the transition takes it.
    static_cast<BattleSceneBase*>(scene->getChildren().front())->loadResources([held = RefPtr(scene)] {
        constexpr float kFadeSeconds = 0.5f;
        engine::Director::getInstance()->replaceScene(
            engine::FadeTransition::create(kFadeSeconds, held, engine::Color3B::white));
    });
    // True means that loading was asked for, not that the scene is already shown.
    return true;
}
