#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"
#include "Classes/Keeper/Friend/FriendSearchKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <memory>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
class AnimationDialogLayer;
class ChatInput;
class RoomSlots;
class StampWindow;

// The room in which up to four players gather for a common battle. They see each other's units, change their
// own, talk, and go into the battle when the host says so. Who leaves the screen leaves the room.
//
// The files: CoopRoomView.cpp the screen, RoomReports.cpp what the controller tells, RoomChecks.cpp what the
// host's start asks first. Its parts: RoomSlots.h, StampWindow.h.
class CoopRoomView : public Quorvane::ViewBase,
                     public CoopRoomKeeperBase::Delegate,
                     public FriendSearchKeeper::Delegate,
                     public Quorvane::HierarchicalScene::Delegate {
public:
    static CoopRoomView* create(CoopRoomKeeperBase* keeper);
    bool init(CoopRoomKeeperBase* keeper);
    ~CoopRoomView() override;

    CoopRoomKeeperBase* getKeeper() const { return keeper; }
    // What the players bring isn't what it was before the last battle, or before this player chose others.
    void setTeamChanged(bool value) { teamChanged = value; }
    std::string getViewId() const override { return "CoopRoomView"; }

    void onEnter() override;
    void onExit() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void removeFromStack(Node* removed, Node* next, engine::Action* proceed, engine::Action* cancel) override;
    void exitRoom();

    // ---- RoomReports.cpp ----

    void showOnInit() override;
    void failRetrieveLocation(Quorvane::GetLocationError, const char*) override {}
    void successConnect() override {}
    void failConnect(int code) override { accidentallyDisconnected(code); }
    void successReconnect() override;
    void failReconnect(int code) override;
    void roomContentsExpired() override { updatePlayers(); }
    void roomContentsUpdated() override { updatePlayers(); }
    void roomStateChanged(CoopRoomKeeperBase::CoopRoomState state) override;
    void roomClosed() override;
    void successPrepare() override {}
    void battleRequested() override;
    void approvedBattle() override;
    void battleAborted(int code) override;
    void disconnected() override;
    void accidentallyDisconnected(long code) override;
    void receiveChat(int memberIndex, std::string text) override;
    void receiveStamp(int memberIndex, std::string stampId) override;
    void gotoUnitChange() override;

    void successSearchFriend() override {}
    void failSearchFriend(int) override {}
    void successSendRequest() override;
    void failSendRequest(int code) override;

private:
    bool isHost() const { return keeper->getSelectedPlayMode() == BattleInformationModel::PlayMode::Host; }
    void updatePlayers();
    void showBars();
    void createChatInputView();
    void openChatInputView();
    void closeChatInputView();
    void createStampTabView();
    void openStampList();
    void closeStampList();
    void say(const std::string& text);
    void sendStamp(const std::string& file);
    void changeTeam();
    void sendFriendRequest(CoopPlayerModel* member);
    void quiet();  // nothing waits any more, and no window is open
    void tellAndLeave(const std::string& text);
    static bool isUnderUnitDetail();
    void showState(const char* key);

    // ---- RoomChecks.cpp ----
    void start();
    bool canStart();
    void confirmUnlock();
    void confirmLimit();
    void startAgain();
    void gotoBattle();

    RefPtr<CoopRoomKeeperBase> keeper;
    RefPtr<FriendSearchKeeper> friends;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    RoomSlots* slots = nullptr;
    RefPtr<StampWindow> stampListLayer;
    RefPtr<ChatInput> chatInputLayer;
    AnimationDialogLayer* stateDialog = nullptr;
    RefPtr<engine::Action> removal;  // goes on when the connection has ended
    std::shared_ptr<void> loading;
    bool teamChanged = false, isBattleRequested = false, isUnlockConfirmed = false, isLimitConfirmed = false;
};
