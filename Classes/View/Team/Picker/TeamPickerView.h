#pragma once

#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/Names.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {
class CustomEventListener;
class TouchListener;
}  // namespace engine

// The player's teams, one a page: he chooses who goes into the battle, and begins it. The battle, with its
// stage and its helper, comes with the controller.
//
// The files: TeamPickerView.cpp the screen, TeamPages.cpp its pages (each a `TeamView` with four
// `PartyMemberItem`s), StartChecks.cpp what Start asks, BattleStart.cpp the start.
class TeamPickerView : public Quorvane::ViewBase,
                       public LockedContents,
                       public TeamPickerKeeper::Delegate,
                       public Drelm::Framework::UI::IUIInputDelegate,
                       public Quorvane::HierarchicalScene::Delegate {
public:
    class PartyMemberItem;  // PartyMemberItem.h
    class TeamView;         // TeamView.h

    static TeamPickerView* create(TeamPickerKeeper* keeper);
    TeamPickerView();
    ~TeamPickerView() override;
    bool init(TeamPickerKeeper* keeper);

    std::string getViewId() const override;
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    TeamPickerKeeper* getKeeper() const { return keeper; }
    // Runs the action once the team on display is saved.
    void saveTeamAndDoAction(const std::function<void()>& action, const std::string& question);
    // From then on the screen reads the teams anew when they change.
    void listenForTeamChanges();
    // Whether the player chose a helper just before; and the way back to where helpers are chosen.
    static bool comesFromHelpers();
    static void goBackToHelpers(BattleInformationModel* battle);

    // ---- TeamPages.cpp ----
    long getCurrentPage() const { return currentPage; }
    void moveTo(long index);
    void moveNext();
    void movePrevious();

    // ---- The controller's answers ----
    void showOnInit() override;
    void successPrepare() override;
    void approvedBattle() override;
    void battleAborted(int code) override;
    void successPhotonRequest() override;
    void failPhotonRequest(int code) override;
    void successInviteRequest() override;
    void failInviteRequest(int code) override;
    void successChangePartyName() override;
    void failChangePartyName(int code) override;

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    BattleInformationModel* battle() const { return keeper->getBattleInformationModel(); }
    bool isSolo() const { return keeper->getSelectedPlayMode() == BattleInformationModel::PlayMode::Solo; }
    bool isGuest() const { return keeper->getSelectedPlayMode() == BattleInformationModel::PlayMode::Guest; }
    TeamModel* shownTeam() const;
    void showPortrait();
    void goBack();

    // ---- TeamPages.cpp ----
    void rearrange();
    void rearrangeInDuration();
    void endGlide();
    void turnTo(long index, TeamView* page, long neighbour);
    virtual void onPageChanged();
    bool isHelperTooMany() const;
    void listenForSwipes();

    // ---- StartChecks.cpp ----
    // False once it has told the player why not, or asked him something: his answer goes on from there.
    virtual bool canStart();

    // ---- BattleStart.cpp ----
    void onQuestStart();
    virtual void checkWeaponSlotAvailable();
    virtual bool downloadResourceRequired();
    virtual void go();
    void goAlone();
    void startFailed(int code);
    void preparationFailed(int code);

    RefPtr<TeamPickerKeeper> keeper;
    UILayer* layout = nullptr;
    Vector<TeamView*> teamViews;  // left, middle, right
    long currentPage = 0;         // in the controller's list, the team in the middle
    RefPtr<engine::TouchListener> touchListener;
    RefPtr<engine::CustomEventListener> teamChangedListener, unitStatusListener;
    std::shared_ptr<void> loading;
    bool isShown = false;
    bool needsRefresh = false;      // teams or units have changed while another screen was on top
    bool isStartRequested = false;  // the player waits for his battle
    bool isPhotonRequested = false, isPhotonReady = false, isInviteReady = false;
};
