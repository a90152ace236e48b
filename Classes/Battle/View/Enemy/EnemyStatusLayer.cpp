#include "Classes/Battle/View/Enemy/EnemyStatusLayer.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/View/Status/StatusGrid.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

using Battle::EnemyNode;
using Battle::StatusGrid;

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
        createGridPanel(StatusGrid::ofFighter(*enemy, true), "ENEMY_INFO_STATUS_HEADER", remaining));
    return stack(panels, view.width, kMargin);
}

Node* EnemyStatusLayer::createUnitPanel(EnemyNode* enemy) {
    constexpr float kCutinWidth = 768;
    UILayer* panel = readPart("BattleStatus_Label_NoCutin");
    if (!panel) return Node::create();
    if (auto* picture = panel->GetUIComponentAtAll<engine::Sprite>("unitTemplete")) {
        picture->setTexture(ImageStore::getUnitCutinImage(enemy->getUnitId()));
        if (const float width = picture->getContentSize().width; width > 0) {
            picture->setScale(kCutinWidth / width);
        }
    }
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
    UILayer* panel = readPart("BattleStatus_ActiveSkill");
    Node* anchor = panel ? panel->GetUIComponentAtAll("contentAnchorEnemy") : nullptr;
    if (!anchor) return Node::create();
    const bool isEmpty = grid.getRows().empty();
    show(panel, "playerFrame", false);
    show(panel, "enemyFrame", true);
    show(panel, "noItemsLabel", isEmpty);
    const Size room = anchor->getContentSize();
    Node* contents =
        grid.create(room.width, remaining - (panel->getContentSize().height - room.height), "Enemy");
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
