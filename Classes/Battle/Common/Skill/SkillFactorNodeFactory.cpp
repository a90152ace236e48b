/*
 * Makes the node for an effect's model by looking up its "effect" word in a table that is joined
 * from the lists of all folders. An unknown word is no failure: it is logged and gets a node that
 * does nothing, so the rest of the skill still works. Missing required keys are only logged too.
 */
#include "Classes/Battle/Common/Skill/SkillFactorNodeFactory.h"

#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/DoNothingSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "platform/engine/base/Log.h"

#include <set>
#include <string_view>
#include <unordered_map>

namespace Battle {
namespace {

using EffectTable = std::unordered_map<std::string_view, SkillFactorNode* (*)(const Model&)>;

const EffectTable& effectTable() {
    // Built at the first lookup and kept. The keys are views, so the rows' words must outlive the
    // table, as string literals do.
    static const EffectTable table = [] {
        EffectTable words = {{"nothing", makeEffect<DoNothingSkillNode>}};
        const SkillEffectRows lists[] = {
            attackEffects(), boardEffects(),  enchantEffects(),   gaugeEffects(),
            healEffects(),   scriptEffects(), situationEffects(), stageEffects(),
        };
        for (const SkillEffectRows& rows : lists) {
            // emplace doesn't replace: if two lists have the same word, the earlier list wins, and
            // "nothing" can't be redefined.
            for (const SkillEffectRow& row : rows) words.emplace(row.word, row.make);
        }
        return words;
    }();
    return table;
}

void warnOnce(const std::string& text) {
    static std::set<std::string> told;
    // insert reports whether the text was new, so a skill used again and again logs its warning
    // once per run.
    if (told.insert(text).second) engine::log(engine::LogPriority::warning, "battle", "%s", text.c_str());
}

void reportMissingKeys(const SkillFactorNode& effect) {
    for (const auto& parameter : effect.getParameters()) {
        const std::string key = parameter->getKey();
        if (parameter->isRequired() && !effect.has(key.c_str())) {
            warnOnce("Skill effect \"" + effect.getEffectName() + "\" without \"" + key + "\"");
        }
    }
}

}  // namespace

const char* SkillFactorNodeFactory::GetType() const {
    return SkillFactorNode::kTypeName;
}

NodeBase* SkillFactorNodeFactory::Create(DefaultManager* manager, Model* model) const {
    if (!dynamic_cast<SkillFactorModel*>(model)) return nullptr;
    const auto* effect = Drelm::Framework::Battle::parameterAs<std::string>(model->GetParam("effect"));
    const std::string word = effect ? effect->GetValue() : "";
    const auto found = effectTable().find(word);
    if (found == effectTable().end()) {
        warnOnce("Unknown skill effect \"" + word + "\"");
        return start(new DoNothingSkillNode, manager, model);
    }
    SkillFactorNode* node = found->second(*model);
    start(node, manager, model);
    // Has to follow start, because the effect looks for its keys in the model that it gets there.
    reportMissingKeys(*node);
    return node;
}

NodeBase* SkillFactorNodeFactory::ImplicitCreate() const {
    return new SkillFactorNode;
}

}  // namespace Battle
