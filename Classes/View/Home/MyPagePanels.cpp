// The home screen's panels: the recommended quest, and how far the player is with the missions.
#include "Classes/Notification/GuideMissionNotifier.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Quorvane::Localized;
using Quorvane::Number;

namespace {

constexpr const char *kWanted = "SHOW_RECOMMEND_QUEST", *kDisplay = "DISPLAY_RECOMMEND_QUEST";

bool isDone(MissionModel* mission) {
    const MissionState state = mission->getStatus();
    return state == MissionState::Completed || state == MissionState::Received;
}

int countDone(const engine::Vector<MissionModel*>& missions) {
    return static_cast<int>(std::count_if(missions.begin(), missions.end(), isDone));
}

}  // namespace

// ---- The recommended quest ----

// Chosen once for each screen; what the player switches off meanwhile goes.
void MyPageView::buildRecommendedQuest() {
    const bool isDisplayed = engine::SettingsStore::getBool(kDisplay, true);
    if (recommendQuestLayer) {
        if (!isDisplayed) dropRecommendedQuest();
        return;
    }
    recommendQuestLayer = layout->GetChildLayer("recommend_quest");
    recommendStageData = StageModel::getRecommendStageData();
    StageModel* stage = recommendStageData ? recommendStageData->getStage() : nullptr;
    // Only events have a picture to tap.
    auto* event = stage ? dynamic_cast<EventAreaModel*>(stage->getArea()) : nullptr;
    if (!event || guidesPlayer() || !isDisplayed || !TemporaryStoreModel::getBoolForKey(kWanted, true) ||
        !stage->isAvailable() || stage->getArea()->isReachLimit())
        return dropRecommendedQuest();
    for (const char* button : {"btn_close", "btn_banner"})
        recommendQuestLayer->AddInputDelegate(button, this);
    recommendQuestLayer->setText("stage", stage->getName());
    recommendQuestLayer->setPicture("banner", ImageStore::getImage(event->getImageFilename()));
}

void MyPageView::dropRecommendedQuest() {
    recommendQuestLayer->removeAllChildren();
}

// For good, also when the player leaves before it has gone.
void MyPageView::closeRecommendedQuest() {
    TemporaryStoreModel::setBoolForKey(kWanted, false);
    if (auto* button =
            recommendQuestLayer->GetUIComponent<Drelm::Framework::UI::Component::UINodeButton>("btn_close"))
        button->setTouchEnabled(false);
    Drelm::Framework::UI::playTimelineThen(recommendQuestLayer, "close",
                                           engine::whileAlive(this, [this] { dropRecommendedQuest(); }));
}

// ---- Missions ----

void MyPageView::missionsArrived() {
    updateMissionBadges();
    updateDefragEventBadges();
    showMissionCount();
    GuideMissionNotifier::subscribe();
    if (Missions::hasActiveGuideMission()) showGuideMissions();
}

// Of today's
void MyPageView::showMissionCount() {
    const Quorvane::DateTime now = Quorvane::DateTime::now(true);
    int total = 0, done = 0;
    for (MissionModel* mission : My::missions().of(MissionCategoryType::Daily)) {
        if (mission->getBeginDate() > now || mission->getExpiredDate() < now) continue;
        ++total;
        done += isDone(mission) ? 1 : 0;
    }
    if (total > 0) layout->setText("count_label", Number::format(done, total, "%d/%d"));
}

void MyPageView::showGuideMissions() {
    constexpr engine::Color4B kBlue{3, 126, 254, 255};
    int category = My::player()->getCurrentGuideMissionCategoryId(), level = 1, total = 0, done = 0;
    for (const auto& [number, missions] : My::missions().ofGuideMissionsSortedByLevel()) {
        if (missions.empty()) continue;
        if (category == 0) category = missions.front()->getCategoryId();
        if (missions.front()->getCategoryId() != category) continue;
        level = number;
        total = static_cast<int>(missions.size());
        done = countDone(missions);
        break;
    }
    auto text = [](const char* key) { return Localized::textOf("MyPageView", key); };
    UILayer* panel = layout->GetChildLayer("guide_mission");
    if (auto* label = panel->GetUIComponent<engine::Label>("level")) {
        outlineCaption(label, 16, kBlue);
        label->setString(Number::format(level, text("GUIDE_MISSION_LEVEL")));
    }
    if (auto* label = panel->GetUIComponent<engine::Label>("description")) {
        label->setTextColor(kBlue);
        label->setString(Number::format(done, total, text("GUIDE_MISSION_ACHIEVEMENT")));
    }
    panel->playTimeline("open");
}
