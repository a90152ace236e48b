// How the party strikes: hit after hit, or each unit's hits in a few blows when nobody wants to wait for
// them.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraDamageStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>
#include <set>

using Drelm::Framework::UI::UILayer;

namespace Battle {

// One attack's data, held by shared pointer so that each delayed step of the chain reads the same
// list. The list isn't changed once the chain has begun, because the steps pass on only a position
// in it.
struct BattleEffectLayer::PlayerAttack {
    DamageList hits;  // unit by unit, as they stand on the screen
    // How many different invokers the hits have. It serves as a divisor when taps are counted, and
    // is 0 only for an empty list, which ends the chain before any division.
    int units;
};

namespace {

constexpr float kAfterHits = 0.35f, kExtraShown = 0.6f;  // seconds
constexpr int kHuge = 1000;                              // hits in one blow

// Hits fall all over the enemy.
Vec2 scattered(const EnemyLayer& enemy) {
    // The span is 0 for a size without an entry, and a remainder by 0 is undefined, so offset()
    // then gives 0 and the hit lands on the enemy's own position. With a span of 100 each axis
    // gets -50 to 49.
    const int span = BattleEffectLayer::getShakeSize(enemy.getSize());
    auto offset = [span] { return span == 0 ? 0.0f : static_cast<float>(std::rand() % span - span / 2); };
    const float x = offset();
    return enemy.getWorldPos() + Vec2(x, offset());
}

// A blow may stand for many hits.
enum class Force { Usual, Big, Huge };
// Skill damage counts as Usual whatever its attackCount. For the rest, 1 is Usual, 2 to 999 Big,
// and 1000 or more Huge. The shot, the place where it lands and the hit effect all follow from
// this, so they agree for one record.
Force forceOf(const DamageInfo& record) {
    if (record.damageType == EnemyDamageLabel::SkillDamage || record.attackCount < 2) return Force::Usual;
    return record.attackCount < kHuge ? Force::Big : Force::Huge;
}

std::string shotOf(const DamageInfo& record) {
    const auto* effects = EffectResourceManager::getInstance();
    switch (forceOf(record)) {
        case Force::Usual:
            return effects->getUnitAttackEffectName(record.attribute);
        case Force::Big:
            return effects->getUnitAttackBigEffectName(record.attribute);
        case Force::Huge:
            break;
    }
    return effects->getUnitAttackHugeEffectName(record.attribute);
}

// One record for each enemy that these hits meet
std::vector<DamageInfo> sumByTarget(std::vector<DamageInfo>::const_iterator begin,
                                    std::vector<DamageInfo>::const_iterator end) {
    // Only the values are added; the other fields stay those of the first record for that enemy,
    // and the enemies keep the order in which they first appear. Hits of 10 on X, 5 on Y and 7 on
    // X become 17 on X and 5 on Y.
    std::vector<DamageInfo> sums;
    for (; begin != end; ++begin) {
        auto same = std::find_if(sums.begin(), sums.end(),
                                 [&](const DamageInfo& sum) { return sum.target == begin->target; });
        if (same == sums.end()) {
            sums.push_back(*begin);
        } else {
            same->value += begin->value;
        }
    }
    return sums;
}

}  // namespace

// Only these exact sizes have a span; any other gives 0, which means no scattering.
int BattleEffectLayer::getShakeSize(int enemySize) {
    static const std::map<int, int> spans{{15, 100}, {20, 140}, {30, 180}, {60, 250}};
    const auto found = spans.find(enemySize);
    return found == spans.end() ? 0 : found->second;
}

// Marks the records first, since the flags and damage types decide later how each hit looks, and
// then picks one route by message type and battle state. The order of the returns matters: each
// later line relies on the earlier cases being gone.
void BattleEffectLayer::onPlayerAttackEffect(Message* message) {
    const int type = message->GetType();
    const bool isSkill =
        type == MessageType::SkillEffectAnimation || type == MessageType::AbnormalDamageEffect;
    if (!isSkill && type != MessageType::SimplePartyAttack && type != MessageType::FeverAttackSequence)
        return;
    DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    if (isSkill) {
        for (DamageInfo& record : records) record.damageType = EnemyDamageLabel::SkillDamage;
    } else {  // a unit's numbers add up to its last hit on each enemy
        // The pointers lead into records, so the list must not grow or shrink while this map is in
        // use; the erasing for the fever comes after its scope. A later hit of the same pair
        // overwrites the earlier one: for A on X, A on X, A on Y, the second and third are marked.
        std::map<std::pair<const CharacterNode*, const CharacterNode*>, DamageInfo*> last;
        for (DamageInfo& record : records) {
            if (record.damageType == DamageInfo::Normal) record.damageType = EnemyDamageLabel::PanelAttack;
            record.isLastHit = false;
            last[{record.invoker, record.target}] = &record;
        }
        for (auto& [pair, record] : last) record->isLastHit = true;
    }
    if (type == MessageType::FeverAttackSequence) {  // who hasn't tapped doesn't strike
        // A removed record may take a last-hit mark with it, which does no harm to the fever's
        // display: splitIntoShots sets the marks of its shots anew.
        records.erase(std::remove_if(records.begin(), records.end(),
                                     [](const DamageInfo& record) { return record.attackCount <= 0; }),
                      records.end());
    }
    const auto state = BattleManager::getInstance()->getCurrentState();
    // Has to come before the calls below that move the records away.
    if (state.isState(StateId::PartyAttack) || state.isState(StateId::FeverAttack)) sumDamage(records);
    // Only in the PartyAttack state does a simple attack run as the long chain; in other states it
    // goes to hitEnemies as a plain volley.
    if (state.isState(StateId::PartyAttack) && type == MessageType::SimplePartyAttack)
        return startPlayerAttackEffect(std::move(records));
    CharacterNode* invoker = records.empty() ? nullptr : records.front().invoker;
    // When this returns true the records have been taken care of there, and going on would show
    // them a second time.
    if (type == MessageType::SkillEffectAnimation &&
        collectPuzzleSkill(EffectType::PARTY_SKILL_ATTACK, *message, records, invoker))
        return;
    if (type == MessageType::FeverAttackSequence) return onFeverAttackEffect(records);
    if (!isSkill) return hitEnemies(records, 0);
    if (type == MessageType::AbnormalDamageEffect)
        return addEffect({EffectType::PARTY_SKILL_ATTACK, std::move(records)});
    startPlayerAttackSkillEffect(std::move(records), valueOr(*message, "delay_time", 0.0f));
}

// ---- The attack with what the taps have earned ----

void BattleEffectLayer::startPlayerAttackEffect(DamageList hits) {
    // The later steps of the chain use party() without asking again, so the chain doesn't begin
    // without it.
    if (!party()) return;
    // Brings each unit's hits together, which the skip needs to find them as one run. The sort
    // must be stable: a unit's hits keep their order, so the one marked as last still comes last.
    std::stable_sort(hits.begin(), hits.end(), [](const DamageInfo& a, const DamageInfo& b) {
        return viewIndexOf(a.invoker) < viewIndexOf(b.invoker);
    });
    std::set<const CharacterNode*> units;
    for (const DamageInfo& hit : hits) units.insert(hit.invoker);
    // The last tap's count may not have been shown yet.
    if (const int count = std::exchange(burstAttackBlockCount, 0)) party()->setAttackTotalCount(count);
    party()->startDecrementAnimation();
    // The exchange stands first so that the heal count is reset even when automatic skipping makes
    // the pause unnecessary.
    const bool isAfterHeal = std::exchange(burstHealBlockCount, 0) > 0 && !party()->autoSkipAttackAnimation;
    after(isAfterHeal ? 0.5f : 0.0f, [this, attack = std::make_shared<PlayerAttack>(PlayerAttack{
                                                std::move(hits), static_cast<int>(units.size())})] {
        setPlayerAttackAnimation(attack, 1, 0);
    });
}

// Shows a hit, and then the next one. When the player skips, or it takes too long, the rest in a few blows.
void BattleEffectLayer::setPlayerAttackAnimation(const AttackPtr& attack, int previousViewIndex,
                                                 int position) {
    constexpr int kMostSingle = 59;
    constexpr float kLongestStep = 0.3f, kShortestStep = 1.0f / 30, kAll = 2, kUnitAnimation = 0.3f;
    const int count = static_cast<int>(attack->hits.size());
    // Asked again at every hit, so a skip in the middle of the attack takes effect from the next
    // hit on.
    const bool isSkipped =
        party()->isAttackSkipped() || (isEnabledAutoSkip && party()->autoSkipAttackAnimation);
    // Grows with the position, so once true it stays true for the rest of the attack. With 5 units
    // it begins at position 12, as 12 * 5 = 60; with one unit, at position 60.
    const bool isLong = position * attack->units > kMostSingle;
    // Must be checked before the skip, which reads the hit at this position. Single hits and
    // skipped runs both end here, so the smart damage display starts once for an attack.
    if (position >= count) {
        after(kFlight + kAfterHits, nullptr);
        return startSmartDamageDisplay();
    }
    if (isSkipped || isLong) return setPlayerAttackSkipAnimation(attack, position);

    const DamageInfo& hit = attack->hits[static_cast<std::size_t>(position)];
    const int viewIndex = viewIndexOf(hit.invoker);
    UnitLayer* panel = panelOf(hit.invoker);
    // Spreads the hits over about two seconds: 4 hits are 0.3 apart because of the upper limit, 20
    // hits 0.1. At 60 hits the division gives 1/30, so the fixed step beyond that joins without a
    // jump.
    float delay = count > 60 ? kShortestStep : std::min(kLongestStep, kAll / static_cast<float>(count));
    // Only the first hit of a unit's run gets the unit's animation, and view index 1 gets none.
    // The extra time is added only if an animation was really created.
    if (panel && viewIndex != previousViewIndex && viewIndex != 1) {
        if (EffectLayer* animation =
                EffectResourceManager::getInstance()->createEffectLayer(hit.animationId)) {
            play(animation, hit.invoker, {}, holdBattle());
            delay += kUnitAnimation;
        }
    }
    after(delay, [this, attack, viewIndex, position] {
        shootEnemy(attack->hits[static_cast<std::size_t>(position)], 0);
        // One tap is counted off for every full round of units. With 3 units and 12 hits this
        // happens after positions 2, 5, 8 and 11, so four times.
        if (position % attack->units == attack->units - 1) party()->decrementAttackCount();
        setPlayerAttackAnimation(attack, viewIndex, position + 1);
    });
}

// All that a unit still has to deal, in one blow for each enemy
void BattleEffectLayer::setPlayerAttackSkipAnimation(const AttackPtr& attack, int position) {
    constexpr float kBetweenUnits = 0.2f, kBeforeLast = 0.25f;
    constexpr int kAllHits = 99999;
    const auto begin = attack->hits.begin() + position;
    // The run ends at the first hit of another unit. It has at least one hit, because the caller
    // has ruled out a position past the end.
    const auto end = std::find_if(begin, attack->hits.end(),
                                  [&](const DamageInfo& hit) { return hit.invoker != begin->invoker; });
    const int run = static_cast<int>(end - begin);
    const bool isLastUnit = end == attack->hits.end();
    const float time = kBetweenUnits + (isLastUnit ? kBeforeLast : 0);
    for (DamageInfo& blow : sumByTarget(begin, end)) {
        // The number of hits in the whole run, on whichever enemy, sets the force of each blow: a
        // run of 1 looks like a usual hit, one of 40 like a big one.
        blow.attackCount = run;
        blow.isLastHit = true;
        shootEnemy(blow, time);
    }
    after(kBetweenUnits,
          [this, attack, run, isLastUnit, viewIndex = viewIndexOf(begin->invoker), next = position + run] {
              // The division drops remainders: 4 hits with 3 units count as 1. The last unit
              // therefore passes a very large number instead of its share, so that what the
              // rounding left over is included.
              party()->decrementAttackCount(isLastUnit ? kAllHits : run / attack->units);
              // After the last unit, next equals the number of hits and this call only closes the
              // attack. Otherwise the next unit's run follows.
              setPlayerAttackAnimation(attack, viewIndex, next);
          });
    // The last blow leaves at 0.45 seconds, but the chain closes from 0.2 on. This longer wait
    // reaches past the landing of that blow.
    if (isLastUnit) after(time + kFlight + kAfterHits, nullptr);
}

// ---- The fever's attack ----

// Unit by unit, with a shot for each hit that the fever has earned
void BattleEffectLayer::onFeverAttackEffect(const DamageList& records) {
    // Records join a queue, and a chain that is already running picks them up. The flag lets only
    // one chain run at a time; an empty queue is tested first, so it can't set the flag for
    // nothing.
    feverAttackInfos.insert(feverAttackInfos.end(), records.begin(), records.end());
    if (!feverAttackInfos.empty() && !std::exchange(isFeverAttackRunning, true)) startFeverAttackEffect();
}

void BattleEffectLayer::startFeverAttackEffect() {
    constexpr float kBetweenShots = 1.0f / 30;
    // Clearing the flag when the queue is empty lets the next message start a new chain.
    isFeverAttackRunning = !feverAttackInfos.empty();
    if (!isFeverAttackRunning) return after(kFlight + kAfterHits, nullptr);
    // A copy, because pop_front destroys the element in the queue.
    const DamageInfo record = feverAttackInfos.front();
    feverAttackInfos.pop_front();
    const DamageList shots = splitIntoShots(record);
    float time = 0;
    for (const DamageInfo& shot : shots) {
        shootEnemy(shot, time);
        time += kBetweenShots;
    }
    // The next record waits until this one's shots have left, not until they land. A record
    // without shots passes on with a delay of 0.
    after(time, [this] { startFeverAttackEffect(); });
}

// The first one carries what can't be divided.
BattleEffectLayer::DamageList BattleEffectLayer::splitIntoShots(const DamageInfo& record) {
    // No more shots than points of damage, so that each carries at least 1: a value of 3 with 5
    // attacks gives 3 shots. The check below protects the division as well as front() and back()
    // from a count of 0.
    const long long count = std::min(static_cast<long long>(record.attackCount), record.value);
    if (count <= 0) return {};
    DamageInfo shot = record;
    shot.value = record.value / count;
    // A count of 1 keeps the shot at usual force, so it is scattered over the enemy rather than
    // aimed at its position.
    shot.attackCount = 1;
    shot.isLastHit = false;
    DamageList shots(static_cast<std::size_t>(count), shot);
    // The sum stays exact: 10 in 4 shots is 2 each with 2 left over, so 4, 2, 2, 2.
    shots.front().value += record.value % count;
    shots.back().isLastHit = true;
    return shots;
}

// ---- Shots and hits ----

void BattleEffectLayer::hitEnemies(const DamageList& records, float delay) {
    constexpr float kLongestVolley = 0.9f, kBetweenHits = 0.06f;
    constexpr int kMostShots = 24;  // of a volley; the other hits are only numbers
    if (records.empty()) return;
    // 10 hits come 0.06 apart, while 30 hits come 0.03 apart so that the volley keeps to 0.9
    // seconds.
    const float step = std::min(kBetweenHits, kLongestVolley / static_cast<float>(records.size()));
    // Up to 23 records each get a shot. With 50 it is every third one, plus those marked as last
    // hits, which always get theirs.
    const int shotEvery = 1 + static_cast<int>(records.size()) / kMostShots;
    float time = delay;
    for (std::size_t i = 0; i < records.size(); ++i, time += step) {
        if (static_cast<int>(i) % shotEvery == 0 || records[i].isLastHit) {
            shootEnemy(records[i], time);
        } else {
            // Waits as long as a shot would fly, so numbers without a shot keep their place in the
            // rhythm. The record is copied because the list may be gone by then.
            after(time + kFlight, [this, record = records[i]] { hitEnemy(record); });
        }
    }
    after(time + kFlight + kAfterHits, nullptr);
}

// The place is chosen once and used by both the shot and the strike, so the effect appears where
// the shot arrives, even for scattered hits. Without a panel for the invoker no shot is launched,
// but the strike still comes at the same time.
void BattleEffectLayer::shootEnemy(const DamageInfo& record, float delay) {
    EnemyLayer* enemy = layerOf(record.target);
    if (!enemy) return;
    const Vec2 place = forceOf(record) == Force::Usual ? scattered(*enemy) : enemy->getWorldPos();
    if (UnitLayer* unit = panelOf(record.invoker)) launch(shotOf(record), unit->getWorldPos(), place, delay);
    after(delay + kFlight, [this, place, record] { strike(place, record); });
}

// The enemy is looked up again because time has passed since the shot left. Each way out leads to
// hitEnemy, so the number doesn't depend on whether a hit effect could be loaded.
void BattleEffectLayer::strike(Vec2 place, const DamageInfo& record) {
    EnemyLayer* enemy = layerOf(record.target);
    if (record.damageType == EnemyDamageLabel::SkillDamage) {
        flash(place, record.attribute, record.isLastHit);
        burst(place, record.attribute);
        return hitEnemy(record);
    }
    const auto* effects = EffectResourceManager::getInstance();
    const Force force = forceOf(record);
    UILayer* hit = nullptr;
    if (force == Force::Usual) {
        hit = getPlayableEffect(effects->getUnitAttackHitEffectName(record.attribute));
    } else {
        hit = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            force == Force::Big ? effects->getUnitAttackBigHitEffectName(record.attribute)
                                : effects->getUnitAttackHugeHitEffectName(record.attribute));
    }
    if (!enemy || !hit) return hitEnemy(record);
    // The place is in world coordinates, while the effect becomes a child of the enemy.
    hit->setPosition(enemy->convertToNodeSpace(place));
    hit->setRemoveByComplete(true);
    enemy->addChild(hit, 1);
    if (force == Force::Usual) return hitEnemy(record);
    // For big and huge blows the number waits for the moment of impact inside the effect; usual
    // hits show it at once.
    atEvent(hit, "FX_SHAKE_BIG", [this, record] { hitEnemy(record); });
}

// Plays an effect and acts once at this event of it, or at its end at the latest. The battle waits for it.
void BattleEffectLayer::atEvent(UILayer* effect, const std::string& event, std::function<void()> action) {
    // The event and the end of the timeline share this one function, and whichever comes first
    // uses it up. The hold on the battle lives inside it, so it goes when the function is
    // destroyed. The weak pointer drops the action if the layer has gone.
    const auto waiting = std::make_shared<std::function<void()>>(
        [layer = engine::WeakPtr<BattleEffectLayer>(this), action = std::move(action), held = holdBattle()] {
            if (layer.get()) action();
        });
    const auto actOnce = [waiting] {
        // Emptied before the call, so that a second call, even from within the action, finds
        // nothing. The local copy keeps the hold until the action is done.
        if (const auto function = std::exchange(*waiting, nullptr)) function();
    };
    effect->AddDelegate([actOnce, event](Node*, const std::string& name) {
        if (name == event) actOnce();
    });
    // Covers effects that don't have the event, whose action would otherwise be left undone.
    Drelm::Framework::UI::playTimelineThen(effect, "Default Timeline", actOnce);
}

void BattleEffectLayer::hitEnemy(const DamageInfo& record) {
    EnemyLayer* enemy = layerOf(record.target);
    if (!enemy) return;
    const bool isSkill = record.damageType == EnemyDamageLabel::SkillDamage;
    long long shown = record.value;  // of crash skills: all that the unit's have done to this enemy
    // Keeps a running total for each pair of enemy and unit: skill hits of 300 and then 200 show
    // 300 and then 500. In other states, and for other damage, the number is the hit's own.
    if (isSkill && BattleManager::getInstance()->getCurrentState().isState(StateId::PartyAttack))
        shown = cpDamages[{record.target, record.invoker}] += record.value;
    enemy->setDamageAnimation(record, -1, shown, false);
    // Skill damage of 0 leaves the enemy without a reaction, while an ordinary hit of 0 still gets
    // one. The last hit gets the stronger damage effect in place of the hit effect.
    if (record.value > 0 || !isSkill) record.isLastHit ? enemy->startDamageEffect() : enemy->startHitEffect();
    Quorvane::AudioManager::getInstance()->playEffectFrameMax("sse_Attack_01", 1);
    if (auto* scene = BattleSceneBase::getInstance()) scene->shakeScreenSmall();
    if (record.hasExtraDamage) showExtraDamage({record}, false);
}

// One blow on all of them
void BattleEffectLayer::hitAllEnemies(const DamageList& records) {
    // Works on copies: hitEnemy would otherwise show the extra damage for each enemy separately,
    // and the original flags are needed afterwards.
    for (DamageInfo record : records) {
        record.hasExtraDamage = false;  // comes for all together
        hitEnemy(record);
    }
    // The first record decides whether extra damage is shown at all; showExtraDamage then leaves
    // out the single records without it.
    if (!records.empty() && records.front().hasExtraDamage) showExtraDamage(records, true);
}

// What a status adds has a number of its own, and some characters' an animation.
void BattleEffectLayer::showExtraDamage(const DamageList& records, bool isForAll) {
    const float before = isForAll ? 0.05f : 0.1f, beforeNumbers = isForAll ? 0.15f : 0.3f;  // seconds
    // Needs at least one record, which both callers see to. The first record alone names the unit
    // and the target for the animation.
    after(before, [this, first = records.front(), isForAll] {
        for (const auto* status : activeStatuses<ExtraDamageStatusNode>(first.invoker)) {
            const auto [id, file] = status->getAnimation();
            EffectLayer* effect =
                file.empty() ? nullptr : EffectResourceManager::getInstance()->createEffectLayer(id);
            // Goes on to the next status until one yields an animation; the return below then ends
            // the search, so at most one is played.
            if (!effect) continue;
            if (isForAll) effect->effectPlace = SkillEffectPlace::AllEnemies;
            effect->setScale(isForAll ? 1 : 0.5f);  // it is drawn for the whole field
            play(effect, first.target, {}, holdBattle());
            if (UnitLayer* unit = panelOf(first.invoker)) unit->attackExtraDamageFrame();
            return;
        }
    });
    // Runs on its own timer, so the numbers appear even if no status has an animation.
    after(beforeNumbers, [this, records] {
        for (DamageInfo record : records) {
            EnemyLayer* enemy = layerOf(record.target);
            if (!enemy || !record.hasExtraDamage) continue;
            // Changes only the copy, giving the extra number the look of skill damage.
            record.damageType = EnemyDamageLabel::SkillDamage;
            enemy->setDamageAnimation(record, -1, record.extraDamage, true);
        }
        after(kExtraShown, nullptr);
    });
}

void BattleEffectLayer::flash(Vec2 place, int color, bool isLarge) {
    constexpr float kSeconds = 0.2f;
    auto* light = engine::Sprite::create("Battle/hit.png");
    light->setPosition(convertToNodeSpace(place));
    light->setBlendFunc(engine::BlendFunc::additive);
    light->setColor(shotColor(color));
    light->setScale(isLarge ? 0.6f : 0.3f);
    light->setRotation(static_cast<float>(std::rand() % 90));
    addChild(light);
    // Growing and fading run together for 0.2 seconds, and only then does the sprite remove
    // itself; without that last step each hit would leave an invisible child on the layer.
    light->runAction(engine::Sequence::create(
        engine::Spawn::create(engine::ScaleTo::create(kSeconds, isLarge ? 1.7f : 0.9f),
                              engine::FadeOut::create(kSeconds)),
        engine::RemoveSelf::create()));
}

void BattleEffectLayer::burst(Vec2 place, int color) {
    static constexpr const char* kMarks[] = {"fire", "wood", "aqua", "elec"};
    constexpr int kMostMarks = 9;
    constexpr float kSeconds = 0.45f, kStart = 50, kReach = 80, kRound = 6.2832f;
    // Colors 1 to 4 pick a mark by color - 1, so this check also keeps the index inside the array.
    // Other colors get no marks.
    if (color < 1 || color > 4) return;
    for (int i = 0; i < kMostMarks; ++i) {
        const float share = static_cast<float>(std::rand() % 101) / 100;
        // Each mark stays within its own ninth of the circle, so they spread to all sides despite
        // the chance. For i = 2 and a share of 0.5 it is 2.5 / 9 of a turn, or 100 degrees.
        const float angle = kRound * (static_cast<float>(i) + share) / kMostMarks;
        const Vec2 way(std::cos(angle), std::sin(angle));
        auto* mark = engine::Sprite::create(std::string("Battle/mark_") + kMarks[color - 1] + ".png");
        mark->setPosition(convertToNodeSpace(place + way * kStart));  // the number stays readable
        mark->setScale(0.5f + 0.7f * share);
        mark->setRotation(static_cast<float>(std::rand() % 60 - 30));
        addChild(mark);
        // The same share sets size and distance, so larger marks fly farther: from 48 to 80 beyond
        // their start, ending 98 to 130 from the centre.
        mark->runAction(engine::Sequence::create(
            engine::Spawn::create(engine::MoveBy::create(kSeconds, way * (kReach * (0.6f + 0.4f * share))),
                                  engine::ScaleTo::create(kSeconds, 0.2f), engine::FadeOut::create(kSeconds)),
            engine::RemoveSelf::create()));
    }
}

}  // namespace Battle
