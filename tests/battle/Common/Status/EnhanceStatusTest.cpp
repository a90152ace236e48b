#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnemyEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraTapStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/FieldDamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/FieldEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/DelayStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HurryStatusNode.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct EnhanceStatusTest : testing::Test {
    Duel duel{{{Fighter::Red, 1000, 1000, 0}}, {{Fighter::Red, 1000, 1000, 0}}};
    UnitNode* unit = duel.unit(1);

    template <class Status>
    Status* attach(NodeBase* owner, float value, const char* status = "attack", const char* calc = "mul",
                   int turn = 3) {
        auto* made = new Status;
        Model* model = SampleBattle::add("StatusModelBase", nullptr);
        model->SetValue("val", value);
        model->SetValue("status", status);
        model->SetValue("calc", calc);
        model->SetValue("turn", turn);
        made->bind(duel.manager.get(), model);
        EXPECT_TRUE(made->addTo(owner, true));
        return made;
    }
    std::size_t count() const { return unit->GetChildren<EnhanceStatusNode>().size(); }
};

TEST_F(EnhanceStatusTest, OneOfTheOtherSignIsReplacedAndPointsAddUp) {
    attach<EnhanceStatusNode>(unit, 0.3f);
    attach<EnhanceStatusNode>(unit, 0.2f);
    EXPECT_EQ(unit->getAttack(), 1500);
    EXPECT_EQ(count(), 2u);
    attach<EnhanceStatusNode>(unit, -0.5f);
    EXPECT_EQ(unit->getAttack(), 500);
    EXPECT_EQ(count(), 1u);

    attach<EnhanceStatusNode>(unit, 100, "attack", "add");
    attach<EnhanceStatusNode>(unit, 50, "attack", "add");
    EXPECT_EQ(count(), 1u);
    attach<EnhanceStatusNode>(unit, 7, "attack", "add", 5);
    EXPECT_EQ(count(), 2u) << "it lasts longer";
    EXPECT_EQ(unit->getAttack(), 1157);
    for (int i = 0; i < 2; ++i) attach<EnhanceStatusNode>(unit, 100, "hp", "add");
    EXPECT_EQ(count(), 4u);
}

TEST_F(EnhanceStatusTest, AnEnemysNewestIsTheOnlyOne) {
    for (float value : {0.5f, 1.0f}) attach<EnemyEnhanceStatusNode>(duel.enemy(1), value);
    EXPECT_EQ(duel.enemy(1)->getAttack(), 2000);
}

TEST_F(EnhanceStatusTest, ANewSkillClearsTheFieldOfItsSide) {
    FieldNode* field = BattleNode::getInstance()->getFieldNode();
    auto lay = [&](auto* status, int serial, int side) {
        Model* model = SampleBattle::add("StatusModelBase", nullptr);
        model->SetValue("skill_serial", serial);
        model->SetValue("invoker_type", side);
        status->bind(duel.manager.get(), model);
        status->addTo(field, true);
        return field->GetChildren<StatusNodeBase>().size();
    };
    EXPECT_EQ(lay(new FieldEnhanceStatusNode, 1, 1), 1u);
    EXPECT_EQ(lay(new FieldDamageUpStatusNode, 1, 1), 2u) << "the same skill";
    EXPECT_EQ(lay(new FieldEnhanceStatusNode, 2, 2), 3u) << "the other side";
    EXPECT_EQ(lay(new FieldDamageUpStatusNode, 3, 1), 2u);
}

TEST_F(EnhanceStatusTest, TapsChangeAtOnce) {
    unit->GetModel()->SetValue("max_tap_count", 3);
    const struct {
        const char* name;
        bool fromEnemy, inSkill;
        float value;
        int taps;
    } cases[] = {
        {"more", false, true, 2, 5},
        {"at least one is left", false, true, -4, 1},
        {"cut down", true, false, -2, 1},
        {"none are given", true, false, 2, 3},
        {"by a skill of the party", true, true, 1, 4},
    };
    for (const auto& c : cases) {
        duel.begin(c.inSkill ? StateId::Skill : StateId::EnemySkill);
        unit->setTapCount(3);
        auto* status = c.fromEnemy ? attach<EnemyExtraTapStatusNode>(unit, c.value, "action")
                                   : attach<ExtraTapStatusNode>(unit, c.value, "action");
        EXPECT_EQ(unit->getCurrentTapCount(), c.taps) << c.name;
        duel.manager->DestroyNodeNow(status);
    }
}

TEST_F(EnhanceStatusTest, ADelayGoesBeforeAHurry) {
    EnemyNode* enemy = duel.enemy(1);
    attach<HurryStatusNode>(enemy, 1, "freq_turn");
    EXPECT_EQ(enemy->getTurn(), 1);
    attach<DelayStatusNode>(enemy, 4.9f, "freq_turn");
    EXPECT_EQ(enemy->getTurn(), 4);
    attach<HurryStatusNode>(enemy, 2, "freq_turn");
    EXPECT_TRUE(enemy->GetChildren<DelayStatusNode>().empty());
}

}  // namespace
