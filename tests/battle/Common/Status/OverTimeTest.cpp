#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/RegenerateStatusNode.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct Camp : Duel {
    Camp()
        : Duel({{Fighter::Red, 3000, 0, 0}, {Fighter::Red, 3000, 0, 0}, {Fighter::Red, 3000, 0, 0}},
               {{Fighter::Green, 9000, 0, 0}}, 1000) {
        unit(2)->GetModel()->SetValue("heal", 300LL);
    }
};

TEST(OverTimeTest, ANewPoisonTakesInTheOldOne) {
    for (const auto& [rate, val] : {std::pair(0.5f, 80.0f), {1.0f, 130.0f}, {0.0f, 30.0f}}) {
        Camp camp;
        camp.giveStatus(camp.unit(1), "poison", "val", 30.0f);
        camp.giveStatus(camp.unit(1), "poison", "val", 100.0f, "rate", rate);
        const auto poisons = camp.unit(1)->GetChildren<PoisonStatusNode>();
        ASSERT_EQ(poisons.size(), 1u);
        EXPECT_EQ(poisons[0]->getDamageValue(), val);
    }
}

TEST(OverTimeTest, RegenerationIsAShareOfOneOfThreeFigures) {
    const struct {
        const char* option;
        float heal;
    } cases[] = {{"", 60}, {"hp_ratio", 4500}, {"heal_ratio", 150}};
    for (const auto& row : cases) {
        Camp camp;
        auto* status =
            camp.addStatus<RegenerateStatusNode>(camp.unit(1), "val", 40.0f, "rate", 1.5f, "option",
                                                 row.option, "invoker_type", 1, "invoker_index", 2);
        EXPECT_EQ(status->getHealValue(camp.unit(1)), row.heal) << row.option;
    }
}

TEST(OverTimeTest, EachSideHasItsLastSkillOnTheField) {
    Camp camp;
    enum { Units = 1, Enemies = 2 };
    auto cast = [&](const char* effect, int side, int skill) {
        camp.giveStatus(battleField(), effect, "invoker_type", side, "skill_serial", skill);
    };
    cast("field_virus", Units, 1);
    cast("field_regenerate", Units, 1);
    cast("field_virus", Enemies, 2);
    EXPECT_EQ(battleField()->GetChildren<StatusNodeBase>().size(), 3u);
    cast("field_regenerate", Units, 3);
    EXPECT_EQ(battleField()->GetChildren<StatusNodeBase>().size(), 2u);
}

TEST(OverTimeTest, AnAbilityHealsAsOftenAsItsConditionsWereMet) {
    const struct {
        const char* option;
        float val;
        long long each, hp;
    } cases[] = {
        {"ratio", 0.25f, 75, 1150}, {"", 40.9f, 40, 1080}, {"over", 5000, 5000, 11000}, {"", -5, 0, 1000}};
    for (const auto& row : cases) {
        Camp camp;
        camp.addAbility(camp.unit(2));
        auto* status = camp.giveStatus(camp.unit(2), "instant_heal", "skill_kind_type", 2, "invoker_index", 2,
                                       "skill_index", 7, "option", row.option, "val", row.val);
        status->onInvokeAbility(camp.unit(2), 2);
        EXPECT_EQ(camp.party()->getCurrentHp(), row.hp) << row.option;
        camp.hearAll();
        ASSERT_EQ(camp.count(MessageType::Heal), 2) << row.option;
        EXPECT_EQ(camp.last(MessageType::Heal)->GetValue<long long>("heal"), row.each) << row.option;
    }
}

TEST(OverTimeTest, OneUnitProvokesByASkill) {
    Camp camp;
    camp.giveStatus(camp.unit(1), "provocation", "rate", 1.0f);
    auto* last = camp.giveStatus(camp.unit(2), "provocation", "rate", 0.295f);
    camp.hearAll();
    EXPECT_TRUE(camp.unit(1)->GetChildren<ProvocationStatusNode>().empty());
    const auto left = camp.unit(2)->GetChildren<ProvocationStatusNode>();
    ASSERT_EQ(left.size(), 1u);
    EXPECT_EQ(left[0], last);
    EXPECT_EQ(left[0]->getRate(), 29);
}

}  // namespace
