/*
 * Drives the screens for giving a unit a weapon as a player would: choose an item in the list, a
 * unit if none is set yet, then the weapons to wear, and confirm. The fixture's helpers do such
 * steps and count on the right screen being on top, so open() comes first. Results are read back
 * from the player's data. One test takes the lesson's own screens instead, first trying to skip it
 * and then playing it to its end.
 */
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/Weapon/SelectEquipWeaponView.h"
#include "Classes/View/Unit/Weapon/SelectUnitView.h"
#include "Classes/View/Unit/Weapon/TutorialUnitEquipWeaponView.h"
#include "Classes/View/Unit/Weapon/WeaponSeparator.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using Quorvane::ISimpleThumbnail;
using testing::ElementsAre;
using Lesson = TutorialModel::Function;

namespace {

constexpr int kFox = 28, kHare = 9, kSinger = 56;  // Mira's: one, two and three free places
constexpr int kToken = 12, kLetter = 13, kClapper = 14;

RefPtr<WeaponEditKeeper> keeperOf(int seq, int item) {
    RefPtr<WeaponEditKeeper> keeper = WeaponEditKeeper::create();
    keeper->itemId = item;
    if (seq > 0) keeper->setBaseUnit(UnitModel::createFromSeq(seq));
    return keeper;
}

const KnownScreen items("UnitEquipWeaponView", [] { return UnitEquipWeaponView::create(nullptr); });
const KnownScreen units("UnitEquipWeaponView::SelectUnitView",
                        [] { return UnitEquipWeaponView::SelectUnitView::create(keeperOf(0, kToken)); });
const KnownScreen choice("UnitEquipWeaponView::SelectEquipWeaponView", [] {
    return UnitEquipWeaponView::SelectEquipWeaponView::create(keeperOf(kHare, kToken));
});

class EquipWeaponTest : public testing::Test {
protected:
    // What only the screens themselves may use.
    struct Items : UnitEquipWeaponView {
        // Naming the member through the derived struct satisfies protected access, yet the pointer
        // has the base's type, so it works on a screen that isn't an Items. No cast is needed.
        static auto cellsOf(const UnitEquipWeaponView* screen) {
            return (screen->*(&Items::getWeaponItems))();
        }
        static ItemTableView* tableOf(const UnitEquipWeaponView* screen) {
            return screen->*(&Items::tableView);
        }
    };
    struct Units : UnitEquipWeaponView::SelectUnitView {
        // The cast is to a reference, so a wrong screen on top throws std::bad_cast and doesn't
        // give a null grid. The lesson's variant of the screen passes too.
        static UnitGrid* gridOnTop() {
            Node* top = MainScene::currentScene()->getCurrentLayer();
            return dynamic_cast<SelectUnitView&>(*top).*(&Units::grid);
        }
    };

    EquipWeaponTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        // Marks the lesson as done, so that open() brings the ordinary screen; the test of the
        // lesson takes this back.
        TutorialModel::complete(Lesson::EquipAccessor);
    }
    // The running lesson is static state and could reach into the next test. The body runs before
    // the members go, so app still exists here.
    ~EquipWeaponTest() override { TutorialModel::run(Lesson::None); }

    // 0: for anybody.
    void open(int seq) {
        list = UnitEquipWeaponView::create(seq > 0 ? UnitModel::createFromSeq(seq) : nullptr);
        engine::Director::getInstance()->runWithScene(MainScene::scene(list));
        app.stepSeconds(1);
    }
    bool comesTo(const char* screen) {
        const bool isThere = app.reaches(screen);
        app.stepSeconds(1);  // its rows come in
        return isThere;
    }
    // Needs the list on top, as open() or comesTo() leaves it. The index counts headings too, as
    // the table does: in a list of heading, letter, token the token is at 2. An item that isn't
    // there taps nothing, but btn_ok is still pressed.
    void choose(int item) {
        int index = 0;
        for (ISimpleThumbnail* cell : Items::cellsOf(list)) {
            if (static_cast<ItemThumbnailViewModel*>(cell)->getId() == item)
                app.tap(Items::tableOf(list)->thumbnailAtIndex(index));
            ++index;
        }
        app.tap("btn_ok");
        app.stepSeconds(1);
    }
    void tapWeapon(std::size_t row) {
        app.tap(OnScreen::nodesNamed("txt_name").at(row));
        app.stepSeconds(0.3f);
    }
    // The dialog's text is kept before the answer closes it, so that a test can look at the
    // question afterwards.
    void confirm() {
        app.tap("btn_ok");
        app.stepSeconds(0.5f);
        question = OnScreen::dialogText();
        app.tap("btnLeft2");
    }
    static std::vector<int> weaponsOf(int seq) {
        std::vector<int> kinds;
        for (const WeaponModel* weapon : UnitModel::createFromSeq(seq)->getWeapons())
            kinds.push_back(weapon->getWeaponId());
        return kinds;
    }
    // Lent things are told by negative numbers: an item by its category priority, a unit by its
    // seq.
    static bool isAnythingLent() {
        for (const ItemModel* item : My::items()) {
            if (item->getGrantWeaponCategoryPriority() < 0) return true;
        }
        for (const UnitModel* unit : My::folder()) {
            if (unit->getSeq() < 0) return true;
        }
        return false;
    }

    WorldBox app;
    UnitEquipWeaponView* list = nullptr;
    std::string question;
};

}  // namespace

// A unit with one place changes what it wears; one with three gets one after the other.
TEST_F(EquipWeaponTest, WhatHasNoPlaceIsExchanged) {
    open(kFox);
    ASSERT_THAT(weaponsOf(kFox), ElementsAre(3));
    ASSERT_EQ(findInFolder(kFox)->getWeapons().front()->getWeaponId(), 3);
    choose(kToken);
    ASSERT_EQ(OnScreen::topScreen(), "UnitEquipWeaponView::SelectEquipWeaponView");
    // Row 0 is the weapon worn, row 1 the new one. Choosing the second while the one place is
    // taken only brings a dialog; taking off row 0 first makes room.
    tapWeapon(1);
    EXPECT_FALSE(OnScreen::dialogText().empty()) << "there is no place left";
    app.tapText("OK");
    app.stepSeconds(0.5f);
    tapWeapon(0);
    tapWeapon(1);
    confirm();
    EXPECT_NE(question.find("For the others you get items"), std::string::npos);
    ASSERT_TRUE(app.waitUntil([] { return weaponsOf(kFox) == std::vector<int>{1}; }));
    app.stepSeconds(1);
    app.tapText("OK");  // what came for it
    ASSERT_TRUE(comesTo("UnitEquipWeaponView"));
    EXPECT_EQ(list->getBaseUnit()->getWeapons().front()->getWeaponId(), 1);
    EXPECT_EQ(findInFolder(kFox)->getWeapons().front()->getWeaponId(), 1) << "as lists know it";

    open((*std::find_if(My::folder().begin(), My::folder().end(), [](UnitModel* unit) {
             return unit->getName() == "Kiln Sprite";
         }))->getSeq());
    choose(kToken);
    tapWeapon(0);
    EXPECT_EQ(OnScreen::dialogText().find("It has no open place for a weapon."), 0u);
    app.tapText("OK");
    app.stepSeconds(0.5f);

    open(kSinger);
    std::size_t worn = 0;
    for (int item : {kToken, kLetter, kClapper}) {
        choose(item);
        // Worn weapons come first, so the new one's row equals the number worn so far: 0, 1, then
        // 2. worn rises only after the wait, which therefore asks for 1, 2 and 3.
        tapWeapon(worn);
        confirm();
        EXPECT_EQ(question.find("For the others"), std::string::npos);
        ASSERT_TRUE(app.waitUntil([&] { return weaponsOf(kSinger).size() == worn + 1; })) << item;
        ASSERT_TRUE(comesTo("UnitEquipWeaponView"));
        ++worn;
    }
    EXPECT_THAT(weaponsOf(kSinger), ElementsAre(1, 2, 3));

    app.tap("btn_ok");
    app.stepSeconds(0.5f);
    EXPECT_NE(OnScreen::dialogText().find("Choose a weapon first."), std::string::npos)
        << "the last of its kind is used up";
}

TEST_F(EquipWeaponTest, ItemsStandUnderTheirKind) {
    open(0);
    std::vector<int> shown;  // headings by how many they have, below 0
    for (ISimpleThumbnail* cell : Items::cellsOf(list)) {
        const auto* heading = dynamic_cast<UnitEquipWeaponView::Separator*>(cell);
        shown.push_back(heading ? -heading->getItems() : static_cast<ItemThumbnailViewModel*>(cell)->getId());
    }
    EXPECT_THAT(shown, ElementsAre(-2, kLetter, kToken, -1, kClapper));
}

// Where the unit was chosen on the way, the way back leads to another choice for the same item.
TEST_F(EquipWeaponTest, OnlyWhoHasAPlaceIsChosen) {
    Quorvane::SQLiteManager::getInstance()->exec(
        "INSERT INTO mst.unit_accessor_slots (base_character_id, slot, slot_type) VALUES (33, 0, 'lock')");
    open(0);
    choose(kLetter);
    ASSERT_EQ(OnScreen::topScreen(), "UnitEquipWeaponView::SelectUnitView");
    for (bool ascending : {false, true}) {
        SortInfo order = SortInfo::load("FOLDER_SORT_ORDER");
        order.selected = SortOrder::Id;
        order.ascending = ascending;
        order.save("FOLDER_SORT_ORDER");
        Units::gridOnTop()->updateContents();
        std::vector<int> groups;
        for (ISimpleThumbnail* cell : Units::gridOnTop()->getShown()) {
            auto* entry = static_cast<ThumbnailViewModel*>(cell);
            // 1 can be chosen, 2 is gray, 3 deep gray; deep gray is asked first, so it wins where
            // both hold. A group is noted only when it changes, so 1, 1, 2, 3, 3 gives 1, 2, 3,
            // while a stray 1 at the end would add a fourth number. Both directions of sorting
            // must leave the groups in this order.
            const int group = entry->isDeepGray() ? 3 : entry->isGrayout() ? 2 : 1;
            EXPECT_EQ(entry->isEnabled(), group == 1);
            if (groups.empty() || groups.back() != group) groups.push_back(group);
        }
        EXPECT_THAT(groups, ElementsAre(1, 2, 3)) << ascending;
    }
    app.tap(Units::gridOnTop()->getTable()->cellAtIndex(0));
    ASSERT_TRUE(comesTo("UnitEquipWeaponView::SelectEquipWeaponView"));
    app.pressBack();
    ASSERT_TRUE(comesTo("UnitEquipWeaponView::SelectUnitView"));
    app.pressBack();
    ASSERT_TRUE(comesTo("UnitEquipWeaponView"));
}

TEST_F(EquipWeaponTest, TheLessonCanBeLeft) {
    TutorialModel::updateStatus({{"equip_accessor", false}});
    My::player()->setRank(100);
    open(0);
    ASSERT_EQ(OnScreen::topScreen(), "TutorialUnitEquipWeaponView");
    EXPECT_TRUE(isAnythingLent());
    {
        // Gives the test hold of the request for skipping, to let it fail. It ends with the block,
        // before the lesson is played through with requests that must succeed.
        SentRequests requests;
        app.tapText("I know it");
        app.stepSeconds(0.5f);
        requests.last().fail(-1);
    }
    app.stepSeconds(0.5f);
    app.tapText("OK");
    app.stepSeconds(0.5f);
    // Leaving the screen has to give back what was lent and stop the lesson, even though the skip
    // failed. As the lesson wasn't completed either, the next open() starts it again.
    MainScene::currentScene()->replaceLayer(engine::Layer::create(), false, true, nullptr);
    app.stepSeconds(0.5f);
    EXPECT_FALSE(isAnythingLent());
    EXPECT_EQ(TutorialModel::getRunningFunction(), Lesson::None);

    My::player()->setRank(99);
    open(0);
    ASSERT_EQ(OnScreen::topScreen(), "TutorialUnitEquipWeaponView") << "it begins anew";
    app.tap("btn_TutorialOK");
    app.stepSeconds(0.5f);
    app.tap(Items::tableOf(list)->thumbnailAtIndex(1));
    app.tap("btn_ok");
    ASSERT_TRUE(comesTo("TutorialUnitEquipWeaponView::TutorialSelectUnitView"));
    app.tap("btn_TutorialOK");
    app.stepSeconds(0.5f);
    // The lent unit has to stand first, for the tap below takes cell 0 and the lesson is played
    // with that unit.
    ASSERT_LT(UnitGrid::unitOf(Units::gridOnTop()->getShown().front())->getSeq(), 0);
    app.tap(Units::gridOnTop()->getTable()->cellAtIndex(0));
    ASSERT_TRUE(comesTo("TutorialUnitEquipWeaponView::TutorialSelectEquipWeaponView"));
    app.tap("btn_TutorialOK");
    app.stepSeconds(0.5f);
    tapWeapon(0);
    app.tap("btn_TutorialOK");
    app.stepSeconds(0.5f);
    confirm();
    ASSERT_TRUE(comesTo("UnitView"));
    EXPECT_FALSE(isAnythingLent());
    EXPECT_EQ(TutorialModel::getState(Lesson::EquipAccessor), TutorialModel::State::Completed);
}
