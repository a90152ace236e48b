/*
 * Brings the quest lists of My up to date, from a fresh server answer or from local data alone.
 * Both ways meet in refresh, which stores an answer if there is one, reads the lists and then
 * reports to the delegate. The time of the last answer and the reward addresses belong to the
 * file, not to one controller, so a new QuestKeeper goes on with what an earlier one fetched.
 */
#include "Classes/Keeper/Quest/QuestKeeper.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Thread/Compute.h"

#include <cmath>
#include <cstdlib>

using Quorvane::DateTime;
using Quorvane::Fields;

namespace {

// The span must exceed this: at exactly 30 minutes the list still counts as recent.
constexpr double kFreshMinutes = 30;
// The second code is made on the device, when an answer arrived but could not be stored.
constexpr int kFolderOverflow = 2003, kNotStored = -9000;

DateTime lastUpdated = DateTime::min();
std::map<int, std::string> rewardUrls;

// Raids and rankings are left out here, so their end alone does not cause a new request.
bool hasEnded(AreaModel* area, const DateTime& now) {
    return dynamic_cast<EventAreaModel*>(area) && area->getType() != QuestType::Raid &&
           area->getType() != QuestType::Ranking && area->getEnd() < now;
}

struct Lists {
    Vector<AreaModel*> available, announced;
};

// The two tests are independent: an area may stand in both lists, in one or in neither.
Lists readLists() {
    Lists lists;
    for (AreaModel* area : AreaModel::getAllAreas()) {
        if (area->isVisible()) lists.available.pushBack(area);
        if (area->shouldShowOnSchedule()) lists.announced.pushBack(area);
    }
    return lists;
}

// The player's best runs, each with its stage.
engine::ValueVector readScores(const Fields& answer) {
    // The nested answer becomes flat: a stage with three runs gives three entries that share
    // quest_id and stage_id.
    engine::ValueVector scores;
    for (const Fields& stage : answer.list("score_attack_data")) {
        for (const Fields& run : stage.list("self_ranking")) {
            ValueMap score{{"quest_id", stage.number("quest_id")}, {"stage_id", stage.number("stage_id")}};
            for (const char* name :
                 {"total_score", "field_score", "clear_bonus", "unit_bonus", "evaluation_id", "party"})
                score[name] = run.raw(name);
            scores.push_back(std::move(score));
        }
    }
    return scores;
}

// The steps stop at the first that returns false, so the commit is reached just when all three
// before it have succeeded.
bool storeProgress(const Fields& answer) {
    Quorvane::Transaction writes;
    return StageModel::replaceAllStatus(answer.values("quests")) &&
           ScoreAttackStageModel::deleteAllResults() &&
           ScoreAttackStageModel::insertResults(readScores(answer)) && writes.commit();
}

void readRanking(const Fields& ranking) {
    PlayerModel* player = My::player();
    player->setRankingInGroup(ranking.number("group_ranking"));
    player->setRankingInTotal(ranking.number("total_ranking"));
    player->setRankingTitleId(ranking.number("ranking_title_id"));
    player->setRankingBestScore(ranking.bigNumber("score"));
    RankingAreaModel::setRankingFixed(ranking.number("is_fixed") == 1);
}

}  // namespace

bool QuestKeeper::init() {
    information = BattleInformationModel::create();
    if (delegate) delegate->showOnInit();
    return true;
}

// A full folder is still allowed: with room for 100, 100 units give 0 and 101 give 2003.
int QuestKeeper::canExplore() {
    return static_cast<int>(My::folder().size()) > My::player()->getFolderSize() ? kFolderOverflow : 0;
}

void QuestKeeper::select(BattleInformationModel::PlayMode mode) {
    information->setPlayMode(mode);
}

// A list from 10:50 is old at 11:05, since the hour differs, and one from 10:05 is old at 10:36,
// after 31 minutes. The minutes also catch the same hour on another day, and the absolute value
// catches a clock that was set back.
bool QuestKeeper::shouldUpdate() {
    const DateTime now = DateTime::now(true);
    for (AreaModel* area : My::quests()) {
        if (hasEnded(area, now)) return true;
    }
    return lastUpdated.getHours() != now.getHours() ||
           std::abs(DateTime::getTimeSpanIn(Quorvane::TimeUnits::Minutes, &lastUpdated, &now)) >
               kFreshMinutes;
}

// Resets just the time; the lists and reward addresses stay usable until a new answer replaces
// them.
void QuestKeeper::clearCache() {
    lastUpdated = DateTime::min();
}

std::string QuestKeeper::getRewardUrl(int questId) {
    auto found = rewardUrls.find(questId);
    return found == rewardUrls.end() ? "" : found->second;
}

// Without a need to ask, refresh gets no answer: nothing is stored or taken, but the lists are
// still read anew and the delegate is told in the same way.
void QuestKeeper::requestQuestList() {
    setStatus(Quorvane::KeeperState::Requesting);
    if (!shouldUpdate()) return refresh(std::nullopt);
    ask(
        "quest/list", {}, [this](const Fields& answer) { refresh(answer); },
        [this](int code) { requestQuestsFailed(code); });
}

// Serves both a refusal by the server and an answer that could not be stored.
void QuestKeeper::requestQuestsFailed(int code) {
    setStatus(Quorvane::KeeperState::Idle);
    if (delegate) delegate->failRetrieveQuestList(code);
}

void QuestKeeper::refresh(const std::optional<Fields>& answer) {
    // An empty result means that storing failed, which keeps it apart from lists that merely have
    // no entries.
    auto work = [answer] {
        const bool isStored = !answer || storeProgress(*answer);
        return isStored ? std::optional(readLists()) : std::nullopt;
    };
    // The counted pointer keeps the controller alive until this step has run. The answer is taken
    // here, after it was stored, so a failed store leaves lastUpdated alone.
    auto then = [self = RefPtr<QuestKeeper>(this), answer](const std::optional<Lists>& lists) {
        // The old lists stay, and the next visit asks again.
        if (!lists) return self->requestQuestsFailed(kNotStored);
        My::quests() = lists->available;
        My::previewQuests() = lists->announced;
        if (answer) take(*answer);
        self->setStatus(Quorvane::KeeperState::Idle);
        if (self->delegate) self->delegate->questListUpdated();
    };
    Quorvane::computeThen("QuestKeeper::requestQuestsSucceed", work, then);
}

void QuestKeeper::take(const Fields& answer) {
    lastUpdated = DateTime::now(true);
    My::player()->setCountOfFreeUnlockable(answer.number("free_unlock_capacity"));
    BattleInformationModel::m_iMultiPlayCount = answer.number("multiplay_count");
    BattleInformationModel::m_bMultiDisabled = answer.flag("is_multi_disabled");
    BattleInformationModel::m_strMultiDisabledMessage = answer.text("multi_disabled_msg");
    PlayerTransformHelper::transformRaids(answer.part("raid_data"));
    PlayerTransformHelper::transformTotalWars(answer.part("total_war_data"));
    // Emptied first, so a quest that the new answer omits loses its address. The keys come as
    // text, such as "120" for quest 120.
    rewardUrls.clear();
    for (const auto& [quest, url] : answer.members("quest_rewards"))
        rewardUrls[std::atoi(quest.c_str())] = url.text();
    // Without this part the player's earlier ranking values stay.
    if (answer.has("ranking_data")) readRanking(answer.part("ranking_data"));
}
