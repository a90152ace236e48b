#pragma once

#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"
#include "tests/support/SentRequests.h"

#include <string>

// The main scene with its bars, on which a player stands before a screen of the name "first".
//
//     DefaultTransition::pushTo(screen("second"), true);
//     settle();
//     EXPECT_EQ(shown(), "second");
class MainStage : public testing::Test {
protected:
    struct Screen : Quorvane::ViewBase, Quorvane::HierarchicalScene::Delegate {
        std::string getViewId() const override { return getName(); }
        bool canBack() override { return letsGo; }
        bool overrideBack() override { return ++backs, handlesBack; }

        bool letsGo = true, handlesBack = false;
        int backs = 0;
    };

    MainStage() {
        Quorvane::NetworkManagerFactory::setInstance(&server);  // the box has taken it off
        Quorvane::SQLiteManager::getInstance()->reopen();       // an earlier test may have closed it
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        PlayerModel* player = My::player();
        player->init();
        player->setId(2);
        player->setTutorialProgress(0);
        player->setLastLoginDate(
            Quorvane::DateTime::now(true));  // an earlier test may have had another clock
        Quorvane::MyBase::application()->setPurchaseAllowed(true);
        Quorvane::PurchaseModel::getCampaignedProducts().clear();  // of an earlier test's server
        main = MainScene::scene(screen("first"));
        engine::Director::getInstance()->runWithScene(main);
        settle();
    }
    ~MainStage() override { My::player()->init(); }

    static Screen* screen(const std::string& name) {
        auto* made = engine::make<Screen>();
        made->setName(name);
        return made;
    }
    void settle() { app.stepSeconds(1.2f); }
    // The current screen, and the overlay above it.
    static std::string shown() {
        auto nameOf = [](Node* node) {
            auto* view = dynamic_cast<Quorvane::ViewBase*>(node);
            return view ? view->getViewId() : node ? "?" : "";
        };
        auto* scene = Quorvane::HierarchicalScene::currentScene();
        const std::string overlay = nameOf(scene->getCurrentOverlay());
        return nameOf(scene->getCurrentLayer()) + (overlay.empty() ? "" : " under " + overlay);
    }
    // What is on display of a bar: its layout, which slides.
    static bool isSeen(Node* bar) { return isSeenBelow(bar); }

    SentRequests server;  // says nothing
    AppBox app;
    MainScene* main = nullptr;

private:
    static bool isSeenBelow(Node* node) {
        for (Node* child : node->getChildren()) {
            if (dynamic_cast<Drelm::Framework::UI::UILayer*>(child)) return child->isVisible();
            if (child->isVisible()) return isSeenBelow(child);
        }
        return false;
    }
};
