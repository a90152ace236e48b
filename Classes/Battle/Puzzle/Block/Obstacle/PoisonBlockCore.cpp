/*
 * Supplies a harmful panel with its poison pictures and shot, and poisons the current party unit
 * when it breaks. addPoison fills a status model from the panel's data, has the director make a
 * node of it, ties that to the unit and then posts a message for the battle.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/PoisonBlockCore.h"

#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Status/StatusModelBase.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Message.h"

using Battle::DamageCalculator;

namespace {

constexpr int kEnemy = 2, kSkill = 1;

}  // namespace

BlockCoreBase::UILayer* PoisonBlockCore::readPanelLayer() const {
    return BlockResourceManager::getPoisonBlockLayer(block->getBlockAttribute());
}
std::string PoisonBlockCore::pictureFile() const {
    return BlockResourceManager::getPoisonBlockTextureName(block->getBlockAttribute());
}
void PoisonBlockCore::showExplosion() {
    shootAtParty(&Battle::BattleEffectLayer::startExplosionPoisonShot);
}

// Block value and count-down are read as plain parameters here: the first goes through
// panelAmount, the second through panelRate.
void PoisonBlockCore::addPoison() {
    Battle::UnitNode* unit = Battle::PartyNode::currentUnit();
    auto* battle = Battle::BattleManager::getInstance();
    // Without a unit or a battle nothing has been created yet, so leaving here has nothing to
    // clean up.
    if (!unit || !battle) return;

    auto* director = Battle::Director::GetInstance();
    Battle::Model* model = director->GetModelFactoryLibrary().Create(Battle::StatusModelBase::kTypeName);
    const auto turns = static_cast<int>(block->data.getCountDown());
    model->SetValue("effect", "poison");
    model->SetValue("val", static_cast<float>(
                               DamageCalculator::panelAmount(static_cast<int>(block->data.getBlockValue()))));
    // A count of 0 skips panelRate and gives the full rate of 1.
    model->SetValue("rate", turns == 0 ? 1.0f : DamageCalculator::panelRate(turns));
    model->SetValue("animation", "poison");
    model->SetValue("invoker_index", unit->getIndex());
    model->SetValue("invoker_type", kEnemy);
    model->SetValue("skill_index", 0);
    model->SetValue("skill_kind_type", kSkill);
    // The cast gives null if the director made no node or one of another kind; the test below
    // allows for that.
    auto* status = dynamic_cast<Battle::StatusNodeBase*>(director->CreateNodeWithModel(battle, model));

    Battle::DamageInfo info;
    // The panel is no unit, so the poisoned one stands as invoker and target alike.
    info.invoker = info.target = unit;
    info.animationId = "poison";
    auto* message = new Battle::Message(Battle::MessageType::PoisonAdded);
    message->SetValue("effect", "poison");
    message->SetValue("damage_info", std::vector<Battle::DamageInfo>{info});
    message->SetValue("invoke_id", 0);
    message->SetValue("no_effect_msg", "");
    // A node that the unit doesn't take has no place to live, so it has to remove itself. The
    // message is posted in either case.
    if (status && !status->addTo(unit, true)) status->SuicideAlone();
    battle->PostMessage(message);
}
