#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "libs/Quorvane/Thread/SequentialExecutor.h"

#include <string>
#include <vector>

class UnitModel;

// The player's choice of a team for the battle being prepared, and the start of that battle. The battle's
// information says where and with whom; what the server answers is written there.
class TeamPickerKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void showOnInit() {}  // the teams are there, or have changed
        virtual void successPrepare() {}
        virtual void approvedBattle() {}
        virtual void battleAborted(int code) {}  // of scan or start; see `isStartOpen`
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
    class RequestTask;  // TeamPickerTask.h
    class SoloPrepareTask;
    class SoloStartTask;
    class MultiPhotonTask;
    class MultiInviteTask;

    static TeamPickerKeeper* create(BattleInformationModel* information);
    ~TeamPickerKeeper() override;
    bool init(BattleInformationModel* information);

    Delegate* getDelegate() const { return delegate; }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }
    const std::string& getInviteMessage() const { return inviteMessage; }
    void setInviteMessage(const std::string& text) { inviteMessage = text; }

    // Reads the player's teams, chooses the current one and takes the battle's helper.
    virtual void init();
    BattleInformationModel::PlayMode getSelectedPlayMode() const { return information->getPlayMode(); }
    AreaModel* getSelectedArea() const { return information->getArea(); }
    StageModel* getSelectedStage() const { return information->getStage(); }
    TeamModel* getSelectedTeam() const { return information->getTeam(); }
    void select(TeamModel* team) { information->setTeam(team); }
    Vector<TeamModel*>& getTeams() { return teams; }  // by their deck numbers
    FriendModel* getHelper() const { return helper; }
    void setHelper(FriendModel* model);                        // null, or one without a unit: nobody
    bool isHelperInTeam() const;                               // the player's own unit can't be both
    static bool isPasswordValid(const std::string& password);  // of a room

    // Presets: they take a team's place in the list, and its name, and are chosen. Nothing is saved.
    bool hasLastSelectedMembers() const;  // on this stage
    void loadLastSelectedMembers(long index);
    // The best units that the player has of these: leader, second, third and helper, -1 for none.
    void copyClearParty(long index, const std::vector<int>& unitIds);
    void changePartyName(TeamModel* team);  // tells the server the name that the team has

    // The stage's enemies and its price, once.
    virtual void requestSoloPrepare();
    // The battle itself, scanned first if it wasn't yet: with the selected team and the helper. Its backup is
    // written before the server is asked, and stays unless that refuses.
    virtual void requestSoloStart();
    // The answer to the last start got lost: the server may have taken the price. The next `requestSoloStart`
    // asks for that answer.
    bool isStartOpen() const { return !openStart.empty(); }
    virtual void requestMultiPhoton();  // where players meet for a common battle
    virtual void requestMultiInvite();  // the text that invites others, after the last
    // At once, with the party that the server chooses; the last two say what was played before.
    virtual void goBattleDirect(int questId, int stageId, int previousQuestId, int previousStageId);

private:
    bool place(long index, const std::vector<UnitModel*>& members, UnitModel* ownHelper);

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
    RefPtr<Quorvane::SequentialExecutor> executor = Quorvane::SequentialExecutor::create();
    bool prepared = false;
    std::string openStart;  // the token of a start that has no answer yet
    Vector<TeamModel*> teams;
    RefPtr<FriendModel> helper;
    std::string inviteMessage;
};
