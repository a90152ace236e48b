#include "Classes/debug/BattleEntry.h"

#include "Classes/Battle/Common/Record/RandomGenerator.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Keeper/Battle/BattleMediator.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"

#include <cstdlib>

engine::Scene* enterBattle(std::unique_ptr<Battle::Model> battle,
                           std::function<void(const Battle::Model& battle)> left) {
    auto seed = std::strtoull(battle->GetValue<std::string>("random_seed").c_str(), nullptr, 0);
    for (int key = 0; key < 4; ++key) {
        RandomGenerator::getInstance(static_cast<RandomKey>(key))->initialize(seed);
    }
    BattleMediator::battleLeft = [left](auto* model) { left(*model); };
    auto* screen = engine::make<Battle::BattleSceneBase>();
    if (!screen->initBattleScene(battle.release(), false)) return nullptr;
    screen->loadResources(nullptr);
    auto* scene = engine::Scene::create();
    scene->addChild(screen);
    return scene;
}
