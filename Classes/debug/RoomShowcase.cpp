// Rooms that others have opened, for a guest to choose from.
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Coop/CoopRoomListView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/SampleTeams.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/RTC/RealtimeManager.h"

namespace {

using Quorvane::RTC::Photon::RealtimeManager;

// The first fields describe the host's player record, which a guest sees in the list. The wishes
// do not go into the record but are handed to createRoom() as properties of the room.
struct Sample {
    const char* name;
    int playerId, leader, area, stage;
    bool talks, isFast;
    RealtimeManager::Properties wishes;
};
// The player ids 3, 5, 7 and 9 differ from each other and from the guest's 2. The rooms cover the
// four combinations of talks and isFast, and the last one also has wishes.
const Sample kRooms[] = {
    {"Juniper", 3, 4, 1, 1, true, true, {}},
    {"Old Tam", 5, 6, 12, 2, false, true, {}},
    {"Wren of the Long Meadow", 7, 2, 4, 1, true, false, {}},
    {"Pip", 9, 10, 1, 3, false, false, {{"seekOptionRare", "6"}, {"seekOptionColor", "0"}}},
};

// Opens a room and stays in it.
class Host : public engine::Ref, public Quorvane::RTC::RTCDelegate {
public:
    // Puts the player record into the session's display name as one string, then starts the
    // session. The rest follows from callbacks: onConnection() joins the lobby, and onJoinLobby()
    // creates the room. The manager is made by its member initializer, so it exists before this
    // body runs.
    explicit Host(const Sample& sample) : sample(sample) {
        CoopPlayerModel* record = CoopPlayerModel::create();
        record->setPlayerId(sample.playerId);
        record->setPlayerName(sample.name);
        record->setPlayerRank(20);
        record->setLeader(UnitModel::createFromId(sample.leader));
        record->setAreaId(sample.area);
        record->setStageId(sample.stage);
        record->setMultiVersion(1);
        record->setEnableLobbyChat(sample.talks);
        record->setEnableBattleSpeed(sample.isFast);
        RealtimeManager::Session session;
        session.displayName = record->convertToHeavyString();
        manager->initSessionForServer(session);
    }
    // The manager holds this host as its delegate, so it is disposed of while the host still
    // exists.
    ~Host() override { manager->dispose(); }

private:
    void onConnection() override { manager->joinLobby(""); }
    void onJoinLobby() override { manager->createRoom(sample.wishes); }
    void onDataReceived(std::string, const char*, unsigned long) override {}
    void onDisconnected() override {}
    void onPeerDisconnected(std::string) override {}
    void onConnectionFailed(std::string, int, std::string) override {}
    void onFailed(long, std::string, Quorvane::RTC::RTCInternalType) override {}

    // A reference, not a copy: the sample must outlive the host, as the entries of kRooms do.
    const Sample& sample;
    const RefPtr<RealtimeManager> manager = RefPtr<RealtimeManager>::adopt(new RealtimeManager(this));
};

ShowcaseScene rooms("rooms", "A guest looks for a room", [] {
    openBattleStore();
    My::player()->setId(2);
    My::player()->setTutorialProgress(0);
    saveSampleTeams();
    // Static, so that the hosts stay in their rooms after this function has returned. Clearing the
    // list on the next visit lets go of the former hosts before new ones appear with the same
    // player ids.
    static std::vector<RefPtr<Host>> hosts;
    hosts.clear();
    for (const Sample& sample : kRooms) hosts.push_back(RefPtr<Host>::adopt(new Host(sample)));
    BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);  // which are open
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setPlayMode(BattleInformationModel::PlayMode::Guest);
    battle->setTeam(My::currentTeam());
    return MainScene::scene(CoopRoomListView::create(
        engine::pooled(RefPtr<CoopRoomListKeeper>::adopt(new CoopRoomListKeeper(battle)))));
});

}  // namespace
