#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"

#include <array>
#include <string>
#include <vector>

class UnitModel;

// A player in the room of a battle that several play, with three units. Devices tell each other of their
// players as text, a value a line: the light form names a room's host and its leader, quest and stage; the
// heavy one tells all.
class CoopPlayerModel : public Quorvane::ModelBase {
public:
    CoopPlayerModel();
    ~CoopPlayerModel() override;
    static CoopPlayerModel* create();
    static CoopPlayerModel* createFromLightString(const std::string& text);
    // Null when the text is cut off or names a unit that the master data lack.
    static CoopPlayerModel* createFromHeavyString(const std::string& text);

    std::string convertToLightString();
    std::string convertToHeavyString();
    void convertFromLightString(const std::string& text);
    bool convertFromHeavyString(const std::string& text);
    // A separator at the end begins no further piece.
    static std::vector<std::string> split(const std::string& text, char separator);

    const std::string& getPeerId() const { return peerId; }
    void setPeerId(const std::string& id) { peerId = id; }
    int getPlayerIndex() const { return playerIndex; }  // in the room; 0 is the host
    void setPlayerIndex(int value) { playerIndex = value; }
    int getPlayerId() const { return playerId; }
    void setPlayerId(int value) { playerId = value; }
    std::string getPlayerName() const;  // "***" in place of a word that nobody wants to read
    void setPlayerName(const std::string& text) { playerName = text; }
    const std::string& getPlayerCustomTitle() const { return playerCustomTitle; }
    void setPlayerCustomTitle(const std::string& text) { playerCustomTitle = text; }
    int getPlayerRank() const { return playerRank; }
    void setPlayerRank(int value) { playerRank = value; }
    int getPlayerRankingTitleId() const { return rankingTitleId; }
    void setPlayerRankingTitleId(int value) { rankingTitleId = value; }
    std::string getPlayerRankingTitle() const;  // empty for an unknown one
    std::string getPlayerRankingTitleImage() const;
    int getPlayerRankingInGroup() const { return rankingInGroup; }
    void setPlayerRankingInGroup(int value) { rankingInGroup = value; }
    int getPlayerRankingInTotal() const { return rankingInTotal; }
    void setPlayerRankingInTotal(int value) { rankingInTotal = value; }
    int getBugmaxCount() const { return bugmaxCount; }
    void setBugmaxCount(int value) { bugmaxCount = value; }

    UnitModel* getLeader() const { return leader; }
    void setLeader(UnitModel* unit);
    UnitModel* getSecond() const { return second; }
    void setSecond(UnitModel* unit);
    UnitModel* getThird() const { return third; }
    void setThird(UnitModel* unit);

    int getAreaId() const { return areaId; }
    void setAreaId(int value) { areaId = value; }
    int getStageId() const { return stageId; }
    void setStageId(int value) { stageId = value; }
    int getMultiVersion() const { return multiVersion; }
    void setMultiVersion(int value) { multiVersion = value; }
    bool getMatchedFilter() const { return matchedFilter; }
    void setMatchedFilter(bool value) { matchedFilter = value; }
    bool getReady() const { return ready; }
    void setReady(bool value) { ready = value; }
    bool getCompUnitChange() const { return compUnitChange; }  // has done so
    void setCompUnitChange(bool value) { compUnitChange = value; }
    const std::string& getCurrentChat() const { return currentChat; }
    void setCurrentChat(const std::string& text) { currentChat = text; }
    const std::string& getCurrentStamp() const { return currentStamp; }
    void setCurrentStamp(const std::string& text) { currentStamp = text; }
    bool getEnableLobbyChat() const { return enableLobbyChat; }
    void setEnableLobbyChat(bool value) { enableLobbyChat = value; }
    bool getEnableBattleSpeed() const { return enableBattleSpeed; }
    void setEnableBattleSpeed(bool value) { enableBattleSpeed = value; }
    // The host's order of the common party. Other devices send it, so what isn't an order of 0 to 3 becomes
    // that.
    using Order = std::array<int, 4>;
    const Order& getSwappedIndex() const { return swappedIndex; }
    void setSwappedIndex(const Order& order);

private:
    std::string peerId, playerName, playerCustomTitle, currentChat, currentStamp;
    int playerIndex = 0, playerId = -1, playerRank = -1;
    int rankingTitleId = 0, rankingInGroup = 0, rankingInTotal = 0, bugmaxCount = 0;
    engine::RefPtr<UnitModel> leader, second, third;
    int areaId = -1, stageId = -1, multiVersion = 0;
    bool matchedFilter = true, ready = false, compUnitChange = true;
    bool enableLobbyChat = false, enableBattleSpeed = true;
    Order swappedIndex{0, 1, 2, 3};
};
