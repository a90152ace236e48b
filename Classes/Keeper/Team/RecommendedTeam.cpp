// Whom the game would send. The player's wishes count in this order: a colour that he wants, an ability that
// the stage asks for, then strength.
#include "Classes/Keeper/Team/TeamFormationKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Team/FourMemberTeamModel.h"
#include "Classes/models/Team/TraversalTeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <tuple>

using engine::RefPtr;
using Options = TeamFormationKeeper::RecommendOptions;
using Units = engine::Vector<UnitModel*>;

namespace {

// Abilities that help against something on the board. The master data know them by their names.
struct Counter {
    int Options::*weight;
    const char *section, *key;
    // False keeps the ability out of canLead: it earns score, but makes nobody a leader.
    bool countsForLeader;
};
constexpr Counter kCounters[] = {
    {&Options::protectBreakWeight, "StatusDescription", "PROTECT_BREAK", true},
    {&Options::damagePanelBreakWeight, "StatusDescription", "DAMAGE_PANEL_BREAK", true},
    {&Options::jammerBreakWeight, "StatusDescription", "JAMMER_BREAK", true},
    {&Options::wormBreakWeight, "RecommendEditDialogLayer", "BUTTON_WORM_BREAK", true},
    {&Options::antiHackingWeight, "StatusDescription", "TOLERANCE_HACKING_INVALID", true},
    {&Options::antiVirusWeight, "StatusDescription", "TOLERANCE_VIRUS_INVALID", true},
    {&Options::poisonBreakWeight, "StatusDescription", "TOLERANCE_POISON_INVALID", false},
};

// Who has the abilities that were asked for, by folder numbers.
class Abilities {
public:
    explicit Abilities(const Options& options) {
        for (const Counter& counter : kCounters) {
            const int weight = options.*counter.weight;
            // A weight of 0 means not asked for, and saves the lookup. One below 0 is kept: it
            // adds nothing to the score, but canLead still counts the ability as asked for.
            if (weight == 0) continue;
            const std::string name = Quorvane::Localized::textOf(counter.section, counter.key);
            asked.push_back({weight, counter.countsForLeader, UnitModel::getSeqsFromAbility(name)});
        }
    }
    // Weights add up: with 3 and 2 asked for, a unit with both abilities scores 5, one with only
    // the second 2.
    int scoreOf(const UnitModel* unit) const {
        int score = 0;
        for (const Asked& ability : asked) {
            if (ability.weight > 0 && ability.owners.count(unit->getSeq())) score += ability.weight;
        }
        return score;
    }
    // One of the asked abilities is enough. If none that counts for leaders was asked for,
    // everybody can lead, so a wish for TOLERANCE_POISON_INVALID alone bars nobody.
    bool canLead(const UnitModel* unit) const {
        bool isAnyAsked = false;
        for (const Asked& ability : asked) {
            if (!ability.countsForLeader) continue;
            if (ability.owners.count(unit->getSeq())) return true;
            isAnyAsked = true;
        }
        return !isAnyAsked;
    }

private:
    struct Asked {
        int weight;
        bool countsForLeader;
        std::set<int> owners;
    };
    std::vector<Asked> asked;
};

// A weighted sum, cut to a whole number: 1000 HP, 500 attack and 100 healing give 200 + 300 + 70 =
// 570.
int strengthOf(UnitModel* unit) {
    return static_cast<int>(static_cast<float>(unit->getHpTotal()) * 0.2f +
                            static_cast<float>(unit->getAttackTotal()) * 0.6f +
                            static_cast<float>(unit->getHealTotal()) * 0.7f);
}

std::set<UnitColor> colors(bool red, bool blue, bool green, bool yellow) {
    std::set<UnitColor> chosen;
    if (red) chosen.insert(UnitColor::Red);
    if (blue) chosen.insert(UnitColor::Blue);
    if (green) chosen.insert(UnitColor::Green);
    if (yellow) chosen.insert(UnitColor::Yellow);
    return chosen;
}

// Nobody of a later group goes before one of an earlier.
struct Groups {
    Units everybody, wanted, others, refused;

    Groups(const Units& sorted, const Options& options, StageModel* stage, const std::set<int>& used) {
        const auto colorsWanted =
            colors(options.useRed, options.useBlue, options.useGreen, options.useYellow);
        for (UnitModel* unit : sorted) {
            // These are in no group, not even in everybody, so no later step can bring them back.
            if (unit->isMaterial() || used.count(unit->getSeq())) continue;
            // The stage's refusal outweighs the colour: a refused unit of a wanted colour lands in
            // refused. Without a stage nobody is refused, and without a chosen colour wanted stays
            // empty.
            Units& group = stage && !stage->canEntry(unit)        ? refused
                           : colorsWanted.count(unit->getColor()) ? wanted
                                                                  : others;
            group.pushBack(unit);
            everybody.pushBack(unit);
        }
    }
    // Its front is also the front of all(), since the groups before it are empty. It is empty
    // itself when there are no units at all.
    Units& first() { return !wanted.empty() ? wanted : !others.empty() ? others : refused; }
    Units all() const {
        Units list = wanted;
        list.pushBack(others);
        list.pushBack(refused);
        return list;
    }
};

// Those within the range come first; nobody is left out.
void preferCosts(Units& units, const Options& options) {
    if (options.minCost < 0 && options.maxCost < 0) return;
    // The key is false within the range, and false sorts before true: from 10 to 20, a cost of 15
    // goes ahead of 25.
    engine::sortByKey(units, [&](const UnitModel* unit) {
        return unit->getCost() < options.minCost || unit->getCost() > options.maxCost;
    });
}

// The player wants a leader whose bugs are at their highest.
void putLeaderFirst(Groups& groups, const Options& options, const Abilities& abilities) {
    Units candidates;
    for (UnitModel* unit : groups.wanted) {
        if (unit->getSeq() != options.excludedUnitSeq && unit->getCost() <= options.maxTeamCost &&
            abilities.canLead(unit))
            candidates.pushBack(unit);
    }
    // Candidates come from wanted, so if there are any, this group is wanted and holds the chosen
    // one. Otherwise the whole group stands in without the filters above; Draft::fill still passes
    // over the excluded unit and one that costs too much.
    Units& group = groups.first();
    if (candidates.empty()) candidates = group;
    if (candidates.empty()) return;
    auto isBugMax = [](const UnitModel* unit) { return unit->isBugMax(); };
    // Without a unit at its highest the filter would empty the list, and the choice below needs at
    // least one. The stable partition keeps the order of those that remain.
    if (options.preferBugMax && std::any_of(candidates.begin(), candidates.end(), isBugMax)) {
        candidates.erase(std::stable_partition(candidates.begin(), candidates.end(), isBugMax),
                         candidates.end());
    }
    auto chosen = candidates.begin();
    if (options.preferPotentialBugMax) {
        // Of equals the first wins: potentials of 3, 5 and 5 choose the earlier 5.
        chosen = std::max_element(candidates.begin(), candidates.end(), [](UnitModel* a, UnitModel* b) {
            return a->getPotentialBug() < b->getPotentialBug();
        });
    }
    RefPtr<UnitModel> leader = *chosen;
    group.eraseObject(leader);
    group.insert(0, leader);
}

// Takes units as long as the player's rank allows their cost.
class Draft {
public:
    Draft(const Options& options, StageModel* stage)
        : options(options),
          stage(stage),
          helperColors(
              colors(options.fourthRed, options.fourthBlue, options.fourthGreen, options.fourthYellow)) {
        const bool isTraversal = options.scheduleId >= 0;
        team = options.fourMembers ? FourMemberTeamModel::create()
               : isTraversal       ? TraversalTeamModel::create()
                                   : TeamModel::create();
        places = options.fourMembers || isTraversal ? 4 : 3;
    }
    // The leader may be somebody whom the stage refuses: better than nobody.
    void fill(const Units& units) {
        int place = 0;
        for (UnitModel* unit : units) {
            if (place == places) break;
            // Who doesn't fit is passed over and the search goes on: with a limit of 100 and costs
            // 40, 50, 30 and 10, the 30 fails at 90 and the 10 still gets in. The place moves on
            // only when filled, so no gap is left.
            if (isFree(unit) && (place == 0 || canEnter(unit)) && (place < 3 || canHelp(unit)))
                team->setUnit(place++, unit);
        }
    }
    // Who earns more in this stage gets the third place.
    void addBonusUnit(const Units& units) {
        const std::set<int> lines = stage ? stage->getFormationBonusUnits() : std::set<int>();
        Units earners;
        for (UnitModel* unit : units) {
            // isFree adds the earner's cost to the full team, before anybody leaves it, so the
            // exchange below stays within the limit.
            if (lines.count(unit->getBaseUnitId()) && isFree(unit) && canEnter(unit)) earners.pushBack(unit);
        }
        if (earners.empty()) return;
        UnitModel* earner = *std::max_element(earners.begin(), earners.end(),
                                              [](auto* a, auto* b) { return a->getCost() < b->getCost(); });
        // An earner who is already in the team keeps his place; setting him again would have him
        // there twice.
        for (int place = 0; place < places; ++place) {
            const UnitModel* member = team->getUnit(place);
            if (member && member->getSeq() == earner->getSeq()) return;
        }
        UnitModel* third = team->getUnit(2);
        // The old third replaces whoever is fourth if the team has four members and his colour
        // fits. Otherwise he leaves the team.
        if (options.fourMembers && third && canHelp(third)) team->setUnit(3, third);
        team->setUnit(2, earner);
    }
    TeamModel* getTeam() const { return team; }

private:
    bool isFree(const UnitModel* unit) const {
        return unit->getSeq() != options.excludedUnitSeq &&
               team->getCost() + unit->getCost() <= options.maxTeamCost;
    }
    bool canEnter(UnitModel* unit) const { return !stage || stage->canEntry(unit); }
    // The fourth place asks for a colour only with fourMembers. If no colour was chosen then,
    // nobody can take it.
    bool canHelp(const UnitModel* unit) const {
        return !options.fourMembers || helperColors.count(unit->getColor()) > 0;
    }

    const Options& options;
    StageModel* const stage;
    const std::set<UnitColor> helperColors;
    TeamModel* team;
    int places;
};

// The first ten, nobody twice.
Units firstTen(const Units& candidates, const Options& options, StageModel* stage) {
    Units chosen;
    std::set<int> ids;
    for (UnitModel* unit : candidates) {
        if (chosen.size() == 10) break;
        // The first may be somebody whom the stage refuses. As all() puts those last, this happens
        // only when nobody before them could be taken.
        const bool canEnter = chosen.empty() || !stage || stage->canEntry(unit);
        // The id is noted last, so that an excluded copy doesn't block another unit with the same
        // id. Two copies differ in their folder numbers, not in their ids.
        if (canEnter && unit->getSeq() != options.excludedUnitSeq && ids.insert(unit->getId()).second)
            chosen.pushBack(unit);
    }
    return chosen;
}

}  // namespace

int TeamFormationKeeper::getMaxTeamCost() {
    return My::player()->getMaxCost();
}

TeamModel* TeamFormationKeeper::getRecommended(const RecommendOptions& options) {
    return getRecommended(UnitModel::getUnitsInFolder(), options);
}

TeamModel* TeamFormationKeeper::getRecommended(Units units, const RecommendOptions& options) {
    const Abilities abilities(options);
    RefPtr<DefragEventModel> event = options.useDefragBonus ? DefragEventModel::createAvailable() : nullptr;
    // Negated values sort downwards, and the first difference decides: score 5 at level 1 goes
    // before score 0 at level 99. Without an event the bonus is 0 for everybody and the level
    // decides next. The folder number settles what is still equal, the lower one first.
    engine::sortByKey(units, [&](UnitModel* unit) {
        return std::make_tuple(-abilities.scoreOf(unit), event ? -event->getBonusPoint(unit) : 0,
                               -unit->getLevel(), -unit->getCost(), -strengthOf(unit), -unit->getId(),
                               unit->getSeq());
    });

    RefPtr<StageModel> stage;
    std::set<int> used;
    if (options.scheduleId >= 0) {
        stage = TraversalStageModel::create(options.scheduleId, options.areaId, options.stageId);
        // Only a TraversalAreaModel tells which units are used. With another area, or without a
        // stage, nobody is left out for that.
        auto* board = stage ? dynamic_cast<TraversalAreaModel*>(stage->getArea()) : nullptr;
        if (board) used = board->getUsedUnits();
    } else {
        stage = StageModel::create(options.areaId, options.stageId, nullptr);
    }
    Groups groups(units, options, stage, used);
    // This comes before the choice of the leader, since sorting afterwards could take him from the
    // front.
    preferCosts(groups.wanted, options);
    if (options.preferBugMax || options.preferPotentialBugMax) putLeaderFirst(groups, options, abilities);
    Draft draft(options, stage);
    draft.fill(groups.all());
    // Comes after fill, because it gives away the third place that fill has taken. The list also
    // has units that the stage refuses; addBonusUnit drops them itself.
    if (options.useFormationBonus) draft.addBonusUnit(groups.everybody);
    return draft.getTeam();
}

Units TeamFormationKeeper::getRecommendedUnits(const RecommendOptions& options) {
    return getRecommendedUnits(My::folder(), options);
}

Units TeamFormationKeeper::getRecommendedUnits(Units units, const RecommendOptions& options) {
    const Abilities abilities(options);
    // The same order as in getRecommended, but without the event's bonus. The units are a copy, so
    // the caller's list stays as it was.
    engine::sortByKey(units, [&](UnitModel* unit) {
        return std::make_tuple(-abilities.scoreOf(unit), -unit->getLevel(), -unit->getCost(),
                               -strengthOf(unit), -unit->getId(), unit->getSeq());
    });
    RefPtr<StageModel> stage = StageModel::create(options.areaId, options.stageId, nullptr);
    return firstTen(Groups(units, options, stage, {}).all(), options, stage);
}
