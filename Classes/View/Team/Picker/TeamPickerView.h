#pragma once

#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/Keeper/Team/TeamFormationKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/View/Widget/List/PageRing.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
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
}  // namespace engine

// The player's teams, one a page: he chooses who goes into the battle, and begins it. The battle, with its
// stage and its helper, comes with the controller.
//
// The files: TeamPickerView.cpp the screen, TeamPages.cpp its pages (each a `TeamView` with four
// `PartyMemberItem`s), PickerButtons.cpp, TeamPresets.cpp teams that are filled by themselves,
// GimmickRow.cpp, StartChecks.cpp what Start asks, BattleStart.cpp the start, RoomStart.cpp and
// RoomHeader.cpp what is different with other players, PickerLessons.cpp the forms for lessons.
class TeamPickerView : public Quorvane::ViewBase,
                       public LockedContents,
                       public TeamPickerKeeper::Delegate,
                       public TeamFormationKeeper::Delegate,
                       public HelperSelectKeeper::Delegate,
                       public Drelm::Framework::UI::IUIInputDelegate,
                       public Quorvane::HierarchicalScene::Delegate,
                       public PageRing::Screen {
public:
    class PartyMemberItem;  // PartyMemberItem.h
    class TeamView;         // TeamView.h

    static TeamPickerView* create(TeamPickerKeeper* keeper);
    TeamPickerView();
    ~TeamPickerView() override;
    virtual bool init(TeamPickerKeeper* keeper);

    std::string getViewId() const override;
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void nodeActivated(bool returned) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    TeamPickerKeeper* getKeeper() const { return keeper; }
    // Asks first when the team on display was filled by itself, and saves it; without a question in general
    // words. With a no the team is as it was, and the action doesn't run.
    void saveTeamAndDoAction(const std::function<void()>& action, const std::string& question);
    // From then on the screen reads the teams anew when they change.
    void listenForTeamChanges();
    // Whether the player chose a helper just before; and the way back to where helpers are chosen.
    static bool comesFromHelpers();
    static void goBackToHelpers(BattleInformationModel* battle);

    // ---- TeamPages.cpp ----
    PageRing* getRing() const { return ring; }  // with an index in the controller's list
    Node* createPage() override;
    void fillPage(Node* page, long index) override;
    void onPageChanged() override;
    bool canTurn() override;
    void turnRefused() override;

    // ---- The controllers' answers ----
    void showOnInit() override;
    void approvedBattle() override;
    void battleAborted(int code) override;
    void successLoadLastSelectedMembers() override { showPreset(Preset::LastMembers); }
    void failLoadLastSelectedMembers(int code) override;
    void successCopyClearParty() override { showPreset(Preset::ClearParty); }
    void failCopyClearParty(int code) override;
    void successSetReshuffleTeam() override;
    void successReshuffle() override;
    void failReshuffle(int code) override { failSaveToServer(code); }
    void successSaveToServer() override;
    void failSaveToServer(int code) override;
    void successSetToHelper() override;
    void failSetToHelper(int code) override { failSaveToServer(code); }
    void successPhotonRequest() override;
    void failPhotonRequest(int code) override;
    void successInviteRequest() override;
    void failInviteRequest(int code) override;
    void successChangePartyName() override;
    void failChangePartyName(int code) override;

protected:
    using UILayer = Drelm::Framework::UI::UILayer;
    // How the team on display was filled without being saved.
    enum class Preset { None, Recommended, LastMembers, ClearParty };

    BattleInformationModel* battle() const { return keeper->getBattleInformationModel(); }
    bool isSolo() const { return keeper->getSelectedPlayMode() == BattleInformationModel::PlayMode::Solo; }
    bool isGuest() const { return keeper->getSelectedPlayMode() == BattleInformationModel::PlayMode::Guest; }
    TeamModel* shownTeam() const;
    void readTeams();
    void showPortrait();
    void setUnitLargeSprite();      // whom one meets on the stage
    void setTeamUnitLargeSprite();  // who leads the team
    void goBack();

    bool isHelperTooMany() const;  // TeamPages.cpp

    // ---- PickerButtons.cpp ----
    void initSoloHeader();
    void addToHeader(UILayer* item, const char* neighbour);
    bool offersClearParties() const;
    virtual void updateAutoButton();
    bool isHelperOwn() const;
    void changeMembers();
    void startAutoPlay();
    void chooseLoop();

    // ---- Classes/debug/PickerDebug.cpp ----
    void initDebugButton();
    void chooseDebugBattle();
    void trySkills(bool ofEnemies);

    // ---- TeamPresets.cpp ----
    void updateLastSelectedMembers();
    void showPreset(Preset kind);
    void recommendMembers();
    void showClearParties();
    void dropPreset();
    void endSave();

    // ---- GimmickRow.cpp ----
    void createGimmickButton();
    bool showGimmickDialog(const std::string& name);  // false for another name

    // ---- StartChecks.cpp ----
    // False once it has told the player why not, or asked him something: his answer goes on from there.
    virtual bool canStart(bool autoPlay);
    void continueStart(bool autoPlay);
    void startAgain(bool autoPlay);
    bool isIncomplete();
    bool isHelperTwice();
    bool isSomebodyRefused();
    bool asksForKey(bool autoPlay);
    bool asksForChallenge(bool autoPlay);
    bool asksForSave(bool autoPlay);

    // ---- BattleStart.cpp ----
    void onQuestStart();
    virtual void checkWeaponSlotAvailable();
    virtual void startDeclined();  // there
    virtual bool downloadResourceRequired();
    virtual void go();
    void goAlone();
    void preparationFailed(int code);

    // ---- RoomStart.cpp ----
    bool isInviting() const;
    void requestRoom();
    void goTogether();
    void failRoomRequest(int code);

    // ---- RoomHeader.cpp ----
    void initRoomHeader();
    virtual void initRoomPassword(bool isHost);
    void showRoomSwitch();
    bool tapRoomHeader(const std::string& name);  // false for another name
    void switchRoomPassword(bool on);
    void switchRoomFilter(bool on);
    void askForPassword();
    void askForFilter();
    void passwordDialogTapped(Quorvane::DialogLayerBase* dialog, Quorvane::DialogLayerBase::ButtonID button);
    void filterDialogTapped(Quorvane::DialogLayerBase* dialog, Quorvane::DialogLayerBase::ButtonID button);
    virtual void setTeamViewsEnabled(bool on);

    RefPtr<TeamPickerKeeper> keeper;
    RefPtr<TeamFormationKeeper> formationKeeper;  // these two once a team was saved
    RefPtr<HelperSelectKeeper> helperSelectKeeper;
    UILayer* layout = nullptr;
    RefPtr<UILayer> soloHeader, coopHeader;  // beside the caption, one or none
    PageRing* ring = nullptr;
    Vector<Node*> gimmickButtons;
    RefPtr<engine::CustomEventListener> teamChangedListener, unitStatusListener;
    std::shared_ptr<void> loading;
    bool isShown = false;
    bool needsRefresh = false;      // teams or units have changed while another screen was on top
    bool isStartRequested = false;  // the player waits for his battle
    bool isUnlockConfirmed = false, isLimitConfirmed = false;  // in this attempt
    Preset preset = Preset::None;
    std::function<void()> pendingAction;  // for when the team is saved
    bool isPhotonRequested = false, isPhotonReady = false, isInviteReady = false;
};
