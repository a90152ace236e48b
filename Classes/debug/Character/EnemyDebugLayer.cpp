/*
 * Supplies the enemy side of the character page: which values can be typed, the records for each
 * level, and what happens in the battle after OK. Each form's model is traced to the enemy node
 * above it, and the skill buttons work on that node. Typed values wait for OK, whereas the invoke
 * rate button writes to the skill models at once. After OK the living enemies are refilled first
 * and the gauges redrawn last.
 */
#include "Classes/debug/Character/EnemyDebugLayer.h"

#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/View/Party/UnitThumbnail.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/debug/Character/DebugEnemyLayer.h"
#include "Classes/debug/Character/DebugEnemyNode.h"
#include "Classes/debug/Skill/EnemySkillSettingLayer.h"
#include "Classes/models/Enemy/EnemyStateModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/text/Label.h"

namespace Battle {
namespace {

// The battle's enemies are all of this kind while it is being debugged.
DebugEnemyNode* getDebugEnemyNode(const Model& form) {
    // The node found for a form may lie below its enemy, so the search climbs through the parents.
    // It ends at the enemy or at null, which makes the cast after the loop valid in both cases.
    NodeBase* node = BattleManager::getInstance()->FindNodeByModel(const_cast<Model*>(&form));
    while (node && !dynamic_cast<DebugEnemyNode*>(node)) node = node->GetParent();
    return static_cast<DebugEnemyNode*>(node);
}

}  // namespace

bool EnemyDebugLayer::init(const std::vector<Model*>& forms) {
    constexpr float kScale = 0.6f;
    if (!CharacterDebugLayer::init(forms)) return false;
    auto addButton = [this](const char* text, float x, std::function<void()> tapped) {
        auto* button = setLabelButton(
            text, {x, 620}, [tapped = std::move(tapped)](Ref*) { tapped(); }, 0);
        button->setScale(kScale);
        return button;
    };
    addLevelButton({40, 620})->setScale(kScale);
    addButton("スキル", 160, [this] { didTapSkillButton(); });
    // The callback needs the pointer to its own button, which exists only once the button is made.
    // So the button starts with an empty function that is replaced right away.
    auto* list = addButton("スキル一覧", 270, nullptr);
    list->setCallback([this, list](Ref*) {
        if (!getSelectedEnemy()) return;
        // Disabled before the page opens, so that further taps don't stack more pages.
        list->setEnabled(false);
        showEnemySkillsLayer();
    });
    addButton("発動率100%", 440, [this] { didTapInvokeRateButton(); });
    return true;
}

// ---- What an enemy is ----

std::vector<const char*> EnemyDebugLayer::getParameterList() const {
    return {"max_hp",       "attack",     "defense",   "turn", "speed",
            "attack_count", "tribe_main", "tribe_sub", "type"};
}

std::vector<EnemyDebugLayer::Values> EnemyDebugLayer::getLevels(const Model& form) const {
    std::vector<Values> levels;
    // The number of levels isn't known beforehand, so records are requested until one is missing.
    // If levels 1 to 3 exist, the request for 4 ends the loop with three entries. A gap would hide
    // all the levels after it, and an id without records gives an empty list.
    for (int level = 1;; ++level) {
        const auto* record = EnemyStateModel::create(getUnitId(form), level);
        if (!record) return levels;
        levels.push_back({{"max_hp", record->getHp()},
                          {"attack", record->getAttack()},
                          {"defense", record->getDefense()}});
    }
}

// The dead get none.
int EnemyDebugLayer::showCharacter(UILayer* thumbnail, const Model& form) const {
    const DebugEnemyNode* enemy = getDebugEnemyNode(form);
    // Checked before the thumbnail is filled; 0 makes the base page leave this form out.
    if (!enemy || form.GetValue<long long>("hp") <= 0) return 0;
    showUnitThumbnail(thumbnail, *enemy);
    return enemy->getIndex();
}

int EnemyDebugLayer::getUnitId(const Model& form) const {
    return form.GetValue<int>("state_unit_id");
}

// Looked up anew at each call instead of being stored, so callers must check for null each time.
DebugEnemyNode* EnemyDebugLayer::getSelectedEnemy() const {
    return getSelected() ? getDebugEnemyNode(*getSelected()) : nullptr;
}

void EnemyDebugLayer::updateBattle() {
    for (const Model* form : getModels()) {
        DebugEnemyNode* enemy = getDebugEnemyNode(*form);
        // The dead are skipped, as setting their hit points would bring them back.
        if (!enemy || !enemy->isAlive()) continue;
        EnemyStateDataNode* current = enemy->getCurrentStateData();
        // Runs after the boxes were written to the models. Hit points and turn are set to their
        // maximum even if nothing was typed for this enemy.
        enemy->setHp(current->getMaxHp());
        current->setTurn(current->getMaxTurn());
    }
    // The gauges come last because they have to show the hit points set above.
    for (EnemyLayer* enemy : BattleSceneBase::getInstance()->getBattleLayer()->getEnemyLayers()) {
        if (auto* shown = dynamic_cast<DebugEnemyLayer*>(enemy)) shown->redraw();
    }
}

// ---- Its skills ----

// The one that it was told to use; else the first that it can always use.
void EnemyDebugLayer::didTapSkillButton() {
    const DebugEnemyNode* enemy = getSelectedEnemy();
    if (!enemy) return;
    // Asking for the normal skill can lift the limits of the first skill, so merely opening the
    // editor may change an enemy whose skills are all limited.
    EnemySkillNodeBase* skill =
        enemy->debugNormalSkill ? enemy->debugNormalSkill : enemy->getDebugNormalSkill();
    if (!skill) return;
    auto* editor = EnemySkillSettingLayer::create(skill);
    editor->setPosition(45, 30);
    addChild(editor);
}

void EnemyDebugLayer::didTapInvokeRateButton() {
    constexpr float kAlways = 100;
    DebugEnemyNode* enemy = getSelectedEnemy();
    if (!enemy) return;
    // This reaches only the skills directly below the enemy. The loop after it covers those that
    // getEnemySkills returns, which need not lie there.
    enemy->setInvokeRate(kAlways);
    for (EnemySkillNodeBase* skill : enemy->getEnemySkills())
        skill->GetModel()->SetValue("invoke_rate", kAlways);
}

void EnemyDebugLayer::showEnemySkillsLayer() {
    constexpr float kRow = 16;
    auto* page = engine::ColorLayer::create({15, 34, 50, 245}, 500, 780);
    float top = 690;
    // The button's callback has already checked that an enemy is selected. Lines go down by 16
    // from 690, so the third stands at 658; a long list isn't cut off or scrolled.
    for (const EnemySkillNodeBase* skill : getSelectedEnemy()->getEnemySkills()) {
        const std::string text = skill->getSkillName() + ", " +
                                 Quorvane::Number::toString(skill->getInvokeRate(), "%g") + "%, " +
                                 std::to_string(skill->getInvokePriority());
        auto* label = engine::Label::createWithTTF({"00_common/FZY3B--B51-0.ttf", kRow}, text);
        label->setAnchorPoint(Vec2());
        label->setPosition(0, top);
        page->addChild(label);
        top -= kRow;
    }
    page->setPosition(70, 200);
    addChild(page);
}

}  // namespace Battle
