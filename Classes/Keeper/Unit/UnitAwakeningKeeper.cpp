/*
 * Turns a unit into its awakened form in exchange for bits and material units. canAwakening tells
 * what stands in the way, and getAwaked builds a preview from the base unit and the materials that
 * pickMaterials chooses. Both work on the lists that load fills. awake sends the request, and
 * successAwake puts the server's unit in the old one's place and removes the materials named in
 * the answer, whatever the preview had picked.
 */
#include "Classes/Keeper/Unit/UnitAwakeningKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Keeper/Unit/TutorialUnitAwakeningKeeper.h"
#include "Classes/Keeper/Unit/UnitGains.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

using engine::RefPtr;

namespace {

constexpr int kCantStore = -9999;
// The codes count up from 1001, so LowLevel is 1002 and ExtendedLimits 1008. The checks return 0
// when nothing stands in the way.
enum Obstacle { NoUnit = 1001, LowLevel, NoBits, Shortage, Favorites, InUse, FewBugs, ExtendedLimits };

// Teams, the units that the player lends, and traversal boards keep theirs.
class UsedUnits {
public:
    bool contains(const UnitModel* unit) const {
        return members.count(unit->getSeq()) || My::player()->isUseForHelper(unit->getSeq()) ||
               unit->isUsedTraversal(-1, -1, -1);
    }

private:
    // Gathered once per object, so one UsedUnits can serve a whole loop. It does not notice a
    // later change of the teams and should stay short-lived.
    const std::set<int> members = TeamModel::getAllMembers();
};

int levelOf(SkillModel* skill) {
    return skill ? skill->getLevel() : 0;
}

}  // namespace

UnitAwakeningKeeper* UnitAwakeningKeeper::create() {
    // The choice falls at creation: a keeper made before the lesson starts stays an ordinary one.
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Awake)
        return TutorialUnitAwakeningKeeper::create();
    return engine::make<UnitAwakeningKeeper>();
}

void UnitAwakeningKeeper::load() {
    reloadFolder();
    reloadMaterialFolder();
    if (delegate) delegate->successLoad();
}

UnitModel* UnitAwakeningKeeper::findInFolder(int seq) {
    // The leading :: reaches the free function; without it this method would call itself.
    return ::findInFolder(seq);
}

int UnitAwakeningKeeper::computeLimitbreak(int limit, int own, int added, int others) {
    return ::computeLimitbreak(limit, own, added, others);
}

// ---- May it be? ----

int UnitAwakeningKeeper::getSpareBits() const {
    return My::player()->getBit();
}

int UnitAwakeningKeeper::canAwakening(UnitModel* unit, int id) {
    if (!unit) return NoUnit;
    // The checks end at the first obstacle, so a unit below its maximum level gives LowLevel even
    // when bits and materials are short too.
    if (unit->getLevel() < unit->getLevelMax()) return LowLevel;
    const UnitModel::Awakeness* way = unit->getAwaked(id);
    if (way && getSpareBits() < way->cost) return NoBits;
    return validateMaterialCounts(unit, id);
}

int UnitAwakeningKeeper::validateMaterialCounts(UnitModel* unit, int id) {
    const UnitModel::Awakeness* way = unit ? unit->getAwaked(id) : nullptr;
    if (!way) return 0;
    for (UnitModel::Material* material : way->materials) {
        // The first material with an obstacle decides the code; later ones are not looked at.
        if (const int code = validateMaterialCounts(unit, material)) return code;
    }
    return 0;
}

int UnitAwakeningKeeper::validateMaterialCounts(UnitModel* unit, UnitModel::Material* material) {
    const UsedUnits used;
    int usable = 0, extended = 0, inUse = 0, favorites = 0, fewBugs = 0;
    for (const UnitModel* one : My::folder()) {
        if (one->getId() != material->characterId || (unit && one->getSeq() == unit->getSeq())) continue;
        // Each copy is counted once, under the first reason that fits. A favorite that is also in
        // a team counts as in use, and one with too few bugs counts only as that.
        if (one->getBug() < material->bug)
            ++fewBugs;
        else if (used.contains(one))
            ++inUse;
        else if (one->isFavorite())
            ++favorites;
        else if (extendedLimitOf(one) > 0)
            ++extended;
        else
            ++usable;
    }
    for (const UnitModel* stack : My::materialFolder()) {
        // Stacks count in full, without a look at the minimum of bugs that single units must meet.
        if (stack->getId() == material->characterId) usable += stack->getCount();
    }
    if (usable >= material->count) return 0;
    // With 3 needed, 2 usable and 1 extended give ExtendedLimits: there are enough, but only by
    // spending a unit with a raised limit. With 2 usable, 1 in use and 1 favorite the answer is
    // InUse, as that is asked first.
    if (usable + extended >= material->count) return ExtendedLimits;
    if (inUse > 0) return InUse;
    if (favorites > 0) return Favorites;
    return fewBugs > 0 ? FewBugs : Shortage;
}

int UnitAwakeningKeeper::countInFolder(int unitId, int minBug) {
    int count = 0;
    for (const UnitModel* unit : My::folder()) {
        const bool isBase = baseUnit && unit->getSeq() == baseUnit->getSeq();
        // Favorites and units in use count here too, unlike in validateMaterialCounts, so a
        // sufficient number does not mean that all of them can be spent.
        if (unit->getId() == unitId && unit->getBug() >= minBug && !isBase) ++count;
    }
    for (const UnitModel* stack : My::materialFolder()) {
        if (stack->getId() == unitId) count += stack->getCount();
    }
    return count;
}

// ---- What goes, and what comes ----

UnitAwakeningKeeper::Units UnitAwakeningKeeper::pickMaterials(UnitModel* unit, int id) {
    Units picked, candidates;
    const UnitModel::Awakeness* way = unit ? unit->getAwaked(id) : nullptr;
    if (!way) return picked;
    const UsedUnits used;
    const auto isWanted = [way](const UnitModel* one) {
        return std::any_of(way->materials.begin(), way->materials.end(),
                           [one](const UnitModel::Material* material) {
                               return material->characterId == one->getId() && material->bug <= one->getBug();
                           });
    };
    for (UnitModel* one : My::folder()) {
        // Units in use, favorites and the base itself never become candidates. Those with extended
        // limits do, although validateMaterialCounts reports them.
        if (isWanted(one) && one->getSeq() != unit->getSeq() && !one->isFavorite() && !used.contains(one))
            candidates.pushBack(one);
    }
    // Among copies of one id this order decides which are spent, as the loop below takes them from
    // the front. The seq comes last and settles ties.
    engine::sortByKey(candidates, [](UnitModel* one) {
        return std::tuple(one->getId(), one->getPlusLimit(), one->getBug(), one->getLevel(),
                          levelOf(one->getSkill()), one->getSeq());
    });
    for (const UnitModel::Material* material : way->materials) {
        int missing = material->count;
        for (UnitModel* one : candidates) {
            if (missing > 0 && one->getId() == material->characterId) {
                picked.pushBack(one);
                --missing;
            }
        }
    }
    for (const UnitModel::Material* material : way->materials) {
        for (const UnitModel* stack : My::materialFolder()) {
            // A stack is taken only if it covers the material alone: with 5 needed, one of 4 is
            // passed over. The entry is a new unit, so the player's own stack is not handed out,
            // and it shows the count of the whole stack.
            if (stack->getId() != material->characterId || stack->getCount() < material->count) continue;
            UnitModel* entry = UnitModel::createFromId(material->characterId);
            if (!entry) continue;
            entry->setCount(stack->getCount());
            picked.pushBack(entry);
        }
    }
    return picked;
}

UnitModel* UnitAwakeningKeeper::getAwaked(int id) {
    UnitModel* unit = baseUnit ? UnitModel::createFromId(id) : nullptr;
    if (!unit) return nullptr;
    // With equal rarity, a base at level 70 gives 60 if the new form ends there. Otherwise the
    // unit stays at the level createFromId gives it.
    if (unit->getRarity() == baseUnit->getRarity()) {  // it keeps its level
        unit = UnitModel::createFromId(id, std::min(baseUnit->getLevel(), unit->getLevelMax()));
        if (!unit) return nullptr;
    }
    unit->setFavorite(baseUnit->isFavorite());
    unit->setAutoEnhanceEnabled(baseUnit->isAutoEnhanceEnabled());
    unit->setBug(std::min(baseUnit->getBug(), unit->getBugMax()));
    unit->setPotentialPoint(baseUnit->getPotentialPoint());
    unit->setPotentialBug(baseUnit->getPotentialBug());
    unit->setPlusLimit(baseUnit->getPlusLimit());
    unit->setHpPlusCount(baseUnit->getHpPlusCount());
    unit->setAttackPlusCount(baseUnit->getAttackPlusCount());
    unit->setDefensePlusCount(baseUnit->getDefensePlusCount());
    unit->setHealPlusCount(baseUnit->getHealPlusCount());
    SkillModel* skill = unit->getSkill();
    if (skill && baseUnit->getSkill())
        skill->setLevel(std::min(baseUnit->getSkill()->getLevel(), skill->getLevelMax()));

    Units relatives;
    for (UnitModel* material : pickMaterials(baseUnit, id)) {
        // Only materials of the base's own line pass something on; the others are merely spent.
        if (material->getBaseUnitId() == baseUnit->getBaseUnitId()) relatives.pushBack(material);
    }
    // A loop of its own, so that the limits of all relatives are added before inherit runs for the
    // first of them.
    for (const UnitModel* relative : relatives)
        unit->setPlusLimit(std::min(highestPlusLimit(), unit->getPlusLimit() + extendedLimitOf(relative)));
    for (UnitModel* relative : relatives) {
        // Capped after each relative: 30 bugs and a relative with 15 give 40 when the maximum is
        // 40.
        unit->setBug(std::min(unit->getBug() + relative->getBug(), unit->getBugMax()));
        inherit(unit, relative, 1);
    }
    return unit;
}

// ---- Doing it ----

void UnitAwakeningKeeper::awake() {
    send(
        "unit/awake", {{"base", baseUnit->getSeq()}, {"awake", awakeId}},
        [this, before = baseUnit](const Fields& answer) { successAwake(answer, before); },
        [this](int code) {
            if (delegate) delegate->failAwake(code);
        });
}

void UnitAwakeningKeeper::successAwake(const Fields& answer, UnitModel* before) {
    const RefPtr<UnitModel> awaked = readUnit(answer.part("awaked"));
    // Checked before the transaction opens, so this way out leaves the folder and the player's
    // bits as they were.
    if (!awaked) {  // the next login brings all
        if (delegate) delegate->failFatally(kCantStore);
        return;
    }
    Quorvane::Transaction writes;
    if (answer.has("bits")) My::player()->setBit(answer.number("bits"));
    if (answer.has("bugmax_units_count")) applyBugmaxCount(answer.number("bugmax_units_count"));
    awaked->setFavorite(before->isFavorite());
    awaked->setAutoEnhanceEnabled(before->isAutoEnhanceEnabled());
    if (SkillModel* skill = awaked->getSkill())
        skill->setLevel(before->getSkill() ? std::min(skill->getLevel(), skill->getLevelMax()) : 1);
    // Has to be read before the next line sets it, or each unit would seem to have been owned
    // already.
    alreadyAwaked = awaked->isCaptured();
    awaked->setCaptured(true);
    UnitSkinModel::deleteCurrentSkins(before->getSeq());
    for (std::size_t i = 0; i < My::folder().size(); ++i) {
        // Compared by seq, because a reload since the request would have put other objects into
        // the list. Replacing by index keeps the unit's place.
        if (My::folder()[i]->getSeq() == before->getSeq()) My::folder().replace(i, awaked);
    }
    My::latestCaptures() = {awaked.get()};
    My::saveLatestCaptures();

    // removeUnit sets this when a spent unit had auto enhance on, so it is cleared first to speak
    // of this exchange alone.
    exchange.endedAutoEnhance = false;
    bool isStored = true;
    // &= still calls removeUnit after a failure, where && would skip it and leave the remaining
    // materials in the folder.
    for (const Fields& seq : answer.list("materials")) isStored &= removeUnit(seq.number(), exchange);
    // The keys are unit ids written as text, the values how many to take from that stack.
    for (const auto& [id, count] : answer.members("reinforced_material"))
        isStored &= takeMaterials(std::atoi(id.c_str()), count.number());
    isStored &= awaked->save();
    // Comes after the last save, since it commits the transaction.
    isStored &= endExchange(answer, exchange, writes);
    if (!delegate) return;
    // A failure here concerns storage only: the lists in memory already show the awakened unit.
    if (isStored)
        delegate->successAwake();
    else
        delegate->failFatally(kCantStore);
}
