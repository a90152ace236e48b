#include "Classes/Battle/View/Party/UnitStatusLayer.h"

#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Status/StatusGrid.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/Quorvane/View/Colors.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>
#include <cstring>

using Battle::StatusGrid;

namespace {

constexpr const char* kIcons[] = {"", "ico_BattleStatus_Fire.png", "ico_BattleStatus_Wood.png",
                                  "ico_BattleStatus_Aqua.png", "ico_BattleStatus_Elec.png"};

}  // namespace

UnitStatusLayer* UnitStatusLayer::create(Battle::UnitNode* unit, Vec2 position) {
    auto layer = RefPtr<UnitStatusLayer>::adopt(new UnitStatusLayer);
    if (!layer->init(unit, position)) return nullptr;
    return engine::pooled(layer);
}

bool UnitStatusLayer::init(Battle::UnitNode* unit, Vec2 position) {
    constexpr float kNameWidth = 330;
    const auto color = static_cast<int>(unit->getAttribute());
    UILayer* frame = readFrame("BattleStatus_long", color, unit->getName(), kNameWidth);
    Node* anchor = frame ? frame->GetUIComponentAtAll("scrollViewAnchor") : nullptr;
    if (!anchor) return false;
    auto* icon = frame->GetUIComponentAtAll<engine::Sprite>("attribute");
    if (icon && color >= 1 && color <= 4) icon->setSpriteFrame(kIcons[color]);
    if (Node* rarity = frame->GetUIComponentAtAll("rarity")) {
        rarity->addChild(RareStars::createForThumbnails(unit->getRarity(), unit->isExAwake()));
    }
    showContents(anchor, createContents(unit, anchor->getContentSize()), position);
    return true;
}

Node* UnitStatusLayer::createContents(Battle::UnitNode* unit, Size view) {
    using Battle::StatusGrid;
    const StatusGrid enemies = StatusGrid::ofField(*unit, StatusGrid::Enemies, false);
    const StatusGrid party = StatusGrid::ofField(*unit, StatusGrid::Party, false);
    const bool hasSeveral = unit->isSkillMultiple();
    const std::vector<Node*> panels = {
        createUnitPanel(unit),
        createGridPanel(enemies, enemies.getFieldTitle()),
        createGridPanel(party, party.getFieldTitle()),
        createGridPanel(StatusGrid::ofFighter(*unit, false), "UNIT_INFO_STATUS_HEADER"),
        createLeaderSkillPanel(unit, view),
        hasSeveral ? createMultipleSkillPanel(unit, view) : createSkillPanel(unit, view),
        createCrashSkillPanel(unit, view),
        createAbilityPanel(unit, view)};
    return stack(panels, view.width);
}

Node* UnitStatusLayer::createUnitPanel(Battle::UnitNode* unit) {
    UILayer* panel = readPart("BattleStatus_Label");
    if (!panel) return Node::create();
    showCutin(panel, unit->getCutin());
    applyParameterLabels(panel, unit, "attack", "AttackLabel");
    applyParameterLabels(panel, unit, "heal", "RepareLabel");
    applyParameterLabels(panel, unit, "max_hp", "HpLabel");
    applyParameterLabels(panel, unit, "defense", "DefenseLabel");
    setText(panel, "tribe", joinTribes(*unit));
    setText(panel, "type", unit->getTypeName());
    panel->playTimeline("Guard");
    return panel;
}

void UnitStatusLayer::applyParameterLabels(UILayer* panel, Battle::UnitNode* unit, const char* key,
                                           const std::string& name) {
    using Quorvane::Number;
    const Battle::Model& model = *unit->GetModel();
    auto number = [&](const char* suffix) {
        return model.GetValue<int>((key + std::string(suffix)).c_str());
    };
    const long long base = model.GetValue<long long>(key) + number("_buff_by_potential") + number("_plus");
    float rate = 0;
    int add = 0;
    unit->getEnhanceValue(key, rate, add);
    const long long bonus = add + static_cast<long long>(static_cast<double>(base) * rate);

    std::string label = name;
    label[0] = static_cast<char>(label[0] - 'A' + 'a');
    const std::string plusLabel = "plus" + name;
    showValue(panel, label, plusLabel, base, bonus);
    if (Battle::TotalWarBattleLogic::isTotalWarBattle()) {
        setText(panel, label.c_str(), Quorvane::StringUtil::convertSimpleDislay(std::max(0LL, base)));
    }
    const bool isHp = std::strcmp(key, "max_hp") == 0;
    const int limit = std::strcmp(key, "attack") == 0    ? unit->getAttackPointLimitValue()
                      : std::strcmp(key, "heal") == 0    ? unit->getHealPointLimitValue()
                      : std::strcmp(key, "defense") == 0 ? unit->getDefensePointLimitValue()
                                                         : 0;
    if (limit >= 1 && std::max(0LL, base) + bonus > limit) {
        setText(panel, label.c_str(), Number::toString(limit));
        setText(panel, plusLabel.c_str(), "limit");
        for (const std::string& part : {label, plusLabel}) tint(panel, part, {255, 150, 0});
    } else if (isHp && bonus == 0 && unit->getMaxHp() != unit->getRootHp()) {
        // Hit points are enhanced under another name.
        setText(panel, label.c_str(), Number::toString(unit->getRootHp()));
        setText(panel, plusLabel.c_str(), Number::format(unit->getMaxHp() - unit->getRootHp(), "+%lld"));
        for (const std::string& part : {label, plusLabel})
            tint(panel, part, Quorvane::Colors::toColor("#00f0ff"));
    }
}

Node* UnitStatusLayer::createGridPanel(const StatusGrid& grid, const std::string& title) {
    UILayer* panel = grid.getRows().empty() ? nullptr : readPart("BattleStatus_ActiveSkill");
    Node* anchor = panel ? panel->GetUIComponentAtAll("contentAnchorPlayer") : nullptr;
    if (!anchor) return Node::create();
    show(panel, "playerFrame", true);
    show(panel, "enemyFrame", false);
    Node* contents = grid.create(anchor->getContentSize().width, 0, "Player");
    const float growth = contents->getContentSize().height - anchor->getContentSize().height;
    auto grow = [growth](Node* node) {
        if (node) node->setContentSize(node->getContentSize() + Size(0, growth));
    };
    grow(panel);
    grow(panel->GetUIComponentAtAll("bgPlayerFrame"));
    grow(anchor);
    if (Node* label = panel->GetUIComponentAtAll("titleLabelPlayer")) {
        label->setPositionY(label->getPositionY() + growth);
    }
    anchor->addChild(contents);
    setText(panel, "titleLabelPlayer", Quorvane::Localized::textOf("BattleScene", title));
    return panel;
}
