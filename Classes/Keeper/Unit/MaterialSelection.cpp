// Materials chosen for the player: the largest first, as far as they fit, then the smallest until the aim is
// reached.
#include "Classes/Keeper/Unit/UnitEnhanceKeeper.h"
#include "Classes/Keeper/Unit/UnitGains.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <tuple>

using engine::RefPtr;
using Target = LimitbreakTargetStatus;

namespace {

// Reached also stands for having nothing to do: no room, no base unit or a full list. The other
// two codes are the same as in EnhanceChecks.cpp.
constexpr int kReached = 0, kNoBits = 1005, kNoMaterials = 1006;
// Limits the entries, not the units: a stack takes up one entry whatever its count.
constexpr std::size_t kMostEntries = 100;

long long withColorBonus(long long experience) {
    return static_cast<long long>(std::ceil(static_cast<float>(experience) * 1.5f));
}

int skillRoomOf(UnitModel* unit) {
    // A unit without a skill has no room, so a selection for it ends at once as reached.
    const SkillModel* skill = unit->getSkill();
    return skill ? skill->getLevelMax() - skill->getLevel() : 0;
}

// Plus limit, plus values, skill levels, the unit's own line, its colour, others; the most valuable first.
std::tuple<int, int, int> orderOf(const UnitModel* material, const UnitModel* base) {
    // The group comes first in the key, and negated values put the greatest first within it: limit
    // materials of 5 and 1 get -5 and -1. trim relies on the limit group leading, because these
    // materials make room for the plus values after them.
    switch (material->getLimitbreakTarget()) {
        case Target::Limit:
            return {0, -material->getLimitbreakValue(), 0};
        case Target::Skill:
            return {2, -material->getLimitbreakValue(), 0};
        case Target::None:
            if (material->getBaseUnitId() == base->getBaseUnitId())
                return {3, -material->getBug(), material->getSeq()};
            return {material->getColor() == base->getColor() ? 4 : 5, -material->getGainExperience(), 0};
        default:
            return {1, -material->getLimitbreakValue(), 0};
    }
}

}  // namespace

// A stack, and what one of it brings.
struct UnitEnhanceKeeper::Candidate {
    RefPtr<UnitModel> unit;
    // Experience or a limitbreak value, depending on the selection; it must be in the same measure
    // as the room.
    long long each;
    // Lowered as units are taken, so the second pass in fill offers just the rest.
    int left;
};

struct UnitEnhanceKeeper::Selection {
    // What is still wanted. The last material may take it below 0.
    long long room;
    bool isShortOfBits = false;
    std::optional<int> result = {};  // it is over
};

bool UnitEnhanceKeeper::isFull() const {
    return materials.size() >= kMostEntries;
}

// The count is that of the whole enhancement, not of the units to be added.
bool UnitEnhanceKeeper::canPay(int count) {
    return getEnhanceCost(count) <= My::player()->getBit();
}

bool UnitEnhanceKeeper::canPay() {
    return getEnhanceCost() <= My::player()->getBit();
}

UnitModel* UnitEnhanceKeeper::findMaterial(UnitModel* unit) {
    for (UnitModel* entry : materials) {
        // Entries made here are told by their negative seq from the player's own units, which
        // selectBugMaterialsCore puts in directly. Several stacks of one id thus share an entry,
        // and this works even when the list is full.
        if (entry->getId() == unit->getId() && entry->getSeq() < 0) return entry;
    }
    UnitModel* entry = isFull() ? nullptr : UnitModel::createFromId(unit->getId());
    if (entry) materials.pushBack(entry);
    return entry;
}

// Finds how many units of a stack to take, given the room and the player's bits.
int UnitEnhanceKeeper::countToLimit(long long each, long long room, int available, bool overshoot,
                                    const Units& chosen) {
    if (available <= 0) return available;
    int before = 0;
    // The units already chosen are part of the price, so they have to be counted in.
    for (const UnitModel* unit : chosen) before += unit->getCount();
    int paid = 0;
    // Halves the range between a count taken as payable and one taken as too many; this works
    // because the price never falls as the count grows. With 5 available and bits for 3, it tries
    // 3, which can be paid, then 4, which can't, and ends with 3.
    for (int tooMany = available + 1; paid + 1 < tooMany;) {
        const int middle = paid + (tooMany - paid) / 2;
        (canPay(before + middle) ? paid : tooMany) = middle;
    }
    // Whole units that fit into the room: 2 for a room of 10 at 4 each. A material that brings
    // nothing would never fill the room, so all of it would fit.
    const long long fitting = each > 0 ? std::max(0LL, room) / each : available;
    if (fitting >= available || paid < fitting) return paid;
    return static_cast<int>(fitting) + (overshoot ? 1 : 0);
}

// Takes materials in two passes and leaves the outcome in the selection. With bits to spare, a
// room of 10 and two units each of 7 and 2, the first pass takes one 7 and one 2, which leaves 1.
// The second starts from the smallest, takes the other 2 and ends at -1: reached.
void UnitEnhanceKeeper::fill(std::vector<Candidate>& candidates, Selection& selection) {
    engine::sortByKey(candidates, [](const Candidate& candidate) {
        return std::tuple(-candidate.each, -candidate.left, candidate.unit->getId());
    });
    const auto take = [this, &selection](Candidate& candidate, bool overshoot) {
        const int count = countToLimit(candidate.each, selection.room, candidate.left, overshoot, materials);
        // Matters just when the passes end without a result; the callers then report missing bits
        // instead of missing materials.
        if (overshoot && count < candidate.left) selection.isShortOfBits = true;
        // No entry is looked up for a count of 0, as findMaterial would add an empty one to the
        // list.
        UnitModel* entry = count > 0 ? findMaterial(candidate.unit) : nullptr;
        if (!entry) return;
        entry->setCount(entry->getCount() + count);
        candidate.left -= count;
        selection.room -= candidate.each * count;
        if (selection.room < 1)
            selection.result = kReached;
        else if (!canPay())
            selection.result = kNoBits;
    };
    for (auto next = candidates.begin(); next != candidates.end() && !isFull(); ++next) {
        take(*next, false);
        if (selection.result) return;
    }
    // Goes on even with a full list, because entries that findMaterial has made before can still
    // grow.
    for (auto next = candidates.rbegin(); next != candidates.rend(); ++next) {
        take(*next, true);
        if (selection.result) return;
    }
}

// One selection of the materials that raise the same thing.
int UnitEnhanceKeeper::select(Target target, long long room) {
    // A full list counts as reached too, since nothing could be added.
    if (room < 1 || isFull()) return kReached;
    if (!canPay()) return kNoBits;
    std::vector<Candidate> candidates;
    for (UnitModel* stack : UnitModel::getUnitsInMaterialFolder()) {
        // A value of 0 has to stay out: countToLimit would take the whole stack without getting
        // any closer to the aim.
        if (stack->getLimitbreakTarget() == target && stack->getLimitbreakValue() > 0)
            candidates.push_back({stack, stack->getLimitbreakValue(), stack->getCount()});
    }
    Selection selection{room};
    fill(candidates, selection);
    return selection.result.value_or(selection.isShortOfBits ? kNoBits : kNoMaterials);
}

int UnitEnhanceKeeper::selectLimitBreak(Target target) {
    // The room comes from the preview and not from the base unit, so the materials chosen so far
    // count, a raised plus limit included.
    const RefPtr<UnitModel> preview = getEnhanced();
    return preview ? select(target, preview->getPlusLimit() - preview->getPlusCount()) : kReached;
}

int UnitEnhanceKeeper::selectSkillLevelup() {
    const RefPtr<UnitModel> preview = getEnhanced();
    return preview ? select(Target::Skill, skillRoomOf(preview)) : kReached;
}

int UnitEnhanceKeeper::selectRainbow() {
    const RefPtr<UnitModel> preview = getEnhanced();
    return preview ? select(Target::Limit, highestPlusLimit() - preview->getPlusLimit()) : kReached;
}

int UnitEnhanceKeeper::selectExperience(bool half) {
    if (!baseUnit) return kReached;
    long long wanted = baseUnit->getNeedExperienceToMax();
    // Half is rounded up: a need of 1001 becomes 501. If the chosen materials already give 200, a
    // room of 301 remains.
    if (half) wanted = static_cast<long long>(std::ceil(static_cast<float>(wanted) * 0.5f));
    Selection selection{wanted - getGainExperience()};
    if (selection.room < 1 || isFull()) return kReached;
    if (!canPay()) return kNoBits;
    std::vector<Candidate> sameColor, others;
    for (UnitModel* stack : UnitModel::getUnitsInMaterialFolder()) {
        const int gain = stack->getGainExperience();
        // Materials with a special effect are not spent on experience, and those that give none
        // could never fill the room.
        if (!stack->isEnhanceMaterial() || stack->getLimitbreakTarget() != Target::None || gain < 1) continue;
        if (stack->getColor() == baseUnit->getColor())
            sameColor.push_back({stack, withColorBonus(gain), stack->getCount()});
        else
            others.push_back({stack, gain, stack->getCount()});
    }
    // The same colour goes first because it brings half as much again. Both calls share one
    // selection, so the second continues with the remaining room and a shortage of bits noted by
    // the first isn't forgotten.
    fill(sameColor, selection);
    if (!selection.result) fill(others, selection);
    return selection.result.value_or(selection.isShortOfBits ? kNoBits : kNoMaterials);
}

// Units of the same line that nobody would miss.
int UnitEnhanceKeeper::selectBugMaterialsCore() {
    if (!baseUnit || baseUnit->getBugUpType() == UnitModel::BugUpType::Invalid) return kReached;
    int room = baseUnit->getBugMax() - baseUnit->getBug();
    if (room < 1) return kReached;
    const std::set<int> members = TeamModel::getAllMembers();
    std::vector<RefPtr<UnitModel>> candidates, left;
    for (UnitModel* unit : UnitModel::getUnitsInFolder()) {
        // Spare units belong to the base unit's line but are not the base unit itself, nor in a
        // team, a helper, a favorite or in use in a traversal.
        const bool isSpare = unit->getBaseUnitId() == baseUnit->getBaseUnitId() &&
                             unit->getSeq() != baseUnit->getSeq() && !members.count(unit->getSeq()) &&
                             !My::player()->isUseForHelper(unit->getSeq()) && !unit->isFavorite() &&
                             !unit->isUsedTraversal(-1, -1, -1);
        // Units that have been raised, or that surpass the base unit in rarity or bug, are not
        // offered.
        const bool isFresh = unit->getLevel() < 2 && unit->getExperience() < 1 && unit->getBug() > 0 &&
                             unit->getRarity() <= baseUnit->getRarity() &&
                             unit->getBug() <= baseUnit->getBug();
        if (isSpare && isFresh) candidates.emplace_back(unit);
    }
    // The highest bug first, then the lower rarity; the seq settles ties.
    engine::sortByKey(candidates, [](const RefPtr<UnitModel>& unit) {
        return std::tuple(-unit->getBug(), unit->getRarity(), unit->getSeq());
    });
    // Counts each entry as one unit, whereas the other selections add stacks. selectMaterialsToMax
    // therefore runs this selection before them.
    const auto canPayOneMore = [this] { return canPay(static_cast<int>(materials.size()) + 1); };
    for (const RefPtr<UnitModel>& unit : candidates) {
        // A unit that doesn't fit is put aside, and smaller ones still get their turn. With a room
        // of 3 and units of 2, 2 and 1, the first is taken, the second put aside, and the third
        // fills the room.
        if (unit->getBug() <= room && canPayOneMore()) {
            materials.pushBack(unit);
            room -= unit->getBug();
            if (room < 1) return kReached;
        } else {
            left.push_back(unit);
        }
        if (isFull()) return kReached;
        if (!canPay()) return kNoBits;
    }
    // From the back, so the smallest of those put aside comes first and as little as possible is
    // wasted. With a room of 3 and two units of 2, the second one is taken here and the room ends
    // at -1.
    for (auto next = left.rbegin(); next != left.rend(); ++next) {
        if (!canPayOneMore()) return kNoBits;
        materials.pushBack(*next);
        room -= (*next)->getBug();
        if (room < 1 || isFull()) return kReached;
    }
    return kNoMaterials;
}

std::map<SelectMaterialType, int> UnitEnhanceKeeper::selectMaterialsToMax(bool full, bool half, bool attack,
                                                                          bool hp, bool heal, bool skill,
                                                                          bool rainbow, bool bug) {
    using Type = SelectMaterialType;
    std::map<Type, int> results;
    resetMaterials();
    if (!baseUnit) return results;
    // Each sees what the ones before have added.
    if (bug) results[Type::Bug] = selectBugMaterialsCore();
    // Before the plus values, which can then use the raised limit.
    if (rainbow) results[Type::Rainbow] = selectRainbow();
    if (attack) results[Type::Attack] = selectLimitBreak(Target::Attack);
    if (hp) results[Type::Hp] = selectLimitBreak(Target::Hp);
    if (heal) results[Type::Heal] = selectLimitBreak(Target::Heal);
    if (skill) results[Type::Skill] = selectSkillLevelup();
    // Half wins when both are asked for.
    if (full || half) results[half ? Type::Half : Type::Full] = selectExperience(half);
    // Needed by trim, which keeps materials in the order of the list until their room is used up.
    engine::sortByKey(materials, [this](const UnitModel* unit) { return orderOf(unit, baseUnit); });
    // The results stay as they are: they tell how the selections ended, not what trim leaves.
    trim(bug);
    return results;
}

// What an earlier selection has made superfluous goes. The last one that is needed may be more than enough.
void UnitEnhanceKeeper::trim(bool keepsBugs) {
    // These rooms start from the bare base unit, not from a preview, because the whole list is
    // counted again from the beginning.
    long long limitRoom = highestPlusLimit() - baseUnit->getPlusLimit();
    long long plusRoom = baseUnit->getPlusLimit() - baseUnit->getPlusCount();
    long long skillRoom = skillRoomOf(baseUnit), bugRoom = baseUnit->getBugMax() - baseUnit->getBug();
    long long experienceRoom = baseUnit->getNeedExperienceToMax();
    // Asks whether there was room before the amount is taken off, so the material that crosses 0
    // is still kept. A room of 5 with three materials of 3 goes to 2, then to -1, and the third is
    // refused.
    const auto takesUp = [](long long& room, long long amount) {
        if (room <= 0) return false;
        room -= amount;
        return true;
    };
    const auto isNeeded = [&](const UnitModel* unit) {
        const long long value = static_cast<long long>(unit->getLimitbreakValue()) * unit->getCount();
        const long long gain = static_cast<long long>(unit->getGainExperience()) * unit->getCount();
        switch (unit->getLimitbreakTarget()) {
            case Target::Limit:
                if (!takesUp(limitRoom, value)) return false;
                // A kept limit material widens the room for plus values, which holds for them
                // because they come later in the order.
                plusRoom += value;
                return true;
            case Target::Skill:
                return takesUp(skillRoom, value);
            case Target::None:
                // When bug materials were asked for, units of the same line are judged by their
                // bug; otherwise by their experience, like the rest.
                if (keepsBugs && unit->getBaseUnitId() == baseUnit->getBaseUnitId())
                    return takesUp(bugRoom, unit->getBug());
                // Measured against the full need, even where only half was asked for.
                return takesUp(experienceRoom,
                               unit->getColor() == baseUnit->getColor() ? withColorBonus(gain) : gain);
            default:
                // Hp, attack, defense and heal share one room, as they all count towards the same
                // plus limit.
                return takesUp(plusRoom, value);
        }
    };
    Units kept;
    for (UnitModel* unit : materials) {
        if (isNeeded(unit)) kept.pushBack(unit);
    }
    // Replaced after the loop, which still runs over the old list. The kept materials stay in
    // their sorted order.
    materials = std::move(kept);
}
