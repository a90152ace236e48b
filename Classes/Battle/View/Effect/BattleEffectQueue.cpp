// The queue of what players must see one after the other, and how its effects are played.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>

namespace Battle {
namespace {

constexpr int kEffectZ = 1000;
// play cuts an effect off after this time, so that one whose end is not reported can't hold up the
// queue.
constexpr float kLongestEffect = 10;  // seconds

// Hands the function to the scheduler instead of calling it on the spot, for callers that stand in
// the middle of a removal.
void runSoon(std::function<void()> function) {
    engine::Director::getInstance()->getScheduler()->post(std::move(function));
}

// What an effect still has to do. Each action comes once, also when the effect is taken away before its end.
class Cues {
public:
    Cues(BattleEffectLayer* layer, std::vector<BattleEffectLayer::Cue> waiting, BattleEffectLayer::Hold held)
        : layer(layer), waiting(std::move(waiting)), held(std::move(held)) {}
    // The effect's handlers share this object, so it goes when the last of them goes. If finish
    // has run, nothing is left and nothing is posted. Otherwise the rest moves to a new object
    // that the posted function keeps alive; finish empties that one, so its own end posts nothing
    // more.
    ~Cues() {
        if (waiting.empty() && !held) return;
        // Whoever takes effects away is in the middle of something.
        auto rest = std::make_shared<Cues>(layer.get(), std::move(waiting), std::move(held));
        waiting.clear();
        runSoon([rest] { rest->finish(); });
    }
    // Runs the actions waiting for this event and takes them off the list, so the same event
    // coming again finds nothing.
    void come(const std::string& event) {
        for (std::size_t i = 0; i < waiting.size(); ++i) {
            if (waiting[i].event != event) continue;
            const auto action = std::move(waiting[i].action);
            // Taken out before it runs, since an action may lead back into this object. Stepping i
            // back makes the loop look at the entry that slid into the gap; at 0 it wraps round,
            // and the loop's ++i brings it to 0 again.
            waiting.erase(waiting.begin() + static_cast<std::ptrdiff_t>(i--));
            act(action);
        }
    }
    // Runs what is left in the order of the list, named events that didn't come included, and then
    // lets go of the hold. A second call finds both empty and does nothing.
    void finish() {
        while (!waiting.empty()) {
            const auto action = std::move(waiting.front().action);
            waiting.erase(waiting.begin());
            act(action);
        }
        // The member is emptied first and the hold is released on leaving the function, so
        // whatever starts then meets an object that is already done.
        const auto last = std::move(held);  // may start the next effect
        held = nullptr;
    }

private:
    void act(const std::function<void()>& action) const {
        // Once the layer is gone, or its count is down to zero, actions are dropped. The hold is
        // still released by finish.
        if (action && layer.get() && layer.get()->getReferenceCount() > 0) action();
    }

    engine::WeakPtr<BattleEffectLayer> layer;
    std::vector<BattleEffectLayer::Cue> waiting;
    BattleEffectLayer::Hold held;
};

// Places that belong to one target. playChain makes one effect per record for these, and stand
// looks for the target's own enemy or panel.
bool isForOne(SkillEffectPlace place) {
    switch (place) {
        case SkillEffectPlace::Usual:
        case SkillEffectPlace::Enemy:
        case SkillEffectPlace::EnemyMiddle:
        case SkillEffectPlace::EnemyFeet:
        case SkillEffectPlace::EnemyAsItStands:
        case SkillEffectPlace::Unit:
        case SkillEffectPlace::UnitLow:
            return true;
        default:
            return false;
    }
}

}  // namespace

// ---- The queue ----

// What a hold leads on to
struct BattleEffectLayer::Ending {
    // The battle's state is held from the start, and stays held until this ending is destroyed.
    Ending(BattleEffectLayer* layer, std::function<void()> then)
        : layer(layer), then(std::move(then)), battle(BattleManager::holdState()) {}
    // Runs when the last copy of the hold is dropped: that is the signal that everything which was
    // given a copy is done.
    ~Ending() {
        BattleEffectLayer* alive = layer.get();
        if (!alive || alive->getReferenceCount() == 0) return;
        if (alive->isRunning()) {
            then();  // takes its hold before this one's is given back
        } else {
            // A layer that isn't running doesn't go on at once. The posted function carries the
            // battle's hold along, so that it isn't given back in the meantime.
            runSoon(engine::whileAlive(alive, [then = then, held = battle] { then(); }));
        }
    }

    engine::WeakPtr<BattleEffectLayer> layer;
    std::function<void()> then;
    Hold battle;
};

// Every copy of the returned hold delays the function. Whoever starts something that outlasts its
// call must keep a copy; whoever drops it lets the queue move on.
BattleEffectLayer::Hold BattleEffectLayer::holdThen(std::function<void()> then) {
    return std::make_shared<Ending>(this, std::move(then));
}

void BattleEffectLayer::addEffect(EffectData entry) {
    effectQueue.push_back(std::move(entry));
    // The entry being shown stays at the front until its end, so a size of 1 means that nothing
    // else was running. Later entries wait for the hold in showNext.
    if (effectQueue.size() == 1) showNext();
}

void BattleEffectLayer::showNext() {
    if (effectQueue.empty()) return;
    const EffectData entry = effectQueue.front();
    // This local copy lasts until showNext returns, so the entry isn't taken off the queue while
    // its show method is still at work, even if that method drops its own copy.
    const Hold held = holdThen([this] {
        endEffect();
        showNext();
    });
    const bool isRefresh = entry.type == EffectType::PARTY_STATUS || entry.type == EffectType::ENEMY_STATUS;
    // The two refreshing types need no records. Any other entry without records shows nothing: the
    // hold ends with this call and the next entry gets its turn. The show methods may therefore
    // use the first record unchecked.
    if (isRefresh || !entry.infos.empty()) (this->*showOf(entry.type))(entry, held);
}

void BattleEffectLayer::endEffect() {
    if (!effectQueue.empty()) effectQueue.pop_front();
}

void BattleEffectLayer::queue(EffectType type, const Message& message) {
    // A message without records gives an empty list. The entry is queued all the same, and
    // showNext passes over it unless it is a refresh.
    EffectData entry{type, valueOr(message, MessageParameter::DamageInfos, DamageList())};
    if (!entry.infos.empty()) entry.invoker = entry.infos.front().invoker;
    addEffect(std::move(entry));
}

BattleEffectLayer::Show BattleEffectLayer::showOf(EffectType type) {
    using Layer = BattleEffectLayer;
    // Built once, at the first call. Types that share a method are told apart inside it by
    // entry.type, as updateStatuses does.
    static const std::map<EffectType, Show> shows{
        {EffectType::PARTY_STATUS, &Layer::updateStatuses},
        {EffectType::ENEMY_STATUS, &Layer::updateStatuses},
        {EffectType::UNIT_TO_ENEMY_DEBUFF, &Layer::showUnitToEnemyDebuffEffect},
        {EffectType::ENEMY_TO_UNIT_DEBUFF, &Layer::showEnemyToUnitDebuffEffect},
        {EffectType::PARTY_HP_DAMAGE, &Layer::showPartyHPDamageEffect},
        {EffectType::ENEMY_VIRUS, &Layer::showEnemyVirusEffect},
        {EffectType::PARTY_SKILL_ATTACK, &Layer::showPartySkillAttackEffect},
        {EffectType::HEAL, &Layer::showHealEffect},
        {EffectType::ENEMY_HEAL, &Layer::showEnemyHealEffect},
        {EffectType::PARTY_HP, &Layer::showPartyHPEffect},
        {EffectType::PARTY_CURE_BAD_STATUS, &Layer::showPartyCureBadStatusEffect},
        {EffectType::PARTY_ENHANCE, &Layer::showPartyEnhanceEffect},
        {EffectType::ENEMY_ENHANCE, &Layer::showEnemyEnhanceEffect},
        {EffectType::REMOVE_ENHANCEMENT, &Layer::showRemoveEnhancementEffect},
        {EffectType::ENEMY_SUICIDE_SKILL, &Layer::showEnemySuicideSkillEffect},
        {EffectType::PARTY_SUICIDE_SKILL, &Layer::showPartySuicideSkillEffect},
        {EffectType::CHANGE_FEVER_GAUGE, &Layer::startChangeGaugeEffect},
        {EffectType::CHANGE_HP_GAUGE, &Layer::startChangeGaugeEffect},
        {EffectType::FEVER_GAUGE_HUNGUP, &Layer::startChangeGaugeEffect},
        {EffectType::ENEMY_RESURRECTION, &Layer::startEnemyResurrection},
        {EffectType::ENEMY_HACKING, &Layer::startEnemyHacking},
        {EffectType::TAP_HACKING, &Layer::startTapHacking},
        {EffectType::UNIT_TO_ENEMY_DELAY_TURN, &Layer::showUnitToEnemyDelayTurnEffect},
        {EffectType::ENEMY_TOLERANCE_DELAY_TURN, &Layer::showEnemyToleranceDelayTurnEffect},
        {EffectType::PLAY_ANIMATION, &Layer::startPlayAnimation},
        {EffectType::UNIT_TRANSFORM, &Layer::startUnitTransformEffect},
        {EffectType::UNIT_TRANSFORM_CANCEL, &Layer::startUnitTransformEffect},
        {EffectType::DROP_BLOCK, &Layer::startDropBlockEffect},
        {EffectType::INFLUENCE_FIELD, &Layer::showInfluenceFieldEffect}};
    const auto found = shows.find(type);
    // A type missing from the table is played on its targets by the animation id in its records.
    return found == shows.end() ? &Layer::showOnTargets : found->second;
}

// The hold has no name because nothing here lasts longer than the call, so the queue goes on as
// soon as showNext returns.
void BattleEffectLayer::updateStatuses(const EffectData& entry, Hold) {
    if (entry.type == EffectType::ENEMY_STATUS) {
        if (!floor()) return;
        for (EnemyLayer* enemy : floor()->getEnemyLayers()) enemy->updateStatus();
    } else if (party()) {
        for (UnitLayer* unit : party()->getUnitLayers()) unit->updateStatus();
    }
}

void BattleEffectLayer::showOnTargets(const EffectData& entry, Hold held) {
    const std::string& id = entry.infos.front().animationId;
    if (id.empty()) return updateStatusOf(entry.infos);
    // If the animation can't be made, a glow on the targets takes its place and gets the same
    // hold.
    if (!playChain(id, entry.infos, nullptr, held)) glowOn(entry.infos, held);
}

// ---- Playing ----

void BattleEffectLayer::play(EffectLayer* effect, const CharacterNode* target, std::vector<Cue> cues,
                             Hold held) {
    // The cues are copied, not moved, since the loop below still reads their event names.
    const auto waiting = std::make_shared<Cues>(this, cues, std::move(held));
    // Without an effect, all actions run now, in order, and the hold is released, so callers need
    // no path of their own for a missing animation.
    if (!effect) return waiting->finish();
    for (const Cue& cue : cues) {
        if (cue.event.empty()) continue;  // comes at the end
        // The handlers share the waiting cues. Taking the effect away drops them, and the
        // destructor of Cues then sees to whatever is left.
        effect->addEventHandler(cue.event,
                                [waiting, event = cue.event](EffectLayer*) { waiting->come(event); });
    }
    effect->addTimelineEndHandler([waiting](EffectLayer*, const std::string&) { waiting->finish(); });
    effect->setRemoveByComplete(true);
    // Belongs to the effect itself, so it ends with an effect that is removed in time.
    effect->runAction(engine::Sequence::create(
        engine::DelayTime::create(kLongestEffect), engine::CallFunc::create([waiting] {
            engine::log(engine::LogPriority::warning, "BattleEffectLayer",
                        "an effect without an end is cut off");
            waiting->finish();
        }),
        engine::RemoveSelf::create()));
    stand(effect, target);
}

void BattleEffectLayer::emit(const std::string& file, Vec2 place) {
    emit(file, place, place, 0);
}

// Both places are in world coordinates. The particles move for the given seconds, stop giving off
// new ones, and stay another half second so that those in the air can fade before the node is
// removed.
void BattleEffectLayer::emit(const std::string& file, Vec2 from, Vec2 to, float seconds) {
    constexpr float kFades = 0.5f;
    auto* particles = engine::ParticleSystem::create(file);
    if (!particles) return;
    particles->setPosition(convertToNodeSpace(from));
    particles->runAction(
        engine::Sequence::create(engine::MoveTo::create(seconds, convertToNodeSpace(to)),
                                 engine::CallFunc::create([particles] { particles->stopSystem(); }),
                                 engine::DelayTime::create(kFades), engine::RemoveSelf::create()));
    addChild(particles, kEffectZ);
}

// Finds the effect's place and adds it to the tree. Enemies' effects are mostly handed to the
// floor or to setEffectPlace; the rest get a world position, turned into this layer's coordinates
// at the end.
void BattleEffectLayer::stand(EffectLayer* effect, const CharacterNode* target) {
    using Place = SkillEffectPlace;
    auto* scene = BattleSceneBase::getInstance();
    EnemyLayer* enemy = layerOf(target);
    const UnitLayer* unit = panelOf(target);
    const Place place = effect->effectPlace;
    const auto middleOf = [](const Node* node, float height = 0.5f) {
        const Size size = node->getContentSize();
        return node->convertToWorldSpace({size.width * 0.5f, size.height * height});
    };
    // The middle of the battle layer serves wherever a branch below finds nothing better, such as
    // a target with neither enemy nor panel.
    Vec2 at = scene && scene->getBattleLayer() ? middleOf(scene->getBattleLayer()) : Vec2();
    // The caller has already set the position, as startUnitTransformEffect does.
    if (place == Place::EnemyAsItStands && !enemy) return addChild(effect, kEffectZ);
    if (place == Place::AllEnemies || place == Place::AllEnemiesLow || place == Place::AllEnemiesBottom) {
        // A clipped effect can't take this way, because it has to be added to its half of the
        // screen; it goes over the middle of the floor instead.
        if (floor() && !effect->isClipped) return setEffectPlace(enemy, effect, place);
        if (floor()) at = middleOf(floor());
    } else if (isForOne(place)) {
        if (enemy)
            return floor()->addEffectLayer(enemy, effect, place == Place::Usual ? Place::EnemyMiddle : place);
        if (unit) at = unit->getWorldPos();
        // Half the panel's height lower than the unit's own place.
        if (unit && place == Place::UnitLow) at.y -= 0.5f * unit->getContentSize().height;
    } else if (place == Place::Board && PuzzleLayer::getCurrent()) {
        at = middleOf(PuzzleLayer::getCurrent());
    } else if (place == Place::FeverGauge && scene && scene->getFooterLayer()) {
        at = scene->getFooterLayer()->getFeverGaugeWorldPos();
    } else if (party()) {
        if (place == Place::Party) at = middleOf(party());
        // A height of 0 gives the middle of the party's lower edge.
        if (place == Place::PartyEdge) at = middleOf(party(), 0);
        if (place == Place::HpGauge) at = party()->getHpGaugeWorldPos();
    }
    effect->setPosition(convertToNodeSpace(at));
    halfFor(*effect)->addChild(effect, kEffectZ);
}

// Some effects are larger than their half of the screen: the enemies' above, the board's below.
Node* BattleEffectLayer::halfFor(const EffectLayer& effect) {
    const PuzzleLayer* board = effect.isClipped ? PuzzleLayer::getCurrent() : nullptr;
    if (!board) return this;
    const bool isOfBoard = effect.effectPlace == SkillEffectPlace::Board;
    const char* name = isOfBoard ? "lower half" : "upper half";
    // Each half is made at its first use and found by name afterwards, so the edge measured then
    // stays in force.
    Node* half = getChildByName(name);
    if (!half) {
        const float edge =
            convertToNodeSpace(board->convertToWorldSpace({0, board->getContentSize().height})).y;
        const Size size = getContentSize();
        // The board's upper edge divides the layer. With the edge at 600 in a layer 1136 high, the
        // lower half covers 0 to 600 and the upper one 600 to 1136, a height of 536.
        half = engine::ClippingRectangleNode::create(
            isOfBoard ? Rect(0, 0, size.width, edge) : Rect(0, edge, size.width, size.height - edge));
        addChild(half, kEffectZ, name);
    }
    return half;
}

// Plays an animation and, at its CONNECT event, the one that follows it. The result tells whether
// the effects could be made. The hit comes once for the whole call, however many effects there
// are.
bool BattleEffectLayer::playChain(const std::string& id, const DamageList& records, std::function<void()> hit,
                                  Hold held) {
    auto* effects = EffectResourceManager::getInstance();
    const auto chain = effects->getConnectAnimationIdList(id);
    const std::string next = chain.size() > 1 ? chain[1] : "";
    // An id without a file of its own, but with a follower, is skipped, and the hit passes on to
    // the follower.
    if (!effects->isDefinedFileName(id) && !next.empty())
        return playChain(next, records, std::move(hit), held);

    std::vector<DamageList> groups{records};
    // Three records at a place for one give three groups and three effects; at a shared place they
    // stay one group with one effect.
    if (isForOne(effects->getEffectPlace(id)) && !records.empty()) {
        groups.clear();
        for (const DamageInfo& record : records) groups.push_back({record});
    }
    // Shared by all the groups, so the first DAMAGE event among the effects takes the function and
    // the others find it empty.
    const auto waiting = std::make_shared<std::function<void()>>(std::move(hit));
    const auto hitOnce = [waiting] {
        if (const auto function = std::exchange(*waiting, nullptr)) function();
    };
    const bool isNextForOne = isForOne(effects->getEffectPlace(next));
    for (std::size_t i = 0; i < groups.size(); ++i) {
        EffectLayer* effect = effects->createEffectLayer(id);
        if (!effect) {
            // The hit still comes when there is no effect to carry it, so a caller's action isn't
            // lost.
            hitOnce();
            return false;
        }
        // If the follower is for one target, each group starts its own with its own record. If it
        // is shared, the first group alone starts it, with all records; otherwise three groups
        // would play it three times.
        const DamageList targets = isNextForOne ? groups[i] : records;
        const bool isGoingOn = !next.empty() && (isNextForOne || i == 0);
        play(effect, groups[i].empty() ? nullptr : groups[i].front().target,
             {{"DAMAGE", hitOnce},
              {"CONNECT",
               [=] {
                   // The captured copy of the hold carries over to the follower, so the queue
                   // waits for the whole chain. If CONNECT doesn't come, this still runs when the
                   // effect finishes.
                   if (isGoingOn) playChain(next, targets, nullptr, held);
               }},
              {"", [this, seen = groups[i]] { updateStatusOf(seen); }}},
             held);
    }
    return true;
}

// A target may have a panel or an enemy layer; whichever is found is refreshed, and a record with
// neither is passed over.
void BattleEffectLayer::updateStatusOf(const DamageList& records) {
    for (const DamageInfo& record : records) {
        if (UnitLayer* unit = panelOf(record.target)) unit->updateStatus();
        if (EnemyLayer* enemy = layerOf(record.target)) enemy->updateStatus();
    }
}

}  // namespace Battle
