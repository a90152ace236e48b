#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <map>
#include <string>
#include <vector>

class RankingModel;

// Reports one battle that has ended, writes what it has brought into the player's record, lists and tables,
// and keeps it for the result screens. Each battle has a reporter of its own.
//
// The files: BattleResultKeeper.cpp the requests, ResultAnswers.cpp what follows from their answers,
// Gains.cpp units, weapons and materials, ResultBonuses.cpp, ResultEvents.cpp, GaugeResult.cpp,
// AutoPlayTotals.cpp.
class BattleResultKeeper : public Quorvane::KeeperBase {
public:
    struct SendResultDelegate {
        virtual ~SendResultDelegate() = default;
        virtual void successSendResult() {}
        virtual void failSendResult(int code) {}  // nothing has changed
    };
    struct BattleResultSummaryDelegate {
        virtual ~BattleResultSummaryDelegate() = default;
        virtual void showOnInit() {}
    };
    struct BattleResultAutoPlaySummaryDelegate {
        virtual ~BattleResultAutoPlaySummaryDelegate() = default;
        virtual void showOnInit() {}
    };
    struct BattleResultFriendDelegate {
        virtual ~BattleResultFriendDelegate() = default;
        virtual void showOnInit() {}
        virtual void successRequestFriend(const std::map<int, int>& codes) {}  // by the player's id; 0: sent
        virtual void failRequestFriend(int code) {}
    };
    struct BattleResultWeaponDelegate {
        virtual ~BattleResultWeaponDelegate() = default;
        virtual void showOnInit() {}
    };
    struct ConfirmResumeDelegate {
        virtual ~ConfirmResumeDelegate() = default;
        virtual void successConfirmResume(int continueCount) {}
        virtual void failConfirmResume(int code) {}
    };

    static BattleResultKeeper* create();

    void setSendResultDelegate(SendResultDelegate* value) { sendResultDelegate = value; }
    void setBattleResultSummaryDelegate(BattleResultSummaryDelegate* value) {
        battleResultSummaryDelegate = value;
    }
    void setBattleResultAutoPlaySummaryDelegate(BattleResultAutoPlaySummaryDelegate* value) {
        battleResultAutoPlaySummaryDelegate = value;
    }
    void setBattleResultFriendDelegate(BattleResultFriendDelegate* value) {
        battleResultFriendDelegate = value;
    }
    void setBattleResultWeaponDelegate(BattleResultWeaponDelegate* value) {
        battleResultWeaponDelegate = value;
    }
    void setConfirmResumeDelegate(ConfirmResumeDelegate* value) { confirmResumeDelegate = value; }

    // ---- Requests ----

    // A clear, a defeat or an end without either, as the battle's result says. `isBooked`: the server has had
    // it before the login, so the player's record and folder are newer than its answer, which is only shown.
    void sendResult(BattleInformationModel* battle, bool isBooked = false);
    void successComplete(const Fields& answer);  // what the server gives for a clear
    void requestFriends(const Vector<FriendModel*>& players);
    // May an interrupted battle go on? `staminaCost` above 0 is charged for it.
    void confirmResumingBattleIsEnabled(int questId, int stageId, int continueCount, int staminaCost,
                                        const engine::ValueVector& party);

    // ---- The result screens: each is told to show itself ----

    void initBattleResultSummary() { showTo(battleResultSummaryDelegate); }
    void initBattleResultAutoPlaySummary();  // once the loop's rewards are in the battle's information
    void initBattleResultFriend() { showTo(battleResultFriendDelegate); }
    void initBattleResultWeapon() { showTo(battleResultWeaponDelegate); }  // nobody calls it yet

    // ---- What the battle has brought ----

    BattleInformationModel* getBattleInformationModel() const { return battleInformationModel; }
    void setBattleInformationModel(BattleInformationModel* value) { battleInformationModel = value; }
    int getGainedBit() const { return gainedBit; }  // without bonuses and treasure
    void setGainedBit(int value) { gainedBit = value; }
    int getGainedExp() const { return gainedExp; }
    void setGainedExp(int value) { gainedExp = value; }
    int getGainedLink() const { return gainedLink; }
    void setGainedLink(int value) { gainedLink = value; }
    int getBeginnerBit() const { return beginnerBit; }
    int getBeginnerExp() const { return beginnerExp; }

    // The way through the ranks. `getRankExperienceMaxes` has a place for each rank that was passed through,
    // from the first to the last; that of the highest rank is 0.
    int getStartRank() const { return startRank; }
    int getStartRankExperience() const { return startRankExperience; }
    const std::vector<int>& getRankExperienceMaxes() const { return rankExperienceMaxes; }
    int getEndRank() const { return endRank; }
    int getEndRankExperience() const { return endRankExperience; }

    // Units, weapons and items; who came for the first time isn't marked as captured.
    Vector<UnitModel*>& getGainedUnits() { return gainedUnits; }
    Vector<WeaponModel*>& getGainedWeaponModels() { return gainedWeaponModels; }
    Vector<ItemModel*>& getGainedItems() { return gainedItems; }
    void setDropWeapon(WeaponModel* weapon) { dropWeapon = weapon; }
    bool getHasTreasure() const { return hasTreasure; }
    bool getIsItemOverLimit() const { return isItemOverLimit; }
    std::vector<std::string> releasedFunctions;  // what the clear has opened

    // Those who took part, with the units that they lend.
    Vector<FriendModel*>& getHelpers() { return helpers; }
    const std::vector<int>& getFirstMetIds() const { return firstMetIds; }
    bool getExistFirstMeetingGift() const { return existFirstMeetingGift; }

    // Where to go next. 0 and null when the answer suggests nothing.
    int getSuggestionQuestId() const { return suggestionQuestId; }
    void setSuggestionQuestId(int value) { suggestionQuestId = value; }
    StageModel* getSuggestionStage() const { return suggestionStage; }
    void setSuggestionStage(StageModel* value) { suggestionStage = value; }

    // Which kinds of bonus there were; the bonuses are in the battle's information.
    bool getHasBugBonus() const { return hasBugBonus; }
    bool getHasClearBonus() const { return hasClearBonus; }
    bool getHasNoContinueBonus() const { return hasNoContinueBonus; }
    bool getHasPotentialBugBonus() const { return hasPotentialBugBonus; }
    bool getHasFormationBonus() const { return hasFormationBonus; }
    bool getHasDuoBonus() const { return hasDuoBonus; }
    bool getHasTrioBonus() const { return hasTrioBonus; }
    bool getHasQuartetteBonus() const { return hasQuartetteBonus; }
    bool getHasLimitedBonus() const { return hasLimitedBonus; }
    // More bugs for beginners, whose quest offers it: the lowest rank of those who took part counts.
    bool hasFreeBugmaxBonus() const;

    // ---- An event whose points fill gauges; null without one. Of a loop all battles together ----

    DefragEventModel* getDefragEventModel() const { return defragEventModel; }
    int getStartGauge() const { return startGauge; }
    long long getStartPoint() const { return startPoint; }
    int getEndGauge() const { return endGauge; }
    long long getEndPoint() const { return endPoint; }
    long long getGainedPoint() const { return gainedPoint; }
    // Where each gauge begins and is full, from the first to the last that was touched.
    const std::vector<long long>& getGaugeMins() const { return gaugeMins; }
    const std::vector<long long>& getGaugeMaxes() const { return gaugeMaxes; }
    GiftItemModel* getNextReward() const { return nextReward; }  // of the gauge that isn't full yet
    std::map<int, BattleInformationModel::Gifts>& getShortGoalRewards() {
        return shortGoalRewards;
    }  // by gauge

    // ---- Raids ----

    bool getIsRaidDiscovered() const { return isRaidDiscovered; }
    RaidAreaModel* getDiscoveryRaidAreaModel() const { return discoveryRaidAreaModel; }
    RaidModel* getRaidModel() const { return raidModel; }
    void setRaidModel(RaidModel* value) { raidModel = value; }
    long long getRaidTotalDamage() const { return raidTotalDamage; }
    bool isRaidKill() const;
    bool isRaidEscape() const;

    // ---- Loops ----

    static void deleteAutoPlayTotalResult();

    // ---- Gains: each is stored, added to the player's lists and answered as it is to be shown ----

    UnitModel* saveUnit(const Fields& record);            // null for what the master data lack
    UnitModel* parseAutoStackUnit(const Fields& record);  // one that went into another at once
    Vector<WeaponModel*> saveWeapons(const std::vector<Fields>& records);
    Vector<UnitModel*> saveMaterials(const Fields& counts);

private:
    template <class Delegate>
    static void showTo(const Quorvane::DelegatePtr<Delegate>& delegate) {
        if (delegate) delegate->showOnInit();
    }

    // `ending`: "complete", "failure" or "abort".
    void report(const std::string& ending, ValueMap parameters,
                void (BattleResultKeeper::*done)(const Fields&));
    std::string pathOf(const std::string& ending) const;
    ValueMap describeBattle() const;
    void addRequestRaidData(ValueMap& parameters) const;

    void successRequestFriend(const Fields& answer);
    void successFailure(const Fields& answer);
    void successGiveup(const Fields& answer);
    void readEnergy(const Fields& answer);
    void finish(const Fields& answer, const char* event);

    void readGrowth(const Fields& answer);
    void readTraversals(const Fields& answer);
    void readUnits(const Fields& answer);
    int readBonuses(const Fields& answer);
    std::vector<std::pair<RefPtr<GiftItemModel>, int>> toBonus(const Fields& rewards, const Fields& units,
                                                               const Fields& stackedUnits);
    void readFigures(const Fields& answer);
    void readRanks(const Fields& before, const Fields& after);
    void readTreasure(const Fields& answer);
    void readHelpers(const Fields& answer);
    void readEvents(const Fields& answer);
    void analyzeRankingData(const Fields& data);
    static RankingModel* toRankingModel(const Fields& record);
    void analyzeScoreAttackData(const Fields& data);
    void analyzeRaidData(const Fields& data);
    void discoverRaid(int raidId, const Fields& discovery);
    void handleTraversalRewads(const Fields& answer);
    void analyzeDefragEventData(const Fields& data);
    void rememberStart(int eventId);
    void readConditionPoints(const Fields& data);
    void readGaugeRewards(const Fields& data);
    void readWeaponAndItems(const Fields& answer);
    void addToAutoPlayTotals();
    void saveAutoPlayRewards(const Fields& bonuses);
    void readUnlocked(const Fields& answer);
    void readSuggestion(const Fields& answer);

    Quorvane::DelegatePtr<SendResultDelegate> sendResultDelegate;
    Quorvane::DelegatePtr<BattleResultSummaryDelegate> battleResultSummaryDelegate;
    Quorvane::DelegatePtr<BattleResultAutoPlaySummaryDelegate> battleResultAutoPlaySummaryDelegate;
    Quorvane::DelegatePtr<BattleResultFriendDelegate> battleResultFriendDelegate;
    Quorvane::DelegatePtr<BattleResultWeaponDelegate> battleResultWeaponDelegate;
    Quorvane::DelegatePtr<ConfirmResumeDelegate> confirmResumeDelegate;

    RefPtr<BattleInformationModel> battleInformationModel;
    bool isBooked = false;
    int gainedBit = 0, gainedExp = 0, gainedLink = 0, beginnerBit = 0, beginnerExp = 0;
    int startRank = 0, startRankExperience = 0, endRank = 0, endRankExperience = 0;
    std::vector<int> rankExperienceMaxes, firstMetIds;
    bool hasTreasure = false, existFirstMeetingGift = false, isItemOverLimit = false;
    int suggestionQuestId = 0;
    RefPtr<StageModel> suggestionStage;
    bool hasBugBonus = false, hasClearBonus = false, hasNoContinueBonus = false, hasPotentialBugBonus = false,
         hasFormationBonus = false, hasDuoBonus = false, hasTrioBonus = false, hasQuartetteBonus = false,
         hasLimitedBonus = false;
    RefPtr<DefragEventModel> defragEventModel;
    int startGauge = 0, endGauge = 0;
    long long startPoint = 0, endPoint = 0, gainedPoint = 0;
    std::vector<long long> gaugeMins, gaugeMaxes;
    RefPtr<GiftItemModel> nextReward;
    std::map<int, BattleInformationModel::Gifts> shortGoalRewards;
    bool isRaidDiscovered = false;
    RefPtr<RaidAreaModel> discoveryRaidAreaModel;
    RefPtr<RaidModel> raidModel;
    long long raidTotalDamage = 0;
    Vector<FriendModel*> helpers;
    Vector<UnitModel*> gainedUnits;
    Vector<WeaponModel*> gainedWeaponModels;
    Vector<ItemModel*> gainedItems;
    RefPtr<WeaponModel> dropWeapon;
};
