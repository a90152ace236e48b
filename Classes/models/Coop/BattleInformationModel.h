#pragma once

#include "Classes/models/Coop/RTC.h"
#include "Classes/models/Quest/QuestTypes.h"
#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

class AreaModel;
class CoopPlayerModel;
class CoopUnitModel;
class EnemyModel;
class FriendModel;
class GiftItemModel;
class RankingModel;
class StageEvaluationModel;
class StageModel;
class TeamModel;
class TotalWarModel;

// Everything about one battle, from the choice of its stage until its result has been shown. The first half
// is what the battle is made of, the second what it has brought.
class BattleInformationModel : public Quorvane::ModelBase {
public:
    enum class PlayMode { Solo, Host, Guest };
    enum class InvitationMode { Public, Line };
    class EvaluationBonus;  // these three: BattleGifts.h
    class MultiGiftItemModel;
    class DefragGiftItemModel;

    using Gifts = engine::Vector<GiftItemModel*>;
    using GiftByPlayer = std::map<int, engine::RefPtr<GiftItemModel>>;

    BattleInformationModel();
    ~BattleInformationModel() override;
    static BattleInformationModel* create();

    // ---- Where and with whom ----

    PlayMode getPlayMode() const { return playMode; }
    void setPlayMode(PlayMode value) { playMode = value; }
    AreaModel* getArea() const { return area; }
    void setArea(AreaModel* model);
    StageModel* getStage() const { return stage; }
    void setStage(StageModel* model);
    TotalWarModel* getTotalWarModel() const;  // the stage's; null for every other kind
    TeamModel* getTeam() const { return team; }
    void setTeam(TeamModel* model);
    int getTeamSeq() const { return teamSeq; }
    void setTeamSeq(int value) { teamSeq = value; }
    QuestChallengeRoute getChallengeRoute() const { return challengeRoute; }
    void setChallengeRoute(QuestChallengeRoute value) { challengeRoute = value; }
    int getScannedStaminaCost() const { return scannedStaminaCost; }  // as the server says
    void setScannedStaminaCost(int value) { scannedStaminaCost = value; }
    FriendModel* getHelper() const { return helper; }
    void setHelper(FriendModel* model);
    UnitColor getSelectedColorForHelper() const { return selectedColorForHelper; }
    void setSelectedColorForHelper(UnitColor value) { selectedColorForHelper = value; }
    int getRentalId() const { return rentalId; }
    void setRentalId(int value) { rentalId = value; }
    int getPlayCount() const { return playCount; }
    void setPlayCount(int value) { playCount = value; }
    const std::string& getQuestTransactionId() const { return questTransactionId; }
    void setQuestTransactionId(const std::string& text) { questTransactionId = text; }
    std::uint64_t getRandomSeed() const { return randomSeed; }
    void setRandomSeed(std::uint64_t value) { randomSeed = value; }
    float getBattleSpeed() const { return battleSpeed; }
    void setBattleSpeed(float value) { battleSpeed = value; }
    float getRaidBoosterDamageRate() const { return raidBoosterDamageRate; }
    void setRaidBoosterDamageRate(float value) { raidBoosterDamageRate = value; }
    float getRaidBoosterDatachipRate() const { return raidBoosterDatachipRate; }
    void setRaidBoosterDatachipRate(float value) { raidBoosterDatachipRate = value; }
    float getRaidBoosterPointRate() const { return raidBoosterPointRate; }
    void setRaidBoosterPointRate(float value) { raidBoosterPointRate = value; }
    std::vector<engine::Vector<EnemyModel*>> floorEnemies;  // as the server has chosen them
    bool totalWarOverKillMode = false, totalWarReattack = false;

    // ---- The room of a common battle ----

    RTC::Mode getConnectionMode() const { return connectionMode; }
    void setConnectionMode(RTC::Mode value) { connectionMode = value; }
    InvitationMode getInvitationMode() const { return invitationMode; }
    void setInvitationMode(InvitationMode value) { invitationMode = value; }
    const std::string& getRoomPassword() const { return roomPassword; }
    void setRoomPassword(const std::string& text) { roomPassword = text; }
    bool getRoomPasswordEnabled() const { return roomPasswordEnabled; }
    void setRoomPasswordEnabled(bool value) { roomPasswordEnabled = value; }
    CoopPlayerModel* getMyOwnModel() const { return own; }  // null outside a room
    void setMyOwnModel(CoopPlayerModel* player);
    CoopPlayerModel* getHostModel() const;  // null when nobody is
    // A guest's: the host of the room that was chosen from the list.
    CoopPlayerModel* getRoom() const { return room; }
    void setRoom(CoopPlayerModel* player);
    int getLobbyScaleOutMax() const { return lobbyScaleOutMax; }
    void setLobbyScaleOutMax(int value) { lobbyScaleOutMax = value; }
    bool getLobbyScaleOut() const { return lobbyScaleOut; }
    void setLobbyScaleOut(bool value) { lobbyScaleOut = value; }
    engine::Vector<CoopPlayerModel*> coopPlayers;
    engine::Vector<CoopUnitModel*> coopUnits;
    engine::ValueVector chatLog;

    // The server has closed common battles, and says why; and how many may still be played today.
    static bool m_bMultiDisabled;
    static std::string m_strMultiDisabledMessage;
    static int m_iMultiPlayCount;

    // ---- How it went ----

    Quorvane::DateTime getStartTime() const { return startTime; }
    void setStartTime(const Quorvane::DateTime& date) { startTime = date; }
    int getResult() const { return result; }  // a Battle::BattleResult
    void setResult(int value) { result = value; }
    int getFloor() const { return floor; }
    void setFloor(int value) { floor = value; }
    long long getRaidEnemyDamage() const { return raidEnemyDamage; }
    void setRaidEnemyDamage(long long value) { raidEnemyDamage = value; }
    long long getTotalWarEnemyDamage() const { return totalWarEnemyDamage; }
    void setTotalWarEnemyDamage(long long value) { totalWarEnemyDamage = value; }
    engine::ValueMap statistics, scores;  // `scores` by the floor's number
    engine::ValueVector battleLogs;
    std::vector<int> droppedUnitIds;
    int dropWeaponId = 0;

    // ---- Its score ----

    long long getFloorScore() const { return floorScore; }
    void setFloorScore(long long value) { floorScore = value; }
    long long getClearBonus() const { return clearBonus; }
    void setClearBonus(long long value) { clearBonus = value; }
    long long getTotalScore() const { return totalScore; }
    void setTotalScore(long long value) { totalScore = value; }
    StageEvaluationModel* getEvaluation() const { return evaluation; }
    void setEvaluation(StageEvaluationModel* model);
    bool getIsHigeScore() const { return highScore; }
    void setIsHigeScore(bool value) { highScore = value; }
    bool getIsRankingTimeout() const { return rankingTimeout; }
    void setIsRankingTimeout(bool value) { rankingTimeout = value; }
    int getNewRanking() const { return newRanking; }
    void setNewRanking(int value) { newRanking = value; }
    int getOldRanking() const { return oldRanking; }
    void setOldRanking(int value) { oldRanking = value; }
    engine::Vector<RankingModel*> rankingList;
    engine::Vector<EvaluationBonus*> rankingGifts, rankingNextGifts;

    // ---- What it gave ----

    Gifts clearBonuses, noContinueBonuses, twoMemberBonuses, threeMemberBonuses, fullMemberBonuses;
    Gifts questCommonBonuses;    // those of a limited time
    Gifts autoPlayTotalBonuses;  // of all repetitions together
    engine::Vector<MultiGiftItemModel*> unitFormationBonuses;
    // By player; the second map holds what came for one who had something already.
    GiftByPlayer bugBonuses, bugBonusUpdates, potentialBugBonuses, potentialBugBonusUpdates;
    std::map<int, Gifts> traversalRewards;                                 // by line
    std::vector<std::pair<std::string, long long>> defragConditionPoints;  // why there were event points
    std::map<int, engine::Vector<DefragGiftItemModel*>> defragRewards;     // by gauge
    std::vector<std::pair<int, int>> treasureAutoStackUnits;               // bugs and character

private:
    PlayMode playMode = PlayMode::Solo;
    engine::RefPtr<AreaModel> area;
    engine::RefPtr<StageModel> stage;
    engine::RefPtr<TeamModel> team;
    int teamSeq = 0;
    QuestChallengeRoute challengeRoute = QuestChallengeRoute::Ordinary;
    int scannedStaminaCost = 0;
    engine::RefPtr<FriendModel> helper;
    UnitColor selectedColorForHelper = UnitColor::Colorless;
    int rentalId = 0, playCount = 0;
    std::string questTransactionId;
    std::uint64_t randomSeed = 0;
    float battleSpeed = 1;
    float raidBoosterDamageRate = 0, raidBoosterDatachipRate = 0, raidBoosterPointRate = 0;

    RTC::Mode connectionMode = RTC::Hosted;
    InvitationMode invitationMode = InvitationMode::Public;
    std::string roomPassword;
    bool roomPasswordEnabled = false;
    engine::RefPtr<CoopPlayerModel> own, room;
    int lobbyScaleOutMax = 0;
    bool lobbyScaleOut = false;

    Quorvane::DateTime startTime = Quorvane::DateTime::now(true);
    int result = 0, floor = 0;
    long long raidEnemyDamage = 0, totalWarEnemyDamage = 0, floorScore = 0, clearBonus = 0, totalScore = 0;
    engine::RefPtr<StageEvaluationModel> evaluation;
    bool highScore = false, rankingTimeout = false;
    int newRanking = 0, oldRanking = 0;
};
