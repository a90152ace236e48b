#include "Classes/Keeper/Mission/MissionKeeper.h"

#include "Classes/Keeper/Answer/Notice.h"
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Mission/MissionMerge.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Thread/Compute.h"

#include <algorithm>

using Quorvane::DateTime;

namespace {

constexpr int kFolderOverflow = 2003;

struct Kind {
    MissionType type;
    const char* name;
};
constexpr Kind kKinds[] = {
    {MissionType::Normal, "normal"}, {MissionType::Daily, "daily"}, {MissionType::Weekly, "weekly"}};

const char* nameOf(MissionType type) {
    return std::find_if(std::begin(kKinds), std::end(kKinds),
                        [&](const Kind& kind) { return kind.type == type; })
        ->name;
}

// The same mission in the session's list, or null.
MissionModel* listed(MissionType type, int playerMissionId) {
    for (MissionModel* mission : My::missions().all()) {
        if (mission->getType() == type && mission->getPlayerMissionId() == playerMissionId) return mission;
    }
    return nullptr;
}

using SetDate = void (MissionModel::*)(const DateTime&);

// In the stored mission, and in the session's list.
void mark(MissionModel* mission, SetDate set, const DateTime& date) {
    (mission->*set)(date);
    mission->save();
    if (MissionModel* same = listed(mission->getType(), mission->getPlayerMissionId())) (same->*set)(date);
}

bool needsFolder(MissionModel* mission) {
    const auto& rewards = mission->getAchievements();
    return std::any_of(rewards.begin(), rewards.end(), [](const GiftItemModel* reward) {
        UnitModel* unit = reward->getType() == GiftType::Unit ? reward->getUnit() : nullptr;
        return unit && !unit->isEnhanceMaterial() && !unit->isAwakeMaterial();
    });
}

// Here a balance of 0 means that it hasn't changed.
Quorvane::Fields withoutEmptyBalances(const Quorvane::Fields& answer) {
    engine::ValueMap block = answer.raw().asMap();
    for (const char* name : {"bits", "links", "ghosts"}) {
        if (answer.number(name) <= 0) block.erase(name);
    }
    return Quorvane::Fields(engine::Value(std::move(block)));
}

}  // namespace

void MissionKeeper::tell(Answered answered) {
    if (delegate) (delegate->*answered)();
}

void MissionKeeper::tell(Refused refused, int code) {
    if (delegate) (delegate->*refused)(code);
}

void MissionKeeper::inquireMissions() {
    auto done = [this](const Fields& answer) {
        if (!delegate) return;
        const bool canReview = Quorvane::MyBase::application()->isCustomerReviewEnabled();
        Quorvane::computeThen(
            "MissionKeeper::successInquireMissions", [=] { return mergeMissions(answer, canReview); },
            [self = RefPtr<MissionKeeper>(this)](MissionMerge merged) {
                My::missions().all() = std::move(merged.missions);
                My::missions().clearCache();
                for (MissionModel* mission : merged.advancedGuideMissions)
                    Notice{Notice::GuideMissionAdvanced, mission}.announce();
                for (MissionModel* mission : merged.completed)
                    Notice{Notice::MissionCompleted, mission}.announce();
                self->tell(&Delegate::successInquireMissions);
            });
    };
    ask("mission/list", {}, done, [this](int code) { tell(&Delegate::failInquireMissions, code); });
}

void MissionKeeper::check(MissionModel* mission) {
    if (mission->getStatus() != MissionState::New) return tell(&Delegate::successCheck);
    auto done = [this, mission = RefPtr<MissionModel>(mission)](const Fields&) {
        mark(mission, &MissionModel::setCheckedDate, DateTime::now(true));
        tell(&Delegate::successCheck);
    };
    ask("mission/update_checked_date",
        {{"player_mission_id", mission->getPlayerMissionId()}, {"type", nameOf(mission->getType())}}, done,
        [this](int code) { tell(&Delegate::failCheck, code); });
}

void MissionKeeper::check(const engine::Vector<MissionModel*>& missions) {
    const auto now = DateTime::now(true);
    Quorvane::Transaction writes;
    for (MissionModel* mission : missions) {
        // What the player doesn't have yet, nobody has seen.
        if (mission->getPlayerMissionId() >= 0 && mission->getStatus() != MissionState::Upcoming)
            mark(mission, &MissionModel::setCheckedDate, now);
    }
    writes.commit();
}

void MissionKeeper::receive(MissionModel* mission) {
    if (needsFolder(mission) && static_cast<int>(My::folder().size()) > My::player()->getFolderSize())
        return tell(&Delegate::failReceive, kFolderOverflow);
    auto done = [this, mission = RefPtr<MissionModel>(mission)](const Fields& answer) {
        Quorvane::Transaction writes;
        applyReceipt(answer);
        mark(mission, &MissionModel::setReceivedDate, DateTime::now(true));
        writes.commit();
        My::missions().clearCache();
        My::player()->setCurrentGuideMissionCategoryId(answer.number("guide_mission_category_id"));
        tell(&Delegate::successReceive);
    };
    send("mission/receive_achievement",
         {{"player_mission_id", mission->getPlayerMissionId()}, {"type", nameOf(mission->getType())}}, done,
         [this](int code) { tell(&Delegate::failReceive, code); });
}

void MissionKeeper::applyReceipt(const Fields& answer) {
    receivedUnits = applyRewards(withoutEmptyBalances(answer)).units;
}

void MissionKeeper::collectivelyReceive(MissionModel::Category* category) {
    auto done = [this](const Fields& answer) {
        folderLimit = answer.flag("is_folder_limit");
        receivedError = answer.flag("is_received_error");
        const auto now = DateTime::now(true);
        Quorvane::Transaction writes;
        for (std::size_t i = 0; i < receivedIds.size(); ++i) {
            receivedIds[i].clear();
            for (const Fields& id : answer.list(kKinds[i].name)) {
                receivedIds[i].push_back(id.number());
                if (MissionModel* mission = listed(kKinds[i].type, id.number()))
                    mark(mission, &MissionModel::setReceivedDate, now);
            }
        }
        applyReceipt(answer);
        writes.commit();
        My::missions().clearCache();
        tell(&Delegate::successCollectivelyReceive);
    };
    send("mission/bulk_receive_achievements", {{"category_id", category->getId()}}, done,
         [this](int code) { tell(&Delegate::failCollectivelyReceive, code); });
}

void MissionKeeper::report(const std::string& path, engine::ValueMap parameters, Answered answered,
                           Refused refused) {
    send(
        "mission/" + path, std::move(parameters), [this, answered](const Fields&) { tell(answered); },
        [this, refused](int code) { tell(refused, code); });
}

void MissionKeeper::completeReview() {
    report("review_completed", {}, &Delegate::successCompleteReview, &Delegate::failCompleteReview);
}

void MissionKeeper::completeFollowTwitter() {
    report("follow_completed", {}, &Delegate::successCompleteFollowTwitter,
           &Delegate::failCompleteFollowTwitter);
}

void MissionKeeper::completeInstallInformationApp() {
    report("install_info_app_completed", {}, &Delegate::successCompleteInstallInformationApp,
           &Delegate::failCompleteInstallInformationApp);
}

void MissionKeeper::completeJoinCommunity(const std::string& code) {
    report("join_community_completed", {{"serial_code", code}, {"serial_type", "Lobi"}},
           &Delegate::successCompleteJoinCommunity, &Delegate::failCompleteJoinCommunity);
}

void MissionKeeper::completeUnconditional(int missionId) {
    report("complete_mission", {{"mission_id", missionId}}, &Delegate::successCompleteUnconditional,
           &Delegate::failCompleteUnconditional);
}

void MissionKeeper::completeOtherApplicationsMission(const std::string& type, const std::string& code) {
    report("other_applications_mission_completed", {{"serial_code", code}, {"serial_type", type}},
           &Delegate::successCompleteOtherApplicationsMission,
           &Delegate::failCompleteOtherApplicationsMission);
}

void MissionKeeper::completeClientEvent(const std::string& value) {
    auto done = [this, value](const Fields&) {
        const auto now = DateTime::now(true);
        Quorvane::Transaction writes;
        for (MissionModel* mission : My::missions().of(AchievementCriterionType::ClientEvents, value)) {
            if (mission->isActive()) mark(mission, &MissionModel::setCompletedDate, now);
        }
        writes.commit();
        My::missions().clearCache();
        tell(&Delegate::successCompleteClientEvent);
    };
    ask("mission/client_request", {{"event_value", value}}, done,
        [this](int code) { tell(&Delegate::failCompleteClientEvent, code); });
}
