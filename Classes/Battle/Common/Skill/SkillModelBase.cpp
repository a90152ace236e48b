/*
 * Reads a skill's text into the model and adds a child model for each effect. The text comes in
 * two forms: bare blocks, which have no version and are all effects, or JSON, whose members also
 * give condition, probability and priority. Both end in addEffects, which needs to know the kind
 * of skill.
 */
#include "Classes/Battle/Common/Skill/SkillModelBase.h"

#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/models/Unit/Skill/SkillParserBase.h"

namespace Battle {
namespace {

// Stored in each effect as "skill_kind_type". Other is for JSON whose "type" is neither "skill"
// nor "ability".
enum SkillKind { Other = 0, Skill = 1, Ability = 2 };

}  // namespace

void SkillModelBase::InitModelParams() {
    AddParams({
        {String, "skill_name", ""},
        {String, "skill_comment", ""},
        {Int, "priority", -1},
        {Int, "skill_index", -1},  // in its owner's list
        {Float, "version", 0},
        {Int, "skill_type", 0},           // 1 when the text is nothing but blocks, 0 when it is JSON
        {Float, "probability", 100},      // percent
        {Float, "saved_invoke_rate", 0},  // the last draw, percent
        {String, "condition", ""},        // blocks
        {Int, "condition_logic", 1},      // 1 all blocks must hold, 2 at least one, 3 none
        {Int, "is_weapon_ability", 0},
        {Int, "is_potential_ability", 0},
        {Int, "is_leader_skill_ability", 0},
    });
}

void SkillModelBase::init(const char* text) {
    std::string source = text ? text : "";
    // Null and empty text leave the defaults and add no effects.
    if (source.empty()) return;
    if (SkillParserBase::getTextVer(source).empty()) {
        addEffects(source, Skill);
        SetValue("version", 0.0f);
        SetValue("skill_type", 1);
        return;
    }

    const engine::ValueMap members = SkillParserBase::parseJson(source);
    auto textOf = [&](const char* name) { return engine::lookup(members, name).asString(); };
    std::string type = textOf("type"), logic = textOf("logic");
    const engine::Value &probability = engine::lookup(members, "probability"),
                        &priority = engine::lookup(members, "priority");
    SetValue("condition", textOf("conditions"));
    // Any other word, or none, means that all blocks must hold.
    SetValue("condition_logic", logic == "or" ? 2 : logic == "not" ? 3 : 1);
    // A missing member is told apart from a zero: without one the skill has 100 percent, with 0 it
    // keeps 0.
    SetValue("probability", probability.isNull() ? 100.0f : probability.asFloat());
    SetValue("priority", priority.isNull() ? -1 : priority.asInt());
    addEffects(textOf("effects"), type == "ability" ? Ability : type == "skill" ? Skill : Other);
}

void SkillModelBase::addEffects(const std::string& text, int kind) {
    for (const SkillParserBase::Block& block : SkillParserBase::parse(text)) {
        auto* effect = new SkillFactorModel;
        // Must come before init, which sets this parameter rather than adding it. A block without
        // a priority keeps -1.
        effect->AddParam(new Parameter<int>("priority", -1));
        effect->AddParam(new Parameter<int>("skill_kind_type", kind));
        effect->init(block);
        AddChild(effect);
    }
}

}  // namespace Battle
