// The pages with the player's teams: three that turn in a ring, however many teams there are.
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Team/Picker/TeamView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr const char* kGlide = "TeamPickerView::rearrangeInDuration";
constexpr std::size_t kMiddle = 1;

float travelOf(Touch* touch) {
    return touch->getLocation().x - touch->getStartLocation().x;
}

}  // namespace

void TeamPickerView::rearrange() {
    float x = -engine::Director::getInstance()->getWinSize().width;
    for (TeamView* page : teamViews) {
        page->setPositionX(x);
        x += engine::Director::getInstance()->getWinSize().width;
    }
}

// Half of what is left, each frame.
void TeamPickerView::rearrangeInDuration() {
    schedule(
        [this](float) {
            constexpr float kThere = 10;
            const float left = -teamViews[kMiddle]->getPositionX();
            if (std::abs(left) < kThere) {
                rearrange();
                unschedule(kGlide);
                return;
            }
            for (TeamView* page : teamViews) page->setPositionX(page->getPositionX() + left / 2);
        },
        kGlide);
}

void TeamPickerView::moveTo(long index) {
    const auto& teams = keeper->getTeams();
    const long count = static_cast<long>(teams.size());
    currentPage = index;
    for (long i = 0; i < 3; ++i) {
        teamViews[static_cast<std::size_t>(i)]->set(
            teams[static_cast<std::size_t>((index + i - 1 + count) % count)]);
    }
    onPageChanged();
}

// A page that still glides is put in its place first.
void TeamPickerView::endGlide() {
    if (!isScheduled(kGlide)) return;
    unschedule(kGlide);
    rearrange();
}

void TeamPickerView::moveNext() {
    endGlide();
    RefPtr<TeamView> page = teamViews.front();
    teamViews.erase(0);
    teamViews.pushBack(page);
    turnTo(currentPage + 1, page, 1);
}

void TeamPickerView::movePrevious() {
    endGlide();
    RefPtr<TeamView> page = teamViews.back();
    teamViews.popBack();
    teamViews.insert(0, page);
    turnTo(currentPage - 1, page, -1);
}

// The page that was out of sight shows the team beyond the new one.
void TeamPickerView::turnTo(long index, TeamView* page, long neighbour) {
    const auto& teams = keeper->getTeams();
    const long count = static_cast<long>(teams.size());
    currentPage = (index + count) % count;
    page->set(teams[static_cast<std::size_t>((currentPage + neighbour + count) % count)]);
    onPageChanged();
    rearrangeInDuration();
}

bool TeamPickerView::isHelperTooMany() const {
    AreaModel* area = keeper->getSelectedArea();
    StageModel* stage = keeper->getSelectedStage();
    if (area && area->isThreeMembers() && keeper->getHelper() &&
        (!stage || stage->getHelpUnitStatusId() <= 0))
        return true;
    return keeper->isHelperInTeam();
}

void TeamPickerView::onPageChanged() {
    TeamModel* team = shownTeam();
    keeper->select(team);
    My::player()->setCurrentTeamSeq(team->getSeq());
    bool isRefused = isHelperTooMany();
    StageModel* stage = keeper->getSelectedStage();
    FriendModel* helper = keeper->getHelper();
    for (int i = 0; i < 4 && stage && !isRefused; ++i) {
        UnitModel* unit = i < 3 ? team->getUnit(i) : helper ? helper->getHelper() : nullptr;
        isRefused = unit && !stage->canEntry(unit);
    }
    layout->setShown("DIsabled", isRefused);
    updateAutoButton();
    if (isGuest()) setTeamUnitLargeSprite();
    Quorvane::AudioManager::getInstance()->playEffect("sse_037");
}

// ---- Swipes ----

// A team that isn't saved stays where it is: a swipe asks what shall become of it.
void TeamPickerView::listenForSwipes() {
    constexpr float kSwipe = 30, kTurn = 100;
    MainScene* scene = MainScene::currentScene();
    if (!scene) return;
    touchListener = engine::TouchListener::create();
    auto canTurn = [this] { return keeper->getTeams().size() > 1; };
    touchListener->onTouchBegan = [this, canTurn](Touch*, Event*) {
        const bool isFree = canTurn() && preset == Preset::None;
        if (isFree) endGlide();
        return isFree;
    };
    touchListener->onTouchMoved = [this, canTurn](Touch* touch, Event*) {
        if (!canTurn()) return;
        if (std::abs(travelOf(touch)) >= kSwipe) Quorvane::GestureCancel::send();
        if (preset != Preset::None) return;
        for (TeamView* page : teamViews) page->setPositionX(page->getPositionX() + touch->getDelta().x);
    };
    touchListener->onTouchEnded = touchListener->onTouchCancelled = [this, canTurn](Touch* touch, Event*) {
        const float travel = travelOf(touch);
        if (!canTurn()) return;
        if (preset != Preset::None) {
            if (std::abs(travel) >= kSwipe) saveTeamAndDoAction([] {}, "");
        } else if (travel >= kTurn) {
            movePrevious();
        } else if (travel <= -kTurn) {
            moveNext();
        } else {
            rearrangeInDuration();
        }
    };
    scene->addSwipeListener(touchListener);
}
