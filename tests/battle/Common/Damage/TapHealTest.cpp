/*
 * Checks what a tap's panels do to the party: hearts heal, harmful panels and viruses hurt, and
 * time bombs strike by themselves. Most tests feed one tap to the DamageController and read the
 * points it has gathered, without letting them reach the party. The later tests go all the way,
 * through the party's attack or setTimeBombDamage(), and look at hit points and messages.
 */
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Damage/Taps.h"

#include <gtest/gtest.h>

using Battle::EnhanceBlockStatusNode;
using Battle::MessageType::AttackHeal, Battle::MessageType::PartyDamage;

namespace {

constexpr auto kRed = BlockAttribute::Red, kHeart = BlockAttribute::Heal;

// A party of 10,000 hit points that has 4,000 left. Its unit heals 1,000.
struct HurtParty : AppDuel {
    HurtParty() : AppDuel({{Fighter::Red, 10000, 700, 0}}, {{Fighter::Green, 100000, 1, 0}}, 4000) {
        // Fighter has no field for healing, so the value is set on the model once the battle
        // stands.
        unit(1)->GetModel()->SetValue("heal", 1000LL);
    }
    long long healOf(const Tap& tap) {
        // Points add up over the taps of a turn; the reset lets one party serve many cases.
        damage().resetTapInfo();
        damage().entryOneTapDamageAndHeal(tap, -1);
        return damage().getCurrentHealPoint();
    }
    long long damageOf(const Tap& tap) {
        damage().resetTapInfo();
        damage().entryOneTapDamageAndHeal(tap, -1);
        return damage().getCurrentDamagePoint();
    }
};

Tap enhanced(Tap tap) {
    // Sets every status bit but Plain, which is how a panel counts as enhanced.
    for (BurstBlockInfo& record : tap) record.burstStatus = 0xFFFF & ~BurstBlockInfo::Plain;
    return tap;
}

BurstBlockInfo damagePanel(float value, int countDown = 0, BlockType cracker = BlockType::Normal) {
    BurstBlockInfo record = panels(1, kRed, cracker, BlockType::Damage)[0];
    record.value = value;
    record.countDown = countDown;
    return record;
}

}  // namespace

TEST(TapHealTest, HeartsHealByWhatBrokeThem) {
    HurtParty party;
    // The healing grows more slowly than the number of hearts: twelve times as many give little
    // more than three times 1035. What broke the hearts matters too: two lasered ones give a flat
    // 400.
    EXPECT_EQ(party.healOf(panels(5, kHeart)), 1035);
    EXPECT_EQ(party.healOf(panels(60, kHeart)), 3375);
    EXPECT_EQ(party.healOf(panels(5, kHeart, BlockType::RemainBurst)), 645);
    EXPECT_EQ(party.healOf(panels(2, kHeart, BlockType::Laser)), 400);
    EXPECT_EQ(party.healOf(panels(2, kHeart, BlockType::RemainColorBreak)), 1260);
    EXPECT_EQ(party.healOf(panels(5, kRed)), 0);
}

TEST(TapHealTest, StatusesStrengthenHearts) {
    HurtParty party;
    const Tap fiveOfWhichTwo = panels(3, kHeart) + enhanced(panels(2, kHeart));
    EXPECT_EQ(party.healOf(fiveOfWhichTwo), 1035);
    party.addStatus<EnhanceBlockStatusNode>(party.unit(1), "color", "red", "block_type", "red", "val", 2.0f);
    // 698 is the share of the two enhanced hearts. Until the unit has a status for blocks they
    // heal like plain ones; then each colour depends on its own status.
    EXPECT_EQ(party.healOf(fiveOfWhichTwo), 1035 - 698);  // no status for hearts: they lose their share
    party.addStatus<EnhanceBlockStatusNode>(party.unit(1), "color", "heal", "block_type", "heal", "val",
                                            1.5f);
    // The status for hearts brings the lost share back times 1.5: 698 * 1.5 = 1047. Lasered hearts
    // gain likewise, 400 * 1.5 = 600.
    EXPECT_EQ(party.healOf(fiveOfWhichTwo), 1035 - 698 + 1047);
    EXPECT_EQ(party.healOf(enhanced(panels(2, kHeart, BlockType::Laser))), 600);
}

TEST(TapHealTest, HarmfulPanels) {
    HurtParty party;
    struct {
        const char* name;
        BurstBlockInfo panel;
        // Without a countdown the value is a percentage of the full 10,000 hit points, not of the
        // 4,000 left. With one it is a level, whose damage is no percentage: level 0 still costs
        // 100, and level 250 a million. A laser breaks the panel without harm.
        int damage;
    } cases[] = {{"a tenth", damagePanel(10), 1000},
                 {"level 10", damagePanel(10, 1), 1000},
                 {"level 0", damagePanel(0, 3), 100},
                 {"level 250", damagePanel(250, 3), 1000000},
                 {"laser", damagePanel(10, 0, BlockType::Laser), 0}};
    for (const auto& [name, panel, damage] : cases) EXPECT_EQ(party.damageOf({panel}), damage) << name;

    BurstBlockInfo virus = panels(1, kRed)[0];
    virus.virusValueRate = 0.05f;
    EXPECT_EQ(party.damageOf({virus}), 500);
    // The fixed value replaces the rate: 300, not 500 + 300.
    virus.virusValueFix = 3;
    EXPECT_EQ(party.damageOf({virus}), 300);
    virus.isVisible = false;
    EXPECT_EQ(party.damageOf({virus}), 0);
}

TEST(TapHealTest, PanelDamageAndHealMeetOnce) {
    HurtParty party;
    enterTap(party, panels(5, kHeart));
    enterTap(party, {damagePanel(20)});
    party.messages.clear();
    party.enter(Battle::StateId::PartyAttack);
    // Five hearts heal 1035 and the panel costs 20% of 10,000, so 2000 - 1035 = 965 are lost from
    // 4000. This happens as the state begins; the attack that follows must not take it again.
    EXPECT_EQ(party.party()->getCurrentHp(), 3035);
    attackWith(party);
    EXPECT_EQ(party.party()->getCurrentHp(), 3035);
    EXPECT_EQ(party.count(AttackHeal), 0);
    ASSERT_EQ(party.count(PartyDamage), 1);
    const Battle::Message* message = party.last(PartyDamage);
    EXPECT_EQ(message->GetValue<std::string>("damage_type"), "damage_panel");
    EXPECT_EQ(message->GetValue<std::vector<Battle::DamageInfo>>("damage_info")[0].value, 965);
}

TEST(TapHealTest, TimeBombsHurtInOneHit) {
    HurtParty party;
    EXPECT_EQ(party.damage().setTimeBombDamage({}), 0);
    Tap bombs = panels(2, kRed, BlockType::None, BlockType::TimeBomb) +
                panels(1, kRed, BlockType::None, BlockType::FixTimeBomb);
    bombs[0].value = 20;
    bombs[1].value = 15;
    bombs[2].value = 3;
    // The two ordinary bombs take 20% and 15% of the full hit points, the fixed one 300: 3500 +
    // 300 = 3800.
    EXPECT_EQ(party.damage().setTimeBombDamage(bombs), 3800);
    // The hit points fall within the call itself, while the messages need an update.
    EXPECT_EQ(party.party()->getCurrentHp(), 200);
    party.manager->Update(0.01f);
    EXPECT_EQ(party.count(Battle::MessageType::PartyDead), 0);
    party.damage().setTimeBombDamage(bombs);
    party.manager->Update(0.01f);
    // One message for each call, not for each bomb.
    EXPECT_EQ(party.count(PartyDamage), 2);
    EXPECT_EQ(party.count(Battle::MessageType::PartyDead), 1);
}
