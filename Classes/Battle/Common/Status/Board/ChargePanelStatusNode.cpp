/*
 * Turns chain counts into charge and a charged panel into a skill. The charge and the skill's id
 * live in the model, so addChainCount, getChargedRate and discharge work on the same "count".
 * Discharging has makeSkillUser build a unit or enemy that carries just this skill, then hands it
 * to the battle manager; nothing here checks that the panel is full, so the caller must.
 * getPanelNode picks the looks by side and colour, and also sets the size that a newer panel's
 * checkOverrideStatus reads from this one.
 */
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"

#include "Classes/Battle/Common/Enemy/EnemyModel.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataModel.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitModel.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/models/Enemy/EnemySkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <cstdlib>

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

// The cast is unchecked, so the factory must have registered exactly T, or a type derived from it,
// under T::kTypeName.
template <class T>
T* makeModel() {
    return static_cast<T*>(Director::GetInstance()->GetModelFactoryLibrary().Create(T::kTypeName));
}

// Stops at the row with the empty word, which must therefore stay last. A word that no row has,
// and an empty one, end up there and give Heal.
const Colour& colourOf(const std::string& word) {
    const Colour* colour = kColours;
    while (*colour->word && word != colour->word) ++colour;
    return *colour;
}

}  // namespace

// An older panel goes if its centre lies within its own width of the requested place. Both sides
// are squared to spare a root: with a width of 100, an offset of (60, 80) gives 10000 <= 10000 and
// still counts.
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

// The cast comes before the division to keep the fraction: 3 of 4 gives 0.75. Nothing caps the
// count, so 5 of 4 gives 1.25.
float ChargePanelStatusNode::getChargedRate() const {
    return static_cast<float>(number("count")) / real("val");
}

void ChargePanelStatusNode::discharge() {
    // Emptied before the manager is looked for, so the charge is spent even when no skill can
    // begin.
    GetModel()->SetValue("count", 0);
    auto* manager = BattleManager::getInstance();
    if (!manager) return;
    NodeBase* user = makeSkillUser();
    PuzzleNode::getInstance()->setChargePanelUser(user);
    // The turn goes on through the skill's states even without one.
    auto* message = new Message(MessageType::InvokeSkill);
    if (user) message->SetValue(MessageParameter::SkillUser, user);
    manager->PostMessage(message);
    manager->goToNextState();
}

// Builds the model tree first, with the skill as a child, and only then has the manager make nodes
// from the whole tree. The two sides look their skill up in different tables, so the same id means
// different skills for each.
NodeBase* ChargePanelStatusNode::makeSkillUser() {
    const long long id = std::atoll(text("option").c_str());
    auto makeSkill = [this](const std::string& effects, const std::string& comment, int levelUp) {
        auto* skill = makeModel<UnitSkillModelBase>();
        skill->init(effects.c_str());
        skill->SetValue("skill_name", "charge_panel_execute_effect");  // never announced
        skill->SetValue("skill_comment", comment);
        skill->SetValue("skill_level_up_value", levelUp);
        return skill;
    };
    if (isEnemyPanel()) {
        if (::EnemySkillModel* source = ::EnemySkillModel::create(id)) {
            Model* enemy = makeModel<EnemyModel>();
            enemy->AddChild(makeModel<EnemyStateDataModel>());
            enemy->AddChild(makeSkill(source->getEffectParameter(), source->getDescription(), 0));
            return GetManager()->CreateNodeTree(enemy);
        }
    } else if (::SkillModel* source = ::SkillModel::create(id)) {
        Model* unit = makeModel<UnitModel>();
        unit->SetValue("charge_panel_owner_index", number("invoker_index"));
        // The level-up value only matters to the skill if levelling raises its power; for other
        // kinds it would be misread as power, so 0 is passed.
        const bool isStronger = source->getLevelupType() == SkillLevelupType::PowerUp;
        unit->AddChild(makeSkill(source->getEffectParameter(), source->getDescription(),
                                 isStronger ? source->getLevelupValue() : 0));
        auto* user = static_cast<UnitNode*>(GetManager()->CreateNodeTree(unit));
        user->viewIndex = -1;
        return user;
    }
    engine::log(engine::LogPriority::warning, "battle", "A charge panel has no skill %lld to fire", id);
    return nullptr;
}

BlockAttribute ChargePanelStatusNode::getAttribute() const {
    return colourOf(text("color")).attribute;
}

UILayer* ChargePanelStatusNode::getPanelNode() {
    auto* layer = CCBManager::getInstance()->readFile<UILayer>(
        isEnemyPanel() ? "asset/interface/battle/CCBELM_chargepanel_enemy_panel.ccbi"
                       : "asset/interface/battle/CCBELM_chargepanel_panel.ccbi");
    // Without the file an empty layer stands in, so the scaling and the picture search below still
    // have something to work on.
    if (!layer) layer = UILayer::create();
    layer->setScale(kPanelScale);
    // A size to fall back on, one block across, in case neither picture is found below.
    panelSize = Size(Block::kDiameter, Block::kDiameter) * kPanelScale;

    auto* frames = engine::SpriteFrameCache::getInstance();
    frames->addSpriteFramesWithFile("asset/images/effect/chargePanel/charge_panel.plist");
    const Colour& colour = colourOf(text("color"));
    engine::SpriteFrame* frame =
        frames->getSpriteFrameByName(isEnemyPanel() ? colour.enemyFrame : colour.frame);
    // The order matters for the size: each picture found overwrites panelSize, so panelImage01
    // decides when both are there.
    for (const char* name : {"panelImage02", "panelImage01"}) {
        auto* picture = layer->GetUIComponentAtAll<engine::Sprite>(name);
        if (!picture) continue;
        if (frame) picture->setSpriteFrame(frame);
        panelSize = picture->getContentSize() * kPanelScale;
    }
    return layer;
}

}  // namespace Battle
