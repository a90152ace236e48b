// Skills that break panels. They have counted them, and acted; now the panels break and fly to whoever used
// the skill, and what it has done is shown.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

namespace Battle {

using Names = std::vector<std::string>;

void BattleEffectLayer::onInvokeBlockBreakSkill(Message* message) {
    static constexpr int kTypes[] = {
        MessageType::BlockBreakAttackEffect, MessageType::PuzzleSituationAttackEffect,
        MessageType::PuzzleSituationEffect,  MessageType::BlockBreakHeal,
        MessageType::BlockBreakEnhance,      MessageType::BlockBreakEnhanceEnemy,
        MessageType::BlockBreakDegradeUnit,  MessageType::BlockBreakDegradeEnemy};
    const int type = message->GetType();
    auto* scene = BattleSceneBase::getInstance();
    if (!scene || std::find(std::begin(kTypes), std::end(kTypes), type) == std::end(kTypes)) return;

    // The message won't last until the panels are there.
    auto show = [this, type, isOfUnit = valueOr(*message, "invoke_unit", false),
                 records = valueOr(*message, MessageParameter::DamageInfos, DamageList()),
                 heal = valueOr(*message, MessageParameter::Heal, 0LL),
                 isAtOnce = valueOr(*message, MessageParameter::Animation, std::string()) == "parallel"] {
        switch (type) {
            case MessageType::BlockBreakAttackEffect:
            case MessageType::PuzzleSituationAttackEffect:
            case MessageType::PuzzleSituationEffect:
                return isOfUnit ? hitBySkill(records) : hitParty(records, isAtOnce);
            case MessageType::BlockBreakHeal:
                return isOfUnit ? showHealOfParty(heal, false) : showHealOfEnemies(records);
            default:
                return flashOn(records);
        }
    };
    const auto breakType = valueOr(*message, "breakType", std::string("absorb"));
    if (breakType != "absorb" && breakType != "absorb_gravity") {  // the panels stay
        show();
        scene->startPuzzleSituationAttack();
        return;
    }
    auto* invoker = valueOr<CharacterNode*>(*message, MessageParameter::Invoker, nullptr);
    scene->startBlockBreak(
        valueOr(*message, "invoke_crash", false), valueOr(*message, "type_list", Names()),
        valueOr(*message, "ignore_list", Names()), valueOr(*message, "block_color", std::string()),
        valueOr(*message, MessageParameter::Count, 0),
        [this, invoker, show, held = holdBattle()](const std::vector<Vec2>& places) {
            after(gather(places, invoker), show);
        },
        valueOr(*message, "block_status", std::string("normal")));
}

// Seconds until the panels have arrived.
float BattleEffectLayer::gather(const std::vector<Vec2>& places, const CharacterNode* invoker) {
    constexpr std::size_t kMost = 5;
    constexpr float kSeconds = 0.45f;
    Vec2 target;
    if (UnitLayer* unit = panelOf(invoker)) {
        target = unit->getWorldPos();
    } else if (EnemyLayer* enemy = layerOf(invoker)) {
        target = enemy->getWorldPos();
    } else {
        return 0;
    }
    const int color = static_cast<int>(invoker->getAttribute());
    for (std::size_t i = 0; i < std::min(places.size(), kMost); ++i) {
        fly(places[i], target, color, kSeconds, nullptr);
    }
    if (places.empty()) return 0;
    after(kSeconds, [this, target, color] { flash(target, color, true); });
    return kSeconds;
}

// Light that panels leave, in a curve between two points of the world.
void BattleEffectLayer::fly(Vec2 from, Vec2 to, int color, float seconds, std::function<void()> land) {
    constexpr float kSideways = 70;
    auto* light = engine::Sprite::create("Battle/shot.png");
    light->setPosition(convertToNodeSpace(from));
    light->setScale(1.6f);
    light->setColor(shotColor(color));
    light->setBlendFunc(engine::BlendFunc::additive);
    addChild(light);
    light->runAction(engine::Sequence::create(
        engine::BezierTo::create(seconds, GameUtility::GetBezierPositions(light->getPosition(),
                                                                          convertToNodeSpace(to), kSideways)),
        engine::CallFunc::create([land = std::move(land)] {
            if (land) land();
        }),
        engine::RemoveSelf::create()));
}

void BattleEffectLayer::hitBySkill(DamageList records) {
    for (DamageInfo& record : records) record.damageType = EnemyDamageLabel::SkillDamage;
    hitEnemies(records, 0);
}

// Those who got stronger or weaker
void BattleEffectLayer::flashOn(const DamageList& records) {
    for (const DamageInfo& record : records) {
        const int color = record.target ? static_cast<int>(record.target->getAttribute()) : 0;
        if (UnitLayer* unit = panelOf(record.target)) flash(unit->getWorldPos(), color, true);
        if (EnemyLayer* enemy = layerOf(record.target)) flash(enemy->getWorldPos(), color, true);
    }
}

}  // namespace Battle
