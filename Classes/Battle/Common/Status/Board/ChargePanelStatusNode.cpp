#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"

#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

namespace Battle {
namespace {

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

constexpr float kPanelScale = 1.323f;

struct Colour {
    const char* word;
    BlockAttribute attribute;
    const char* frame;  // of the party's panels
    const char* enemyFrame;
};
constexpr Colour kColours[] = {
    {"red", BlockAttribute::Red, "charge_panel_red.png", "charge_panel_red_enemy.png"},
    {"green", BlockAttribute::Green, "charge_panel_green_1.png", "charge_panel_green_enemy.png"},
    {"blue", BlockAttribute::Blue, "charge_panel_blue.png", "charge_panel_blue_enemy.png"},
    {"yellow", BlockAttribute::Yellow, "charge_panel_yellow.png", "charge_panel_yellow_enemy.png"},
    {"", BlockAttribute::Heal, "charge_panel_green.png", "charge_panel_gpink_enemy.png"},
};

const Colour& colourOf(const std::string& word) {
    const Colour* colour = kColours;
    while (*colour->word && word != colour->word) ++colour;
    return *colour;
}

}  // namespace

void ChargePanelStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* panel : target->GetChildren<ChargePanelStatusNode>()) {
        const float reach = panel->getPanelSize().width;
        if ((getRequestedPosition() - panel->getPanelPosition()).lengthSquared() <= reach * reach) {
            panel->deleteNode();
        }
    }
}

void ChargePanelStatusNode::addChainCount(int count) {
    GetModel()->SetValue("count", number("count") + count);
    if (auto* manager = BattleManager::getInstance())
        manager->PostMessage(new Message(MessageType::ChargePanelCount));
}

float ChargePanelStatusNode::getChargedRate() const {
    return static_cast<float>(number("count")) / real("val");
}

void ChargePanelStatusNode::discharge() {
    GetModel()->SetValue("count", 0);
    auto* manager = BattleManager::getInstance();
    if (!manager) return;
    manager->PostMessage(new Message(MessageType::InvokeSkill));
    manager->goToNextState();
}

BlockAttribute ChargePanelStatusNode::getAttribute() const {
    return colourOf(text("color")).attribute;
}

UILayer* ChargePanelStatusNode::getPanelNode() {
    auto* layer = CCBManager::getInstance()->readFile<UILayer>(
        isEnemyPanel() ? "asset/interface/battle/CCBELM_chargepanel_enemy_panel.ccbi"
                       : "asset/interface/battle/CCBELM_chargepanel_panel.ccbi");
    if (!layer) layer = UILayer::create();
    layer->setScale(kPanelScale);
    panelSize = Size(Block::kDiameter, Block::kDiameter) * kPanelScale;

    auto* frames = engine::SpriteFrameCache::getInstance();
    frames->addSpriteFramesWithFile("asset/images/effect/chargePanel/charge_panel.plist");
    const Colour& colour = colourOf(text("color"));
    engine::SpriteFrame* frame =
        frames->getSpriteFrameByName(isEnemyPanel() ? colour.enemyFrame : colour.frame);
    for (const char* name : {"panelImage02", "panelImage01"}) {
        auto* picture = layer->GetUIComponentAtAll<engine::Sprite>(name);
        if (!picture) continue;
        if (frame) picture->setSpriteFrame(frame);
        panelSize = picture->getContentSize() * kPanelScale;
    }
    return layer;
}

}  // namespace Battle
