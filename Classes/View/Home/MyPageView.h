#pragma once

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/View/Router/TransitViews.h"
#include "Classes/models/Mission/PanelMissionModel.h"
#include "Classes/models/Quest/Stage/RecommendStageData.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"

#include <functional>
#include <memory>
#include <vector>

class BackgroundCommunicator;
class Badge;
class TeamModel;
class UnitModel;
namespace Battle {
class SerifCutinLayer;
}
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class Carousel;
class ScrollView;
}  // namespace Quorvane
namespace engine {
class CustomEventListener;
class ProgressTimer;
class Sprite;
class TouchListener;
}  // namespace engine

// The home screen: the team on a turning ring, banners, and buttons to the game's places, with badges where
// something waits. On arrival it tells its news, one after the other.
//
// Its files: MyPageView.cpp the screen itself, MyPageArrival.cpp the news, MyPageButtons.cpp where the
// buttons lead, MyPageBadges.cpp what waits behind them, MyPagePanels.cpp scratch card, missions and the
// recommended quest, MyPageCarousel.cpp the team, MyPageMagnified.cpp the team alone.
class MyPageView : public Quorvane::ViewBase,
                   public MyPageKeeper::Delegate,
                   public Drelm::Framework::UI::IUIInputDelegate,
                   public Quorvane::HierarchicalScene::Delegate,
                   public PurchaseKeeper::Delegate {
public:
    class Banners;                     // MyPageBanners.h: the strip of banners
    class CarouselItem;                // one unit on the ring
    class OperationExplanationDialog;  // how to look at the team
    class RemindItemStoreDialogLayer;  // which traders leave soon

    // Newcomers get a form of it that guides them: TutorialMyPageView.h.
    static MyPageView* create(MyPageKeeper* keeper);
    ~MyPageView() override;
    virtual bool init(MyPageKeeper* given);

    std::string getViewId() const override { return "MyPageView"; }
    void onEnter() override;
    void onExit() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void nodeDeactivated(bool pushedOver) override;
    bool canBack() override { return normalView; }

    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnPressed(Touch* touch, Node* node, int count) override;
    void transitionTo(TransitViews kind);
    // The stage that was played last, as far as it is open.
    static void goSavedPreviousQuest();

    // ---- Badges ----
    virtual void updateMissionBadges();
    virtual void updateQuestBadges();
    virtual void updateGiftBadges();
    virtual void updateFriendBadges();
    virtual void updateEventBadges();
    virtual void updateDefragEventBadges();

    // ---- What may open on arrival: each calls back once, if the chain is to go on ----
    void showPayLoginDialog(std::function<void()> next);
    void showRemindItemStoreDialog(std::function<void()> next);
    void showStory();  // the first that is due

protected:
    using Next = std::function<void()>;
    using Step = std::function<void(Next)>;
    using UILayer = Drelm::Framework::UI::UILayer;

    // One of the things that open by themselves, if it is due.
    static Step telling(void (BackgroundCommunicator::*show)(const Next& next));
    // What is told on arrival, then what follows once all is read.
    virtual std::vector<Step> arrivalSteps();
    virtual void finishArrival();
    virtual void missionsArrived();
    virtual bool guidesPlayer() const { return false; }  // then nothing else is proposed
    void tell(std::vector<Step> steps);                  // in place of what is being told

    UILayer* layout = nullptr;
    RefPtr<MyPageKeeper> keeper;
    std::shared_ptr<void> loading;

private:
    static constexpr const char* kEntryAnimation = "entry_animation";

    void putBackgroundBehind();
    void findNodes();
    static engine::ProgressTimer* makeGauge(engine::Sprite* sprite);  // in its place
    void placeBanners();
    void dressForEvent();
    void showEventPicture();
    void showTips();
    static void forgetAnswers();
    void updateBadges();

    // ---- MyPageArrival.cpp ----
    void tell(int arrival, const std::shared_ptr<const std::vector<Step>>& steps, std::size_t index);
    void dressQuestButton();
    void playEntryAnimation();
    void openMultiLock();
    void showEffectNotice();
    void showPack(const MyPageKeeper::PayloginData& pack, Next next);
    void remindOfPack(Next next);

    // ---- MyPageButtons.cpp ----
    void openMulti();
    void openEventPage();
    void openPanelMission();
    void tapRecommendedQuest();
    void startRecommendedQuest();

    // ---- MyPagePanels.cpp ----
    void buildRecommendedQuest();
    void dropRecommendedQuest();
    void closeRecommendedQuest();
    void showMissionCount();
    void showGuideMissions();

    // ---- MyPageScratch.cpp ----
    void startRewardCountdown();
    void countDownScratch(int interval);

    // ---- MyPageCarousel.cpp ----
    static TeamModel* shownTeam();
    void carouselTapped(int index);
    void carouselPressed(int index);
    void carouselScrolling(bool);
    void carouselScrolled(bool);
    void markFront(int front);
    void resetUnitStatusPanel();
    void showVoiceMarks(UnitModel* unit);
    // True when somebody was speaking: the touch was for that.
    bool endSpeech();
    void dropSpeech();

    // ---- MyPageMagnified.cpp ----
    void magnify();
    void leaveMagnified(bool animated);
    void showMagnifiedButtons();
    void holdMonitoring(float seconds);
    void watchTaps();

    // ---- Answers ----
    void successLoad() override;
    void failLoad(int code) override;
    void successInquireBadgeCounts() override;
    void successInquireInformations() override;
    void successGoBattleDirect() override;
    void failGoBattleDirect(int code) override;
    void successInitForRestore() override;
    // The screen that follows tries again, and says why.
    void failInitForRestore(int, const std::string&) override { successRestore(); }
    void successRestore() override;
    void failRestore(int, const std::string&) override { successRestore(); }
    void successInquireProducts() override;
    void failInquireProducts(int code, const std::string& message) override { tellOfStore(code, message); }
    void tellOfStore(int code, const std::string& message);

    RefPtr<PurchaseKeeper> purchaseKeeper;
    Next afterOffer;  // what home has still to tell to who was offered a pack
    RefPtr<MyPageKeeper::EventInformationDate> eventInformation;  // the notice that "btn_Event" opens
    RefPtr<PanelMissionModel> panelMission;
    RefPtr<StageModel::RecommendStageData> recommendStageData;
    UILayer* recommendQuestLayer = nullptr;  // null before the first entry
    Banners* banners = nullptr;
    Quorvane::Carousel* carousel = nullptr;
    Badge *giftBadge = nullptr, *missionBadge = nullptr, *questBadge = nullptr, *eventPageBadge = nullptr,
          *panelMissionBadge = nullptr, *friendBadge = nullptr, *guideMissionBadge = nullptr;
    engine::ProgressTimer *unitInfoGauge = nullptr,
                          *basicStatusGauge = nullptr;  // grow behind a unit's values
    float voiceMarkX = 0;                               // beside that for speech; alone it takes its place
    engine::ProgressTimer* scratchGauge = nullptr;      // null before it was needed
    Battle::SerifCutinLayer* serifCutin = nullptr;      // while a unit speaks
    int arrivals = 0;                                   // the news of an earlier one are no longer told

    // The team alone
    struct Moved {
        Node* node;
        Vec2 home;
        float away;
    };
    std::vector<Moved> movedNodes;
    Quorvane::ScrollView* magnifiedScrollView = nullptr;  // stays once it was needed
    Vec2 magnifiedContainerPosition;
    RefPtr<engine::TouchListener> magnifiedTouchListener;
    engine::WeakPtr<engine::Layer> explanation;  // of how to look at it
    float holdTime = 0;
    bool normalView = false;
};
