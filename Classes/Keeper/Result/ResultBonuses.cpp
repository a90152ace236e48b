/*
 * Turns the bonus sections of a battle's answer into gifts on the battle's information model,
 * where the screens find them. readBonuses walks a table of kinds; for each kind that the answer
 * holds, toBonus pairs the rewards with owners and units, and the kind's keep function files each
 * pair in its own list. Units of the player are saved on the way, while those of others are only
 * read. Materials and weapons come in lists beside the rewards and are saved after them. Bits are
 * only summed up and handed back to the caller.
 */
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Make.h"

#include <cstdlib>

using engine::RefPtr;
using Quorvane::Fields;
using Information = BattleInformationModel;

namespace {

// Decides throughout whether something is saved and counted or merely shown.
bool isMine(int playerId) {
    return playerId == My::player()->getId();
}

// The player whose unit has earned a reward by its kind: the strongest of those that do. Alone, nobody else
// is shown: what a helper's unit earns stands with the player.
int earnerOf(const Information& battle, GiftItemModel* reward, int owner) {
    if (battle.getPlayMode() == Information::PlayMode::Solo) return owner;
    const std::set<int> earning = battle.getStage()->getFormationBonusUnits(reward);
    // Below every cost from 0 up, so even a unit that costs nothing can be the first to count. If
    // no unit qualifies, the reward stays with its owner.
    int earner = owner, highestCost = -1;
    for (CoopPlayerModel* player : battle.coopPlayers) {
        for (CoopUnitModel* member : battle.coopUnits) {
            UnitModel* unit = member->getUnitModel();
            // The battle holds the units of all players in one list, so each player picks out
            // their own by id. A member may come without a unit.
            if (member->getPlayerId() != player->getPlayerId() || !unit) continue;
            // Only a higher cost replaces the earner, so a tie goes to whoever comes first in
            // coopPlayers: with costs 40, 60 and 60, the first 60 wins.
            if (earning.count(unit->getBaseUnitId()) == 0 || unit->getCost() <= highestCost) continue;
            highestCost = unit->getCost();
            earner = player->getPlayerId();
        }
    }
    return earner;
}

// ---- Where a kind's rewards are kept for the screens ----

template <Information::Gifts Information::*list>
void keepOwn(Information& battle, GiftItemModel* reward, int owner) {
    // Rewards of the other players aren't kept for these kinds, though toBonus returns them as
    // well.
    if (isMine(owner)) (battle.*list).pushBack(reward);
}

// The first of each player, and the last of the others.
template <Information::GiftByPlayer Information::*first, Information::GiftByPlayer Information::*others>
void keepByPlayer(Information& battle, GiftItemModel* reward, int owner) {
    // The emplace fails if the owner already has an entry, and only then is the second map
    // written. Three gifts A, B and C of one owner leave A in the first map and C in the other,
    // where it has replaced B.
    if (!(battle.*first).emplace(owner, reward).second) (battle.*others)[owner] = reward;
}

// Unlike keepOwn, this keeps the rewards of every owner. The id stored is the earner's, which may
// differ from the owner's.
void keepEarned(Information& battle, GiftItemModel* reward, int owner) {
    auto earned = RefPtr<Information::MultiGiftItemModel>::adopt(new Information::MultiGiftItemModel);
    earned->gift = reward;
    earned->playerId = earnerOf(battle, reward, owner);
    battle.unitFormationBonuses.pushBack(earned);
}

}  // namespace

// Answers the bits that the player got by them.
int BattleResultKeeper::readBonuses(const Fields& answer) {
    // `lists`: how the names of the units, materials and weapons begin.
    const struct {
        const char *name, *lists;
        // Pointers to members let one loop set a different flag for each kind.
        bool BattleResultKeeper::*isThere;
        void (*keep)(Information& battle, GiftItemModel* reward, int owner);
        bool isForParties = false;  // shown after each common battle, even without a reward
    } kinds[] = {
        {"clear_bonus", "clear_bonus", &BattleResultKeeper::hasClearBonus,
         keepOwn<&Information::clearBonuses>},
        {"no_continue_bonus", "no_continue_bonus", &BattleResultKeeper::hasNoContinueBonus,
         keepOwn<&Information::noContinueBonuses>},
        {"two_member_bonus", "two_member_bonus", &BattleResultKeeper::hasDuoBonus,
         keepOwn<&Information::twoMemberBonuses>, true},
        {"three_member_bonus", "three_member_bonus", &BattleResultKeeper::hasTrioBonus,
         keepOwn<&Information::threeMemberBonuses>, true},
        {"full_member_bonus", "full_member_bonus", &BattleResultKeeper::hasQuartetteBonus,
         keepOwn<&Information::fullMemberBonuses>, true},
        {"quest_common_bonus", "quest_common_bonus", &BattleResultKeeper::hasLimitedBonus,
         keepOwn<&Information::questCommonBonuses>},
        {"bug_bonus", "bug", &BattleResultKeeper::hasBugBonus,
         keepByPlayer<&Information::bugBonuses, &Information::bugBonusUpdates>},
        {"potential_bug_bonus", "potential_bug", &BattleResultKeeper::hasPotentialBugBonus,
         keepByPlayer<&Information::potentialBugBonuses, &Information::potentialBugBonusUpdates>},
        {"unit_formation_bonus", "unit_formation", &BattleResultKeeper::hasFormationBonus, keepEarned},
    };
    // Stacked units lie deeper than the rest, under a common branch, and are looked up there by
    // the kind's full name.
    const Fields stackedOfAll = answer.part("auto_stack_units").part("bonuses");
    const bool isAlone = battleInformationModel->getPlayMode() == Information::PlayMode::Solo;
    int bits = 0;
    for (const auto& kind : kinds) {
        const std::string lists = kind.lists;
        // For bug_bonus, the rewards come from "bug_bonus", the units from "bug_units", the
        // materials from "bug_reinforced_material" and the stacked units from
        // "bug_bonus_auto_stack_units". The prefix and the full name aren't interchangeable.
        const Fields rewards = answer.part(kind.name), units = answer.part(lists + "_units"),
                     materials = answer.part(lists + "_reinforced_material"),
                     stacked = stackedOfAll.part(std::string(kind.name) + "_auto_stack_units");
        // All four parts must be a map or a list. An empty one still counts, but a single one of
        // another type makes the whole kind absent.
        bool isThere = true;
        for (const Fields* part : {&rewards, &units, &materials, &stacked})
            isThere = isThere && (part->isMap() || part->isList());
        // Written for every kind, so a flag from an earlier reading doesn't stay. In company the
        // three member bonuses are set to true even when the check above failed; the next line
        // then skips their contents.
        this->*kind.isThere = isThere || (kind.isForParties && !isAlone);
        if (!isThere) continue;
        for (const auto& [reward, owner] : toBonus(rewards, units, stacked)) {
            kind.keep(*battleInformationModel, reward, owner);
            // Bits that others have won are shown but mustn't be added to the player's total.
            if (reward->getType() == GiftType::Bit && isMine(owner)) bits += reward->getQuantity();
        }
        // The member bonuses are left out of the auto play rewards.
        if (!kind.isForParties) saveAutoPlayRewards(rewards);
        saveMaterials(materials);
        saveWeapons(answer.list(lists + "_accessors"));
    }
    return bits;
}

// The rewards with their owners' ids. Units come in lists of their own: each reward takes its owner's next.
// What others have won is only shown.
std::vector<std::pair<RefPtr<GiftItemModel>, int>> BattleResultKeeper::toBonus(const Fields& rewards,
                                                                               const Fields& units,
                                                                               const Fields& stackedUnits) {
    // Units wait here under their owner's id until a reward claims them. It must be a multimap, as
    // one owner can have several.
    std::multimap<int, RefPtr<UnitModel>> waiting;
    for (const Fields& record : units.list()) {
        const int owner = record.number("player_id");
        // Reading a record of one's own also saves it, so each record must be read just once.
        // Records that yield no unit don't wait.
        if (UnitModel* unit = isMine(owner) ? saveUnit(record) : readOthersUnit(record))
            waiting.emplace(owner, unit);
    }
    for (const Fields& record : stackedUnits.list()) {
        const int owner = record.number("player_id");
        if (UnitModel* unit = isMine(owner) ? parseAutoStackUnit(record) : readOthersUnit(record))
            waiting.emplace(owner, unit);
    }
    std::vector<std::pair<RefPtr<GiftItemModel>, int>> bonuses;
    for (const auto& [player, records] : rewards.members()) {
        // The rewards are grouped under the player's id as text; atoi makes 0 of a key that isn't
        // a number.
        const int owner = std::atoi(player.c_str());
        for (const Fields& record : records.list()) {
            GiftItemModel* reward =
                GiftItemModel::create(record.text("type"), record.number("value"), record.number("count"));
            UnitModel* unit = reward->getUnit();
            // Materials are counted rather than listed singly, so they take only a quantity and
            // leave the waiting units to the other rewards.
            if (unit && (unit->isEnhanceMaterial() || unit->isAwakeMaterial())) {
                unit->setCount(reward->getQuantity());
            } else if (unit) {
                auto next = waiting.find(owner);
                // Without a waiting unit the reward loses the one that it was created with. The
                // entry is erased only afterwards, since erasing it ends the iterator's use.
                reward->setUnit(next == waiting.end() ? nullptr : next->second.get());
                if (next != waiting.end()) waiting.erase(next);
            }
            // Only the player's own weapons enter the dictionary, not those seen with others.
            if (reward->getWeapon() && isMine(owner))
                WeaponModel::insertDictionary({reward->getWeapon()->getWeaponId()});
            bonuses.emplace_back(reward, owner);
        }
    }
    return bonuses;
}
