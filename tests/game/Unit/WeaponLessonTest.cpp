#include "Classes/Keeper/Unit/TutorialWeaponEditKeeper.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

// A unit and an item are lent; the weapon that the lesson ends with stays, once.
TEST(WeaponLessonTest, WhatIsLentGoesAndTheGiftStays) {
    WorldBox app;
    app.signIn();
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
    EXPECT_EQ(WeaponModel::getNotPossessedWeapons().size(), 1u);

    lesson->skipTutorial();
    EXPECT_TRUE(app.waitUntil([&] { return screen.skipped > 0; }));
    EXPECT_EQ(WeaponModel::getNotPossessedWeapons().size(), 1u) << "no second gift";
    TutorialWeaponEditKeeper::cleanup();
    EXPECT_EQ(My::folder().size(), units);
    EXPECT_EQ(My::items().size(), items);
    TutorialModel::run(TutorialModel::Function::None);
}
