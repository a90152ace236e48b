/*
 * Checks what a unit takes over, keeps and gets back when a skill turns it into another one for
 * some turns, and how the total war and charge panels draw on further units. A skill attaches a
 * TransformStatusNode and sends a message with one record per target; show then plays the
 * display's part and lets each node carry out its change. updateTurn counts the turns down and
 * sends TransformCancelled, which has to be shown in the same way before the unit is itself again.
 * The units' names, skills and abilities come from sample master data in the test database, loaded
 * once for all tests.
 */
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "tests/battle/Common/Skill/SkillDuel.h"
#include "tests/support/Database.h"

using namespace Battle;

namespace {

// Two cubs of level 20, as the sample master data has them. Their line awakens into unit 6.
struct Arena : SkillDuel {
    // The party starts with 2000 of 2 * 1450 = 2900 hp. That leaves room for healing, and still
    // fits under the lower maximum of two transformed units.
    Arena()
        : SkillDuel({{Fighter::Green, 1450, 300, 400}, {Fighter::Green, 1450, 300, 400}},
                    {{Fighter::Red, 5000, 100, 0}}, 2000) {
        for (int i : {1, 2}) {
            Model& model = *unit(i)->GetModel();
            model.SetValue("unit_id", 5);
            model.SetValue("level", 20);
            model.SetValue("skill_level", 3);
            model.SetValue("max_skill_point", 15);
            model.SetValue("bug", 1);
            model.SetValue("attack_plus_count", 2);
            addSkill<UnitSkillNodeBase>(unit(i), "[effect:heal_fix, val:1]");
        }
        unit(2)->GetModel()->SetValue("is_leader_skill_active", 1);
        StatusConditionManager::getInstance()->startConditionsUpdate();
    }
    // Null when the unit carries no transformation. The node is there as soon as the skill was
    // used, before show has changed the unit.
    TransformStatusNode* form(int index) const { return unit(index)->GetChild<TransformStatusNode>(); }
    // What the display does when the message's picture is over
    void show(int messageType) {
        // Messages still on their way have to arrive first, or told would find nothing to show.
        hearAll();
        enter(StateId::PlayerInput);
        for (const Message* message : told(messageType)) {
            for (const DamageInfo& record : message->GetValue<std::vector<DamageInfo>>("damage_info")) {
                record.target->GetChild<TransformStatusNode>()->transform(record);
            }
        }
        // Forgets what was shown, so that a later show doesn't carry out old records again.
        // Pointers from told are dead after this. The second hearAll gathers what the change
        // itself has sent.
        messages.clear();
        hearAll();
    }
    // The pointers are borrowed from messages and last only until that is cleared.
    std::vector<const Message*> told(int type) const {
        std::vector<const Message*> found;
        for (const auto& message : messages) {
            if (message->GetType() == type) found.push_back(message.get());
        }
        return found;
    }
};

class UnitTransformationTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        // The tables have to exist before the masters are written into them. If this fails, the
        // function ends here.
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
    }
};

}  // namespace

TEST_F(UnitTransformationTest, AUnitIsAnotherForSomeTurns) {
    Arena arena;
    arena.useSkill(arena.unit(1),
                   "[effect:transform, target:unit_all, turn:2, unit_id:6, animation:transform01]");
    // Set between use and show, because the change reads it: unit 1 begins its new form with 4
    // skill points, unit 2 with 0.
    arena.form(1)->setSkillBoost(4);
    arena.show(MessageType::TransformSkill);

    for (int i : {1, 2}) {
        const UnitNode& unit = *arena.unit(i);
        EXPECT_EQ(unit.getUnitId(), 6);
        EXPECT_EQ(unit.GetModel()->GetValue<std::string>("name"), "Moss Bear");
        EXPECT_EQ(unit.GetModel()->GetValue<long long>("max_hp"), 960);
        EXPECT_EQ(unit.GetModel()->GetValue<int>("attack_plus"), 20) << "the player's points stay";
        EXPECT_EQ(unit.getSkillName(), "Village Feast");
        EXPECT_EQ(unit.GetModel()->GetValue<int>("max_skill_point"), 20);
        EXPECT_EQ(unit.GetModel()->GetValue<int>("skill_point"), i == 1 ? 4 : 0);
        // One of its own; the leader has another.
        EXPECT_EQ(unit.GetChildren<AbilitySkillNodeBase>().size(), static_cast<std::size_t>(i));
    }
    // Two units of 960 hp make 1920, and a fifth more is 2304. The 2000 hp fit below that and
    // stay.
    EXPECT_EQ(arena.party()->getMaxHp(), 2304) << "a leader gives all units a fifth more";
    EXPECT_EQ(arena.party()->getCurrentHp(), 2000);

    // The form lasts two turns, so the first countdown sends nothing and the second one cancels
    // it.
    for (int i : {1, 2}) arena.form(i)->updateTurn();
    EXPECT_EQ(arena.count(MessageType::TransformCancelled), 0);
    for (int i : {1, 2}) arena.form(i)->updateTurn();
    arena.show(MessageType::TransformCancelled);
    for (int i : {1, 2}) {
        const UnitNode& unit = *arena.unit(i);
        EXPECT_FALSE(arena.form(i));
        EXPECT_EQ(unit.getUnitId(), 5);
        EXPECT_EQ(unit.getSkillName(), "Overgrowth");
        EXPECT_EQ(unit.GetModel()->GetValue<long long>("max_hp"), 1450);
        EXPECT_EQ(unit.GetModel()->GetValue<int>("skill_level"), 3);
        EXPECT_TRUE(unit.GetChildren<AbilitySkillNodeBase>().empty());
    }
    EXPECT_EQ(arena.party()->getMaxHp(), 2900);
}

TEST_F(UnitTransformationTest, AfterSeveralFormsItIsItselfAgain) {
    Arena arena;
    for (const char* other : {"6", "3"}) {
        arena.useSkill(arena.unit(1), "[effect:transform, target:myself, turn:1, unit_id:" +
                                          std::string(other) + ", animation:transform01]");
        arena.show(MessageType::TransformSkill);
        EXPECT_EQ(std::to_string(arena.unit(1)->getUnitId()), other);
    }
    // The unit went from 5 to 6 to 3. One countdown is enough and leads straight to 5: the second
    // form has taken over the way back to the first unit, not to the form in between.
    arena.form(1)->updateTurn();
    arena.show(MessageType::TransformCancelled);
    EXPECT_EQ(arena.unit(1)->getUnitId(), 5);
    EXPECT_EQ(arena.unit(1)->getLv(), 20);
}

TEST_F(UnitTransformationTest, ItsAbilitiesDontDependOnThoseThatItKeeps) {
    Arena arena;
    for (int index : {0, 1}) {
        auto* kept = arena.addSkill<AbilitySkillNodeBase>(
            arena.unit(2), R"({"ver":"1.8.0","type":"ability","conditions":"[condition:quest_id,quest:5]"})",
            index);
        // This value marks an ability as one to keep, and 0 counts as well. The third ability
        // below goes without it and is lost in the change.
        kept->GetModel()->SetValue("bugmax_effect_id", index);
    }
    const char* strength =
        R"({"ver":"1.8.0","type":"ability","effects":"[effect:enhance_unit,target:unit_all,turn:-1,)"
        R"(status:attack,val:1,calc:mul]"})";
    arena.addSkill<AbilitySkillNodeBase>(arena.unit(2), strength, 2)->invokeAbility(arena.unit(2));
    // 300 and once more 300, from val:1 with calc:mul.
    EXPECT_EQ(arena.unit(1)->getAttack(), 600);
    arena.useSkill(arena.unit(2),
                   "[effect:transform, target:myself, turn:2, unit_id:6, animation:transform01]");
    arena.show(MessageType::TransformSkill);
    // The two kept ones, and the two that unit 6 has as a leader.
    EXPECT_EQ(arena.unit(2)->GetChildren<AbilitySkillNodeBase>().size(), 4u);
    // Only unit 2 has changed: 1450 + 960 = 2410, and a fifth more is 2892.
    EXPECT_EQ(arena.party()->getMaxHp(), 2892) << "a leader gives all units a fifth more";
    arena.enter(StateId::PartyRotate);  // abilities draw for the next turn: not the one that is gone
    EXPECT_EQ(arena.unit(1)->getAttack(), 300);
}

TEST_F(UnitTransformationTest, WhoeverIsUnknownChangesNobody) {
    Arena arena;
    arena.useSkill(arena.unit(1),
                   "[effect:transform, target:myself, turn:1, unit_id:99, animation:transform01]");
    arena.show(MessageType::TransformSkill);
    EXPECT_EQ(arena.unit(1)->getUnitId(), 5);
    // The status was attached although nothing changed, so it still has to run out and be taken
    // off in the usual way.
    arena.form(1)->updateTurn();
    arena.show(MessageType::TransformCancelled);
    EXPECT_FALSE(arena.form(1));
}

TEST_F(UnitTransformationTest, WhoHasNoSkillUsesNone) {
    ASSERT_TRUE(db()->exec("UPDATE mst.units SET unit_skill_id = 0 WHERE character_id = 6"));
    Arena arena;
    arena.useSkill(arena.unit(1),
                   "[effect:transform, target:myself, turn:2, unit_id:6, animation:transform01]");
    arena.show(MessageType::TransformSkill);
    // The masters are shared by the whole suite, so the skill is put back. That happens before the
    // next ASSERT, which would leave the test when it fails.
    ASSERT_TRUE(db()->exec("UPDATE mst.units SET unit_skill_id = 6 WHERE character_id = 6"));
    ASSERT_EQ(arena.unit(1)->getUnitId(), 6);
    EXPECT_TRUE(arena.unit(1)->GetChildren<UnitSkillNodeBase>().empty());
    EXPECT_EQ(arena.unit(1)->GetModel()->GetValue<int>("max_skill_point"), 0) << "none is offered";
    // There is no skill node to call, and the unit has to bear that.
    arena.unit(1)->invokeSkill();
}

// Without its old form it stays in the new one, and turns back once the master data know the old one again.
TEST_F(UnitTransformationTest, TheWayBackIsNotForgotten) {
    Arena arena;
    arena.useSkill(arena.unit(1),
                   "[effect:transform, target:myself, turn:1, unit_id:6, animation:transform01]");
    arena.show(MessageType::TransformSkill);
    // num holds the unit to turn back into. Nobody has the number 99, so the change back fails and
    // the status stays where it is.
    arena.form(1)->GetModel()->SetValue("num", 99);
    arena.form(1)->updateTurn();
    arena.show(MessageType::TransformCancelled);
    ASSERT_TRUE(arena.form(1));
    EXPECT_EQ(arena.unit(1)->getUnitId(), 6);
    arena.form(1)->GetModel()->SetValue("num", 5);
    // The turns are long used up, but a further countdown sends the cancellation once more, and
    // this time it succeeds.
    arena.form(1)->updateTurn();
    arena.show(MessageType::TransformCancelled);
    EXPECT_FALSE(arena.form(1));
    EXPECT_EQ(arena.unit(1)->getUnitId(), 5);
}

TEST_F(UnitTransformationTest, AFullChargePanelUsesTheSkillThatItNames) {
    Arena arena;
    auto* panel = arena.addStatus<ChargePanelStatusNode>(PuzzleNode::getInstance(), "val", 1.0f, "count", 2,
                                                         "option", "3", "invoker_index", 2);
    // Each discharge heals 500. The party goes from 2000 to 2500, and then only by 400 to its
    // maximum of 2900. points is the healing so far and only picks the expected value; the panel
    // never sees it.
    for (int points : {500, 1000}) {
        arena.enter(StateId::PlayerInput);
        const long long before = arena.party()->getCurrentHp();
        panel->discharge();
        arena.hearAll();
        // discharge only sends a message. It has to be heard before the Skill state begins, where
        // the healing takes place.
        arena.enter(StateId::Skill);
        EXPECT_EQ(arena.party()->getCurrentHp() - before, points == 500 ? 500 : 400) << "at most 2900";
    }
    EXPECT_EQ(panel->getChargedRate(), 0);
    // The skill has a user of its own, which carries the panel's invoker_index as
    // charge_panel_owner_index.
    const auto* user = nodeIn<UnitNode>(*arena.last(MessageType::InvokeSkill), "skill_user");
    ASSERT_TRUE(user);
    EXPECT_EQ(user->GetModel()->GetValue<int>("charge_panel_owner_index"), 2) << "whose panels it makes";
    panel->deleteNodeImmediately();  // what it has done may still be on its way
    // Reading the user after the panel is gone shows that it wasn't deleted along with it.
    EXPECT_EQ(user->getIndex(), 0);
}

TEST_F(UnitTransformationTest, InTheTotalWarItTurnsBackIntoWhoLendsTheSkill) {
    // Unit 3 at level 20 with skill level 2, the numbers expected from the form below.
    ASSERT_TRUE(
        db()->exec("INSERT INTO usr.folders VALUES "
                   "(7, 3, 20, 0, 2, 0, 0, 0, 0, 99, 1, 0, 0, 0, 0)"));
    TotalWarCorpsListModel* list = My::TotalWarCorpsList();
    list->currentCorpsIndex = 1;
    // The second team's first union unit
    list->getCorpsFromIndex(1)->setUnionUnit(5, TotalWarUnionSlotType::SKILL, ::UnitModel::createFromSeq(7));

    Arena arena;
    arena.area->SetValue("quest_type", 15);
    // Teams count from 0 and have five places each, so place 5 belongs to team 1.
    arena.root->SetValue("total_war_current_team_index", 1);
    arena.useSkill(arena.unit(1),
                   "[effect:transform, target:unit_all, turn:1, unit_id:6, animation:transform01]");
    // The values are read before show, so the form has looked up the union unit as soon as it was
    // attached. Unit 2 has nobody in its place and gets 0 for the unit and 1 for both levels.
    const struct {
        const char* name;
        int ofFirst, ofSecond;  // whose place is empty
    } values[] = {{"transform_unit_id", 6, 6},
                  {"transform_skill_unit_id", 3, 0},
                  {"transform_unit_lv_total_war", 20, 1},
                  {"transform_skill_lv_total_war", 2, 1}};
    for (const auto& value : values) {
        EXPECT_EQ(arena.form(1)->GetModel()->GetValue<int>(value.name), value.ofFirst) << value.name;
        EXPECT_EQ(arena.form(2)->GetModel()->GetValue<int>(value.name), value.ofSecond) << value.name;
    }
    arena.show(MessageType::TransformSkill);
    arena.form(1)->updateTurn();
    arena.show(MessageType::TransformCancelled);
    // The skill of the lending unit 3, where outside the total war its own "Overgrowth" would come
    // back.
    EXPECT_EQ(arena.unit(1)->getSkillName(), "Cool Draught");
}

TEST_F(UnitTransformationTest, InTheTotalWarATeamMayShowTheFeverOfOneOfItsUnits) {
    // Three rows make up the chain: the player's unit 7, its link to ability 80, and that ability
    // with the effect change_fever_ui.
    for (const char* sql : {"INSERT INTO usr.folders VALUES (8, 7, 20, 0, 1, 0, 0, 0, 0, 99, 1, 0, 0, 0, 0)",
                            "INSERT INTO mst.unit_abilities VALUES (7, 1, 80, '', 0)",
                            "INSERT INTO mst.abilities VALUES (80, '{\"ver\":\"1.8.0\",\"effects\":"
                            "\"[effect:change_fever_ui]\"}', 3, 0, 1)"}) {
        ASSERT_TRUE(db()->exec(sql)) << sql;
    }
    TotalWarCorpsListModel* list = My::TotalWarCorpsList();
    list->currentCorpsIndex = 2;
    // Place 6 is the second one of team 1, so the unit is found only while that team fights.
    list->getCorpsFromIndex(2)->setUnionUnit(6, TotalWarUnionSlotType::ABILITY1,
                                             ::UnitModel::createFromSeq(8));
    Arena arena;
    arena.root->SetValue("total_war_current_team_index", 1);
    EXPECT_EQ(TotalWarBattleLogic::drawFeverChangeUnitId(), 0) << "another kind of battle";
    arena.area->SetValue("quest_type", 15);
    EXPECT_EQ(TotalWarBattleLogic::drawFeverChangeUnitId(), 7);
    // Team 0 has the places 0 to 4, where nobody was put, so nothing can be drawn.
    arena.root->SetValue("total_war_current_team_index", 0);
    EXPECT_EQ(TotalWarBattleLogic::drawFeverChangeUnitId(), 0);
}
