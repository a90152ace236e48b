// All rewards of a page at once, which are then shown row by row.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Mission/MissionView.h"
#include "Classes/View/Unit/Receipt.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::UI::playTimelineThen;
using engine::whileAlive;

namespace {

constexpr int kFolderIsFull = 2003;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("MissionView", key);
}

}  // namespace

void MissionView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name == "collectively_receive" && canCollectivelyReceive()) confirmReceivingAll();
}

bool MissionView::canCollectivelyReceive() {
    Vector<MissionModel*> waiting;
    for (MissionModel* mission : missions) {
        if (mission->getStatus() == MissionState::Completed) waiting.pushBack(mission);
    }
    if (waiting.empty()) {
        DialogLayer::showOKDialog(text("NO_ITEM_TO_RECEIVE"), nullptr);
        return false;
    }
    const bool hasRoom =
        !isFolderOverfull() || std::any_of(waiting.begin(), waiting.end(), [](MissionModel* mission) {
            const Vector<GiftItemModel*>& rewards = mission->getAchievements();
            return std::any_of(rewards.begin(), rewards.end(),
                               [](GiftItemModel* reward) { return !unitRewardOf({reward}); });
        });
    if (!hasRoom) showFailure(kFolderIsFull);
    return hasRoom;
}

void MissionView::confirmReceivingAll() {
    DialogLayer::showTwoButtonDialog(
        text("COLLECTIVELY_RECEIVE"), text("DETAIL_RECEIVE"), text("DETAIL_CLOSE"),
        whileAlive(this, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            if (button != DialogLayer::Button1) return;
            showLoading();
            keeper->collectivelyReceive(category);
        }));
}

void MissionView::successCollectivelyReceive() {
    loading = nullptr;
    const std::vector<int> received[] = {keeper->getReceivedMissonIds(), keeper->getReceivedDailyMissonIds(),
                                         keeper->getReceivedWeeklyMissonIds()};
    // Each kind has numbers of its own.
    auto isReceived = [&](const MissionModel* mission) {
        const std::vector<int>& ids = received[mission->getType() == MissionType::Daily    ? 1
                                               : mission->getType() == MissionType::Weekly ? 2
                                                                                           : 0];
        return std::find(ids.begin(), ids.end(), mission->getPlayerMissionId()) != ids.end();
    };
    receivedMissions.clear();
    for (MissionModel* mission : missions) {
        if (isReceived(mission)) receivedMissions.pushBack(mission);
    }
    hasReceivedUnit = std::any_of(
        receivedMissions.begin(), receivedMissions.end(),
        [](MissionModel* mission) { return unitRewardOf(mission->getAchievements()) != nullptr; });
    if (!receivedMissions.empty()) {
        touches = TouchInterceptor::hold(this);
        table->scrollTo(missions.getIndex(receivedMissions[0]));
        return showCollectivelyReceiveAnime();
    }
    const bool isFull = keeper->getIsFolderLimit();
    DialogLayer::showOKDialog(text("NO_ITEM_TO_RECEIVE"), [isFull](auto*, auto) {
        if (isFull) showFailure(kFolderIsFull);
    });
}

void MissionView::failCollectivelyReceive(int code) {
    giveUp(loading, code);
}

// The next one. Those that aren't in sight are scrolled to.
void MissionView::showCollectivelyReceiveAnime() {
    constexpr float kPause = 0.05f, kPauseAfterScrolling = 0.1f;
    RefPtr<MissionModel> mission = receivedMissions[0];
    receivedMissions.erase(0);
    const long index = missions.getIndex(mission);
    const bool isInSight = rowOf(index) != nullptr;
    if (!isInSight) table->scrollTo(index);
    mission->setReceivedDate(Quorvane::DateTime::now(true));
    auto* row = rowOf(index);
    if (receivedMissions.empty())
        return playTimelineThen(row, "GetReward_Last", whileAlive(this, [this] { endCollectiveReceipt(); }));
    if (row) row->playTimeline("GetReward");
    scheduleOnce([this](float) { showCollectivelyReceiveAnime(); }, isInSight ? kPause : kPauseAfterScrolling,
                 "next");
}

void MissionView::endCollectiveReceipt() {
    touches = nullptr;
    if (hasUnitNews()) return showUnitNewsThen(this, [] {});
    const bool isFull = keeper->getIsFolderLimit();
    if (isFull || keeper->getIsReceivedError()) {
        DialogLayer::showOKDialog(text("DIALOG_FAIL_GET_MISSION"), [isFull](auto*, auto) {
            if (isFull) showFailure(kFolderIsFull);
        });
    } else if (isFolderOverfull() && hasReceivedUnit) {
        showFailure(kFolderIsFull);
    }
}
