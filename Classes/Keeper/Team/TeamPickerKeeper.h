#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"

#include <string>
#include <vector>

// The player's choice of a team for the battle being prepared, and the start of that battle.
//
// Stand-in: the server isn't asked, so there are no enemies, and every battle is approved.
class TeamPickerKeeper : public Ref {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void showOnInit() {}
        virtual void successPrepare() {}
        virtual void approvedBattle() {}
        virtual void battleAborted(int code) {}
        virtual void successLoadLastSelectedMembers() {}
        virtual void failLoadLastSelectedMembers(int code) {}
        virtual void successCopyClearParty() {}
        virtual void failCopyClearParty(int code) {}
        virtual void successPhotonRequest() {}
        virtual void failPhotonRequest(int code) {}
        virtual void successInviteRequest() {}
        virtual void failInviteRequest(int code) {}
        virtual void successGoBattleDirect() {}
        virtual void failGoBattleDirect(int code) {}
        virtual void successChangePartyName() {}
        virtual void failChangePartyName(int code) {}
    };

    static TeamPickerKeeper* create(BattleInformationModel* information);
    bool init(BattleInformationModel* information);

    Delegate* getDelegate() const { return delegate; }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }
    const std::string& getInviteMessage() const { return inviteMessage; }
    void setInviteMessage(const std::string& text) { inviteMessage = text; }

    void init();  // the player's teams, and the current one
    BattleInformationModel::PlayMode getSelectedPlayMode() const { return information->getPlayMode(); }
    AreaModel* getSelectedArea() const { return information->getArea(); }
    StageModel* getSelectedStage() const { return information->getStage(); }
    TeamModel* getSelectedTeam() const { return information->getTeam(); }
    void select(TeamModel* team) { information->setTeam(team); }
    Vector<TeamModel*>& getTeams() { return teams; }
    FriendModel* getHelper() const { return helper; }
    void setHelper(FriendModel* model) { helper = model; }  // null: nobody
    bool isHelperInTeam() { return false; }
    bool isPasswordValid(const std::string& password) { return true; }

    bool hasLastSelectedMembers() { return false; }
    void loadLastSelectedMembers(long index);
    void copyClearParty(long index, const std::vector<int>& unitIds);
    void changePartyName(TeamModel* team);

    void requestSoloPrepare();  // the stage's enemies and its price
    void requestSoloStart();
    void requestMultiPhoton();
    void requestMultiInvite();
    void goBattleDirect(int questId, int stageId, int previousQuestId, int previousStageId);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
    Vector<TeamModel*> teams;
    RefPtr<FriendModel> helper;
    std::string inviteMessage;
};
