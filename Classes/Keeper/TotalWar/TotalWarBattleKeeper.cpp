/*
 * Takes one attack through scan, crack and result, all on the battle information it was created
 * with. The scan fills in the energy cost and the floors, and the crack sends that cost back, so a
 * scan has to succeed first. Once the battle holds its result, sendResult picks the request from
 * it, and the answer goes into the boss, the rewards and the player's figures before the listener
 * hears of it. A reattack takes the same steps but writes no backup and passes no token.
 */
#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"

#include "Classes/Keeper/Answer/EnemyRecord.h"
#include "Classes/Keeper/Answer/LockRecord.h"
#include "Classes/Keeper/Answer/Notice.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Answer/TotalWarRecord.h"
#include "Classes/Keeper/Battle/StashedBattle.h"
#include "Classes/Keeper/Result/BattleLogKeeper.h"
#include "Classes/Keeper/Team/LastSelectedMembers.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Network/INetworkManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Quorvane::AppsFlyerWrapper;
using Quorvane::KeeperState;

namespace {

// The number of the corps, not its place in the list. 0 goes out when the current index points at
// no corps.
int corpsNumber() {
    const TotalWarCorpsListModel* corps = My::TotalWarCorpsList();
    const TotalWarCorpsModel* chosen = corps->getCorpsFromIndex(corps->currentCorpsIndex);
    return chosen ? chosen->corpsNo : 0;
}

}  // namespace

TotalWarBattleKeeper* TotalWarBattleKeeper::create(BattleInformationModel* battle) {
    return engine::make<TotalWarBattleKeeper>(battle);
}

// A null battle makes init fail. The other methods rely on this and use the battle unchecked.
bool TotalWarBattleKeeper::init(BattleInformationModel* information) {
    battle = information;
    return battle != nullptr;
}

// Names the battle to the server. Without a boss the discovery id is 0, and the other three values
// still go out.
engine::ValueMap TotalWarBattleKeeper::parametersOf(bool reattack) const {
    const TotalWarModel* boss = battle->getTotalWarModel();
    return {{"quest_id", battle->getArea()->getAreaId()},
            {"stage_id", battle->getStage()->getStageId()},
            {"total_war_discovery_id", boss ? boss->discoveryId : 0LL},
            {"reattack", reattack}};
}

// ---- The start ----

void TotalWarBattleKeeper::requestScan(bool reattack) {
    // Only a successful answer sets this flag, so a failed scan can be asked for again.
    if (scanned) return;
    setStatus(KeeperState::Requesting);
    const auto done = [this](const Fields& answer) {
        // Idle comes before the listener is told, here and in the other answers, so it can ask for
        // the next step from within its callback.
        setStatus(KeeperState::Idle);
        // Kept in the battle because requestCrack sends this figure as its "stamina".
        battle->setScannedStaminaCost(answer.number("stamina_cost"));
        readState(answer);
        battle->floorEnemies = readFloors(answer.part("enemies"));
        scanned = true;
        if (delegate) delegate->successScan();
    };
    const auto failed = [this](int code) {
        setStatus(KeeperState::Idle);
        battle->coopPlayers.clear();
        if (delegate) delegate->failScan(code);
    };
    ValueMap parameters = parametersOf(reattack);
    parameters["current_stamina"] = My::player()->getEnergy();
    ask("totalwar/quest/scan", std::move(parameters), done, failed);
}

void TotalWarBattleKeeper::requestCrack(bool reattack, bool useKillMode) {
    setStatus(KeeperState::Requesting);
    const auto done = [this](const Fields& answer) {
        setStatus(KeeperState::Idle);
        // The start is settled, so its token goes. Left in place, it would be passed along with
        // the next start.
        openStart.clear();
        readState(answer);
        if (answer.isMap("lock")) readLock(answer.part("lock"));
        LastSelectedMembers::remember(battle);
        if (delegate) delegate->successCrack();
        track("dy_event_entry");
    };
    const auto failed = [this, reattack](int code) {
        setStatus(KeeperState::Idle);
        // A lost answer leaves open whether the server has started the battle, so both token and
        // backup stay for the next try. With any other code there is no battle to come back to,
        // and both are dropped.
        if (!Quorvane::isAnswerLost(code)) {
            openStart.clear();
            if (!reattack) StashedBattle::remove();
        }
        if (delegate) delegate->failCrack(code);
    };
    // The backup comes first: should the program end now, its next start finds the battle in it. On a full
    // device only a start that may be paid already goes on.
    if (!reattack && !StashedBattle::write(battle) && openStart.empty())
        return failed(StashedBattle::kDeviceFull);
    ValueMap parameters = parametersOf(reattack);
    parameters["stamina"] = battle->getScannedStaminaCost();
    parameters["corps_no"] = corpsNumber();
    parameters["use_kill_mode"] = useKillMode;
    constexpr const char* kPath = "totalwar/quest/crack";
    // A reattack has no backup and isn't repeated by token, so it neither passes openStart nor
    // stores a new one.
    if (reattack) return send(kPath, std::move(parameters), done, failed);
    // Passes the token of a start whose answer got lost, or an empty one for a new start, and
    // keeps the one that ask returns. The two callbacks above decide how long it lives.
    openStart = ask(kPath, std::move(parameters), done, failed, openStart);
}

// ---- The report ----

void TotalWarBattleKeeper::sendResult(bool reattack, bool isBooked) {
    // The result chooses both the request and its fields. A GameOver on floor 2 goes to
    // "totalwar/quest/failure" with the helpers, battle_count 2, a total score of 0, empty scores
    // and a field score of 0. GivenUp on the same floor goes to "totalwar/quest/abort" with
    // disconnected 0, battle_count 2 and the total score, but without helpers or scores.
    const int result = battle->getResult();
    const bool isWon = result == Battle::Cleared, isLost = result == Battle::GameOver;
    const bool isLeft =
        result == Battle::GivenUp || result == Battle::RoomClosed || result == Battle::EnemiesEscaped;
    // Any other result returns here without a request, and the listener hears nothing.
    if (!isWon && !isLost && !isLeft) return;
    ValueMap parameters = parametersOf(reattack);
    parameters["corps_no"] = corpsNumber();
    parameters["corps"] = My::TotalWarCorpsList()->getCurrentCorpsCharacterIdList();
    parameters["damage"] = battle->getTotalWarEnemyDamage();
    if (!battle->statistics.empty()) parameters["statistics"] = battle->statistics;
    if (isWon || isLost) {
        engine::ValueVector others;
        for (const CoopPlayerModel* player : battle->coopPlayers) {
            // The player is among the coop players, too, and doesn't count as a helper.
            if (player->getPlayerId() != My::player()->getId()) others.push_back(player->getPlayerId());
        }
        parameters["helpers"] = std::move(others);
    } else {
        parameters["disconnected"] = 0;
    }
    if (!isWon) {
        parameters["battle_count"] = battle->getFloor();
        parameters["total_score"] = 0LL;
    }
    if (isLost) {
        parameters["scores"] = engine::ValueVector();
        parameters["field_score"] = 0LL;
    }

    setStatus(KeeperState::Requesting);
    const auto done = [=](const Fields& answer) {
        setStatus(KeeperState::Idle);
        // Groups what the readers below store. It is committed before the listener is told, so a
        // screen that reacts at once finds everything written.
        Quorvane::Transaction writes;
        readBoss(answer, isWon);
        // The storm horn may fell it in a battle that is lost or given up.
        if (isWon || answer.has("rewards")) setResult(answer, isBooked);
        if (!isBooked) readEnergy(answer);  // the player's record may hold an older figure
        writes.commit();
        if (resultDelegate) resultDelegate->successResult();
        BattleLogKeeper::send(battle, answer.text("quest_transaction_id"));
        track("dy_event_success");
    };
    const auto failed = [this](int code) {
        setStatus(KeeperState::Idle);
        if (resultDelegate) resultDelegate->failResult(code);
    };
    const char* ending = isWon ? "complete" : isLost ? "failure" : "abort";
    const std::string path = std::string("totalwar/quest/") + ending;
    reattack ? send(path, std::move(parameters), done, failed)
             : (void)ask(path, std::move(parameters), done, failed);
}

void TotalWarBattleKeeper::track(const std::string& event) const {
    AppsFlyerWrapper::addTrackValueInt("af_content_id", battle->getArea()->getAreaId());
    AppsFlyerWrapper::sendTrackingWithName(event);
}

// ---- Answers ----

void TotalWarBattleKeeper::readState(const Fields& answer) {
    // An answer without this part leaves the boss and the player's total war data as they are.
    if (!answer.isMap("total_war_data")) return;
    const Fields state = answer.part("total_war_data");
    if (TotalWarModel* boss = battle->getTotalWarModel()) readTotalWar(state, *boss);
    PlayerTransformHelper::transformTotalWars(state);
}

// A victory that doesn't name a figure leaves it as it was.
void TotalWarBattleKeeper::readBoss(const Fields& answer, bool isWon) {
    readState(answer);
    TotalWarModel* boss = battle->getTotalWarModel();
    if (!boss) return;
    // After an attack that wasn't won, both figures are overwritten even if the answer lacks them,
    // so nothing of an earlier attack lingers.
    if (!isWon || answer.has("new_record")) boss->isNewRecord = answer.flag("new_record");
    if (!isWon || answer.has("current_damage")) boss->currentDamage = answer.bigNumber("current_damage");
}

void TotalWarBattleKeeper::readEnergy(const Fields& answer) {
    PlayerTransformHelper::transformEnergy(answer, *My::player());
}

void TotalWarBattleKeeper::setResult(const Fields& answer, bool isBooked) {
    // Set for booked reports as well, since the screen shows the gains from it. Everything below
    // the next line changes the player and would count twice for a booked one.
    collect = toTotalWarCollectModel(answer);
    if (isBooked) return;
    PlayerModel* player = My::player();
    Notice{Notice::OthersToWait}.announce();  // until the boss has been seen
    // Emptied before the rewards are applied. Doing it afterwards would lose any captures they
    // add.
    My::latestCaptures().clear();
    My::saveLatestCaptures();
    applyRewards(answer);
    if (answer.isMap("items")) limitComets();
    applyRewards(answer.part("treasure"));
    const Fields after = answer.part("player").part("after");
    // These are totals, not gains, and replace the player's figures. Without the "after" part they
    // stay untouched.
    if (after.isMap()) {
        PlayerTransformHelper::transformBeginnersBonus(answer);
        player->setEnergy(after.number("current_stamina"));
        player->setLink(after.number("links"));
        player->setBit(after.number("bits"));
        player->setRank(after.number("rank"));
        player->setRankExperience(after.number("exp"));
    }
}

// There is an end to how many of them can be kept for the exchange.
void TotalWarBattleKeeper::limitComets() const {
    using Ability = ItemModel::AbilityType;
    // Caps each kind of comet by itself. With a limit of 99, a count of 120 becomes 99 and one of
    // 40 stays.
    const long long most = TotalWarSettingModel::getInstance()->getExchangeItemPossessItemCount();
    for (ItemModel* item : My::items()) {
        const Ability type = item->getAbilityType();
        if (type == Ability::TotalwarGoldComet || type == Ability::TotalwarSilverComet ||
            type == Ability::TotalwarBronzeComet)
            item->setCount(std::min(item->getCount(), most));
    }
}

// Only builds what the result screen shows and changes nothing of the player's, so it also serves
// booked reports.
TotalWarCollectModel* TotalWarBattleKeeper::toTotalWarCollectModel(const Fields& answer) const {
    TotalWarCollectModel* gains = TotalWarCollectModel::create();
    gains->setChips(answer.number("chips"));
    gains->setPoints(answer.bigNumber("points"));
    gains->isItemOverLimit = answer.flag("is_item_over_limit");
    const Fields before = answer.part("player").part("before"), after = answer.part("player").part("after");
    gains->setStartRank(before.number("rank"));
    gains->setEndRank(after.number("rank"));
    // The gain is the difference of two totals: 120 links before and 150 after show as 30.
    gains->setLinks(after.number("links") - before.number("links"));
    // Rank and experience both unchanged means that the player gained none, and the screen then
    // hides the figure. Otherwise the amount is the stage's own, not the difference of the two
    // records.
    const bool hasGrown =
        before.number("rank") != after.number("rank") || before.number("exp") != after.number("exp");
    const int experience = hasGrown ? battle->getStage()->getRankExperience() : 0;
    gains->setExperience(std::max(experience, 0));
    gains->setShouldShowExperience(experience > 0);
    for (const Fields& record : answer.part("rewards").part("defeat").list("items")) {
        ItemModel* item = ItemModel::createFromId(record.number("item_id"), false);
        // An id that yields no item is skipped, and the rest of the list still counts.
        if (!item) continue;
        // The count here is what this victory brought, not what the player owns.
        item->setCount(record.bigNumber("item_count"));
        gains->getItems().pushBack(item);
    }
    return gains;
}
