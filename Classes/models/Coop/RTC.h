#pragma once

#include <string>

class BattleInformationModel;
namespace Quorvane::RTC {
class IRTCBehavior;
}

// What a message is about. Host and guests speak to all others where nothing else is said.
enum class RTCProtocol : int {
    // In the room
    GuestRecord = 1,      // the guest's
    RoomContents = 2,     // the host's
    BattleRequested = 3,  // the host's
    ReadyForBattle = 4,   // the guest's
    BattleApproved = 5,   // the host's, as are the next two
    BattleAborted = 6,
    HostError = 7,
    RoomChat = 8,
    RoomStamp = 9,
    UnitChangeFinished = 10,  // the guest's, as are the next two
    UnitChangeOpened = 11,
    UnitsChanged = 12,
    UnitsRefused = 13,     // the host's, to that guest
    YourPeerId = 100,      // the host's, to that guest
    AlreadyPlaying = 200,  // the host's, to him who comes too late; in the battle, too
    Ping = 999,            // the host's

    // Begin and end of a battle
    InitializeRequest = 19,  // the host's
    Initialized = 20,        // the guest's, to the host
    BattleStart = 21,        // the host's
    HostFlag = 29,           // the host's
    FinalizeRequest = 30,    // the host's
    Finalized = 31,          // the guest's, to the host
    BattleEnd = 32,          // the host's
    WatchdogReset = 10000,   // the host's

    // Turns
    SkillQuery = 25,     // to the active player
    SkillExecute = 26,   // the active player's
    TurnReady = 34,      // the active player's
    TurnAnswer = 35,     // to him
    BurstLists = 36,     // the active player's, or an answer to the next
    BurstResend = 37,    // to the owner of the current unit
    GimmickReady = 40,   // the active player's
    GimmickAnswer = 41,  // to him
    TotalTurn = 42,

    // The board: the active player's, or to the owner of the current unit
    EventSnapshots = 22,
    FrameSnapshots = 23,
    SnapshotResend = 38,  // to him
    BoardSkillOpId = 39,
    LaserPoint = 70,
    LaserEnd = 71,  // to him
    TargetTap = 24,
    TurnSkip = 27,

    BattleChat = 28,

    // The vote on the fever: the host's but where a guest speaks to him
    FeverRequest = 51,  // the guest's, to the host
    FeverPrepare = 52,
    FeverPrepared = 53,  // the guest's
    FeverVote = 54,
    FeverPoll = 55,  // the guest's
    FeverPolls = 56,
    FeverVerdict = 57,
    FeverResultRequest = 61,
    FeverResult = 62,  // the guest's
    FeverResults = 63,
};

// Which connection a game played together goes over, and how messages are put on it.
class RTC {
public:
    using Behavior = Quorvane::RTC::IRTCBehavior;
    enum Mode : int { ShortRange = 0, Hosted = 1 };
    enum Role : int { Host = 1, Guest = 2 };

    // The connection of that role, null for any other.
    static Behavior* getGameKit(Role role);  // at short range
    static Behavior* getPhoton(Role role);   // over the service
    static Behavior* getRTC(Mode mode, Role role);
    static Behavior* getRTC(const BattleInformationModel* battle);  // null for one who plays alone

    // Put one message on the connection, for all others or for one: the protocol's number, then the value as
    // msgpack writes it (0 where there is nothing to say). False when it can't go out; in a room a reliable
    // one always can. They are defined in RTCMessage.h.
    template <class T>
    static bool send(Behavior* connection, RTCProtocol protocol, const T& value, bool isReliable = true);
    template <class T>
    static bool sendTo(const std::string& peerId, Behavior* connection, RTCProtocol protocol, const T& value,
                       bool isReliable = true);

private:
    static bool sendPacked(const std::string* peerId, Behavior* connection, RTCProtocol protocol,
                           const std::string& message, bool isReliable);
};
