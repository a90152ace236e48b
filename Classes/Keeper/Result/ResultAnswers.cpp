/*
 * Applies the server's answers to a battle's end: a clear goes through successComplete, a defeat
 * or a retreat through successFailure, and both close with finish. A clear updates the player's
 * existing units first, then adds the gains, then reads figures, helpers, events and unlocks, all
 * inside one transaction. The readers fill the keeper's fields for the result screens and at the
 * same time change the player's record and lists. Where a battle is booked, several of them only
 * fill the fields, because the player's own data are newer than the answer.
 */
#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/Keeper/Answer/Notice.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Result/BattleLogKeeper.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TraversalTeamModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Storage/Transaction.h"

using Quorvane::AppsFlyerWrapper;
using Quorvane::Fields;

namespace {

// Asks a temporary player, so that the real one's rank isn't touched. A negative maximum becomes
// 0, which readRanks takes as the sign of the highest rank.
int experienceMaxOf(int rank) {
    PlayerModel* player = PlayerModel::create();
    player->setRank(rank);
    return std::max(player->getRankExperienceMax(), 0);
}

std::vector<int> idsOf(const std::vector<Fields>& contents) {
    std::vector<int> ids;
    for (const Fields& content : contents) ids.push_back(content.number("unlock_content_id"));
    return ids;
}

}  // namespace

// ---- Beaten or given up ----

void BattleResultKeeper::successFailure(const Fields& answer) {
    My::player()->addLink(answer.number("links_increment"));
    readEvents(answer);
    readEnergy(answer);
    finish(answer, "dy_event_failure");
}

void BattleResultKeeper::successGiveup(const Fields& answer) {
    // Giving up is handled just like a defeat and is tracked under the same event name.
    successFailure(answer);
}

void BattleResultKeeper::readEnergy(const Fields& answer) {
    PlayerTransformHelper::transformEnergy(answer, *My::player());
}

// Needs the battle's information with its area set. After a clear it runs once the writes are
// committed, so the delegate finds everything stored.
void BattleResultKeeper::finish(const Fields& answer, const char* event) {
    if (sendResultDelegate) sendResultDelegate->successSendResult();
    BattleLogKeeper::send(battleInformationModel, answer.text("quest_transaction_id"));
    AppsFlyerWrapper::addTrackValueInt("af_content_id", battleInformationModel->getArea()->getAreaId());
    AppsFlyerWrapper::sendTrackingWithName(event);
}

// ---- Won ----

// All of it is stored, or nothing.
void BattleResultKeeper::successComplete(const Fields& answer) {
    Quorvane::Transaction writes;
    Notice{Notice::OthersToWait}.announce();  // until the summary has told its own news
    readGrowth(answer);
    readTraversals(answer);
    readUnits(answer);
    // Kept for the subtraction below: of 1000 acquired bits with 200 from bonuses and 300 from
    // treasure, gainedBit becomes 500.
    const int bonusBits = readBonuses(answer);
    handleTraversalRewads(answer);
    readFigures(answer);
    readTreasure(answer);
    gainedBit = answer.number("acquired_bits") - bonusBits - answer.part("treasure").number("bits");
    readHelpers(answer);
    readEvents(answer);
    // Only the first event in the list is evaluated.
    if (const auto points = answer.list("defrag_ops_points"); !points.empty())
        analyzeDefragEventData(points.front());
    // Has to follow readUnits and readTreasure, since saveUnit and parseAutoStackUnit add to the
    // list that is saved here.
    My::saveLatestCaptures();
    readWeaponAndItems(answer);
    addToAutoPlayTotals();
    readUnlocked(answer);
    readSuggestion(answer);
    writes.commit();
    finish(answer, "dy_event_success");
}

// What the player's other units have become by those that were stacked onto them.
void BattleResultKeeper::readGrowth(const Fields& answer) {
    // The list must be emptied before any reader adds this battle's units, or those of the battle
    // before would be saved again with them.
    My::latestCaptures().clear();
    if (answer.has("bugmax_units_count")) applyBugmaxCount(answer.number("bugmax_units_count"));
    if (answer.isMap("enhanced_units")) applyEnhancements(answer.part("enhanced_units"));
    if (!answer.isMap("unit_potentials")) return;
    std::vector<Fields> potentials;
    for (const auto& member : answer.members("unit_potentials")) potentials.push_back(member.second);
    applyPotentials(potentials);
}

void BattleResultKeeper::readTraversals(const Fields& answer) {
    // Without this entry both the traversals and the area's team stay as they are.
    if (!answer.has("traversals")) return;
    TraversalModel::replaceTraversals(answer.values("traversals"));
    TraversalTeamModel::deleteTeam(battleInformationModel->getArea()->getAreaId());
}

void BattleResultKeeper::readUnits(const Fields& answer) {
    for (const Fields& record : answer.list("units")) {
        if (UnitModel* unit = saveUnit(record)) gainedUnits.pushBack(unit);
    }
    for (const Fields& record : answer.part("auto_stack_units").list("drop_auto_stack_units")) {
        if (UnitModel* unit = parseAutoStackUnit(record)) gainedUnits.pushBack(unit);
    }
    // Materials are counted together, but shown as they fell.
    std::set<int> firstOnes;
    // saveMaterials returns one model per kind with the whole count, and by now the stored stacks
    // are marked as captured. The returned models still carry the earlier state, so the kinds that
    // are new are noted from them.
    for (UnitModel* material : saveMaterials(answer.part("reinforced_material"))) {
        if (!material->isCaptured()) firstOnes.insert(material->getId());
    }
    for (int id : battleInformationModel->droppedUnitIds) {
        UnitModel* unit = UnitModel::createFromId(id);
        AssertMessage(unit, __FILE__, __LINE__, "not found unit[%d]", id);
        // Other drops are passed over here; units come from the lists above.
        if (!unit || !(unit->isEnhanceMaterial() || unit->isAwakeMaterial())) continue;
        // The id is erased at its first use, so if a new material fell three times, three entries
        // of one are shown and only the first is marked as new.
        if (firstOnes.erase(id) > 0) unit->setCaptured(false);
        unit->setCount(1);
        gainedUnits.pushBack(unit);
    }
}

// The player's record. An answer without it leaves all as it was.
void BattleResultKeeper::readFigures(const Fields& answer) {
    const Fields beginner = answer.part("beginners_bonus");
    beginnerBit = beginner.number("bit");
    beginnerExp = beginner.number("experience");
    PlayerModel* player = My::player();
    PlayerTransformHelper::transformBeginnersBonus(answer);
    const Fields after = answer.part("player").part("after");
    if (after.isMap()) readRanks(answer.part("player").part("before"), after);
    gainedLink = answer.number("links_increment");
    // gainedLink and the beginner's bonus are set before this point because the screens show them
    // for a booked battle too. The links, bits and stamina below would overwrite newer values.
    if (isBooked) return;
    if (after.isMap()) {
        player->setLink(after.number("links"));
        player->setBit(after.number("bits"));
        player->setEnergy(after.number("current_stamina"));
    }
    readEnergy(answer);
    PlayerTransformHelper::transformPolygons(answer);
}

void BattleResultKeeper::readRanks(const Fields& before, const Fields& after) {
    startRank = before.number("rank");
    endRank = after.number("rank");
    startRankExperience = before.number("exp");
    endRankExperience = after.number("exp");
    // May be negative at first; the loop adds the maximum of each rank that was completed. From
    // rank 10 with 80 to rank 12 with 30, with maxima of 100 and 120, it is 30 - 80 + 100 + 120 =
    // 170.
    gainedExp = endRankExperience - startRankExperience;
    // Runs at least once, so front() and back() below have an element to read.
    for (int rank = startRank; rank <= std::max(startRank, endRank); ++rank) {
        rankExperienceMaxes.push_back(experienceMaxOf(rank));
        if (rank < endRank) gainedExp += rankExperienceMaxes.back();
    }
    // The player gets the experience as answered, before the shown figures are set to 0 for the
    // highest rank.
    My::player()->setRank(endRank);
    My::player()->setRankExperience(endRankExperience);
    // Nothing is to be filled at the highest rank.
    if (rankExperienceMaxes.front() == 0) startRankExperience = 0;
    if (rankExperienceMaxes.back() == 0) endRankExperience = 0;
}

void BattleResultKeeper::readTreasure(const Fields& answer) {
    hasTreasure = answer.has("treasure");
    const Fields treasure = answer.part("treasure");
    // Treasure units are stored and count as captures, but aren't added to gainedUnits, so they
    // stay apart from the drops.
    for (const Fields& record : treasure.list("units")) saveUnit(record);
    saveMaterials(treasure.part("reinforced_material"));
    auto& stacked = battleInformationModel->treasureAutoStackUnits;
    stacked.clear();
    for (const Fields& record : answer.part("auto_stack_units").list("treasure_auto_stack_units"))
        stacked.emplace_back(record.number("bug"), record.number("character_id"));
}

void BattleResultKeeper::readHelpers(const Fields& answer) {
    helpers.clear();
    firstMetIds.clear();
    if (answer.isMap("rental")) {
        // The rental comes first in the list, ahead of the other helpers.
        if (FriendModel* rental = readRental(answer.part("rental"))) helpers.pushBack(rental);
    }
    for (const Fields& record : answer.list("helpers")) {
        // Players whose record has no units are left out, and so can't count as met for the first
        // time either.
        if (!record.isMap("helper_units")) continue;
        FriendModel* helper =
            readFriend(record, record.flag("as_friend") ? HelperType::Friend : HelperType::Helpmate);
        helpers.pushBack(helper);
        if (record.flag("first_meeting")) firstMetIds.push_back(helper->getPlayer()->getId());
    }
    existFirstMeetingGift = answer.flag("exist_first_meeting_gift");
}

void BattleResultKeeper::readWeaponAndItems(const Fields& answer) {
    // The answer's item list replaces the player's, which for a booked battle would bring back an
    // older state.
    if (answer.isMap("items") && !isBooked) replaceItems(answer.part("items"));
    if (answer.isMap("accessor")) gainedWeaponModels.pushBack(saveWeapons({answer.part("accessor")}));
    for (const Fields& record : answer.list("drop_items")) {
        ItemModel* item = ItemModel::createFromId(record.number("item_id"), false);
        if (!item) continue;
        // This model is only for showing: its count is what was dropped, not what the player owns.
        item->setCount(record.bigNumber("item_count"));
        gainedItems.pushBack(item);
    }
    isItemOverLimit = answer.flag("is_item_over_limit");
}

// What the clear has opened is locked until the player has been told.
void BattleResultKeeper::readUnlocked(const Fields& answer) {
    if (!answer.isMap("unlock_contents")) return;
    const Fields contents = answer.part("unlock_contents");
    for (const Fields& content : contents.list("unlocked"))
        releasedFunctions.push_back(content.text("release_function"));
    // Only the newly opened contents wait for the player to be told; the full list is passed on as
    // unlocked.
    UnlockContentsModel::makePendingUnlock(idsOf(contents.list("unlocked")));
    UnlockContentsModel::makeUnlock(idsOf(contents.list("all_unlocked")));
}

// Several stages of a quest: the quest alone.
void BattleResultKeeper::readSuggestion(const Fields& answer) {
    const std::vector<Fields> stages = answer.list("next_quest");
    if (stages.empty()) return;
    // With one stage both quest and stage are suggested. With several, suggestionStage stays null,
    // and with none the quest id stays 0 as well.
    setSuggestionQuestId(stages.front().number("quest_id"));
    if (stages.size() == 1)
        setSuggestionStage(StageModel::create(suggestionQuestId, stages.front().number("stage_id"), nullptr));
}
