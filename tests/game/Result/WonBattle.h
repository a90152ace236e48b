#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

// The newcomer has won 1-1, and sees what that has brought. Below the result lies the screen "list".
class WonBattle : public testing::Test {
protected:
    struct List : Quorvane::ViewBase {
        std::string getViewId() const override { return "list"; }
    };

    static void SetUpTestSuite() {
        app = std::make_unique<WorldBox>();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app->signIn();
        My::player()->setTutorialProgress(0);
        StageModel* first = StageModel::create(1, 1, nullptr);
        first->setStatus(QuestStatus::Clear);
        first->save();
    }
    static void TearDownTestSuite() { app.reset(); }

    static RefPtr<BattleResultKeeper> clear(const std::string& answer) {
        BattleInformationModel* battle = BattleInformationModel::create();
        battle->setArea(AreaModel::create(1));
        battle->setStage(StageModel::create(1, 1, nullptr));
        CoopPlayerModel* self = CoopPlayerModel::create();
        self->setPlayerId(My::player()->getId());
        self->setLeader(My::currentTeam()->getLeader());
        battle->coopPlayers.pushBack(self);
        RefPtr<BattleResultKeeper> keeper = BattleResultKeeper::create();
        keeper->setBattleInformationModel(battle);
        keeper->successComplete(Quorvane::Fields(CCJSONConverter::dictionaryFrom(answer)));
        return keeper;
    }
    static void show(Node* screen) {
        MainScene* main = MainScene::scene(engine::make<List>());
        DefaultTransition::pushTo(screen, false);
        engine::Director::getInstance()->runWithScene(main);
    }
    static std::string label(Node* screen, const char* name) {
        return static_cast<engine::Label*>(AppBox::find(screen, name))->getString();
    }
    static std::string shown() {
        auto* scene = Quorvane::HierarchicalScene::currentScene();
        return dynamic_cast<Quorvane::ViewBase*>(scene->getCurrentLayer())->getViewId();
    }

    static inline std::unique_ptr<WorldBox> app;
};
