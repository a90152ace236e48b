// How a SkillNodeBase describes itself.
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

#include <set>

namespace Battle {
namespace {

using Effects = std::vector<SkillFactorNode*>;

// Effects that make one phrase when a skill has several. Their text is the first one's description between
// two texts, with their number for "#"; without these, the first one writes it (describeGroup).
struct Group {
    // Only a row whose effect occurs can make a group; getExceptionalSkills looks for this name
    // first.
    const char* effect;
    const char* alsoFor;  // effects that are described along with them
    // Null in `before` is what sends a row to describeGroup. An empty text is not null: "" keeps
    // the first effect's own description and adds nothing on that side.
    const char *before, *behind;
};
// An effect name belongs in one row only, because generateSkillDescription remembers a single
// group for each effect.
constexpr Group kGroups[] = {
    {"damage", nullptr, "", "を#回"},
    {"spread", nullptr, "#回連続", ""},
    {"force_change_block", nullptr, "", ""},
    {"drop_freeze", nullptr, nullptr, nullptr},
    {"color_gain", nullptr, nullptr, nullptr},
    {"dis_panel", "dis_heart", nullptr, nullptr},
    {"damage_fix_absolute", nullptr, nullptr, nullptr},
};

// Fills in the first "#" only: "を#回" with 3 becomes "を3回". A text without "#" comes back as it is.
std::string numbered(std::string text, std::size_t number) {
    std::size_t place = text.find('#');
    return place == std::string::npos ? text : text.replace(place, 1, std::to_string(number));
}

void addNamed(Effects& found, const Effects& all, const std::string& name) {
    for (SkillFactorNode* effect : all) {
        if (effect->getEffectName() == name) found.push_back(effect);
    }
}

}  // namespace

// Gives one text per kind of skill, in the order of the loop.
std::vector<std::string> SkillNodeBase::getDescription() const {
    const Effects effects = GetChildren<SkillFactorNode>();
    std::vector<std::string> texts;
    for (SkillCategory category : {SkillCategory::Unit, SkillCategory::Enemy, SkillCategory::Crash}) {
        try {
            texts.push_back(generateSkillDescription(effects, category));
        } catch (const std::string& error) {
            // One refused effect replaces the whole description of this kind by its error text.
            // The other kinds still get theirs.
            texts.push_back(error);
        }
    }
    return texts;
}

std::string SkillNodeBase::generateSkillDescription(const Effects& effects, SkillCategory category) const {
    const auto shortened = getShortenedDescriptions(category);
    std::map<const SkillFactorNode*, std::string> groupOf;
    for (const auto& [name, group] : getExceptionalSkills()) {
        // A group without a text is passed over here, so its effects describe themselves one by
        // one.
        if (!shortened.count(name)) continue;
        for (const SkillFactorNode* effect : group) groupOf[effect] = name;
    }

    std::string description;
    std::set<std::string> done;
    for (const SkillFactorNode* effect : effects) {
        std::string text;
        auto found = groupOf.find(effect);
        if (found == groupOf.end()) {
            text = effect->getDescription(category);
        } else if (found->second == effect->getEffectName() && done.insert(found->second).second) {
            // The group's text stands where its first namesake stands; its other members add
            // nothing. For dis_heart, dis_panel, dis_panel only the second one yields text.
            text = shortened.at(found->second);
        }
        // Silent members must not leave a separator behind, so it goes only between two phrases
        // that have text.
        if (!text.empty() && !description.empty()) description += SkillDescriptionEncode::connectPlus;
        description += text;
    }
    return description;
}

SkillNodeBase::EffectGroups SkillNodeBase::getExceptionalSkills() const {
    const Effects all = GetChildren<SkillFactorNode>();
    EffectGroups groups;
    for (const Group& row : kGroups) {
        Effects effects;
        addNamed(effects, all, row.effect);
        // Effects of the main name are added first, so group[0] is one of them even if a companion
        // precedes it in the skill. Companions alone make no group.
        if (row.alsoFor && !effects.empty()) addNamed(effects, all, row.alsoFor);
        // One dis_panel with one dis_heart is enough, as both count.
        if (effects.size() > 1) groups[row.effect] = std::move(effects);
    }
    return groups;
}

std::map<std::string, std::string> SkillNodeBase::getShortenedDescriptions(SkillCategory category) const {
    const EffectGroups groups = getExceptionalSkills();
    std::map<std::string, std::string> texts;
    for (const Group& row : kGroups) {
        auto found = groups.find(row.effect);
        if (found == groups.end()) continue;
        const Effects& group = found->second;
        std::string text = row.before
                               ? numbered(row.before, group.size()) + group[0]->getDescription(category) +
                                     numbered(row.behind, group.size())
                               : group[0]->describeGroup(group, category);
        // An empty text is left out, which tells generateSkillDescription that this group has no
        // short form.
        if (!text.empty()) texts[row.effect] = std::move(text);
    }
    return texts;
}

}  // namespace Battle
