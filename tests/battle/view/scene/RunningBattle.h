/*
 * Builds a battle scene and brings it to the player's first turn, as the fixture of the tests that
 * include it. The constructor makes the scene without loading anything; start() gives it the
 * models, adds it once its resources are there and waits. From then on a test runs frames through
 * app and follows the battle by its states.
 */
#pragma once

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/debug/SampleBattle.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

// A battle on the screen, up to the player's first turn. Prepare the models before `start`.
template <class BattleScene>
class RunningBattle : public testing::Test {
protected:
    RunningBattle() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.scene();
        My::player()->setTutorialProgress(0);  // beginners have battles of their own
        scene = engine::RefPtr<BattleScene>::adopt(new BattleScene);
    }
    ~RunningBattle() override {
        scene->removeFromParent();
        My::player()->setTutorialProgress(progressBefore);
    }

    void start() {
        ASSERT_TRUE(scene->initBattleScene(models.root, false));
        // The scene joins the running one only when loading is done, so the wait below covers the
        // loading as well.
        scene->loadResources([this] { app.scene()->addChild(scene); });
        ASSERT_TRUE(waitFor(Battle::StateId::PlayerInput));
    }
    Battle::BattleManager& battle() { return *scene->getBattleManager(); }
    int state() { return battle().getCurrentState().getStateId(); }
    // Asks for the state to be running, which is more than being the current one. False means that
    // the frames ran out.
    bool waitFor(int stateId, int frames = 3000) {
        return app.stepUntil([&] { return battle().getCurrentState().isRunning(stateId); }, frames);
    }
    // The last dialog over the battle; null without one.
    DialogLayer* dialog() {
        app.step(2);
        DialogLayer* last = nullptr;
        // The outer scene is searched last, so a dialog there wins over one inside the battle.
        for (engine::Node* parent :
             {static_cast<engine::Node*>(scene), static_cast<engine::Node*>(app.scene())}) {
            for (engine::Node* child : parent->getChildren()) {
                if (auto* found = dynamic_cast<DialogLayer*>(child)) last = found;
            }
        }
        return last;
    }
    void answer(DialogLayer::ButtonID button) {
        ASSERT_NE(dialog(), nullptr);
        dialog()->pushButtonToClose(button);
        app.step(3);
    }

    // The order counts: members go in reverse, the scene before the models it was given and app at
    // the end. progressBefore is read before the constructor's body sets the progress to zero.
    AppBox app;
    const int progressBefore = My::player()->getTutorialProgress();
    SampleBattle models{1};
    engine::RefPtr<BattleScene> scene;
};
