/*
 * Checks the data behind the weapon lesson without its screens: the quest for the first weapon is
 * for single play, and the keeper lends a unit and an item, leaves a gift and clears up.
 * TutorialModel::run has to come before the keeper is created, for the running lesson decides
 * which kind of keeper create() gives.
 */
#include "Classes/Keeper/Unit/TutorialWeaponEditKeeper.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

// In a room of players nobody might come, and the lesson's arrows lead back into it.
TEST(WeaponLessonTest, FetchesTheFirstWeaponAlone) {
    WorldBox app;
    app.signIn();
    const int quest = Quorvane::MyBase::application()->getConstantAsInt("TUTORIAL_ACCESSOR_QUEST_ID", 0);
    RefPtr<AreaModel> area = AreaModel::create(quest);
    EXPECT_EQ(StageModel::create(quest, 1, area)->getTarget(), QuestTarget::SingleOnly);
}

// A unit and an item are lent; such a unit, wearing the weapon, stays at the end: once.
TEST(WeaponLessonTest, WhatIsLentGoesAndTheGiftStays) {
    WorldBox app;
    app.signIn();
    // Stands before the keeper and so outlives it, for the keeper is given its address.
    struct : WeaponEditKeeper::Delegate {
        void successEdit() override { ++edited; }
        void successSkipTutorial() override { ++skipped; }
        int edited = 0, skipped = 0;
    } screen;
    TutorialModel::run(TutorialModel::Function::EquipAccessor);
    RefPtr<WeaponEditKeeper> keeper = WeaponEditKeeper::create();
    auto* lesson = dynamic_cast<TutorialWeaponEditKeeper*>(keeper.get());
    ASSERT_NE(lesson, nullptr);
    keeper->setDelegate(&screen);
    // With n units before, the folder holds n + 1 once one is lent, n + 2 when the gift has joined
    // it, and n + 1 after cleanup(), when just the gift is left; the items go from m to m + 1 and
    // back.
    const std::size_t units = UnitModel::getUnitsInFolder().size(), items = My::items().size();
    lesson->prepare1st();
    lesson->load();
    ASSERT_EQ(My::folder().size(), units + 1);
    EXPECT_EQ(My::items().size(), items + 1);

    RefPtr<UnitModel> lent = My::folder().back();
    keeper->setBaseUnit(lent);
    keeper->editByItem();
    EXPECT_TRUE(app.waitUntil([&] { return screen.edited > 0; }));
    ASSERT_NE(lent->getWeaponSlots()[0]->getWeapon(), nullptr) << "as far as one can see";
    EXPECT_EQ(My::folder().size(), units + 2);

    lesson->skipTutorial();
    EXPECT_TRUE(app.waitUntil([&] { return screen.skipped > 0; }));
    TutorialWeaponEditKeeper::cleanup();
    ASSERT_EQ(My::folder().size(), units + 1) << "no second gift";
    EXPECT_NE(My::folder().back()->getWeaponSlots()[0]->getWeapon(), nullptr);
    EXPECT_TRUE(WeaponModel::getNotPossessedWeapons().empty()) << "none asks for a wearer";
    EXPECT_EQ(My::items().size(), items);
    // Static state, so the lesson could otherwise still run in a later test.
    TutorialModel::run(TutorialModel::Function::None);
}
