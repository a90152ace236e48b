#pragma once

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/View/Router/TransitViews.h"
#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/View/Pager/Carousel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"

class Badge;
class BugIcon;
class TeamModel;
class UnitModel;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class ProgressTimer;
class Sprite;
}  // namespace engine

// The home screen: the team on a turning ring, banners, and buttons to the game's places, with badges where
// something waits.
//
// Stand-in: scratch card, recommended quest, missions, a unit's words, the magnified view, and the
// tutorials' forms aren't here yet.
class MyPageView : public Quorvane::ViewBase,
                   public MyPageKeeper::Delegate,
                   public Drelm::Framework::UI::IUIInputDelegate,
                   public Quorvane::HierarchicalScene::Delegate {
public:
    class Banners;       // MyPageBanners.h: the strip of banners
    class CarouselItem;  // one unit on the ring

    static MyPageView* create(MyPageKeeper* keeper) { return engine::make<MyPageView>(keeper); }
    bool init(MyPageKeeper* keeper);

    std::string getViewId() const override { return "MyPageView"; }
    void onEnter() override;
    void onExit() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;
    bool canBack() override { return normalView; }

    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnPressed(Touch* touch, Node* node, int count) override;
    void transitionTo(TransitViews kind);
    // The stage that was played last, as far as it is open.
    static void goSavedPreviousQuest();

    void updateQuestBadges();
    void updateGiftBadges();
    void updateFriendBadges();
    void updateEventBadges();
    void updateDefragEventBadges();

private:
    void findNodes();
    void placeBanners();
    void showTips();
    void openEventPage();
    void openMulti();

    // ---- What opens by itself on arrival: MyPageArrival.cpp ----
    void showPending(int step);
    void arrivalEnded();

    // ---- MyPageCarousel.cpp ----
    static TeamModel* shownTeam();
    void carouselTapped(int index);
    void carouselPressed(int index);
    void carouselScrolling(bool);
    void carouselScrolled(bool);
    void resetUnitStatusPanel();

    void successLoad() override;
    void failLoad(int code) override;
    void successInquireBadgeCounts() override;
    void successInquireInformations() override;

    RefPtr<MyPageKeeper> keeper;
    RefPtr<MyPageKeeper::EventInformationDate> eventInformation;  // the notice that "btn_Event" opens
    Drelm::Framework::UI::UILayer* layout = nullptr;
    Banners* banners = nullptr;
    Quorvane::Carousel* carousel = nullptr;
    Badge *giftBadge = nullptr, *questBadge = nullptr, *eventPageBadge = nullptr, *friendBadge = nullptr,
          *raidBadge = nullptr;
    engine::ProgressTimer *unitInfoGauge = nullptr,
                          *basicStatusGauge = nullptr;  // grow behind a unit's values
    bool normalView = false;
};
