/*
 * Puts a real battle, played frame by frame, under the tests of the debug tools. The suite
 * prepares tables, tools and player once; the constructor then fills the models, a test may alter
 * them, and start builds the scene from them and steps the app to PlayerInput. From there, tests
 * tap or call and then step or wait for the result. The app and the debug settings outlive a
 * single test, so the destructor takes the scene out and resets the settings.
 */
#pragma once

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Scene/SoloBattleScene.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/DebugTools.h"
#include "Classes/debug/Menu/IDebugBattleSceneBase.h"
#include "Classes/debug/SampleBattle.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/Database.h"

#include <gtest/gtest.h>

#include <string>

// A battle with the developers' tools over it, in the player's first turn: one unit against three enemies of
// 1,000 hit points each. Change the models before `start`.
class DebugBattle : public Database {
protected:
    static void SetUpTestSuite() {
        // The function here hides the base's, which therefore has to be called by hand, and first:
        // db and app are used below.
        Database::SetUpTestSuite();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        Tables::createTemporaryStore(db());
        installDebugTools();
        app->scene();
        My::player()->setTutorialProgress(0);  // beginners have battles of their own
    }
    DebugBattle() {
        // The sample brings enemy 1; two more join it on the first floor.
        Battle::Model* floor = models.area->children().front();
        for (int index = 2; index <= 3; ++index) {
            Battle::Model* enemy = SampleBattle::add("EnemyModel", floor);
            enemy->SetValue("index", index);
            SampleBattle::add("EnemyStateDataModel", enemy)->SetValue("turn", 3);
        }
        for (Battle::Model* enemy : floor->children()) {
            for (Battle::Model* form : enemy->children()) {
                form->SetValue("hp", 1000LL);
                form->SetValue("max_hp", 1000LL);
                form->SetValue("speed", 3);
            }
        }
    }
    ~DebugBattle() override {
        if (scene) scene->removeFromParent();
        scene = nullptr;
        DebugSetting::getInstance()->resetForTest();
    }

    void start() {
        scene = Battle::SoloBattleScene::create(static_cast<Battle::BattleModel*>(models.root));
        ASSERT_TRUE(scene);
        // The scene joins the app when its resources are loaded, which may be some frames later;
        // waitFor steps through them.
        scene->loadResources([this] { app->scene()->addChild(scene); });
        ASSERT_TRUE(waitFor(Battle::StateId::PlayerInput));
        app->step(2);
    }
    // False when the frames run out. True at once if the state is already running, so step on
    // before waiting for its next turn.
    bool waitFor(int state, int frames = 3000) {
        return app->stepUntil([&] { return scene->getBattleManager()->getCurrentState().isRunning(state); },
                              frames);
    }
    void openMenu() {
        app->tap(Vec2(52, 1059));
        app->step(2);
    }
    Battle::EnemyNode* enemy(int index) {
        return Battle::BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemies().at(
            static_cast<std::size_t>(index - 1));
    }
    static bool flag(const char* name) { return DebugSetting::getInstance()->loadFlagData(name); }

    SampleBattle models{1};
    // Keeps the scene alive while it has no parent yet.
    engine::RefPtr<Battle::SoloBattleScene> scene;
};
