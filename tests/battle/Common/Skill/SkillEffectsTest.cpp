// All effects that skill texts may name.
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

// A word alone, without a value: there is a default for everything, and nobody is aimed at.
TEST(SkillEffectsTest, AnIncompleteTextDoesNoHarm) {
    for (const auto& rows : {attackEffects(), boardEffects(), enchantEffects(), gaugeEffects(), healEffects(),
                             scriptEffects(), situationEffects(), stageEffects()}) {
        for (const SkillEffectRow& row : rows) {
            SCOPED_TRACE(row.word);
            // A new duel for each word, so that nothing one effect leaves behind changes the run
            // of the next.
            SkillDuel duel({{Fighter::Red, 3000, 1000, 100}, {Fighter::Blue, 3000, 1000, 100}},
                           {{Fighter::Green, 9000, 500, 300}, {Fighter::Red, 9000, 500, 300}}, 6000);
            const std::string text = "[effect:" + std::string(row.word) + "]";
            duel.useSkill(duel.unit(1), text);
            duel.useSkill(duel.enemy(1), text);
            auto* crash = duel.addSkill<BombSkillNodeBase>(duel.unit(1), text);
            crash->invokeCrash(duel.unit(1), 6);
            crash->invokeFever(duel.unit(1), 2, 1, 2);
            // The description has its three phrases even when the text holds nothing but the word.
            EXPECT_EQ(crash->getDescription().size(), 3u);
            // Once more straight through the effect's own node and without an actor: null must be
            // bearable too.
            crash->GetChildren<SkillFactorNode>().at(0)->invoke(nullptr);
            // The text goes into the JSON unescaped, which works as long as the word has no quote
            // or backslash.
            duel.addSkill<AbilitySkillNodeBase>(
                    duel.unit(2), R"({"ver":"1.8.0","type":"ability","effects":")" + text + "\"}")
                ->invokeAbility(duel.unit(2));
            // Statuses that the word has left behind meet these states later, so missing values
            // must do no harm there either.
            for (int state : {StateId::BadStatusDamage, StateId::DecreaseStatusTurn,
                              StateId::DecreaseEnemyStatusTurn, StateId::PartyRotate}) {
                duel.enter(state);
            }
            EXPECT_GT(duel.party()->getMaxHp(), 0);
        }
    }
}

}  // namespace
