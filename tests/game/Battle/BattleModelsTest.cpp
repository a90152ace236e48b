// What the screens have gathered becomes a battle's models, and what those tell at its end.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Enemy/EnemyStateModel.h"
#include "Classes/models/Quest/Stage/HintModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "tests/game/Battle/PlannedBattle.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using Battle::Model;
using testing::ElementsAre;

namespace {

// A newcomer with the units 1, 2 and 3 in his first team.
class BattleModelsTest : public testing::Test {
protected:
    // The signed-in world is built once and shared by the suite, so what a test changes in it
    // stays for the tests after it. A test that fills something there has to empty it again, as
    // the union test does with its corps.
    static void SetUpTestSuite() {
        app = std::make_unique<WorldBox>();
        app->signIn();
    }
    static void TearDownTestSuite() { app.reset(); }

    // The caller owns the tree that comes back. partyOf and floorsOf hand out plain pointers to
    // models inside it, so the battle has to outlive them; a temporary like *build(plan) lasts to
    // the end of its statement, which is enough for eggsOf.
    static std::unique_ptr<Battle::BattleModel> build(BattleInformationModel* plan) {
        return BattleMediator::createBattleModel(plan, nullptr);
    }
    // The order of the models is kept, so ElementsAre can compare place by place. The default int
    // suits turns, indexes and flags; hp and attack are asked for as long long, owner_peer_id as a
    // string.
    template <class T = int>
    static std::vector<T> valuesOf(const std::vector<Model*>& models, const char* name) {
        std::vector<T> values;
        for (const Model* model : models) values.push_back(model->GetValue<T>(name));
        return values;
    }
    static std::vector<Model*> partyOf(const Model& battle) {
        return partsOf(partOf(&battle, "PartyModel"), "UnitModel");
    }
    static std::vector<Model*> floorsOf(const Model& battle) {
        return partsOf(partOf(&battle, "AreaModel"), "FloorModel");
    }

    static inline std::unique_ptr<WorldBox> app;
};

}  // namespace

TEST_F(BattleModelsTest, TheSeedChoosesWhenEnemiesAct) {
    BattleInformationModel* plan = planBattle(9, 1);
    plan->floorEnemies.front().clear();
    const struct {
        int speed, health;
        float factor;
    } rows[] = {{1, 1000, 1.5f}, {3, 100, 0.333f}, {3, 7, 1}, {0, 7, 1}};
    for (const auto& row : rows) {
        // Each enemy needs forms of its own. Were they shared between the calls, the last row's
        // speed and health would come back four times.
        EnemyModel* enemy = EnemyModel::create(101);
        EnemyStateModel* form = enemy->getSoulList()[0];
        form->setSpeed(row.speed);
        form->setHp(row.health);
        form->setHpCoefficient(row.factor);
        plan->floorEnemies.front().pushBack(enemy);
    }
    // An enemy without a form is left out: four forms are read back below, not five, and
    // findMissing has nothing to say about him.
    plan->floorEnemies.front().pushBack(EnemyModel::create());  // nobody
    ASSERT_TRUE(plan->getStage()->getHints().empty()) << "a hint would draw, too";
    // Seeded right before the build, because each draw moves the generator on. A draw in between
    // would shift the turns of the two enemies of speed 3.
    RandomGenerator::getInstance(RandomKey::Battle)->initialize(1);
    const auto battle = build(plan);

    std::vector<Model*> forms;
    for (Model* enemy : partsOf(floorsOf(*battle).front(), "EnemyModel")) {
        forms.push_back(partOf(enemy, "EnemyStateDataModel"));
    }
    EXPECT_THAT(valuesOf(forms, "turn"), ElementsAre(1, 2, 3, 0));
    EXPECT_THAT(valuesOf<long long>(forms, "hp"), ElementsAre(1500, 34, 7, 7));
    EXPECT_EQ(battle->findMissing(), "");
    // Unlike an enemy without a form, a floor without enemies is reported. The message counts
    // floors from 1, so the one added behind the plan's single floor is floor 2.
    plan->floorEnemies.emplace_back();
    EXPECT_EQ(build(plan)->findMissing(), "an enemy on floor 2");
}

TEST_F(BattleModelsTest, WhereWeaponsAreToBeHadTheLastEnemiesHoldIt) {
    BattleInformationModel* plan = planBattle(5, 1, 2);
    // The first enemy of each floor gets both bits and a unit, so the two texts below differ by
    // dropWeaponId alone.
    for (auto& floor : plan->floorEnemies) {
        floor.front()->setDropBits(30);
        floor.front()->setDropUnitId(1);
    }
    // Writes type, id and bits of each drop, with a comma behind it. A drop of bits has no egg, so
    // its part begins with the space that follows the type. partOf takes one enemy of a floor, the
    // one that was given the drops.
    const auto eggsOf = [](const Model& battle) {
        std::string eggs;
        for (const Model* floor : floorsOf(battle)) {
            for (const Model* drop : partsOf(partOf(floor, "EnemyModel"), "DropModel")) {
                eggs += drop->GetValue<std::string>("egg_type") + ' ' +
                        std::to_string(drop->GetValue<int>("egg_id")) + ' ' +
                        std::to_string(drop->GetValue<int>("bit")) + ", ";
            }
        }
        return eggs;
    };
    EXPECT_EQ(eggsOf(*build(plan)), "unit 1 0,  0 30, unit 1 0,  0 30, ");
    // With a weapon in the plan the unit eggs are gone from both floors: the first keeps just its
    // 30 bits, and the last gives weapon 2 ahead of its bits. An egg and the bits are separate
    // drops, which is why the egg's own bit is 0.
    plan->dropWeaponId = 2;
    EXPECT_EQ(eggsOf(*build(plan)), " 0 30, weapon 2 0,  0 30, ");
}

// The team's second place is empty, and player 77 helps.
TEST_F(BattleModelsTest, ThereAndBackAndThroughTheBackup) {
    BattleInformationModel* plan = planBattle(1, 2, 3);
    TeamModel* team = TeamModel::create(0);
    UnitModel* leader = UnitModel::createFromId(2);
    leader->setSeq(69);
    team->setLeader(leader);
    team->setSecond(nullptr);
    plan->setTeam(team);
    UnitModel* guest = UnitModel::createFromId(6, 4);
    guest->setSeq(70);
    // The report doesn't repeat this number: 104 here comes back as limit_plus 5 below.
    guest->setPlusLimit(104);
    plan->setHelper(helperOf(77, guest));
    const auto battle = build(plan);

    const auto units = partyOf(*battle);
    // The empty place closes up: the third unit fights as number 2 and the guest as number 3.
    // Leader skills work for the leader and the guest, not for the unit between them.
    EXPECT_THAT(valuesOf(units, "index"), ElementsAre(1, 2, 3));
    EXPECT_THAT(valuesOf(units, "is_helper"), ElementsAre(0, 0, 1));
    EXPECT_THAT(valuesOf(units, "is_leader_skill_active"), ElementsAre(1, 0, 1));
    EXPECT_THAT(valuesOf(units, "owner_player_id"),
                ElementsAre(My::player()->getId(), My::player()->getId(), 77));
    // The party's health is the sum over those who are there; the empty place adds nothing.
    EXPECT_EQ(partOf(battle.get(), "PartyModel")->GetValue<long long>("hp"),
              team->getLeader()->getHpTotal() + team->getThird()->getHpTotal() + guest->getHpTotal());
    EXPECT_THAT(valuesOf(partsOf(partOf(battle.get(), "StatisticModel"), "ScoreModel"), "floor_no"),
                ElementsAre(1, 2, 3));

    // No fight runs here, so the end is set by hand. It comes before the report and before the
    // JSON are made, so that both tell of the same end.
    battle->SetValue("result", static_cast<int>(Battle::Cleared));
    const auto tell = [](const Model& model) {
        BattleInformationModel* told = BattleMediator::createBattleInformationModel(model);
        EXPECT_EQ(told->getArea()->getAreaId(), 1);
        EXPECT_EQ(told->getStage()->getStageId(), 2);
        EXPECT_EQ(told->coopPlayers.size(), 2u);
        EXPECT_EQ(told->coopPlayers[1]->getPlayerId(), 77);
        EXPECT_EQ(told->coopUnits.size(), 3u);
        return CCJSONConverter::strUnformattedFrom(told->statistics);
    };
    const std::string report = tell(*battle);
    // Built once more, since tell gives back text and the members are looked at one by one here.
    // The guest is place 4 in the report, though his index in the battle is 3.
    const auto members =
        BattleMediator::createBattleInformationModel(*battle)->statistics["party"].asVector();
    ASSERT_EQ(members.size(), 3u);
    std::vector<int> places;
    for (const auto& member : members) places.push_back(member.asMap().at("index").asInt());
    EXPECT_THAT(places, ElementsAre(1, 2, 4));
    EXPECT_EQ(members[2].asMap().at("limit_plus").asInt(), 5);
    EXPECT_EQ(members[2].asMap().at("level").asInt(), 4);

    // The copy starts as a new battle without a result, and takes over the finished one through
    // the JSON. If its report is the same text, nothing that the report needs was lost on the way.
    const auto copy = build(plan);
    ASSERT_TRUE(copy->ReadFromJsonStr(battle->ConvToJsonStr()));
    EXPECT_EQ(tell(*copy), report);
}

// The first union unit borrows its skill, and keeps none of its own abilities; the second has only its main
// unit, and nothing that the first borrows.
TEST_F(BattleModelsTest, AUnionUnitFightsWithWhatOthersGiveIt) {
    using Slot = TotalWarUnionSlotType;
    const Vector<UnitModel*> folder = UnitModel::getUnitsInFolder();
    ASSERT_GE(folder.size(), 3u);
    UnitModel *main = folder[0], *giver = folder[1], *other = folder[2];
    TotalWarCorpsListModel* list = My::TotalWarCorpsList();
    // The battle takes its party from the current corps and not from the first team, so the corps
    // filled here has to be the one that currentCorpsIndex points to.
    list->currentCorpsIndex = 0;
    TotalWarCorpsModel* corps = list->getCorpsFromIndex(0);
    corps->initialize();
    corps->setUnionUnit(1, Slot::MAIN, main);
    corps->setUnionUnit(1, Slot::SKILL, giver);
    corps->setUnionUnit(1, Slot::ABILITY1, giver);
    // Union units without a main unit are passed over and the numbers close up: union unit 3
    // fights with index 2.
    corps->setUnionUnit(3, Slot::MAIN, other);  // the second stays empty
    BattleInformationModel* plan = planBattle(81, 1);
    const auto battle = build(plan);

    const auto units = partyOf(*battle);
    EXPECT_THAT(valuesOf(units, "unit_id"), ElementsAre(main->getId(), other->getId()));
    EXPECT_THAT(valuesOf(units, "index"), ElementsAre(1, 2));
    EXPECT_THAT(valuesOf(units, "is_leader_skill_active"), ElementsAre(0, 0));
    EXPECT_THAT(valuesOf<long long>(units, "attack"),
                ElementsAre(corps->getUnionUnitModelFromUninNo(1)->getTotalAttack(),
                            corps->getUnionUnitModelFromUninNo(3)->getTotalAttack()));
    const auto skillOf = [](const Model* unit) {
        return partOf(unit, "UnitSkillModelBase")->GetValue<std::string>("skill_name");
    };
    EXPECT_EQ(skillOf(units[0]), giver->getSkill()->getName());
    EXPECT_EQ(skillOf(units[1]), other->getSkill()->getName());
    // One ability slot lends at most one ability, however many the giver has, and none if he has
    // none.
    const std::size_t lent = giver->getValidAbilities().empty() ? 0 : 1;
    EXPECT_EQ(partsOf(units[0], "AbilitySkillModelBase").size(), lent);
    EXPECT_TRUE(partsOf(units[1], "AbilitySkillModelBase").empty());
    EXPECT_EQ(plan->coopPlayers.size(), 1u);
    corps->initialize();
}

TEST_F(BattleModelsTest, AnInterruptedBattleTogetherGoesOnAlone) {
    RefPtr<BattleInformationModel> plan = planBattle(1, 1);
    plan->setHelper(helperOf(77, UnitModel::createFromId(9)));
    // The party has to be filled while the plan is still the player's own; the host's mode is set
    // after that, and the second stash is the one read below.
    BattleMediator::stashBattleData(plan);  // fills the party
    ASSERT_EQ(plan->coopUnits.size(), 4u);
    plan->setPlayMode(BattleInformationModel::PlayMode::Host);
    BattleMediator::stashBattleData(plan);
    // At once: the start that follows costs energy.
    ASSERT_TRUE(BattleMediator::isValidStashedData());
    const Battle::BattleModel* battle = BattleMediator::getStashedBattleModel();
    EXPECT_EQ(battle->GetValue<int>("mode"), 2);
    // Peers are kept as text, so the player's number is turned into a string. His three units
    // carry it; the helper's unit, in the last place, doesn't.
    const std::string me = std::to_string(My::player()->getId());
    EXPECT_THAT(valuesOf<std::string>(partyOf(*battle), "owner_peer_id"), ElementsAre(me, me, me, ""));

    plan->floorEnemies.clear();  // killed before the server has named them
    BattleMediator::stashBattleData(plan);
    // That something is stashed doesn't mean that it can be played: without enemies the first
    // question is answered yes and the second no.
    EXPECT_TRUE(BattleMediator::hasStashedData());
    EXPECT_FALSE(BattleMediator::isValidStashedData());
    BattleMediator::deleteStashedData();
    EXPECT_FALSE(BattleMediator::hasStashedData());
}
