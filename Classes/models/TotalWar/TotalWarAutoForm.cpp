// How a corps is formed automatically: `TotalWarCorpsModel::autoCorpsForm`.
#include "Classes/models/TotalWar/TotalWarAutoFormLogic.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "Classes/models/TotalWar/TotalWarLogic.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <numeric>
#include <set>

using Slot = TotalWarUnionSlotType;
using Logic = TotalWarAutoFormLogic;
using Units = Logic::Units;

namespace {

bool contains(const std::vector<std::string>& texts, const std::string& text) {
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}

// One run. It reads the folder once, and places each character at most once in the whole corps.
class Forming {
public:
    Forming(TotalWarCorpsModel& corps, const TotalWarFilterOptions& options, Slot wanted)
        : corps(corps), options(options), wanted(wanted) {}

    // The order of the steps matters. unitIn finds nobody before the folder is read, and the scope
    // must be cleared before the used characters are noted, or units just taken out would still
    // count as used. Main units come first because, in a full run, their colour, type and tribes
    // steer the choice of the others.
    void run(int first, int last) {
        firstUnion = first;
        lastUnion = last;
        readFolder();
        clearScope();
        noteUsedCharacters();
        sortFolder();
        rankAbilities();
        pass(Slot::MAIN, &Forming::fillMain);
        pass(Slot::SKILL, &Forming::fillSkill);
        pass(Slot::CSKILL, &Forming::fillSkill);
        pass(Slot::ABILITY1, &Forming::fillFirstAbility);
        // From the sixth place down, as that one needs a unit with six abilities of its own; units
        // with fewer still fit the places that follow.
        for (Slot slot : {Slot::ABILITY6, Slot::ABILITY5, Slot::ABILITY4, Slot::ABILITY3, Slot::ABILITY2})
            pass(slot, &Forming::fillAbility);
        if (TotalWarCorpsModel::isTargetSlotType(wanted, Slot::ACCESSOR)) fillWeapons();
        TotalWarLogic::getInstance()->calcTotalStatus(folder);
        corps.recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount(), false);
    }

private:
    // ---- What there is ----

    void readFolder() {
        folder = UnitModel::getUnitsInFolder();
        for (UnitModel* unit : folder) bySeq[unit->getSeq()] = unit;
    }

    // Who has left the folder leaves an empty place.
    void clearScope() {
        for (int number = firstUnion; number <= lastUnion; ++number) {
            auto* unionUnit = corps.getUnionUnitModelFromUninNo(number);
            if (!unionUnit) continue;
            if (!options.keepExisting) {
                unionUnit->initUnionUnit();
                unionUnit->initAssignWeight();
                continue;
            }
            // unitIn is null for an empty place and for a number that the folder no longer has, so
            // both end up empty.
            for (int i = 0; i < static_cast<int>(Slot::ALL); ++i) {
                if (!unitIn(number, static_cast<Slot>(i)))
                    unionUnit->setUnitFromSlotType(static_cast<Slot>(i), nullptr);
            }
        }
    }

    void noteUsedCharacters() {
        // The whole corps counts, not just the union units being formed, or a character could
        // appear twice. Ids are noted instead of folder numbers, so a second copy of a character
        // is ruled out too.
        for (int number = 1; number <= TotalWarCorpsModel::getUnionUnitCount(); ++number) {
            for (int i = 0; i < static_cast<int>(Slot::ALL); ++i) {
                if (UnitModel* unit = unitIn(number, static_cast<Slot>(i))) used.insert(unit->getId());
            }
        }
    }

    void sortFolder() {
        const Units units(folder.begin(), folder.end());
        Logic::setUnitListByAttribute(units, dearSame, dearOther);
        // Copied before sorting, so that the same units can be kept once from the dearest and once
        // from the cheapest.
        cheapSame = dearSame;
        cheapOther = dearOther;
        for (auto* lists : {&dearSame, &dearOther}) {
            for (auto& list : *lists) Logic::sortByCostDesc(list.second);
        }
        for (auto* lists : {&cheapSame, &cheapOther}) {
            for (auto& list : *lists) Logic::sortByCostAsc(list.second);
        }
    }

    void rankAbilities() {
        const auto categories = Logic::getCategories();
        // Weights and categories belong together by position, so the options need a weight for
        // each category.
        for (std::size_t i = 0; i < categories.size(); ++i)
            weights.emplace(categories[i], options.abilityWeights[i]);
        std::vector<std::pair<int, UnitModel*>> scores;
        for (UnitModel* unit : folder) {
            // Noted even when the list is empty, because chooseAbilityUnit looks up each candidate
            // here.
            auto& own = abilities[unit] = unit->getValidAbilities();
            if (own.empty()) continue;
            int score = 0;
            // Only the first ability counts, and it may belong to several categories: with weights
            // 3 and 2 for two of them it scores 5. A unit without points isn't ranked.
            for (std::size_t i = 0; i < categories.size(); ++i) {
                if (options.abilityWeights[i] > 0 && own.front()->getCategory().count(categories[i]))
                    score += options.abilityWeights[i];
            }
            if (score > 0) scores.emplace_back(score, unit);
        }
        // Negating the score puts the highest first, and equal scores go by folder number: 5
        // points for number 12, 5 for number 7 and 2 for number 3 give the order 7, 12, 3.
        engine::sortByKey(
            scores, [](const auto& entry) { return std::make_pair(-entry.first, entry.second->getSeq()); });
        for (const auto& entry : scores) ranking.push_back(entry.second);
    }

    // ---- The places, one kind after the other ----

    void pass(Slot slot, void (Forming::*fill)(int, Slot)) {
        if (!TotalWarCorpsModel::isTargetSlotType(wanted, slot)) return;
        // Cleared for each kind of place, so that the record carried along by fillSkill doesn't
        // reach into the next pass.
        working = {};
        for (int number = firstUnion; number <= lastUnion; ++number) {
            if (!corps.getUnionUnitModelFromUninNo(number)) continue;
            // Main places are visited even when taken, since fillMain has to record the unit that
            // stays there for the later passes.
            if (slot == Slot::MAIN || isEmpty(number, slot)) (this->*fill)(number, slot);
        }
    }

    void fillMain(int number, Slot slot) {
        if (UnitModel* kept = unitIn(number, slot)) return remember(number, kept);
        UnitModel* skill = unitIn(number, Slot::SKILL);
        const UnitColor color = skill ? skill->getColor() : options.color;
        // First the cheapest unit of the wanted tribes and types, then one without that filter.
        // The second call does nothing if the first found someone. A skill unit already in place
        // keeps both searches to its colour.
        chooseMainUnit(number, cheapSame[color], true);
        chooseMainUnit(number, skill ? cheapSame[color] : cheapOther[color], false);
    }

    // Without a record of its own, a union unit goes by the one before it.
    void fillSkill(int number, Slot slot) {
        const auto record = records.find(number);
        // Records count only in a full run, where the main places were filled just before. With a
        // record the search starts at the dearest units, as it does for CSKILL; a SKILL place
        // without one starts at the cheapest.
        const bool isKnown = wanted == Slot::ALL && record != records.end();
        if (isKnown) working = record->second;
        const UnitColor color = colorOf(number);
        const bool isDear = isKnown || slot == Slot::CSKILL;
        chooseSkillUnit(working, number, isDear ? dearSame[color] : cheapSame[color], slot);
        chooseSkillUnit(working, number, isDear ? dearOther[color] : cheapOther[color], slot);
    }

    void fillFirstAbility(int number, Slot slot) {
        const auto& sums = options.abilityWeights;
        // With weights set, the best ranked free unit takes the place whatever its colour, and the
        // calls below then find it taken.
        if (std::accumulate(sums.begin(), sums.end(), 0) != 0) {
            const auto best = std::find_if(ranking.begin(), ranking.end(),
                                           [&](const UnitModel* unit) { return isFree(unit); });
            if (best != ranking.end()) place(number, slot, *best);
        }
        const UnitColor color = colorOf(number);
        // One round for abilities of a wanted category and a second for any, so that a narrow wish
        // doesn't leave the place empty.
        for (bool anyCategory : {false, true}) {
            chooseAbilityUnit(number, cheapOther[color], slot, anyCategory);
            chooseAbilityUnit(number, cheapSame[color], slot, anyCategory);
        }
    }

    void fillAbility(int number, Slot slot) {
        const UnitColor color = colorOf(number);
        chooseAbilityUnit(number, dearSame[color], slot, true);
        chooseAbilityUnit(number, dearOther[color], slot, true);
    }

    // The weapons of one unit serve the whole corps.
    void fillWeapons() {
        // The place is in union unit 1, whichever union units are being formed.
        if (options.keepExisting && unitIn(1, Slot::ACCESSOR)) return;
        for (UnitModel* unit : folder) {
            if (isFree(unit) && !unit->getWeapons().empty()) return place(1, Slot::ACCESSOR, unit);
        }
    }

    // ---- Who fits. Each fills the place, unless it is taken ----

    void chooseMainUnit(int number, const Units& candidates, bool filtered) {
        if (!isEmpty(number, Slot::MAIN)) return;
        for (UnitModel* unit : candidates) {
            if (!isFree(unit) || (filtered && !isWanted(unit))) continue;
            place(number, Slot::MAIN, unit);
            return remember(number, unit);
        }
    }

    void chooseSkillUnit(const Logic::UnitInfo& record, int number, const Units& candidates, Slot slot) {
        if (!isEmpty(number, slot)) return;
        // Kept in case nobody shares a tribe or the type with the record. If the first candidate
        // merely has a skill and the third also matches, the third is placed.
        UnitModel* firstFit = nullptr;
        for (UnitModel* unit : candidates) {
            if (!isFree(unit) || !hasSkill(unit, slot)) continue;
            if (contains(record.tribes, unit->getTribe()) || contains(record.tribes, unit->getSubTribe()) ||
                record.type == unit->getType())
                return place(number, slot, unit);
            if (!firstFit) firstFit = unit;
        }
        if (firstFit) place(number, slot, firstFit);
    }

    void chooseAbilityUnit(int number, const Units& candidates, Slot slot, bool anyCategory) {
        if (!isEmpty(number, slot)) return;
        // ABILITY3 gives index 2, so the unit needs at least three abilities of its own. This
        // relies on the ability places being consecutive in the enum, and on own abilities
        // standing ahead of those from weapons, because the entry is then read from the full list.
        const auto index = static_cast<std::size_t>(slot) - static_cast<std::size_t>(Slot::ABILITY1);
        for (UnitModel* unit : candidates) {
            if (!isFree(unit)) continue;
            const auto& all = abilities[unit];
            const auto own = std::count_if(all.begin(), all.end(), [](const AbilityModel* ability) {
                return ability->weaponMarker == 0;
            });
            if (static_cast<std::size_t>(own) <= index) continue;
            // What works in certain quests only is of no use here.
            if (all[index]->getParameter().find("quest_id") != std::string::npos) continue;
            if (slot == Slot::ABILITY1 && !anyCategory && !isOfWantedCategory(all[index])) continue;
            return place(number, slot, unit);
        }
    }

    bool isWanted(const UnitModel* unit) const {
        // An empty list sets no condition. Tribe and type must both fit, but either of the unit's
        // two tribes will do.
        return (options.tribes.empty() || contains(options.tribes, unit->getTribeName()) ||
                contains(options.tribes, unit->getSubTribeName())) &&
               (options.types.empty() || contains(options.types, unit->getTypeName()));
    }

    bool isOfWantedCategory(const AbilityModel* ability) const {
        const auto& all = options.abilityWeights;
        // With all weights at 0 no category is preferred, so each one is accepted.
        if (std::all_of(all.begin(), all.end(), [](int weight) { return weight == 0; })) return true;
        return std::any_of(weights.begin(), weights.end(), [&](const auto& category) {
            return category.second >= 1 && ability->getCategory().count(category.first);
        });
    }

    static bool hasSkill(UnitModel* unit, Slot slot) {
        // A skill without effect parameters counts as none.
        if (slot == Slot::SKILL) return unit->getSkill() && !unit->getSkill()->getEffectParameter().empty();
        return unit->getCrashSkill() && !unit->getCrashSkill()->getEffectParameter().empty();
    }

    // ---- Bookkeeping ----

    UnitModel* unitIn(int number, Slot slot) {
        auto* unionUnit = corps.getUnionUnitModelFromUninNo(number);
        const auto found = unionUnit ? bySeq.find(unionUnit->getUnitSeqNoFromSlotType(slot)) : bySeq.end();
        return found == bySeq.end() ? nullptr : found->second;
    }
    bool isEmpty(int number, Slot slot) { return !corps.isConfiguredSlot(number, slot); }
    bool isFree(const UnitModel* unit) const { return used.count(unit->getId()) == 0; }

    // Placing goes through here because both steps belong together: without the entry in used, the
    // same character would be free for the next place.
    void place(int number, Slot slot, UnitModel* unit) {
        corps.setUnionUnit(number, slot, unit);
        used.insert(unit->getId());
    }

    void remember(int number, const UnitModel* main) {
        records.emplace(
            number,
            Logic::UnitInfo{main->getColor(), main->getType(), {main->getTribe(), main->getSubTribe()}});
    }

    UnitColor colorOf(int number) const {
        const auto record = records.find(number);
        // When a single kind of place is formed, records are left aside and the colour of the
        // options applies.
        return wanted == Slot::ALL && record != records.end() ? record->second.color : options.color;
    }

    TotalWarCorpsModel& corps;
    const TotalWarFilterOptions& options;
    const Slot wanted;
    int firstUnion = 1, lastUnion = 0;
    // The containers below hold bare pointers to these units, so this list must stay as it is
    // during a run.
    engine::Vector<UnitModel*> folder;
    std::map<int, UnitModel*> bySeq;
    std::set<int> used;  // characters
    // The dearest first, and the cheapest.
    Logic::UnitsByColor dearSame, dearOther, cheapSame, cheapOther;
    std::map<const UnitModel*, engine::Vector<AbilityModel*>> abilities;
    std::map<std::string, int> weights;  // by category
    Units ranking;                       // by the weight of their first ability
    std::map<int, Logic::UnitInfo> records;
    Logic::UnitInfo working;
};

}  // namespace

void TotalWarCorpsModel::autoCorpsForm(const TotalWarFilterOptions& options) {
    // -1 stands for no choice of team or union unit, so the whole corps is formed.
    autoCorpsForm(options, -1, -1, SlotType::ALL);
}

void TotalWarCorpsModel::autoCorpsForm(const TotalWarFilterOptions& options, int teamNo, int unionNo,
                                       SlotType slot) {
    const int inATeam = TotalWarSettingModel::getInstance()->getMaxUnionCount();
    int first = 1, last = getUnionUnitCount();
    // A union unit outranks a team, and its number runs through the whole corps. With 3 union
    // units to a team, team 2 covers 3 * (2 - 1) + 1 = 4 to 3 * 2 = 6.
    if (unionNo != -1) {
        first = last = unionNo;
    } else if (teamNo != -1) {
        first = inATeam * (teamNo - 1) + 1;
        last = inATeam * teamNo;
    }
    Forming(*this, options, slot).run(first, last);
}
