// The panels that skills have put on the board: a part of PuzzleLayer.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/SkillMessage.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;

namespace {

constexpr int kPanelLocalZ = 500;

}  // namespace

// Brings the shown panels in line with the status nodes, matched by generate number. With panels 3
// and 5 on the board and statuses 5 and 7, panel 5 is updated and kept, 7 is created and 3 is
// taken away. The list is built anew, so afterwards it has the order of the statuses.
void PuzzleLayer::updateChargePanels() {
    std::vector<ChargePanel*> before = std::exchange(chargePanels, {});
    for (auto* status : puzzleNode->GetChildren<Battle::ChargePanelStatusNode>()) {
        const auto known = std::find_if(before.begin(), before.end(), [=](const ChargePanel* panel) {
            return panel->getGenerateNumber() == status->getGenerateNumber();
        });
        if (known != before.end()) {
            (*known)->updateView();
            chargePanels.push_back(*known);
            // What is still in the old list after the loop has lost its status, so a panel that
            // was found again must leave it.
            before.erase(known);
        } else if (ChargePanel* panel = ChargePanel::create(status, world.get())) {
            // A panel that couldn't be created isn't listed, so the next call finds no match for
            // its status and tries again.
            addChild(panel, kPanelLocalZ);
            chargePanels.push_back(panel);
        }
    }
    for (ChargePanel* panel : before) {
        // The Box2D body isn't part of the node tree: removing the node alone would leave it in
        // the world, with user data that points to the panel.
        panel->destroyPanelBody();
        panel->removeFromParent();
        stepWorldOnce();
    }
}

void PuzzleLayer::playChargePanelEffect(const Message& message) {
    const auto animation = skillValue<std::string>(message, "animation");
    auto* scene = Battle::BattleSceneBase::getInstance();
    Node* parent = scene ? scene->getAnimationLayer() : nullptr;
    if (animation.empty() || !skillValue<bool>(message, "show_animation") || !parent) return;

    struct Look {
        const char* color;
        const char *unit, *enemy;
    };
    static constexpr Look kLooks[] = {
        {"red", "charge_panel_red.png", "charge_panel_red_enemy.png"},
        {"blue", "charge_panel_blue.png", "charge_panel_blue_enemy.png"},
        {"green", "charge_panel_green_1.png", "charge_panel_green_enemy.png"},
        {"yellow", "charge_panel_yellow.png", "charge_panel_yellow_enemy.png"},
        {"", "charge_panel_green.png", "charge_panel_gpink_enemy.png"},  // any other
    };
    const auto color = skillValue<std::string>(message, "color");
    // The search stops before the last entry, so a miss returns exactly that entry as the default.
    // "green" thus gets charge_panel_green_1.png, while an unknown or empty colour gets
    // charge_panel_green.png.
    const Look& look = *std::find_if(std::begin(kLooks), std::end(kLooks) - 1,
                                     [&color](const Look& known) { return color == known.color; });
    const bool isEnemy = animation == "enemy";
    // The frames must be in the cache before one of them is asked for by name below.
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
        "asset/images/effect/chargePanel/charge_panel.plist");
    auto* effect = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        isEnemy ? "asset/interface/effect/skl_chargepanel_enemy.ccbi"
                : "asset/interface/effect/skl_chargepanel.ccbi");
    if (effect) {
        constexpr float kScale = 0.9f;
        effect->setScale(kScale);
        if (auto* image = effect->GetUIComponentAtAll<engine::Sprite>("panelImage")) {
            image->setSpriteFrame(engine::Sprite::createWithSpriteFrameName(isEnemy ? look.enemy : look.unit)
                                      ->getSpriteFrame());
        }
        if (const Node* stage = scene->getBattleLayer()) {
            effect->setPosition(stage->getPositionX() + stage->getContentSize().width / 2 * kScale,
                                stage->getPositionY() * kScale);
        }
        effect->setRemoveByComplete(true);
        parent->addChild(effect, 1000);
    }
    // The callback owns the lock on the battle's state, which lasts as long as the callback does.
    // Its reference keeps the effect alive too, although the effect may already have been removed
    // from its parent on completion. The effect is null here if its file couldn't be read, hence
    // the check inside.
    Drelm::Framework::UI::playTimelineThen(
        effect, isEnemy ? "enemy" : "normal",
        [effect = RefPtr<UILayer>(effect), lock = Battle::BattleManager::holdState()] {
            if (!effect) return;
            effect->setVisible(false);
            effect->stopAllActions();
        });
}
