// Skills that break panels. They have counted them, and acted; now the panels break and fly to whoever used
// the skill, and what it has done is shown.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/effect/ParticleSystem.h"

#include <algorithm>
#include <map>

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
                 invoker = valueOr<CharacterNode*>(*message, MessageParameter::Invoker, nullptr),
                 breakType = valueOr(*message, "breakType", std::string()),
                 animation = valueOr(*message, MessageParameter::Animation, std::string())] {
        static const std::map<int, EffectType> kQueued{
            {MessageType::BlockBreakEnhance, EffectType::PARTY_ENHANCE},
            {MessageType::BlockBreakEnhanceEnemy, EffectType::ENEMY_ENHANCE},
            {MessageType::BlockBreakDegradeUnit, EffectType::ENEMY_TO_UNIT_DEBUFF},
            {MessageType::BlockBreakDegradeEnemy, EffectType::UNIT_TO_ENEMY_DEBUFF}};
        if (const auto queued = kQueued.find(type); queued != kQueued.end())
            return addEffect({queued->second, records, -1, invoker});
        if (type == MessageType::BlockBreakHeal) {
            DamageInfo record;
            record.value = heal;
            record.animationId = animation;
            return addEffect(isOfUnit ? EffectData{EffectType::HEAL, {record}}
                                      : EffectData{EffectType::ENEMY_HEAL, records});
        }
        if (isOfUnit) return hitBySkill(records);
        if (breakType != "absorb_gravity" || records.empty())
            return startEnemyAttackEffect(records, animation);
        DamageInfo loss;
        loss.value = records.front().value;
        loss.animationId = animation;
        addEffect({EffectType::CHANGE_HP_GAUGE, {loss}, -1, invoker});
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
            after(emitBreakBlockEffect(places, invoker), show);
        },
        valueOr(*message, "block_status", std::string("normal")));
}

// A few panels fly to who has broken them. Returns the seconds until their strength is there.
float BattleEffectLayer::emitBreakBlockEffect(const std::vector<Vec2>& places, const CharacterNode* invoker) {
    constexpr std::size_t kMost = 5;
    constexpr float kUnitsTake = 0.8f, kEnemiesTake = 0.15f, kSideways = 70;
    const EnemyLayer* enemy = layerOf(invoker);
    const UnitLayer* unit = panelOf(invoker);
    if (places.empty() || (!enemy && !unit)) return 0;
    const Vec2 target = enemy ? enemy->getWorldPos() : unit->getWorldPos();
    const float seconds = enemy ? 0.5f : 0.4f;
    const std::string landing = enemy ? "asset/interface/effect/skl_PanelBreak_landing_dark.ccbi"
                                      : "asset/interface/effect/skl_PanelBreak_Landing.ccbi";
    const auto show = [this, target](const std::string& name) {
        EffectLayer* effect = EffectLayer::create("asset/interface/effect/skl_PanelBreak_" + name + ".ccbi");
        if (!effect) return;
        effect->setPosition(convertToNodeSpace(target));
        effect->effectPlace = SkillEffectPlace::EnemyAsItStands;
        play(effect, nullptr, {}, nullptr);
    };
    for (std::size_t i = 0; i < std::min(places.size(), kMost); ++i) {
        fly(places[i], target, static_cast<int>(invoker->getAttribute()), seconds, nullptr);
        auto* light = getPlayableEffect(landing);
        if (!light) continue;
        light->setPosition(convertToNodeSpace(places[i]));
        light->runAction(engine::Sequence::create(
            engine::BezierTo::create(
                seconds,
                GameUtility::GetBezierPositions(light->getPosition(), convertToNodeSpace(target), kSideways)),
            engine::RemoveSelf::create()));
        addChild(light);
    }
    after(seconds, [this, show, landing, isEnemy = enemy != nullptr] {
        removePlayableEffectPool(landing);
        show(isEnemy ? "charaImpact_dark" : "charaImpact");
        if (!isEnemy) show("impact");
    });
    return seconds + (enemy ? kEnemiesTake : kUnitsTake);
}

// Light that panels leave, in a curve between two points of the world.
void BattleEffectLayer::fly(Vec2 from, Vec2 to, int color, float seconds, std::function<void()> land) {
    static constexpr const char* kKinds[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};
    constexpr float kSideways = 70, kFades = 0.4f;
    const std::string kind = color >= 0 && color <= 5 ? kKinds[color] : "Reso";
    Node* light = engine::ParticleSystem::create("asset/images/effect/pfx_Aggregate" + kind + ".plist");
    if (!light) light = Node::create();
    light->setPosition(convertToNodeSpace(from));
    addChild(light);
    light->runAction(engine::Sequence::create(
        engine::BezierTo::create(seconds, GameUtility::GetBezierPositions(light->getPosition(),
                                                                          convertToNodeSpace(to), kSideways)),
        engine::CallFunc::create([light, land = std::move(land)] {
            if (auto* particles = dynamic_cast<engine::ParticleSystem*>(light)) particles->stopSystem();
            if (land) land();
        }),
        engine::DelayTime::create(kFades), engine::RemoveSelf::create()));
}

void BattleEffectLayer::hitBySkill(DamageList records) {
    for (DamageInfo& record : records) record.damageType = EnemyDamageLabel::SkillDamage;
    startPlayerAttackSkillEffect(std::move(records), 0);
}

}  // namespace Battle
