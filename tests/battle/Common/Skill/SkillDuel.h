#pragma once

#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "tests/battle/Common/Duel.h"

#include <string>

// A duel whose fighters use skills, written as in the master data.
//
//     SkillDuel duel({{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}});
//     duel.useSkill(duel.unit(1), "[effect:damage, target:enemy_one, color:red, val:2]");
//     EXPECT_EQ(duel.enemy(1)->getHp(), 97300);
class SkillDuel : public Duel {
public:
    using Duel::Duel;

    // Skill: UnitSkillNodeBase, BombSkillNodeBase, AbilitySkillNodeBase or EnemySkillNodeBase
    template <class Skill>
    Skill* addSkill(Battle::NodeBase* owner, const std::string& text, int index = 1) {
        std::string type = Skill::kTypeName;
        type.replace(type.find("Node"), 4, "Model");
        auto* model = static_cast<Battle::SkillModelBase*>(SampleBattle::add(type.c_str(), nullptr));
        model->init(text.c_str());
        model->SetValue("skill_index", index);
        auto* skill = static_cast<Skill*>(manager->CreateNodeTree(model));
        manager->AddChildNow(owner, skill);
        return skill;
    }

    // In the state that such a skill belongs to, with fresh streams of chance; the messages are heard.
    void useSkill(Battle::UnitNode* unit, const std::string& text, int levelUp = 0) {
        begin(Battle::StateId::Skill);
        auto* skill = addSkill<Battle::UnitSkillNodeBase>(unit, text);
        skill->GetModel()->SetValue("skill_level_up_value", levelUp);
        seed();
        skill->invoke(unit);
        hearAll();
    }
    void useSkill(Battle::EnemyNode* enemy, const std::string& text) {
        begin(Battle::StateId::EnemySkill);
        auto* skill = addSkill<Battle::EnemySkillNodeBase>(enemy, text);
        seed();
        skill->invoke(enemy);
        hearAll();
    }

    // As a unit's, an enemy's and a crash skill. "U", "E" and "C" stand for the text that says that the kind
    // can't have it.
    std::vector<std::string> describe(const std::string& text) {
        auto texts = addSkill<Battle::UnitSkillNodeBase>(unit(1), text)->getDescription();
        for (std::string& phrase : texts) {
            if (phrase == "エラー: ユニットスキルの利用不可") phrase = "U";
            if (phrase == "エラー: エネミースキルの利用不可") phrase = "E";
            if (phrase == "エラー: クラッシュスキルの利用不可") phrase = "C";
        }
        return texts;
    }

    void seed() {
        for (int key = 0; key < 4; ++key) {
            auto* stream = RandomGenerator::getInstance(static_cast<RandomKey>(key));
            stream->initialize(1);
            callsAtStart[key] = stream->getCallCount();
        }
    }
    long long draws(RandomKey key) const {  // since then
        return RandomGenerator::getInstance(key)->getCallCount() - callsAtStart[static_cast<int>(key)];
    }

private:
    long long callsAtStart[4] = {};
};
