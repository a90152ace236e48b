#include "Classes/Battle/View/Enemy/EnemyStatusLayer.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/View/Enemy/EnemySkillTriggerIconUpdater.h"
#include "Classes/Battle/View/Status/StatusGrid.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <algorithm>
#include <cctype>

using Battle::EnemyNode;
using Battle::EnemySkillNodeBase;
using Battle::EnemySkillTriggerIconUpdater;
using Battle::StatusGrid;
using Battle::TriggerModel;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Quorvane::Number;

namespace {

std::string describe(const TriggerModel& trigger) {
    constexpr const char* kSection = "EnemySkillTriggerDescription";
    auto number = [](int value, const std::string& key) {
        return Number::format(value, Localized::textOf(kSection, key));
    };
    switch (trigger.type) {
        case TriggerModel::UnitSkill:
            return Localized::textOf(kSection, "UNIT_SKILL");
        case TriggerModel::LockPanelUpper:
            return number(trigger.upperLockPanelCount, "LOCK_PANEL_COUNT_UPPER");
        case TriggerModel::LockPanelLower:
            return number(trigger.lowerLockPanelCount, "LOCK_PANEL_COUNT_LOWER");
        case TriggerModel::LockPanelEqual:
            return number(trigger.lowerLockPanelCount, "LOCK_PANEL_COUNT_EQUAL");
        default:
            break;
    }
    const std::string key = trigger.type == TriggerModel::PanelBreak ? "BREAK_PANEL_" : "REMAIN_PANEL_";
    std::string text;
    if (trigger.panelAttribute != BlockAttribute::None) {
        text = Quorvane::String::format(BlockUtility::getAttributeName(trigger.panelAttribute),
                                        Localized::textOf(kSection, key + "ATTRIBUTE"));
    }
    const BlockType type = trigger.ownPanelType == BlockType::None ? BlockType::Normal : trigger.ownPanelType;
    const std::string panels = trigger.panelStatus.empty()
                                   ? BlockUtility::getBlockTypeText(type, BlockAttribute::None, "BlockType")
                                   : BlockUtility::getDescriptionBlockStatusName("protect");
    text += Quorvane::String::format(panels, Localized::textOf(kSection, key + "TYPE"));
    text[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(text[0])));
    return text + number(trigger.panelCount, key + "COUNT");
}

// Null: the line between two skills.
void fillTriggerLine(UILayer* line, const TriggerModel* trigger) {
    for (const char* part : {"icon", "textEnemy"}) line->setShown(part, trigger);
    line->setShown("turnCount", false);
    line->setShown("layer_separate", !trigger);
    if (!trigger) return;
    if (engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(trigger->textureName)) {
        line->setPicture("icon", trigger->textureName);
    }
    line->setText("textEnemy", describe(*trigger));
    line->playTimeline("upper");
}

}  // namespace

EnemyStatusLayer* EnemyStatusLayer::create(EnemyNode* enemy, Vec2 position) {
    auto layer = RefPtr<EnemyStatusLayer>::adopt(new EnemyStatusLayer);
    if (!layer->init(enemy, position)) return nullptr;
    return engine::pooled(layer);
}

// The finger holds the enemy, where the pop-up comes: a scroll bar there would hide what it says.
bool EnemyStatusLayer::init(EnemyNode* enemy, Vec2) {
    static constexpr const char* kAnchors[] = {"redScrollViewAnchor", "greenScrollViewAnchor",
                                               "blueScrollViewAnchor", "yellowScrollViewAnchor"};
    constexpr float kNameWidth = 320;
    const auto color = static_cast<int>(enemy->getAttribute());
    if (color < 1 || color > 4) return false;
    UILayer* frame = readFrame("EnemyStatus_long", color, enemy->getName(), kNameWidth);
    Node* anchor = frame ? frame->GetUIComponentAtAll(kAnchors[color - 1]) : nullptr;
    if (!anchor) return false;
    showContents(anchor, createContents(enemy, anchor->getContentSize()), std::nullopt);
    return true;
}

Node* EnemyStatusLayer::createContents(EnemyNode* enemy, Size view) {
    constexpr float kMargin = 8;
    const StatusGrid enemies = StatusGrid::ofField(*enemy, StatusGrid::Enemies, true);
    const StatusGrid party = StatusGrid::ofField(*enemy, StatusGrid::Party, true);
    float remaining = view.height;
    auto take = [&remaining](Node* panel) {
        remaining -= panel->getContentSize().height;
        return panel;
    };
    std::vector<Node*> panels = {take(createUnitPanel(enemy))};
    panels.push_back(take(createGridPanel(enemies, enemies.getFieldTitle(), remaining)));
    panels.push_back(take(createGridPanel(party, party.getFieldTitle(), remaining)));
    panels.push_back(
        take(createGridPanel(StatusGrid::ofFighter(*enemy, true), "ENEMY_INFO_STATUS_HEADER", remaining)));
    panels.push_back(createSkillTriggerPanel(enemy, remaining));
    return stack(panels, view.width, kMargin);
}

Node* EnemyStatusLayer::createUnitPanel(EnemyNode* enemy) {
    UILayer* panel = readPart("BattleStatus_Label_NoCutin");
    if (!panel) return Node::create();
    showCutin(panel, ImageStore::getUnitCutinImage(enemy->getUnitId()));
    setText(panel, "enemyHpLabel", Quorvane::Number::toString(enemy->getHp()));
    auto showWithBonus = [&](const char* key, const std::string& name, long long base) {
        float rate = 0;
        int add = 0;
        enemy->getEnhanceValue(key, rate, add);
        showValue(panel, "enemy" + name, "enemyPlus" + name, base,
                  add + static_cast<long long>(static_cast<double>(base) * rate));
    };
    showWithBonus("attack", "AttackLabel", enemy->getAttackBase() + enemy->getAttackPlus());
    showWithBonus("defense", "DefenseLabel", enemy->getDefenseBase() + enemy->getDefensePlus());
    setText(panel, "enemyTribe", joinTribes(*enemy));
    setText(panel, "enemyType", enemy->getTypeName());
    panel->playTimeline("Enemy");
    return panel;
}

Node* EnemyStatusLayer::createGridPanel(const StatusGrid& grid, const std::string& title, float remaining) {
    return createPanel(title, grid.getRows().empty(), remaining, [&grid](float width, float leastHeight) {
        return grid.create(width, leastHeight, "Enemy");
    });
}

// What the player should do, or leave, to set off each of the skills that wait for it.
Node* EnemyStatusLayer::createSkillTriggerPanel(EnemyNode* enemy, float remaining) {
    constexpr float kLineHeight = 50, kMargin = 4;
    std::vector<std::vector<TriggerModel>> groups;
    std::size_t lines = 0;
    for (EnemySkillNodeBase* skill : enemy->selectNoticeTriggerSkill(true)) {
        std::vector<TriggerModel> triggers = EnemySkillTriggerIconUpdater::triggersOf(*enemy, skill);
        triggers.erase(std::remove_if(triggers.begin(), triggers.end(),
                                      [](auto& trigger) { return trigger.state == TriggerModel::Fires; }),
                       triggers.end());
        if (triggers.empty()) continue;
        lines += triggers.size() + (groups.empty() ? 0 : 1);  // and a line between two skills
        groups.push_back(std::move(triggers));
    }
    auto fill = [&](float width, float leastHeight) {
        Node* list = Node::create();
        list->setContentSize(
            Size(width, std::max(static_cast<float>(lines) * kLineHeight + 2 * kMargin, leastHeight)));
        float top = list->getContentSize().height - kMargin;
        auto add = [&](const TriggerModel* trigger) {
            UILayer* line = readPart("BattleStatus_EnemyTrigger_ico");
            if (!line) return;
            fillTriggerLine(line, trigger);
            line->setPosition(0, top - line->getContentSize().height);
            top -= kLineHeight;
            list->addChild(line);
        };
        for (const auto& group : groups) {
            if (&group != &groups.front()) add(nullptr);
            for (const TriggerModel& trigger : group) add(&trigger);
        }
        return list;
    };
    return createPanel("ENEMY_INFO_TRIGGER_HEADER", groups.empty(), remaining, fill);
}

Node* EnemyStatusLayer::createPanel(const std::string& title, bool isEmpty, float remaining,
                                    const Contents& create) {
    UILayer* panel = readPart("BattleStatus_ActiveSkill");
    Node* anchor = panel ? panel->GetUIComponentAtAll("contentAnchorEnemy") : nullptr;
    if (!anchor) return Node::create();
    show(panel, "playerFrame", false);
    show(panel, "enemyFrame", true);
    show(panel, "noItemsLabel", isEmpty);
    const Size room = anchor->getContentSize();
    Node* contents = create(room.width, remaining - (panel->getContentSize().height - room.height));
    const float growth = std::max(0.0f, contents->getContentSize().height - room.height);
    for (Node* node : {static_cast<Node*>(panel), panel->GetUIComponentAtAll("bgEnemyFrame"), anchor}) {
        if (node) node->setContentSize(node->getContentSize() + Size(0, growth));
    }
    if (Node* label = panel->GetUIComponentAtAll("titleLabelEnemy")) {
        label->setPositionY(label->getPositionY() + growth);
    }
    contents->setPositionY(anchor->getContentSize().height - contents->getContentSize().height);
    anchor->addChild(contents);
    setText(panel, "titleLabelEnemy", Quorvane::Localized::textOf("BattleScene", title));
    if (isEmpty) {
        setText(panel, "noItemsLabel", Quorvane::Localized::textOf("BattleScene", "ENEMY_INFO_NO_STATUSES"));
        if (Node* label = panel->GetUIComponentAtAll("noItemsLabel")) {
            label->setPositionY(anchor->getContentSize().height / 2);
        }
    }
    return panel;
}
