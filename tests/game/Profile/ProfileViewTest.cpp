#include "Classes/View/Profile/ProfileView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "tests/game/Main/MainStage.h"

namespace {

class ProfileViewTest : public MainStage {
protected:
    ProfileViewTest() {
        DefaultTransition::pushTo(ProfileView::create(), true);
        settle();
    }
    void profileArrives() {
        server.last().answer(R"({"value": {"bug_max_unit_count": 0, "unit_catalog_count": 0, "max_damage": 12345,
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
