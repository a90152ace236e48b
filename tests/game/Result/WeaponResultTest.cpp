#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/View/Result/BattleResultWeaponView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "tests/game/Result/WonBattle.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The leader has two free places and wears 11; 21 and 22 are new.
class WeaponResultTest : public WonBattle {
protected:
    void SetUp() override {
        My::teams() = TeamModel::getAllTeams();
        leader = My::currentTeam()->getLeader();
        WeaponModel::deleteFromDB();
        UnitModel::saveSlotInfo(leader->getSeq(), 2);
        own(11, 1, leader->getSeq(), 1);
        own(21, 2, -1, -1);
        own(22, 4, -1, -1);
        screen = BattleResultWeaponView::create(clear("{}"));
        show(screen);
        app->stepSeconds(1);
    }
    static void own(int number, int kind, int unit, int slot) {
        WeaponModel* weapon = WeaponModel::createFromId(kind);
        weapon->setUnitWeaponId(number);
        weapon->setFolderUnitNo(unit);
        weapon->setSlot(slot);
        weapon->save();
    }
    static bool isShown(const char* button) { return !OnScreen::nodesNamed(button).empty(); }
    static std::vector<int> ids(const engine::ValueVector& list) {
        std::vector<int> ids;
        for (const engine::Value& id : list) ids.push_back(id.asInt());
        return ids;
    }
    void tapRow(long index) {
        app->tap(OnScreen::nodesNamed("txt_name")[static_cast<std::size_t>(index)]);
        app->stepSeconds(0.3f);
    }

    UnitModel* leader = nullptr;
    RefPtr<BattleResultWeaponView> screen;
};

}  // namespace

TEST_F(WeaponResultTest, OnlyAWholeChoiceCanBeConfirmed) {
    EXPECT_EQ(label(screen, "txt_remain_count"), "1");
    EXPECT_TRUE(isShown("btn_close") && !isShown("btn_ok"));
    tapRow(1);
    EXPECT_EQ(label(screen, "txt_remain_count"), "0");
    EXPECT_TRUE(isShown("btn_ok") && !isShown("btn_close"));
    tapRow(2);
    EXPECT_FALSE(OnScreen::dialogText().empty()) << "there is no place left";
    app->tapText("OK");
    tapRow(0);
    EXPECT_FALSE(isShown("btn_ok") || isShown("btn_close"));
    tapRow(0);

    SentRequests requests;
    app->tap("btn_ok");
    app->stepSeconds(1);
    app->tap("btnLeft2");
    ASSERT_EQ(requests.count(), 1u);
    EXPECT_EQ(requests.last().path, "accessor/edit");
    EXPECT_THAT(ids(requests.last().parameters["accessors"].asVector()), ElementsAre(21, 11));
    requests.last().answer(R"({"value": {"list": [{"accessors": [
        {"accessor_id": 2, "unit_accessor_id": 21, "folder_unit_no": )" +
                           std::to_string(leader->getSeq()) +
                           R"(, "slot": 1}]}], "exchanged_items": {"stamina_potion": 2}}})");
    EXPECT_TRUE(WeaponModel::getNotPossessedWeapons().empty());
    app->stepSeconds(1);
    app->tapText("OK");
    app->stepSeconds(1);
    app->tap("NextButton");
    app->stepSeconds(1.5f);
    EXPECT_EQ(shown(), "list");
}

// It neither stops nor begins anew above itself.
TEST_F(WeaponResultTest, ALinkInterruptsTheLessonOnly) {
    WeaponModel::deleteFromDB();
    own(21, 2, -1, -1);
    TutorialModel::run(TutorialModel::Function::Accessor);
    screen = BattleResultWeaponView::create(nullptr);
    show(screen);
    const auto readInTwoGoes = [](const char* text) {
        ASSERT_TRUE(app->waitUntil([text] { return OnScreen::nodesShowing(text).size() == 1; })) << text;
        app->stepSeconds(1);
        DefaultTransition::transitFromEventPage("menu");
        ASSERT_TRUE(app->reaches("MenuView"));
        EXPECT_TRUE(OnScreen::nodesShowing(text).empty());
        app->stepSeconds(1);
        app->pressBack();
        ASSERT_TRUE(app->waitUntil([text] { return !OnScreen::nodesShowing(text).empty(); })) << text;
        app->stepSeconds(1.5f);
        app->tapText("OK");
        app->stepSeconds(1);
        EXPECT_TRUE(OnScreen::nodesShowing(text).empty()) << text;
    };
    readInTwoGoes("Your first weapons!");
    tapRow(0);
    readInTwoGoes("It fits!");
    {
        SentRequests requests;
        app->tap("btn_ok");
        app->stepSeconds(1);
        app->tap("btnLeft2");
        ASSERT_EQ(requests.count(), 1u);
        requests.last().answer(R"({"value": {"list": []}})");
    }
    readInTwoGoes("From here you can fight");
    app->tap("RetryNoChange");
    readInTwoGoes("That's enough for now.");
    app->tap("NextButton");
    EXPECT_TRUE(app->waitUntil([] { return !OnScreen::nodesShowing("wears a weapon now").empty(); }))
        << OnScreen::dialogText();
    TutorialModel::run(TutorialModel::Function::None);
}

TEST_F(WeaponResultTest, TheServerExchangesWhatNobodyCarries) {
    app->server.change([](world::World& world) {
        for (auto& [id, player] : world.players) {
            if (id != My::player()->getId()) continue;
            for (int number : {21, 22}) {
                world::Weapon weapon;
                weapon.unit_accessor_id = number;
                weapon.accessor_id = 2;
                player.weapons.push_back(weapon);
            }
        }
    });
    app->tap("btn_close");
    app->stepSeconds(1);
    app->tap("btnLeft2");
    ASSERT_TRUE(app->waitUntil([] { return WeaponModel::getNotPossessedWeapons().empty(); }));
    app->stepSeconds(1);
    EXPECT_FALSE(OnScreen::dialogText().empty()) << "what came for them";
}
