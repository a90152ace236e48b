#include "Classes/View/Menu/MenuView.h"
#include "Classes/View/Profile/ProfileView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Files.h"
#include "tests/game/Main/MainStage.h"
#include "tests/support/WorldBox.h"

#include <filesystem>

namespace {

class ProfileViewTest : public MainStage {
protected:
    ProfileViewTest() {
        DefaultTransition::pushTo(ProfileView::create(), true);
        settle();
    }
    void profileArrives() {
        server.last().answer(
            R"({"value": {"bug_max_unit_count": 0, "unit_catalog_count": 0, "max_damage": 12345,
            "daily_login_count": 3, "friend_count": 1, "max_friend_count": 20, "clear_story_count": 2,
            "all_story_count": 74, "favorite_character_id": 0, "favorite_character_skin_id": null,
            "comment": "Hello!", "display_settings": ""}})");
        app.stepSeconds(0.5f);
    }
    void goBack() {
        app.pressBack();
        settle();
    }
};

}  // namespace

TEST_F(ProfileViewTest, WhatWasRefusedIsSavedAgainWhenThePlayerLeavesOnceMore) {
    profileArrives();
    for (bool isSaved : {false, true}) {
        const std::size_t before = server.count();
        goBack();
        ASSERT_EQ(server.count(), before + 1);
        auto& sent = server.last();
        EXPECT_EQ(sent.path, "profile/update_profile");
        EXPECT_EQ(sent.parameters["favorite_character_id"].asInt(), 0);
        EXPECT_TRUE(sent.parameters["favorite_character_skin_id"].isNull());
        EXPECT_EQ(sent.parameters["comment"].asString(), "Hello!");
        EXPECT_EQ(shown(), "ProfileView");
        if (isSaved) break;
        sent.fail(-1);
        settle();
        app.tap("btnCenter1");
        settle();
        app.tap("btn_display");  // the card is there again and can be used
        settle();
        app.tap("btnRight2");
        settle();
    }
    server.last().answer("{}");
    settle();
    EXPECT_EQ(shown(), "first");
}

// It would take the place of what the server has.
TEST_F(ProfileViewTest, AProfileThatNeverCameIsntSaved) {
    server.last().fail(-1);
    settle();
    app.tap("btnCenter1");
    settle();
    const std::size_t before = server.count();
    goBack();
    EXPECT_EQ(server.count(), before);
    EXPECT_EQ(shown(), "first");
}

// Each picture is large, and nobody asks for an old one.
TEST_F(ProfileViewTest, OnlyTheNewestSharedPictureIsKept) {
    profileArrives();
    const std::string old = engine::Files::writablePath() + "tessarune_profile_2020-01-01_00-00-00.png";
    app.write(std::filesystem::relative(old, app.dataFolder()), "old");
    app.tap("btn_share");
    settle();
    app.tapText("OK");
    settle();
    std::vector<std::string> pictures;
    for (const auto& file : std::filesystem::directory_iterator(engine::Files::writablePath())) {
        if (file.path().extension() == ".png") pictures.push_back(file.path());
    }
    ASSERT_EQ(pictures.size(), 1u);
    EXPECT_NE(pictures[0], old);
}

TEST(LentUnitsTest, ASlotIsEmptyWhileNoUnitIsLent) {
    WorldBox app;
    app.signIn();
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    auto* profile = ProfileView::create();
    engine::Director::getInstance()->runWithScene(MainScene::scene(profile));
    ASSERT_TRUE(app.waitUntil([&] { return app.find(profile, "unitThumb_2"); }));
    const int fox = My::folder().at(0)->getSeq();
    for (int lent : {0, fox, 0}) {
        My::player()->getHelperUnitSeqs()[UnitColor::Red] = lent;
        DefaultTransition::pushTo(MenuView::create(), true);
        app.stepSeconds(1.2f);
        app.pressBack();
        app.stepSeconds(1.2f);
        auto* slot = dynamic_cast<Thumbnail*>(app.find(profile, "unitThumb_2"));
        EXPECT_EQ(slot->getViewModel() != nullptr, lent == fox);
        EXPECT_EQ(app.find(profile, "tit_empty_2")->isVisible(), lent != fox);
    }
}
