// What the board does beyond itself: exploding panels strike the party, cracked crash panels call their unit,
// and skills sweep over the panels that they change.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/LWFEffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/layout/LWFNode.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <map>

using Drelm::Framework::UI::playTimelineThen;
using Drelm::Framework::UI::UILayer;
using engine::RefPtr;

namespace Battle {
namespace {

constexpr int kEffectZ = 1000;
constexpr int kFire = 1, kPoison = 5, kJammer = 6;  // colours of shots
constexpr float kPanelFlight = 1.0f / 3;
constexpr const char* kBoardWave = "asset/interface/effect/skl_BoardWave.ccbi";

}  // namespace

// ---- Panels that explode ----

void BattleEffectLayer::startExplosionTimeBombShot(Vec2 place, int damage) {
    if (party()) shootParty(place, party()->getUnitLayers(), kFire, damage);
}

void BattleEffectLayer::startExplosionPoisonShot(Vec2 place, int damage) {
    if (party()) shootParty(place, {party()->getCurrentUnitLayer()}, kPoison, damage);
}

// A ball flies to each of them; the first one tells what all have done, and the battle goes on.
void BattleEffectLayer::shootParty(Vec2 place, const std::vector<UnitLayer*>& units, int color, int damage) {
    constexpr float kBetweenShots = 0.1f, kBeforePoison = 0.1f, kSeconds = 1.0f / 3;
    const std::string ball =
        color == kPoison
            ? EffectResourceManager::getInstance()->getEnemyToUnitDebufBallEffectFileName("poison")
            : "asset/images/effect/pfx_TimeBombFireBall.plist";
    if (color != kPoison) emit("asset/images/effect/pfx_TimeBombExplosion.plist", place);
    const float first = color == kPoison ? kBeforePoison : 0;
    float delay = first;
    for (UnitLayer* unit : units) {
        if (!unit) continue;
        const auto fly = [this, ball, place, to = unit->getWorldPos()] { emit(ball, place, to, kSeconds); };
        const auto strike = [] {
            if (auto* scene = BattleSceneBase::getInstance()) scene->shakeScreenSmall();
        };
        runAction(engine::Sequence::create(engine::DelayTime::create(delay), engine::CallFunc::create(fly),
                                           engine::DelayTime::create(kSeconds),
                                           engine::CallFunc::create(strike)));
        delay += kBetweenShots;
    }
    after(first + kSeconds, [this, damage] {
        if (damage < 0) return;
        DamageInfo record;
        record.value = damage;
        record.animationId = "unit_damage";
        addEffect({EffectType::PARTY_HP_DAMAGE, {record}});
    });
}

void BattleEffectLayer::explosionTimeBombBlock(int damage, const std::vector<BurstBlockInfo>& bombs,
                                               std::function<void()> onEnd) {
    const auto waiting = std::make_shared<std::size_t>(bombs.size());
    if (bombs.empty() && onEnd) onEnd();
    for (const BurstBlockInfo& bomb : bombs) {
        UILayer* panel = bomb.blockType == BlockType::Worm
                             ? BlockResourceManager::getWormBlockLayer(bomb.attribute, bomb.countDown)
                             : BlockResourceManager::getTimeBombBlockLayer(bomb.attribute);
        if (panel) {
            panel->setPosition(convertToNodeSpace(bomb.worldPosition));
            panel->setRotation(bomb.rotation);
            panel->setRemoveByComplete(true);
            if (auto* label = panel->GetUIComponentAtAll<engine::Label>("label")) label->setString("0");
            addChild(panel);
        }
        Quorvane::AudioManager::getInstance()->playEffectFrameMax("bomb", 1);
        playTimelineThen(panel, "0turn",
                         [layer = engine::WeakPtr<BattleEffectLayer>(this), bomb, damage, onEnd, waiting,
                          block = RefPtr<Block>(bomb.block), held = holdBattle()] {
                             // The last one tells what all have done.
                             const bool isLast = --*waiting == 0;
                             if (auto* self = layer.get()) self->explode(bomb, isLast ? damage : -1);
                             if (isLast && onEnd) onEnd();
                         });
    }
}

void BattleEffectLayer::explode(BurstBlockInfo bomb, int damage) {
    startExplosionTimeBombShot(bomb.worldPosition, damage);
    if (!bomb.block || !bomb.block->isVirusStatus()) return;
    DamageController* damages = BattleManager::getInstance()->getDamageController();
    startExplosionTimeBombShot(bomb.worldPosition, damages->calcVirusPanelDamege(bomb));
}

// ---- Panels that burst ----

// What they give flies to the unit that tapped them, and hearts to the party's gauge.
void BattleEffectLayer::onBlockBurstEnd(Message* message) {
    if (message->GetType() != MessageType::BlockBurstEnd || !party() || !party()->getCurrentUnitLayer())
        return;
    const auto panels = valueOr(*message, "burst_infos", std::vector<BurstBlockInfo>());
    startEnemyColorGainEffect();
    showBlockToUnitDebuffEffect(panels);
    int color = -1;
    bool isHeal = false;
    for (const BurstBlockInfo& record : panels) {
        if (record.blockType == BlockType::Damage) party()->updatePanelBreakHpPreview();
        if (record.attribute == BlockAttribute::Heal) {
            isHeal = true;
        } else if (record.blockType == BlockType::Jammer) {
            color = kJammer;
        } else if (record.attribute != BlockAttribute::None) {
            color = static_cast<int>(record.attribute);
        }
    }
    DamageController* damages = BattleManager::getInstance()->getDamageController();
    burstAttackBlockCount = damages->getBurstAttackBlockCount();
    burstHealBlockCount = damages->getBurstHealBlockCount();
    showAttackTotalSoon(damages->getAllTapsCountData().size());
    // With the last tap the battle waits for them.
    const UnitNode* current = PartyNode::currentUnit();
    const int taps = current ? current->getCurrentTapCount() : 0;
    const Hold held = current && taps == 0 ? holdBattle() : nullptr;
    const auto send = [&](const char* from, Vec2 to, int light) {
        fly(valueOr(*message, from, Vec2()), to, light, kPanelFlight,
            [this, to, light, taps, held = held]() mutable {
                flash(to, light, false);
                if (party()) party()->updatePanelBreakHpPreview();
                auto* scene = BattleSceneBase::getInstance();
                if (scene && scene->getBattleLayer()) scene->getBattleLayer()->showTapCountAnimation(taps);
                held.reset();
            });
    };
    if (color >= 0) send("last_burst_pos", party()->getCurrentUnitLayer()->getWorldPos(), color);
    if (isHeal) {
        send("last_heal_burst_pos", party()->getHpGaugeWorldPos(), static_cast<int>(BlockAttribute::Heal));
    }
}

// When the panels have arrived. The next tap may have come by then: each shows its own count.
void BattleEffectLayer::showAttackTotalSoon(std::size_t taps) {
    runAction(engine::Sequence::create(
        engine::DelayTime::create(kPanelFlight), engine::CallFunc::create([this, taps] {
            const BattleManager* battle = BattleManager::getInstance();
            UnitNode* unit = PartyNode::currentUnit();
            if (!party() || !unit || battle->getCurrentState().isState(StateId::PartyAttack)) return;
            auto counts = battle->getDamageController()->getAllTapsCountData();
            counts.resize(std::min(counts.size(), taps));
            party()->setAttackTotalCount(counts, unit->peek(&CharacterNode::getAttack),
                                         static_cast<int>(unit->getAttribute()));
        })));
}

// ---- Crash panels ----

void BattleEffectLayer::onExplosionBombBlock(Message* message) {
    if (message->GetType() != MessageType::BombCracked) return;
    startExplosionBombBlockAnimation(valueOr(*message, "world_pos", Vec2()),
                                     valueOr(*message, "unit_index", 0));
}

// A card of the panel's unit appears, and flies to its display.
void BattleEffectLayer::startExplosionBombBlockAnimation(Vec2 place, int unitIndex) {
    UnitLayer* target = party() ? party()->getUnitLayerAtIndex(unitIndex) : nullptr;
    UILayer* card =
        target ? getPlayableEffect("asset/interface/battle/CCBELM_0102_PuzzBombItem.ccbi") : nullptr;
    if (!card) return;
    const UnitNode* unit = target->getUnitNode();
    const float width = fillBombItem(*card, *unit);
    Vec2 position = convertToNodeSpace(place);
    const float right = getContentSize().width - width / 2;
    position.x = std::max(std::min(position.x, right), width / 2);
    card->setPosition(position);
    addChild(card, kEffectZ);
    if (auto* scene = BattleSceneBase::getInstance()) scene->flashDarkCover();

    // With the last tap the battle waits for it.
    const UnitNode* current = PartyNode::currentUnit();
    const bool isLastTap = current && current->getCurrentTapCount() == 0;
    const auto fly = [layer = engine::WeakPtr<BattleEffectLayer>(this), card = RefPtr<UILayer>(card),
                      unitIndex, held = isLastTap ? holdBattle() : nullptr] {
        if (auto* self = layer.get()) self->flyToUnit(card, unitIndex, held);
    };
    playTimelineThen(card, "Absorption", fly);
}

// Its width, so that all of it stays on the screen.
float BattleEffectLayer::fillBombItem(UILayer& card, const UnitNode& unit) {
    constexpr float kLeast = 270, kMost = 506;
    auto* picture = card.GetUIComponentAtAll<engine::Sprite>("characterImage");
    if (picture) unit.applyImage(picture, false);
    static const std::map<int, std::pair<const char*, engine::Color3B>> kLights{
        {1, {"fire", {255, 70, 60}}},
        {2, {"Wood", {25, 230, 140}}},
        {3, {"Aqua", {10, 170, 250}}},
        {4, {"Elec", {255, 230, 80}}}};
    if (const auto look = kLights.find(static_cast<int>(unit.getAttribute())); look != kLights.end()) {
        const auto& [element, color] = look->second;
        if (Node* light = card.GetUIComponentAtAll("flare")) light->setColor(color);
        if (auto* sparks =
                card.GetUIComponentAtAll<Drelm::Framework::CCBI::CCParticleSystemQuadForCCB>("particle"))
            sparks->restartWithFile(std::string("asset/images/effect/skl_crashskill_") + element + ".plist");
    }
    constexpr float kVisible = 0.5f;  // of a unit's picture: it has wide margins
    const float width =
        picture ? picture->getBoundingBox().size.width * picture->getParent()->getScaleX() * kVisible : 0;
    auto* label = card.GetUIComponentAtAll<engine::Label>("skillLabel");
    Node* frame = card.GetUIComponentAtAll("skillStage");
    const std::string comment = unit.getBombSkillComment();
    if (Node* box = card.GetUIComponentAtAll("textBox")) box->setVisible(!comment.empty());
    if (!label || !frame || comment.empty()) return width;
    label->setDimensions(0, 0);  // the card may have shown another text
    label->setString(comment);
    label->setDimensions(std::clamp(label->getContentSize().width, kLeast, kMost), 0);
    const Size text = label->getContentSize();
    frame->setContentSize(Size(text.width + 20, text.height + 15));
    return std::max(width, frame->getContentSize().width);
}

void BattleEffectLayer::flyToUnit(UILayer* card, int unitIndex, Hold held) {
    constexpr float kSeconds = 1.0f / 3, kSideways = 70;
    constexpr Vec2 kBelow{0, -140};
    UnitLayer* target = party() ? party()->getUnitLayerAtIndex(unitIndex) : nullptr;
    if (!target || !card->getParent()) {
        card->removeFromParent();
        return;
    }
    const Vec2 to = convertToNodeSpace(target->getWorldPos() + kBelow);
    const auto land = [this, unitIndex, held = std::move(held)]() mutable {
        if (UnitLayer* unit = party()->getUnitLayerAtIndex(unitIndex)) unit->startPuzzleSkillEffect();
        held.reset();
    };
    card->runAction(engine::Sequence::create(
        engine::Spawn::create(engine::BezierTo::create(kSeconds, GameUtility::GetBezierPositions(
                                                                     card->getPosition(), to, kSideways)),
                              engine::ScaleTo::create(kSeconds, 0.3f)),
        engine::CallFunc::create(land), engine::RemoveSelf::create()));
}

// ---- Skills that change panels ----

// The bombs on the board grow or shrink when it has been seen.
void BattleEffectLayer::startChangeBombRangeEffect(Message* message) {
    if (message->GetType() != MessageType::ChangeBombRange) return;
    const std::string id = valueOr(*message, MessageParameter::Animation, std::string());
    const Hold held = holdThen(
        [] { BattleManager::getInstance()->PostMessage(new Message(MessageType::ChangeBombRangeEffect)); });
    playChain(id, {}, nullptr, held);
}

// Enemies drop panels: one movie, and for each kind another picture in it.
void BattleEffectLayer::startDropBlockEffect(const EffectData& entry, Hold held) {
    static const std::map<std::string, std::pair<const char*, const char*>> kinds{
        {"drop_poison", {"SKL_droppoison", "SKL_droppoisonbreak.png"}},
        {"drop_hacking", {"SKL_drophacking", "SKL_drophacking.png"}},
        {"drop_worm", {"SKL_dropworm", "SKL_dropwormbreak.png"}}};
    EffectLayer* effect = nullptr;
    for (const DamageInfo& record : entry.infos) {
        const auto kind = kinds.find(record.animationId);
        if (kind == kinds.end()) continue;
        const std::string movie = ImageStore::getLwf(std::string(kind->second.first) + "/SKL_dropojama.lwf");
        effect = LWFEffectLayer::create(engine::LWFNode::create(
            movie, [picture = kind->second.second](const std::string& path, const std::string& folder,
                                                   const std::string& file) {
                return file == "SKL_dropojama.png" ? folder + picture : path;
            }));
        break;
    }
    if (effect) effect->effectPlace = SkillEffectPlace::Field;
    play(effect, nullptr, {{"", [this, records = entry.infos] { updateStatusOf(records); }}},
         std::move(held));
}

void BattleEffectLayer::showBlockChangeEffect(const std::string& name, std::function<void()> onHit,
                                              std::function<void()> onEnd) {
    auto* effects = EffectResourceManager::getInstance();
    const PuzzleLayer* board = PuzzleLayer::getCurrent();
    EffectLayer* effect = nullptr;
    if (board && effects->isDefinedFileName(name)) {
        effect = effects->createEffectLayer(name);
        if (!effect) effect = EffectLayer::create(kBoardWave);
    }
    if (effect) {
        effect->effectPlace = SkillEffectPlace::Board;
        effect->addEventHandler("SHAKE", [](EffectLayer*) {
            if (auto* scene = BattleSceneBase::getInstance()) scene->shakeScreenMedium();
        });
    }
    play(effect, nullptr, {{"DAMAGE", std::move(onHit)}, {"", std::move(onEnd)}}, holdBattle());
}

}  // namespace Battle
