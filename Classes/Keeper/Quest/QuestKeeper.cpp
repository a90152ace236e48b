#include "Classes/Keeper/Quest/QuestKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Thread/Compute.h"

#include <cmath>
#include <cstdlib>

using Quorvane::DateTime;

namespace {

constexpr double kFreshMinutes = 30;
constexpr int kFolderOverflow = 2003, kNotStored = -9000;

DateTime lastUpdated = DateTime::min();
std::map<int, std::string> rewardUrls;

bool hasEnded(AreaModel* area, const DateTime& now) {
    return dynamic_cast<EventAreaModel*>(area) && area->getType() != QuestType::Raid &&
           area->getType() != QuestType::Ranking && area->getEnd() < now;
}

void readRanking(const Quorvane::Fields& ranking) {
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

int QuestKeeper::canExplore() {
    return static_cast<int>(My::folder().size()) > My::player()->getFolderSize() ? kFolderOverflow : 0;
}

void QuestKeeper::select(BattleInformationModel::PlayMode mode) {
    information->setPlayMode(mode);
}

bool QuestKeeper::shouldUpdate() {
    const DateTime now = DateTime::now(true);
    for (AreaModel* area : My::quests()) {
        if (hasEnded(area, now)) return true;
    }
    return lastUpdated.getHours() != now.getHours() ||
           std::abs(DateTime::getTimeSpanIn(Quorvane::TimeUnits::Minutes, &lastUpdated, &now)) >
               kFreshMinutes;
}

void QuestKeeper::clearCache() {
    lastUpdated = DateTime::min();
}

std::string QuestKeeper::getRewardUrl(int questId) {
    auto found = rewardUrls.find(questId);
    return found == rewardUrls.end() ? "" : found->second;
}

void QuestKeeper::requestQuestList() {
    setStatus(Quorvane::KeeperState::Requesting);
    auto updated = [self = RefPtr<QuestKeeper>(this)] {
        self->setStatus(Quorvane::KeeperState::Idle);
        if (self->delegate) self->delegate->questListUpdated();
    };
    if (!shouldUpdate()) return readLists(updated);
    auto failed = [this](int code) {
        setStatus(Quorvane::KeeperState::Idle);
        if (delegate) delegate->failRetrieveQuestList(code);
    };
    auto done = [this, updated, failed](const Fields& answer) {
        Quorvane::Transaction writes;
        const bool isStored = StageModel::deleteAllStatus() &&
                              StageModel::insertPlayerQuests(answer.raw("quests").asVector()) &&
                              writes.commit();
        // The old list stays, and the next visit asks again.
        if (!isStored) return failed(kNotStored);
        store(answer);
        readLists(updated);
    };
    send("quest/list", {}, done, failed);
}

// Stand-in: raids, total war and score attacks aren't read yet.
void QuestKeeper::store(const Fields& answer) {
    lastUpdated = DateTime::now(true);
    My::player()->setCountOfFreeUnlockable(answer.number("free_unlock_capacity"));
    BattleInformationModel::m_iMultiPlayCount = answer.number("multiplay_count");
    BattleInformationModel::m_bMultiDisabled = answer.flag("is_multi_disabled");
    BattleInformationModel::m_strMultiDisabledMessage = answer.text("multi_disabled_msg");
    rewardUrls.clear();
    for (const auto& [quest, url] : answer.members("quest_rewards"))
        rewardUrls[std::atoi(quest.c_str())] = url.text();
    if (answer.has("ranking_data")) readRanking(answer.part("ranking_data"));
}

void QuestKeeper::readLists(std::function<void()> then) {
    struct Lists {
        Vector<AreaModel*> available, announced;
    };
    Quorvane::computeThen(
        "QuestKeeper::requestQuestsSucceed",
        [] {
            return Lists{AreaModel::getAllAvailableAreas(), AreaModel::getAllPreviewAreas()};
        },
        [then = std::move(then)](Lists lists) {
            My::quests() = std::move(lists.available);
            My::previewQuests() = std::move(lists.announced);
            then();
        });
}
