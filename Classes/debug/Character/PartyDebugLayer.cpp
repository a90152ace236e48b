/*
 * Supplies the party side of the character page: the values of a unit, its level records, and
 * editors for its skills. The skill buttons look among the children of the selected unit's model
 * for one of the wanted type and open the editor on the node that belongs to it. Only the ability
 * is created when it is missing. After OK the party's hit points and gauge are updated first, then
 * each unit is held to its new maximum.
 */
#include "Classes/debug/Character/PartyDebugLayer.h"

#include "Classes/Battle/Common/Skill/AbilitySkillModelBase.h"
#include "Classes/Battle/Common/Skill/BombSkillModelBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillNodeBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitThumbnail.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/debug/Skill/AbilitySettingLayer.h"
#include "Classes/debug/Skill/PartySkillSettingLayer.h"
#include "Classes/debug/Skill/SkillGauges.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Battle {

bool PartyDebugLayer::init(const std::vector<Model*>& units) {
    if (!CharacterDebugLayer::init(units)) return false;
    marker = engine::Label::createWithSystemFont("▼", "arial", 32);
    marker->setVisible(false);
    // Added to the strip, so it shares the coordinates of the thumbnails and can take over their
    // x.
    characterImageLayer->addChild(marker);
    addLevelButton({450, 680});
    auto addButton = [this](const char* text, float x, std::function<void()> tapped) {
        setLabelButton(
            text, {x, 620},
            [this, tapped = std::move(tapped)](Ref*) {
                // The one check for all three buttons: their handlers and getSkill use the
                // selected unit without testing it again.
                if (getSelected()) tapped();
            },
            0);
    };
    addButton("スキル", 40, [this] { didTapSkillButton(); });
    addButton("Pスキル", 220, [this] { didTapBombSkillButton(); });
    addButton("アビリティ", 410, [this] { didTapAbilityButton(); });
    return true;
}

// ---- What a unit is ----

std::vector<const char*> PartyDebugLayer::getParameterList() const {
    // The level records have no values for the "_plus" parameters, so choosing a level leaves
    // those boxes as they are.
    return {"max_hp", "max_hp_plus", "attack", "attack_plus", "heal", "heal_plus", "defense", "defense_plus"};
}

std::vector<PartyDebugLayer::Values> PartyDebugLayer::getLevels(const Model& unit) const {
    constexpr int kAll = -1;
    std::vector<Values> levels;
    // The base page takes the entry at level - 1, so the records have to come in order from level
    // 1 without gaps.
    for (const UnitModel* record : UnitModel::getUnitLevels(getUnitId(unit), 1, kAll)) {
        // Stops at the first record beyond the unit's own limit. If that limit is 50, the record
        // for 51 ends the loop and the window offers 50 levels.
        if (record->getLevel() > record->getLevelMax()) break;
        levels.push_back({{"max_hp", record->getHp()},
                          {"attack", record->getAttack()},
                          {"defense", record->getDefense()},
                          {"heal", record->getHeal()}});
    }
    return levels;
}

int PartyDebugLayer::showCharacter(UILayer* thumbnail, const Model& unit) const {
    showUnitThumbnail(thumbnail, unit);
    // The index also places the thumbnail in the strip, where counting starts at 1.
    return unit.GetValue<int>("index");
}

int PartyDebugLayer::getUnitId(const Model& unit) const {
    return unit.GetValue<int>("unit_id");
}

void PartyDebugLayer::didTapCharacterImage(engine::MenuItem* image) {
    // The base call places its own marker and switches the boxes; this page only adds a second
    // marker above the picture.
    CharacterDebugLayer::didTapCharacterImage(image);
    marker->setPosition(image->getPosition().x, 180);
    marker->setVisible(true);
}

void PartyDebugLayer::updateBattle() {
    updatePartyHp();
}

// Each "OK" adds what effects add to the maximum.
void PartyDebugLayer::updatePartyHp() {
    PartyNode* party = PartyNode::ofBattle();
    party->setCurrentHp(party->getCurrentHp() + party->getEnhancedHp());
    BattleSceneBase::getInstance()->getPartyLayer()->updateHp();
    for (Model* unit : getModels()) {
        // The limit includes the bonus: 900 + 100 allows 1000, so a unit with 1200 drops to 1000
        // and one with 400 stays there. Units are never healed here, only cut down.
        const long long most = unit->GetValue<long long>("max_hp") + unit->GetValue<int>("max_hp_plus");
        unit->SetValue("hp", std::min(unit->GetValue<long long>("hp"), most));
    }
}

// ---- Its skills ----

void PartyDebugLayer::didTapSkillButton() {
    // The gauges are filled even if the unit turns out to have no skill to edit.
    fillPartySkillGauges();
    showPartySkillSettingLayer(getSkill(UnitSkillModelBase::kTypeName));
}

void PartyDebugLayer::didTapBombSkillButton() {
    showPartySkillSettingLayer(getSkill(BombSkillModelBase::kTypeName));
}

void PartyDebugLayer::didTapAbilityButton() {
    SkillNodeBase* ability = getSkill(AbilitySkillModelBase::kTypeName);
    // A unit without an ability gets an empty one, so there is always something to pass to the
    // editor.
    showAbilitySettingLayer(ability ? ability : addAbility());
}

SkillNodeBase* PartyDebugLayer::getSkill(const char* kind) const {
    for (Model* child : getSelected()->children()) {
        // Both sides may be plain character pointers, so one is turned into a string to compare
        // the text and not the address. The first child of that type wins.
        if (std::string(child->GetType()) == kind)
            return static_cast<SkillNodeBase*>(BattleManager::getInstance()->FindNodeByModel(child));
    }
    return nullptr;
}

SkillNodeBase* PartyDebugLayer::addAbility() {
    NodeBase* unit = BattleManager::getInstance()->FindNodeByModel(getSelected());
    // The list of skills to replace is empty, so this only adds. One skill goes in, and the front
    // of the result is its node. It stays with the unit even if the page is left with CANCEL.
    return replaceSkills(*unit, {}, {makeSkill(AbilitySkillModelBase::kTypeName, "", "", "")}).front();
}

void PartyDebugLayer::showPartySkillSettingLayer(SkillNodeBase* skill) {
    // Null means that the unit has no skill of this kind; the tap then opens nothing.
    if (!skill) return;
    auto* editor = PartySkillSettingLayer::create(skill);
    editor->setPosition(45, 30);
    addChild(editor);
}

void PartyDebugLayer::showAbilitySettingLayer(SkillNodeBase* ability) {
    auto* editor = AbilitySettingLayer::create(ability);
    editor->setPosition(40, 35);
    addChild(editor);
}

}  // namespace Battle
