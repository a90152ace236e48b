#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillCommonBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillTribeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillTypeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

using SkillBarrier = std::unique_ptr<AttackSkillBarrierBaseStatusNode>;

template <class Barrier>
SkillBarrier make() {
    return std::make_unique<Barrier>();
}

struct BarrierTest : testing::Test {
    Duel duel{{{Fighter::Red, 1000, 0, 0}, {Fighter::Blue, 1000, 0, 0}}, {{Fighter::Red, 1000, 0, 0}}};
};

TEST_F(BarrierTest, SkillsAreStoppedByWhoUsesThem) {
    UnitNode* unit = duel.unit(1);
    unit->GetModel()->SetValue("tribe_main", "god");
    unit->GetModel()->SetValue("type", "attack");
    const struct {
        const char* name;
        SkillBarrier (*create)();
        const char *key, *value;
        bool covers;
    } cases[] = {
        {"all colours", make<AttackSkillAttributeBarrierStatusNode>, "target", "all", true},
        {"the hit's colour", make<AttackSkillAttributeBarrierStatusNode>, "target", "blue", true},
        {"another", make<AttackSkillAttributeBarrierStatusNode>, "target", "red", false},
        {"the tribe", make<AttackSkillTribeBarrierStatusNode>, "target", "god", true},
        {"a part of a tribe", make<AttackSkillTribeBarrierStatusNode>, "target", "gods", false},
        {"one of the types", make<AttackSkillTypeBarrierStatusNode>, "target", "heal/attack", true},
        {"any of a list", make<AttackSkillCommonBarrierStatusNode>, "invoke_condition",
         "unit_red/unit_dragon", true},
        {"all of a list", make<AttackSkillCommonBarrierStatusNode>, "invoke_condition",
         "unit_red/unit_dragon/and", false},
        {"none of a list", make<AttackSkillCommonBarrierStatusNode>, "invoke_condition", "not/unit_blue",
         true},
    };
    for (const auto& c : cases) {
        SkillBarrier barrier = c.create();
        std::unique_ptr<Model> model(SampleBattle::add("StatusModelBase", nullptr));
        model->SetValue("option", "guard");
        model->SetValue(c.key, c.value);
        barrier->bind(duel.manager.get(), model.get());
        EXPECT_EQ(barrier->canGuard(unit, 3), c.covers) << c.name;  // a blue hit
        EXPECT_FALSE(barrier->canReflect(unit, 3)) << c.name;
    }
}

TEST_F(BarrierTest, AWallTakesTheHitThatBreaksIt) {
    auto* wall = duel.addStatus<DamageBarrierStatusNode>(duel.unit(1), "val", 500.0f, "count", 500);
    duel.messages.clear();
    std::string lost;
    for (int hit : {300, 400, 100}) {
        DamageInfo record;
        record.target = duel.unit(1);
        record.value = hit;
        std::vector<DamageInfo> hits{record};
        const long long before = duel.party()->getCurrentHp();
        duel.damage().AddSkillDamageToParty(hits, false, false, true, "normal", false);
        lost += std::to_string(before - duel.party()->getCurrentHp()) + " ";
    }
    EXPECT_EQ(lost, "0 0 100 ");
    duel.hearAll();
    EXPECT_EQ(duel.count(MessageType::DamageBarrier), 1) << "shown once";
    wall->damaged(700);
    EXPECT_EQ(wall->getWallValue(), 0);
    EXPECT_FALSE(wall->isConditionActive());
}

TEST_F(BarrierTest, StatusPanelsHandOutChanges) {
    auto* status = duel.addStatus<StatusPanelStatusNode>(duel.unit(1), "block_type", "block_red", "color",
                                                         "red", "status", "defense", "val", 50.0f, "calc",
                                                         "add", "count", 2, "target", "unit_all");
    EXPECT_TRUE(status->isTargetBlock(BlockType::Resonance, BlockAttribute::Red));
    EXPECT_FALSE(status->isTargetBlock(BlockType::Normal, BlockAttribute::Blue));
    for (int panel = 0; panel < 3; ++panel) {
        EXPECT_EQ(status->invokeEnhanceEffect(duel.unit(1)).size(), 2u);
    }
    EXPECT_EQ(duel.unit(2)->getDefense(), 150);
    EXPECT_EQ(duel.unit(2)->GetChildren<EnhanceStatusNode>().at(0)->getTurn(), 2);

    status->GetModel()->SetValue("target", "myself");
    status->GetModel()->SetValue("add_index", 2);
    const auto records = status->invokeEnhanceEffect(duel.unit(1));
    ASSERT_EQ(records.size(), 1u);
    EXPECT_EQ(records[0].target, duel.unit(2));
}

}  // namespace
