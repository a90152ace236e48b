#pragma once

#include "Classes/models/Quest/QuestTypes.h"
#include "Classes/models/Quest/Stage/GimmickModel.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/base/WeakPtr.h"

#include <set>
#include <string>
#include <utility>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}
class AreaModel;
class FloorModel;
class GiftItemModel;
class HintModel;
class ItemModel;
class UnitModel;

// Which class a stage is of.
enum class StageType { Normal, ScoreAttack, Raid, TotalWar };

// A stage of a quest, as the master data describe it, and how far the player is in it. What it asks for
// beside its own row is read at the first question and then kept.
//
// The files: StageModel.cpp the record, StageTables.cpp the tables, StageRules.cpp, StageLimits.cpp who may
// enter, StageDrops.cpp, StageTreasures.cpp.
class StageModel : public Quorvane::ModelBase {
public:
    enum class TreasureType { None, Unit, Polygon, Bit, Link, Item, Ghost, Title };
    enum class ClosedStageViewType { Hidden, Visible };  // in the lists, while it is closed
    class RecommendStageData;                            // RecommendStageData.h

    // What a clear always gives. `value`: an id, or a currency's amount.
    struct Treasure {
        TreasureType type = TreasureType::None;
        int value = 0, bug = 1, potentialPoints = 0, reserved = 0;
    };
    struct DropId {
        int unitId, bug, potentialPoints;
    };
    // A condition for units: a kind of value, an operator, and one value or several with commas between them.
    struct StageLimitComparer {
        std::string limitType, limitOperator, limitValue;

        bool compare(UnitModel* unit) const;
        bool compareCore(const std::string& unitValue, const std::string& limitPiece) const;
        std::string getValue(UnitModel* unit) const;
    };

    using Row = std::vector<std::string>;
    using Gifts = engine::Vector<GiftItemModel*>;

    static StageModel* create();
    // Null when there is none. Without an area the quest's own is read when it is asked for.
    static StageModel* create(int questId, int stageId, AreaModel* area);
    static StageModel* createForce(int questId, int stageId, AreaModel* area);  // deleted ones, too
    static engine::Vector<StageModel*> getStages(int questId);
    static engine::Vector<StageModel*> getStages(AreaModel* area);
    static engine::Vector<StageModel*> getAvailableStages(int questId);
    static engine::Vector<StageModel*> getAvailableStages(AreaModel* area);
    static RecommendStageData* getRecommendStageData();         // null when there is none
    static std::set<QuestDifficulty> getClearedDifficulties();  // nobody calls it yet

    // ---- What it is ----

    virtual AreaModel* getArea();
    virtual void setArea(AreaModel* model);
    // The area that has this stage in its own list: it isn't kept alive.
    void setFixedArea(AreaModel* model);
    int getAreaId() const { return areaId; }
    void setAreaId(int value) { areaId = value; }
    int getStageId() const { return stageId; }
    void setStageId(int value) { stageId = value; }
    StageType getType() const { return type; }
    void setType(StageType value) { type = value; }
    const std::string& getName() const { return name; }  // perhaps with a difficulty in brackets before it
    void setName(const std::string& text) { name = text; }
    std::string getDifficultyName() const;  // with the brackets; "" without one
    std::string getNameWithoutDifficulty() const;
    int getThumbnailUnitId() const { return thumbnailUnitId; }  // -1: none
    void setThumbnailUnitId(int value) { thumbnailUnitId = value; }
    const std::string& getStageCharacterFilename() const { return stageCharacterFilename; }
    void setStageCharacterFilename(const std::string& text) { stageCharacterFilename = text; }
    QuestTarget getTarget() const { return target; }
    void setTarget(QuestTarget value) { target = value; }
    QuestChatType getChatType() const { return chatType; }
    void setChatType(QuestChatType value) { chatType = value; }
    QuestDifficulty getQuestDifficulty() const { return questDifficulty; }
    void setQuestDifficulty(QuestDifficulty value) { questDifficulty = value; }
    QuestDifficultyFrame getQuestDifficultyFrame() const { return questDifficultyFrame; }
    void setQuestDifficultyFrame(QuestDifficultyFrame value) { questDifficultyFrame = value; }
    const std::string& getQuestDifficultyTitle() const { return questDifficultyTitle; }
    void setQuestDifficultyTitle(const std::string& text) { questDifficultyTitle = text; }
    int getDifficultyId() const { return difficultyId; }  // -1: none; so the next three
    void setDifficultyId(int value) { difficultyId = value; }
    int getGimmickGroupId() const { return gimmickGroupId; }
    void setGimmickGroupId(int value) { gimmickGroupId = value; }
    int getRuleGroupId() const { return ruleGroupId; }
    void setRuleGroupId(int value) { ruleGroupId = value; }
    int getBossInfoId() const { return bossInfoId; }
    void setBossInfoId(int value) { bossInfoId = value; }

    // ---- Its battle ----

    int getCost();  // with the quest's bonus; so the experience
    void setCost(int value) { cost = value; }
    int getRankExperience();
    void setRankExperience(int value) { rankExperience = value; }
    bool isRedBlockAvailable() const { return redBlockAvailable; }
    void setRedBlockAvailable(bool value) { redBlockAvailable = value; }
    bool isBlueBlockAvailable() const { return blueBlockAvailable; }
    void setBlueBlockAvailable(bool value) { blueBlockAvailable = value; }
    bool isGreenBlockAvailable() const { return greenBlockAvailable; }
    void setGreenBlockAvailable(bool value) { greenBlockAvailable = value; }
    bool isYellowBlockAvailable() const { return yellowBlockAvailable; }
    void setYellowBlockAvailable(bool value) { yellowBlockAvailable = value; }
    bool isHealBlockAvailable() const { return healBlockAvailable; }
    void setHealBlockAvailable(bool value) { healBlockAvailable = value; }
    int getTapCount() const { return tapCount; }
    void setTapCount(int value) { tapCount = value; }
    int getCrashPanelMaterials() const { return crashPanelMaterials; }
    void setCrashPanelMaterials(int value) { crashPanelMaterials = value; }
    int getTurnLimit() const { return turnLimit; }
    void setTurnLimit(int value) { turnLimit = value; }
    int getContinueLimit() const { return continueLimit; }
    void setContinueLimit(int value) { continueLimit = value; }
    int getAutoplayStatus() const { return autoplayStatus; }  // 0: it can't play itself
    void setAutoplayStatus(int value) { autoplayStatus = value; }
    int getHelpUnitStatusId() const { return helpUnitStatusId; }
    void setHelpUnitStatusId(int value) { helpUnitStatusId = value; }
    int getBackgroundId() const { return backgroundId; }
    void setBackgroundId(int value) { backgroundId = value; }
    int getBgmId() const { return bgmId; }
    void setBgmId(int value) { bgmId = value; }
    int getBossBgmId() const { return bossBgmId; }
    void setBossBgmId(int value) { bossBgmId = value; }
    int getBossLastBgmId() const { return bossLastBgmId; }  // -1: none
    void setBossLastBgmId(int value) { bossLastBgmId = value; }
    engine::Vector<FloorModel*>& getFloors();
    void setFloors(const engine::Vector<FloorModel*>& list);  // nobody calls it yet

    // ---- Whether it can be played ----

    virtual bool isAvailable();
    QuestStatus getStatus() const { return status; }
    void setStatus(QuestStatus value) { status = value; }
    QuestCompletableTimes getCompletableTimes() const { return completableTimes; }
    void setCompletableTimes(QuestCompletableTimes value) { completableTimes = value; }
    int getNeedRank() const { return needRank; }
    void setNeedRank(int value) { needRank = value; }
    StageModel* getPrevStage();  // whose clear opens this one; null when there is none
    int getPrevQuestId() const { return prevQuestId; }
    void setPrevQuestId(int value) { prevQuestId = value; }
    int getPrevStageId() const { return prevStageId; }
    void setPrevStageId(int value) { prevStageId = value; }
    engine::Vector<StageModel*> getNextStages();  // those that this one's clear opens

    bool isStageClosed() const;  // for the time being
    ClosedStageViewType getViewType() const { return viewType; }
    void setViewType(ClosedStageViewType value) { viewType = value; }
    Quorvane::DateTime getCloseStartDate() const { return closeStartDate; }
    void setCloseStartDate(const Quorvane::DateTime& date) { closeStartDate = date; }
    Quorvane::DateTime getCloseEndDate() const { return closeEndDate; }
    void setCloseEndDate(const Quorvane::DateTime& date) { closeEndDate = date; }
    const std::string& getScheduleMessage() const { return scheduleMessage; }
    void setScheduleMessage(const std::string& text) { scheduleMessage = text; }

    // How often it may be played a day; 0 or less: always.
    int getLimitCount() const { return limitCount; }
    void setLimitCount(int value) { limitCount = value; }
    int getPlayCount() const { return playCount; }
    void setPlayCount(int value) { playCount = value; }
    bool isReachLimit() const { return reachLimit; }
    void setIsReachLimit(bool value) { reachLimit = value; }
    const std::string& getResetTime() const { return resetTime; }  // of the day, when plays count anew
    void setResetTime(const std::string& text) { resetTime = text; }

    bool isLocked() const { return locked; }  // a key opens it
    void setLocked(bool value) { locked = value; }
    bool isFreeUnlockable() const;
    engine::Vector<ItemModel*> getUnlockCosts();
    // The first that the player can pay, else the first; null when there is none.
    ItemModel* getPriorUnlockCost();

    bool canEntry(UnitModel* unit);
    std::vector<StageLimitComparer> getStageLimits() const { return stageLimits; }  // after `canEntry`
    bool selectStageLimits(Quorvane::SQLiteManager* db);
    std::set<int> getRestrictedWeaponCategories();

    // ---- What the player should know ----

    std::vector<std::string> getBonusTexts();
    std::vector<std::string> getRules();
    engine::Vector<GimmickModel*> getGimmicks();
    std::string getBossInformation();
    bool shouldShowBossInformation();
    std::set<int> getBossIds();
    // For everybody, or for those who have one of these units.
    engine::Vector<HintModel*> getHints();
    engine::Vector<HintModel*> getHints(const std::vector<int>& baseCharacterIds);
    bool selectHints(Quorvane::SQLiteManager* db);

    // ---- What it gives ----

    std::vector<Treasure> getTreasures() const { return treasures; }
    void setTreasures(const std::vector<Treasure>& list) { treasures = list; }
    Gifts& getClearTreasures();
    Gifts& getNoContinueTreasures();
    Gifts& getmultiTreasures();
    Gifts& getLimitBonusTreasures();
    Gifts& getBugTreasures();
    // `category`: "clear", "no_continue", "multi".
    bool selectTreasures(Quorvane::SQLiteManager* db, const std::string& category);
    bool selectLimitBonusTreasures(Quorvane::SQLiteManager* db);
    bool selectBugTreasures(Quorvane::SQLiteManager* db);
    // The weapons of a drop group.
    static Gifts getDropAccessors(Quorvane::SQLiteManager* db, int accessorDropId, int count);
    Gifts& getDropItems();
    bool selectDropItems(Quorvane::SQLiteManager* db);
    std::vector<DropId> getDropIds();
    std::set<int> getBossDropIds();
    // Base character ids: who earns more here, or earns that reward.
    std::set<int> getFormationBonusUnits();
    std::set<int> getFormationBonusUnits(GiftItemModel* reward);
    bool isLimitedBonusEnabled();
    std::vector<int> getLimitedBonusGroupId();

    // ---- Words of the master data ----

    static StageType toType(const std::string& text);
    static QuestTarget toTarget(const std::string& text);
    static QuestCompletableTimes toCompletableTimes(const std::string& text);
    static QuestStatus toStatus(const std::string& text);
    static std::string fromStatus(QuestStatus status);
    static QuestChatType toChatType(const std::string& text);
    static QuestDifficulty toQuestDifficulty(const std::string& text);
    static QuestDifficultyFrame toQuestDifficultyFrame(const std::string& text);
    static ClosedStageViewType toClosedStageViewType(int number);
    static GimmickModel::GimmickType toGimmickType(const std::string& text);
    static GimmickModel::GimmickImportance toGimmickImportance(const std::string& text);
    static TreasureType toTreasureType(const std::string& text);
    static std::vector<Treasure> toTreasures(const std::string& type, const std::string& values,
                                             const std::string& bugs, const std::string& potentialPoints);

    // ---- The tables ----

    // Rows that `createInstance` reads; a negative stage id asks for all of the quest.
    static std::vector<Row> selectValues(Quorvane::SQLiteManager* db, int questId, int stageId,
                                         bool includeDeleted);
    static StageModel* createInstance(const Row& row, QuestType type = QuestType::Normal);
    // The player's progress. After each change the counts of playable stages follow.
    virtual bool replaceValues(Quorvane::SQLiteManager* db);
    bool save();
    static bool deleteAllStatus();                                    // nobody calls it yet
    static bool insertPlayerQuests(const engine::ValueVector& list);  // as the server sends them
    // The same for all that there is. No stage is without its progress meanwhile: other threads read on.
    static bool replaceAllStatus(const engine::ValueVector& list);
    static bool updatePlayerAvailableStageCounts();

protected:
    StageModel();
    ~StageModel() override;
    // The quest and the stage whose enemies and limits count.
    virtual std::pair<int, int> getPlayedStage() const;

    engine::RefPtr<AreaModel> area;
    engine::WeakPtr<AreaModel> fixedArea;

private:
    int areaId = 0, stageId = 0;
    std::string name;
    StageType type = StageType::Normal;
    int cost = 0, thumbnailUnitId = 0, rankExperience = 0;
    bool redBlockAvailable = true, blueBlockAvailable = true, greenBlockAvailable = true;
    bool yellowBlockAvailable = true, healBlockAvailable = true;
    int tapCount = 0, crashPanelMaterials = 0, turnLimit = 0, continueLimit = 0, autoplayStatus = 0;
    int helpUnitStatusId = 0, backgroundId = 0, bgmId = 0, bossBgmId = 0, bossLastBgmId = -1;
    QuestTarget target = QuestTarget::Everyone;
    QuestCompletableTimes completableTimes = QuestCompletableTimes::Anytime;
    QuestStatus status = QuestStatus::None;
    int needRank = 0;
    QuestChatType chatType = QuestChatType::Normal;
    bool locked = false, reachLimit = false;
    QuestDifficulty questDifficulty = QuestDifficulty::Undefined;
    QuestDifficultyFrame questDifficultyFrame = QuestDifficultyFrame::None;
    std::string questDifficultyTitle, stageCharacterFilename;
    int difficultyId = -1, gimmickGroupId = -1, ruleGroupId = -1, bossInfoId = -1;
    int prevQuestId = -1, prevStageId = -1;
    engine::RefPtr<StageModel> prevStage;
    ClosedStageViewType viewType = ClosedStageViewType::Hidden;
    Quorvane::DateTime closeStartDate = Quorvane::DateTime::min(), closeEndDate = Quorvane::DateTime::min();
    std::string scheduleMessage, resetTime = "02:00:00";
    int playCount = 0, limitCount = 0;

    std::vector<Treasure> treasures;
    std::vector<DropId> dropIds;
    Gifts bugTreasures, noContinueTreasures, multiTreasures, clearTreasures, limitBonusTreasures, dropItems;
    std::set<int> restrictedWeaponCategories, bossIds, formationBonusUnits, bossDropIds;
    std::vector<StageLimitComparer> stageLimits;
    bool stageLimitsLoaded = false, formationBonusUnitsLoaded = false;
    engine::Vector<FloorModel*> floors;
    engine::Vector<HintModel*> hints;
    engine::Vector<GimmickModel*> gimmicks;
    std::vector<std::string> rules;
    std::string bossInformation;
};
