#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Enhance/LimitbreakEnhanceDetailView.h"
#include "Classes/View/Unit/Enhance/SkillEnhanceDetailView.h"
#include "Classes/View/Widget/Button/UnitTab.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

namespace {

UnitModel* unitOf(int seq) {
    for (UnitModel* unit : My::folder()) {
        if (unit->getSeq() == seq) return unit;
    }
    return nullptr;
}

RefPtr<UnitEnhanceKeeper> keeperOf(int seq) {
    RefPtr<UnitEnhanceKeeper> keeper = UnitEnhanceKeeper::create();
    keeper->load();
    keeper->setBaseUnit(unitOf(seq));
    return keeper;
}

constexpr int kFox = 19;  // Mira's, at level 1

const KnownScreen detail("EnhanceDetailView",
                         [] { return UnitEnhanceView::EnhanceDetailView::create(keeperOf(kFox)); });
const KnownScreen skill("SkillEnhanceDetailView",
                        [] { return SkillEnhanceView::SkillEnhanceDetailView::create(keeperOf(kFox)); });
const KnownScreen limit("LimitbreakEnhanceDetailView", [] {
    return LimitbreakEnhanceView::LimitbreakEnhanceDetailView::create(keeperOf(kFox));
});
const KnownScreen choice("SelectMaterialView",
                         [] { return UnitEnhanceView::SelectMaterialView::create(keeperOf(kFox)); });

class SelectMaterialTest : public testing::Test {
protected:
    struct Choice : UnitEnhanceView::SelectMaterialView {
        using SelectMaterialView::decide;
        using SelectMaterialView::grid;
        using SelectMaterialView::mostOf;
        using SelectMaterialView::selection;
        using SelectMaterialView::setCount;
        using SelectMaterialView::updateThumbnails;

        ThumbnailViewModel* entryOf(int seq) const {
            for (Quorvane::ISimpleThumbnail* entry : grid->getEntries()) {
                const UnitModel* unit = UnitGrid::unitOf(entry);
                if (unit && unit->getSeq() == seq) return static_cast<ThumbnailViewModel*>(entry);
            }
            return nullptr;
        }
    };

    SelectMaterialTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        keeper = keeperOf(kFox);
        detail = UnitEnhanceView::EnhanceDetailView::create(keeper);
        engine::Director::getInstance()->runWithScene(MainScene::scene(detail));
        app.stepSeconds(1);
    }
    Choice* open() {
        auto* screen = engine::make<Choice>(keeper);
        DefaultTransition::pushTo(screen, true);
        app.stepSeconds(1);
        return screen;
    }

    WorldBox app;
    RefPtr<UnitEnhanceKeeper> keeper;
    UnitEnhanceView::EnhanceDetailView* detail = nullptr;
};

}  // namespace

// The fox needs 78,000 for its highest level.
TEST_F(SelectMaterialTest, NoMoreAreOfferedThanHelp) {
    Choice* screen = open();
    UnitModel* seeds = nullptr;
    for (UnitModel* stack : My::materialFolder()) {
        if (stack->getGainExperience() == 2000) seeds = stack;
    }
    ASSERT_TRUE(seeds);
    EXPECT_EQ(screen->mostOf(seeds), 39);
    screen->setCount(seeds, 39);
    EXPECT_EQ(screen->mostOf(seeds), 39) << "beside the others";
    screen->setCount(seeds, 0);
    EXPECT_TRUE(screen->selection.empty());
    seeds->setColor(unitOf(kFox)->getColor());
    EXPECT_EQ(screen->mostOf(seeds), 26) << "half as much again from one's own colour";

    ASSERT_TRUE(Quorvane::SQLiteManager::getInstance()->exec(
        "UPDATE usr.folders SET hp_plus = 90 WHERE folder_unit_no = 19"));
    UnitModel* charms = UnitModel::createFromId(12);
    charms->setLimitbreakValue(2);
    charms->setCount(50);
    EXPECT_EQ(screen->mostOf(charms), 5) << "room for nine";

    Choice* crowded = screen;
    for (int i = 0; i < 100; ++i) {
        UnitModel* unit = UnitModel::createFromId(1);
        unit->setSeq(1000 + i);
        crowded->selection.pushBack(unit);
    }
    crowded->updateThumbnails();
    EXPECT_FALSE(crowded->entryOf(2)->isEnabled()) << "a hundred and one";
    crowded->selection.popBack();
    crowded->updateThumbnails();
    EXPECT_TRUE(crowded->entryOf(2)->isEnabled());
}

// Who was chosen, and then marked as a favourite, stays with the player.
TEST_F(SelectMaterialTest, FavouritesAreNeverSpent) {
    Choice* screen = open();
    for (int seq : {2, 5}) screen->thumbnailTapped(0, screen->entryOf(seq));
    EXPECT_EQ(screen->entryOf(5)->getNumber(), 2);
    EXPECT_FALSE(screen->entryOf(kFox)->isEnabled()) << "the one that shall grow";
    screen->decide();
    ASSERT_TRUE(app.reaches("UnitEnhanceView::EnhanceDetailView"));
    ASSERT_EQ(keeper->getMaterials().size(), 2u);

    open();
    unitOf(5)->setFavorite(true);
    DefaultTransition::popToPrevious(true);
    ASSERT_TRUE(app.reaches("UnitEnhanceView::EnhanceDetailView"));
    ASSERT_EQ(keeper->getMaterials().size(), 1u);
    EXPECT_EQ(keeper->getMaterials().front()->getSeq(), 2);

    keeper->resetMaterials();
    keeper->addMaterial(UnitModel::createFromSeq(2));  // a copy, as the panel's switches choose them
    open();
    unitOf(2)->setFavorite(true);
    DefaultTransition::popToPrevious(true);
    ASSERT_TRUE(app.reaches("UnitEnhanceView::EnhanceDetailView"));
    EXPECT_TRUE(keeper->getMaterials().empty());
}

// Who leaves without "OK" has changed nothing. Stacks show their counts alone, also after a look at the
// units.
TEST_F(SelectMaterialTest, StacksKeepTheirCounts) {
    UnitModel* chosen = UnitModel::createFromId(My::materialFolder().front()->getId());
    chosen->setCount(1);
    keeper->addMaterial(chosen);
    Choice* screen = open();
    for (int tab : {0, 1}) {
        screen->grid->getTab()->setIndex(tab);
        screen->grid->updateContents();
    }
    ASSERT_FALSE(screen->grid->getShown().empty());
    for (Quorvane::ISimpleThumbnail* entry : screen->grid->getShown())
        EXPECT_EQ(static_cast<ThumbnailViewModel*>(entry)->getSubStatus(),
                  ThumbnailViewModel::SubIndicateStatuses::None);
    screen->setCount(chosen, 2);
    EXPECT_EQ(screen->selection.front()->getCount(), 2);
    DefaultTransition::popToPrevious(true);
    ASSERT_TRUE(app.reaches("UnitEnhanceView::EnhanceDetailView"));
    ASSERT_EQ(keeper->getMaterials().size(), 1u);
    EXPECT_EQ(keeper->getMaterials().front()->getCount(), 1);
}

// Over the stacks no swipe opens the search; over the units it is as the player has left it.
TEST_F(SelectMaterialTest, OnlyUnitsAreSearched) {
    Choice* screen = open();
    ThumbnailTableView* table = screen->grid->getTable();
    const auto show = [&](int tab) {
        screen->grid->getTab()->setIndex(tab);
        screen->grid->updateContents();
    };
    bool isOpen = false;
    table->setSearchBoxVisibleChanged([&isOpen](bool on) { isOpen = on; });
    for (const bool wasOpen : {false, true}) {
        show(0);
        wasOpen ? table->openSearchBox() : table->closeSearchBox();
        show(1);
        const Vec2 edge = table->convertToWorldSpace(Vec2(320, table->getViewSize().height));
        app.drag(edge + Vec2(0, 30), edge - Vec2(0, 30));
        EXPECT_FALSE(isOpen);
        show(0);
        EXPECT_EQ(isOpen, wasOpen);
    }
}
