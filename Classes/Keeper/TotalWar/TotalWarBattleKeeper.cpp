#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"

#include "Classes/Battle/Common/Turn/BattleResult.h"
#include "Classes/Keeper/Answer/Notice.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Answer/TotalWarRecord.h"
#include "Classes/Keeper/Result/BattleLogKeeper.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Quorvane::AppsFlyerWrapper;
using Quorvane::KeeperState;

TotalWarBattleKeeper* TotalWarBattleKeeper::create(BattleInformationModel* battle) {
    return engine::make<TotalWarBattleKeeper>(battle);
}

bool TotalWarBattleKeeper::init(BattleInformationModel* information) {
    battle = information;
    return battle != nullptr;
}

void TotalWarBattleKeeper::sendResult(bool reattack) {
    TotalWarCorpsListModel* corps = My::TotalWarCorpsList();
    const TotalWarCorpsModel* chosen = corps->getCorpsFromIndex(corps->currentCorpsIndex);
    const TotalWarModel* boss = battle->getTotalWarModel();
    const bool isWon = battle->getResult() == Battle::Cleared,
               isLost = battle->getResult() == Battle::GameOver;
    ValueMap parameters{{"quest_id", battle->getArea()->getAreaId()},
                        {"stage_id", battle->getStage()->getStageId()},
                        {"corps_no", chosen ? chosen->corpsNo : 0},
                        {"corps", corps->getCurrentCorpsCharacterIdList()},
                        {"total_war_discovery_id", boss ? boss->discoveryId : 0LL},
                        {"reattack", reattack},
                        {"damage", battle->getTotalWarEnemyDamage()}};
    if (!battle->statistics.empty()) parameters["statistics"] = battle->statistics;
    if (isWon || isLost) {
        engine::ValueVector others;
        for (const CoopPlayerModel* player : battle->coopPlayers) {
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
    const auto done = [this, isWon](const Fields& answer) {
        setStatus(KeeperState::Idle);
        Quorvane::Transaction writes;
        readBoss(answer);
        if (isWon) setResult(answer);
        readEnergy(answer);
        writes.commit();
        if (resultDelegate) resultDelegate->successResult();
        BattleLogKeeper::send(battle, answer.text("quest_transaction_id"));
        AppsFlyerWrapper::addTrackValueInt("af_content_id", battle->getArea()->getAreaId());
        AppsFlyerWrapper::sendTrackingWithName("dy_event_success");
    };
    const auto failed = [this](int code) {
        setStatus(KeeperState::Idle);
        if (resultDelegate) resultDelegate->failResult(code);
    };
    const char* ending = isWon ? "complete" : isLost ? "failure" : "abort";
    send(std::string("totalwar/quest/") + ending, std::move(parameters), done, failed);
}

// ---- Answers ----

void TotalWarBattleKeeper::readBoss(const Fields& answer) {
    TotalWarModel* boss = battle->getTotalWarModel();
    if (answer.isMap("total_war_data")) {
        const Fields state = answer.part("total_war_data");
        if (boss) readTotalWar(state, *boss);
        PlayerTransformHelper::transformTotalWars(state);
    }
    if (!boss) return;
    boss->isNewRecord = answer.flag("new_record");
    boss->currentDamage = answer.bigNumber("current_damage");
}

void TotalWarBattleKeeper::readEnergy(const Fields& answer) {
    PlayerTransformHelper::transformEnergy(answer, *My::player());
}

void TotalWarBattleKeeper::setResult(const Fields& answer) {
    PlayerModel* player = My::player();
    Notice{Notice::OthersToWait}.announce();  // until the boss has been seen
    My::latestCaptures().clear();
    My::saveLatestCaptures();
    applyRewards(answer);
    if (answer.isMap("items")) limitComets();
    applyRewards(answer.part("treasure"));
    PlayerTransformHelper::transformBeginnersBonus(answer);
    const Fields after = answer.part("player").part("after");
    if (after.isMap()) {
        player->setEnergy(after.number("current_stamina"));
        player->setLink(after.number("links"));
        player->setBit(after.number("bits"));
        player->setRank(after.number("rank"));
        player->setRankExperience(after.number("exp"));
    }
    collect = toTotalWarCollectModel(answer);
}

// There is an end to how many of them can be kept for the exchange.
void TotalWarBattleKeeper::limitComets() const {
    using Ability = ItemModel::AbilityType;
    const long long most = TotalWarSettingModel::getInstance()->getExchangeItemPossessItemCount();
    for (ItemModel* item : My::items()) {
        const Ability type = item->getAbilityType();
        if (type == Ability::TotalwarGoldComet || type == Ability::TotalwarSilverComet ||
            type == Ability::TotalwarBronzeComet)
            item->setCount(std::min(item->getCount(), most));
    }
}

TotalWarCollectModel* TotalWarBattleKeeper::toTotalWarCollectModel(const Fields& answer) const {
    TotalWarCollectModel* gains = TotalWarCollectModel::create();
    gains->setChips(answer.number("chips"));
    gains->setPoints(answer.bigNumber("points"));
    gains->isItemOverLimit = answer.flag("is_item_over_limit");
    const Fields before = answer.part("player").part("before"), after = answer.part("player").part("after");
    gains->setStartRank(before.number("rank"));
    gains->setEndRank(after.number("rank"));
    gains->setLinks(after.number("links") - before.number("links"));
    const bool hasGrown =
        before.number("rank") != after.number("rank") || before.number("exp") != after.number("exp");
    const int experience = hasGrown ? battle->getStage()->getRankExperience() : 0;
    gains->setExperience(std::max(experience, 0));
    gains->setShouldShowExperience(experience > 0);
    for (const Fields& record : answer.part("rewards").part("defeat").list("items")) {
        ItemModel* item = ItemModel::createFromId(record.number("item_id"), false);
        if (!item) continue;
        item->setCount(record.bigNumber("item_count"));
        gains->getItems().pushBack(item);
    }
    return gains;
}
