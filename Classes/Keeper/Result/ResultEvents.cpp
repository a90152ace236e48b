// What a battle has meant for the event that it belonged to: rankings, scores, raids, boards.
#include "Classes/Keeper/Answer/PartyRecord.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/RaidRecord.h"
#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"

#include <algorithm>

using Quorvane::Fields;
using Information = BattleInformationModel;

namespace {

// The gifts of each mark together, by the marks' ids. A kind that the game doesn't know stays as an empty
// gift.
template <class Find>
void readMarks(const Fields& gifts, Find findMark, engine::Vector<Information::EvaluationBonus*>& marks) {
    // The map sorts the marks by id, whatever the order in the answer: gifts for the marks 3, 1
    // and 3 give mark 1 with one gift, then mark 3 with two.
    std::map<int, Information::Gifts> byMark;
    for (const Fields& record : gifts.list()) {
        GiftItemModel* gift = readReward(record, "gift_");
        byMark[record.number("evaluation_id")].pushBack(gift ? gift : GiftItemModel::create());
    }
    for (const auto& [id, list] : byMark) {
        auto mark = RefPtr<Information::EvaluationBonus>::adopt(new Information::EvaluationBonus);
        // The caller supplies the lookup because rankings find a mark by the area alone, while
        // score attacks need the stage as well.
        mark->evaluation = findMark(id);
        mark->gifts = list;
        // Adds to what the list already holds; nothing is cleared here.
        marks.pushBack(mark);
    }
}

// Null for a battle without a stage as well as for a stage of another kind, so callers need only
// this one check.
RaidModel* foughtRaid(const Information& battle) {
    auto* stage = dynamic_cast<RaidStageModel*>(battle.getStage());
    return stage ? stage->getRaidModel() : nullptr;
}

}  // namespace

// Each part is read only if it was sent. Rankings and score attacks write the same high score flag
// and the same gift lists: if both came, the later flag would stand and the gifts would add up.
void BattleResultKeeper::readEvents(const Fields& answer) {
    if (answer.has("ranking_data")) analyzeRankingData(answer.part("ranking_data"));
    if (answer.has("score_attack_data")) analyzeScoreAttackData(answer.part("score_attack_data"));
    if (answer.has("raid_data")) analyzeRaidData(answer.part("raid_data"));
}

// ---- Rankings ----

void BattleResultKeeper::analyzeRankingData(const Fields& data) {
    Information* battle = battleInformationModel;
    battle->setIsHigeScore(data.flag("is_high_score"));
    battle->setIsRankingTimeout(data.flag("is_timeout"));
    battle->setNewRanking(data.number("new_ranking"));
    battle->setOldRanking(data.number("old_ranking"));
    // The player carries the new ranking as well, beyond this battle's information.
    My::player()->setRankingInGroup(battle->getNewRanking());
    for (const Fields& record : data.list("ranking_list")) {
        RankingModel* place = toRankingModel(record);
        // A rank of 0 or less is no place in the list.
        if (place->getRank() > 0) battle->rankingList.pushBack(place);
    }
    const auto markOf = [quest = battle->getArea()->getAreaId()](int id) {
        return StageEvaluationModel::createFromId(quest, id);
    };
    readMarks(data.part("gifts"), markOf, battle->rankingGifts);
    readMarks(data.part("gifts_next"), markOf, battle->rankingNextGifts);
    // Taken by reference, so that the id lands in the stored logs and not in copies.
    for (engine::Value& entry : battle->battleLogs)
        entry.asMap()["transaction_id"] = data.text("transaction_id");
}

// The party is read first, for the same player as the record, because readRanking takes it as an
// argument.
RankingModel* BattleResultKeeper::toRankingModel(const Fields& record) {
    return readRanking(record, readParty(record.list("party"), record.number("player_id")));
}

void BattleResultKeeper::analyzeScoreAttackData(const Fields& data) {
    Information* battle = battleInformationModel;
    const int quest = battle->getArea()->getAreaId(), stage = battle->getStage()->getStageId();
    battle->setIsHigeScore(data.flag("is_high_score"));
    battle->setTotalScore(data.bigNumber("score"));
    // The evaluation is worked out from the total score, so the score has to be set before it.
    battle->setEvaluation(ScoreAttackEvaluationModel::create(quest, stage, battle->getTotalScore()));
    const auto markOf = [quest, stage](int id) {
        return ScoreAttackEvaluationModel::createFromId(quest, stage, id);
    };
    readMarks(data.part("gifts"), markOf, battle->rankingGifts);
    readMarks(data.part("gifts_next"), markOf, battle->rankingNextGifts);
}

// ---- Raids ----

void BattleResultKeeper::addRequestRaidData(ValueMap& parameters) const {
    const Information& battle = *battleInformationModel;
    const RaidModel* raid = foughtRaid(battle);
    // Parameters stay untouched unless the stage has a raid and both the area and the stage are of
    // the raid type.
    if (!raid || battle.getArea()->getType() != QuestType::Raid ||
        battle.getStage()->getType() != StageType::Raid)
        return;
    parameters["raid_discovery_id"] = raid->getRaidDiscoveryId();
    parameters["raid_host_id"] = raid->getHostId();
    // This is the damage as counted in the battle; analyzeRaidData later replaces it with the
    // value from the answer.
    parameters["damage"] = battle.getRaidEnemyDamage();
}

void BattleResultKeeper::analyzeRaidData(const Fields& data) {
    // A discovery takes precedence: the raid just fought isn't updated then. With neither a
    // discovery nor a fought raid, only the transformation at the end runs.
    if (data.has("discovery")) {
        discoverRaid(data.number("raid_id"), data.part("discovery"));
    } else if (RaidModel* raid = foughtRaid(*battleInformationModel)) {
        // Remembered so that isRaidKill and isRaidEscape can judge the raid by the values set
        // here.
        raidModel = raid;
        raid->setCurrentHp(data.bigNumber("hp"));
        battleInformationModel->setRaidEnemyDamage(data.bigNumber("current_damage"));
        raidTotalDamage = data.bigNumber("total_damage");
    }
    PlayerTransformHelper::transformRaids(data);
}

// A boss whose quest nobody knows is none.
void BattleResultKeeper::discoverRaid(int raidId, const Fields& discovery) {
    const int quest = discovery.number("quest_id");
    RaidAreaModel* area = RaidAreaModel::create(quest);
    AssertMessage(area, __FILE__, __LINE__, "not found raidArea[%d]", quest);
    // Leaves before anything is set, so an unknown quest doesn't count as a discovery, and the
    // area isn't dereferenced below.
    if (!area) return;
    isRaidDiscovered = true;
    discoveryRaidAreaModel = area;
    raidModel = readRaid(raidId, discovery);
    // The names differ from those of a fought raid, where "hp" is what is left. Here "hp" is the
    // maximum: a start_hp of 800 with an hp of 1000 gives a boss at 800 of 1000.
    raidModel->setCurrentHp(discovery.bigNumber("start_hp"));
    raidModel->setMaxHp(discovery.bigNumber("hp"));
    PlayerTransformHelper::takeRaidLimits(*area);
}

// False as long as no raid has been read; the hit points may be 0 or below.
bool BattleResultKeeper::isRaidKill() const {
    return raidModel && raidModel->getCurrentHp() <= 0;
}

// A raid that ends at this very moment is still open. The hit points aren't looked at, so a beaten
// raid past its time answers true to this and to isRaidKill.
bool BattleResultKeeper::isRaidEscape() const {
    return raidModel && raidModel->getOpenUntil() < Quorvane::DateTime::now(true);
}

// ---- Boards ----

void BattleResultKeeper::handleTraversalRewads(const Fields& answer) {
    // Emptied first, as the rewards below are appended and a second call would double them.
    battleInformationModel->traversalRewards.clear();
    for (const Fields& record : answer.list("receive_traversal_rewards")) {
        // Records that give no reward are skipped, and a line gets its entry only with its first
        // reward.
        if (GiftItemModel* reward = readReward(record))
            battleInformationModel->traversalRewards[record.number("line")].pushBack(reward);
    }
}
