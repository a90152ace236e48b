/*
 * Swaps skills while a battle runs. makeSkill builds a model from text, replaceSkill checks that
 * the old skill is still there, and replaceSkills does the exchange: it retires the old ones,
 * creates nodes for the new ones under the owner, and then tells the unit or enemy above. Retired
 * skills wait under the root for their destruction, and this place also marks them as gone.
 */
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/ModelFactoryLibrary.h"

namespace Battle {
namespace {

// A node of another kind may have got its address.
bool isInBattle(NodeBase* skill) {
    BattleManager* battle = BattleManager::getInstance();
    // ContainsNode has to come first: it settles whether the address is still a node, and only
    // then may the cast read it. A parent that is the root means that the skill has been retired
    // already.
    return battle && battle->ContainsNode(skill) && dynamic_cast<SkillNodeBase*>(skill) &&
           skill->GetParent() != battle->getRootNode();
}

// It leaves its owner now. It may be what is being used, and messages may name its effects: it goes after
// them.
void retire(SkillNodeBase* skill) {
    // Manager and model are fetched while the skill still hangs in its tree.
    auto* battle = skill->GetManager();
    Model* model = skill->GetModel();
    skill->leaveStates();
    skill->RemoveFromParent(true);
    battle->getRootNode()->AddChild(skill);
    battle->getRootModel()->AddChild(model);
    battle->PostDestroyNode(skill);
}

void tellOwner(NodeBase& owner, const std::vector<SkillNodeBase*>& old, SkillNodeBase* skill) {
    // The owner may be a form, so the search climbs until it meets a unit or an enemy. A unit
    // looks its skill up afresh; an enemy is told for each old skill that the first new one
    // replaces it, or null if there is none.
    for (NodeBase* node = &owner; node; node = node->GetParent()) {
        if (auto* unit = dynamic_cast<UnitNode*>(node)) return unit->findSkillNode();
        if (auto* enemy = dynamic_cast<EnemyNode*>(node)) {
            for (SkillNodeBase* gone : old) {
                enemy->onSkillReplaced(gone, dynamic_cast<EnemySkillNodeBase*>(skill));
            }
            return;
        }
    }
}

}  // namespace

SkillModelBase* makeSkill(const char* kind, const std::string& text, const std::string& name,
                          const std::string& comment) {
    auto& factories = Drelm::Framework::Battle::Director::GetInstance()->GetModelFactoryLibrary();
    // The cast checks nothing, so the kind must name a skill model.
    auto* skill = static_cast<SkillModelBase*>(factories.Create(kind));
    skill->init(text.c_str());
    skill->SetValue("skill_name", name);
    skill->SetValue("skill_comment", comment);
    return skill;
}

SkillNodeBase* replaceSkill(SkillNodeBase* old, SkillModelBase* skill) {
    if (!isInBattle(old)) {
        // The model was handed over, so it is freed on failure too.
        delete skill;
        return nullptr;
    }
    // One of several is known by its index.
    if (skill->GetValue<int>("skill_index") < 0) skill->SetValue("skill_index", old->getSkillIndex());
    return replaceSkills(*old->GetParent(), {old}, {skill}).front();
}

std::vector<SkillNodeBase*> replaceSkills(NodeBase& owner, const std::vector<SkillNodeBase*>& old,
                                          const std::vector<SkillModelBase*>& skills) {
    auto* battle = owner.GetManager();
    // All the old ones leave before a new one joins, so the owner never holds both. They are only
    // marked for destruction, which is why tellOwner can still name them.
    for (SkillNodeBase* skill : old) retire(skill);
    std::vector<SkillNodeBase*> nodes;
    for (SkillModelBase* skill : skills) {
        nodes.push_back(static_cast<SkillNodeBase*>(battle->CreateNodeTree(skill)));
        battle->AddChildNow(&owner, nodes.back());
    }
    tellOwner(owner, old, nodes.empty() ? nullptr : nodes.front());
    return nodes;
}

}  // namespace Battle
