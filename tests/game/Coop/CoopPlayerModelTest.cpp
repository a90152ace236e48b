#include "Classes/models/Chat/ChatNGWordModel.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "tests/support/Database.h"

#include <algorithm>

namespace {

class CoopPlayerModelTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
    }
    // In one line, for the eye.
    static std::string joined(std::string text) {
        std::replace(text.begin(), text.end(), '\n', '|');
        return text;
    }
    static CoopPlayerModel* read(std::string text) {
        std::replace(text.begin(), text.end(), '|', '\n');
        return CoopPlayerModel::createFromHeavyString(text);
    }
};

constexpr const char* kAki =
    "p1|7|Aki|Wandering Fox|9|0|0|0|2|1|5|99|0|0|0|0|1|0|0|1|0|-1|0|-1|0|-1|0|-1|-1|1|2|1|1|hi "
    "all||0|1|0|1|2|3|1|";

TEST_F(CoopPlayerModelTest, TravelsAsText) {
    CoopPlayerModel* player = CoopPlayerModel::create();
    player->setPeerId("p1");
    player->setPlayerId(7);
    player->setPlayerName("Aki");
    player->setPlayerCustomTitle("Wandering Fox");
    player->setPlayerRank(9);
    player->setBugmaxCount(2);
    player->setLeader(UnitModel::createFromId(1, 5));
    player->setAreaId(1);
    player->setStageId(2);
    player->setReady(true);
    player->setCurrentChat("hi\nall");
    player->setMultiVersion(1);
    EXPECT_EQ(joined(player->convertToHeavyString()), kAki);
    EXPECT_EQ(joined(player->convertToLightString()), "Aki|1|1|2|");

    CoopPlayerModel* received = read(kAki);
    ASSERT_TRUE(received);
    EXPECT_EQ(joined(received->convertToHeavyString()), kAki);
    EXPECT_EQ(received->getLeader()->getLevel(), 5);
    EXPECT_FALSE(received->getSecond());
}

TEST_F(CoopPlayerModelTest, UnitsBringTheirGrowthAndWeapons) {
    CoopPlayerModel* player = CoopPlayerModel::create();
    player->setLeader(UnitModel::createFromId(1));
    UnitModel* unit = UnitModel::createFromId(3, 9);
    unit->setAttackPlusCount(12);
    unit->setBug(30);
    unit->getSkill()->setLevel(4);
    WeaponModel* weapon = WeaponModel::createFromId(2);
    weapon->setProbability(12.5);
    unit->getWeaponSlots()[1]->setWeapon(weapon);
    player->setThird(unit);

    CoopPlayerModel* received = CoopPlayerModel::createFromHeavyString(player->convertToHeavyString());
    ASSERT_TRUE(received && received->getThird() && !received->getSecond());
    unit = received->getThird();
    EXPECT_EQ(unit->getLevel(), 9);
    EXPECT_EQ(unit->getAttackPlusCount(), 12);
    EXPECT_EQ(unit->getBug(), 30);
    EXPECT_EQ(unit->getSkill()->getLevel(), 4);
    UnitModel::WeaponSlot* slot = unit->getWeaponSlots()[1];
    ASSERT_TRUE(slot->getWeapon());
    EXPECT_EQ(slot->getWeapon()->getWeaponId(), 2);
    EXPECT_FLOAT_EQ(slot->getWeapon()->getProbability(), 12.5);
    EXPECT_EQ(slot->getType(), UnitModel::WeaponSlotType::Free);
}

TEST_F(CoopPlayerModelTest, TextsOfOtherDevicesAreNotTrusted) {
    std::string text = kAki;
    text.resize(text.size() - 2);  // an older client, without its version
    ASSERT_TRUE(read(text));
    EXPECT_EQ(read(text)->getMultiVersion(), 0);
    while (!text.empty()) {
        text.resize(text.find_last_of('|', text.size() - 2) + 1);
        EXPECT_FALSE(read(text)) << text;
    }

    auto replaced = [](const std::string& from, const std::string& to) {
        std::string changed = kAki;
        return read(changed.replace(changed.find(from), from.size(), to));
    };
    EXPECT_FALSE(replaced("|2|1|5|", "|2|999|5|")) << "no such leader";
    EXPECT_FALSE(replaced("|-1|-1|1|2|", "|999|-1|1|2|"))
        << "no such second unit: its lines can't be passed over";
    EXPECT_FALSE(replaced("|1|1|hi", "|2|1|hi")->getReady());
    const CoopPlayerModel::Order unchanged{0, 1, 2, 3}, swapped{2, 0, 3, 1};
    EXPECT_EQ(replaced("|0|1|2|3|", "|2|0|3|1|")->getSwappedIndex(), swapped);
    EXPECT_EQ(replaced("|0|1|2|3|", "|0|1|2|4|")->getSwappedIndex(), unchanged);
    EXPECT_EQ(replaced("|0|1|2|3|", "|1|1|2|3|")->getSwappedIndex(), unchanged);

    const UnitModel* giant = replaced("|5|99|0|0|0|0|1|", "|5|999999|90|100000000|0|0|-7|")->getLeader();
    EXPECT_LT(giant->getPlusLimit(), 999);
    EXPECT_EQ(giant->getPlusCount(), giant->getPlusLimit());
    EXPECT_EQ(giant->getBug(), 0);

    CoopPlayerModel* light = CoopPlayerModel::createFromLightString("Aki\n999\n5\n");
    EXPECT_EQ(light->getPlayerName(), "Aki");
    EXPECT_FALSE(light->getLeader());
    EXPECT_EQ(light->getAreaId(), 5);
    EXPECT_EQ(light->getStageId(), -1);
}

TEST_F(CoopPlayerModelTest, ANameThatNobodyWantsToReadIsHiddenOnlyWhereItIsShown) {
    CoopPlayerModel* player = CoopPlayerModel::create();
    player->setPlayerName("Darnel");
    EXPECT_EQ(player->getPlayerName(), "***");
    EXPECT_EQ(player->convertToLightString().substr(0, 7), "Darnel\n");
    const auto words = ChatNGWordModel::getValues();
    EXPECT_FALSE(words.empty());
    for (const auto& word : words)
        EXPECT_TRUE(ChatNGWordModel::isNG("O" + word.front() + "!")) << word.front();
}

TEST_F(CoopPlayerModelTest, ABattleKnowsItsHostAndItsRoom) {
    engine::RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
    EXPECT_FALSE(battle->getHostModel());
    for (int index : {2, 0, 1}) {
        battle->coopPlayers.pushBack(CoopPlayerModel::create());
        battle->coopPlayers.back()->setPlayerIndex(index);
    }
    EXPECT_EQ(battle->getHostModel(), battle->coopPlayers[1]);

    battle->setRoom(engine::RefPtr<CoopPlayerModel>::adopt(new CoopPlayerModel));
    battle->getRoom()->setPeerId("the list of rooms has been read anew");

    EXPECT_FALSE(battle->getTotalWarModel());
    battle->setStage(StageModel::create());
    EXPECT_FALSE(battle->getTotalWarModel());
    TotalWarModel* enemy = TotalWarModel::create();
    TotalWarStageModel* stage = TotalWarStageModel::create();
    stage->setTotalWarModel(enemy);
    battle->setStage(stage);
    EXPECT_EQ(battle->getTotalWarModel(), enemy);
}

}  // namespace
