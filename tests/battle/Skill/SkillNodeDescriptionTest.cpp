/*
 * Checks how the descriptions of a skill's effects are joined into one sentence. Skill parses a
 * text of bracketed effects, makes a model for each and hangs one Leaf per model under itself;
 * getDescription() on the skill then asks the leaves and returns one text per category. Leaf
 * answers with its raw val, so the expected strings show just what the joining adds: plus signs,
 * repeat counts and common phrases.
 */
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Battle;
using Encode = SkillDescriptionEncode;

namespace {

// Says its "val". Not for crash skills. Effects named "color_gain", "dis_panel" and "damage_fix_absolute"
// have a common phrase.
class Leaf : public SkillFactorNode {
public:
    std::string getDescription(SkillCategory category) const override {
        if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
        return text("val");
    }
    // An empty result means that there is no common phrase. The name tested is that of the leaf
    // asked, not of the whole group: dis_heart isn't in the list, so hearts get into a phrase only
    // when a dis_panel leaf is asked. Vals A, B, A give <A2B1>.
    std::string describeGroup(const std::vector<SkillFactorNode*>& group, SkillCategory) const override {
        const std::string name = getEffectName();
        if (name != "color_gain" && name != "dis_panel" && name != "damage_fix_absolute") return "";
        std::vector<Encode::Texts> vals;
        for (const SkillFactorNode* leaf : group) vals.push_back({leaf->text("val")});
        std::string phrase;
        for (const auto& [val, count] : Encode::countEqual(vals)) phrase += val[0] + std::to_string(count);
        return "<" + phrase + ">";
    }
};

class Skill : public SkillNodeBase {
public:
    explicit Skill(const std::string& text) : SkillNodeBase("TestSkill") {
        for (const SkillParserBase::Block& block : SkillParserBase::parse(text)) {
            models.push_back(std::make_unique<SkillFactorModel>());
            models.back()->AddParam(new Drelm::Framework::Battle::Parameter<int>("priority", -1));
            models.back()->init(block);
            auto* leaf = new Leaf;
            leaf->bind(nullptr, models.back().get());
            AddChild(leaf);
        }
    }

private:
    // Owns the models, which the leaves get as raw pointers. The unique_ptrs keep each model at
    // its address when the vector grows.
    std::vector<std::unique_ptr<SkillFactorModel>> models;
};

}  // namespace

TEST(SkillNodeDescriptionTest, RepeatedEffectsAreToldOnce) {
    // A second damage is counted and its own val dropped: A, B, C with damage first and last gives
    // A twice, then B. An empty val leaves no stray plus sign. A lone dis_panel reads P without
    // angle brackets, so one leaf isn't told as a group.
    const struct {
        const char *effects, *description;
    } cases[] = {
        {"", ""},
        {"[effect:damage,val:A]", "A"},
        {"[effect:damage,val:A],[effect:heal,val:B],[effect:damage,val:C]", "Aを2回+B"},
        {"[effect:heal,val:B],[effect:spread,val:A],[effect:spread],[effect:spread]", "B+3回連続A"},
        {"[effect:heal,val:],[effect:heal,val:B]", "B"},
        {"[effect:force_change_block,val:A],[effect:special_block,val:B]", "A+B"},
        {"[effect:force_change_block,val:A],[effect:force_change_block,val:B]", "A"},
        {"[effect:color_gain,val:A],[effect:x,val:X],[effect:color_gain,val:B]", "<A1B1>+X"},
        {"[effect:damage_fix_absolute,val:A],[effect:damage_fix_absolute,val:B],"
         "[effect:damage_fix_absolute,val:A]",
         "<A2B1>"},
        // Panels and hearts that are switched off make one phrase, at the place of the first panel.
        {"[effect:dis_heart,val:H],[effect:x,val:X],[effect:dis_panel,val:P]", "X+<P1H1>"},
        {"[effect:dis_panel,val:P]", "P"},
        // No common phrase: none is left out.
        {"[effect:dis_heart,val:A],[effect:dis_heart,val:B]", "A+B"},
        {"[effect:panel_freeze,val:A],[effect:panel_freeze,val:B]", "A+B"},
        {"[effect:change_block,val:A],[effect:change_block,val:B]", "A+B"},
    };
    for (const auto& row : cases) {
        Skill skill(row.effects);
        EXPECT_EQ(skill.getDescription()[0], row.description) << row.effects;
    }
}

TEST(SkillNodeDescriptionTest, AKindThatASkillCantBeHasTheError) {
    // What Leaf throws for crash skills ends up as the third text, and the other two categories
    // still get their sentence.
    EXPECT_EQ(Skill("[effect:x,val:A],[effect:y,val:B]").getDescription(),
              (std::vector<std::string>{"A+B", "A+B", Encode::unsupportedCrashSkill}));
}

TEST(SkillNodeDescriptionTest, NumberedKeysAreReadUpToAGap) {
    // ignore and ignore01 are read; ignore02 is missing, so reading stops there and d isn't
    // returned.
    Skill skill("[effect:x,ignore:a,ignore01:b,ignore03:d,val:2.5]");
    const SkillFactorNode* leaf = skill.GetChildren<SkillFactorNode>()[0];
    EXPECT_EQ(leaf->getSerialSkillParams("ignore"), (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(leaf->real("val"), 2.5f);
    EXPECT_EQ(leaf->whole("turn", -1), -1);
}
