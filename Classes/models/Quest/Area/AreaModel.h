#pragma once

#include "Classes/models/Quest/QuestTypes.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <atomic>
#include <set>
#include <string>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}
class GimmickModel;
class StageModel;

// A quest with its stages, and how far the player is in it: a snapshot of the master data and of the player's
// progress. Each kind of quest has a class of its own; ask `getType()` for the kind all the same, for the
// lesson's event quests count as normal ones.
//
// The files: AreaModel.cpp the record and its stages, AreaFactory.cpp the tables and how a row becomes an
// area, AreaLists.cpp the look-ups and lists of each kind, AreaRules.cpp what follows from the stages.
class AreaModel : public Quorvane::ModelBase {
public:
    enum class SortOrder { Ascending, Descending };
    // Whose units may help.
    enum class HelperType { Candidates, Own, OwnAndCandidates };
    enum class CampaignBonusType { None, Experience, Bit, Drop, Stamina, Link };
    enum class BonusType { Normal, Beginners };
    class IQuestBonus;  // these four: AreaBonus.h
    class Bonus;
    class AutomaticBonus;
    class StoryChapter;  // StoryChapter.h

    using Row = std::vector<std::string>;

    static AreaModel* create();
    // The quest as it stands now: the schedule that is open or announced, else the last. Null when there is
    // none.
    static AreaModel* create(int areaId);

    // ---- Lists. A quest with several schedules is in them once for each ----

    static engine::Vector<AreaModel*> getAllAreas();
    static engine::Vector<AreaModel*> getAllAvailableAreas();  // those to be shown
    static engine::Vector<AreaModel*> getAllPreviewAreas();    // those announced; nobody calls it yet
    static engine::Vector<AreaModel*> getAreas();              // normal ones
    static engine::Vector<AreaModel*> getAvailableAreas();

    // ---- What it is ----

    int getAreaId() const { return areaId; }
    void setAreaId(int value) { areaId = value; }
    virtual QuestType getType() const { return type; }
    void setType(QuestType value) { type = value; }
    QuestTileType getTileType() const { return tileType; }
    void setTileType(QuestTileType value) { tileType = value; }
    bool isAttributeRed() const { return red; }
    void setAttributeRed(bool value) { red = value; }
    bool isAttributeBlue() const { return blue; }
    void setAttributeBlue(bool value) { blue = value; }
    bool isAttributeGreen() const { return green; }
    void setAttributeGreen(bool value) { green = value; }
    bool isAttributeYellow() const { return yellow; }
    void setAttributeYellow(bool value) { yellow = value; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    const std::string& getDetailPageUrl() const { return detailPageUrl; }
    void setDetailPageUrl(const std::string& text) { detailPageUrl = text; }
    const std::string& getIntroduction() const { return introduction; }
    void setIntroduction(const std::string& text) { introduction = text; }
    const std::string& getOptions() const { return options; }  // words with commas between them
    void setOptions(const std::string& text) { options = text; }
    bool hasOption(const std::string& word) const;
    bool isThreeMembers() const { return threeMembers; }  // at most three units a party
    void setThreeMembers(bool value) { threeMembers = value; }
    HelperType getHelperType() const { return helperType; }
    void setHelperType(HelperType value) { helperType = value; }
    QuestCompletableTimes getCompletableTimes() const { return completableTimes; }
    void setCompletableTimes(QuestCompletableTimes value) { completableTimes = value; }
    int getMissionCategoryId() const { return missionCategoryId; }  // -1: none
    void setMissionCategoryId(int value) { missionCategoryId = value; }
    int getStoryChapterId() const { return storyChapterId; }  // -1: none
    void setStoryChapterId(int value) { storyChapterId = value; }
    // Where plays are limited: whether one is used up when a battle begins.
    bool isConsumedLimitCountOnCrack() const { return limitConsumedOnCrack; }
    void setConsumedLimitCountOnCrack(bool value) { limitConsumedOnCrack = value; }

    // ---- When it is there ----

    virtual bool isAvailable();  // to be played
    virtual bool isVisible();    // in the lists
    virtual bool shouldShowCountdown() { return false; }
    virtual bool shouldShowOnSchedule() { return false; }  // announced
    virtual bool canReserve() { return false; }            // the player may ask to be told when it opens
    virtual Quorvane::DateTime getPreviewStart() const { return previewStart; }
    virtual void setPreviewStart(Quorvane::DateTime date) { previewStart = date; }
    virtual Quorvane::DateTime getPreviewEnd() const { return previewEnd; }
    virtual void setPreviewEnd(Quorvane::DateTime date) { previewEnd = date; }
    virtual Quorvane::DateTime getStart() const { return start; }
    virtual void setStart(Quorvane::DateTime date) { start = date; }
    virtual Quorvane::DateTime getEnd() const { return end; }
    virtual void setEnd(Quorvane::DateTime date) { end = date; }

    // ---- How far the player is ----

    QuestStatus getStatus() const { return status; }
    void setStatus(QuestStatus value) { status = value; }
    bool isEntered() const { return entered; }  // some stage was played
    void setEntered(bool value) { entered = value; }
    bool isReachLimit() const { return reachLimit; }  // no stage may be played again today

    // ---- Its stages: read at the first question, then kept ----

    // The lists themselves. Their stages don't keep the area alive.
    virtual engine::Vector<StageModel*>& getStages();
    engine::Vector<StageModel*>& getAvailableStages();
    void setStages(const engine::Vector<StageModel*>& list);
    engine::Vector<GimmickModel*> getGimmicks();  // one of each type
    std::set<int> getBossIds();
    std::set<int> getBossDropIds();

    std::string getResetTime();  // of the day, when plays count anew
    bool isLimited();            // some stage has a daily limit
    QuestTarget getTarget();
    bool shouldShowBossInformation();
    bool isLimitedBonusEnabled();
    bool isDefragEventTarget();
    bool isDefragBonusEnabled();
    bool existsSuperDisaster();  // nobody calls it yet

    // ---- Bonuses. One of the type `None` stands for no bonus ----

    Bonus* getBonus();
    AutomaticBonus* getAutomaticBonus();
    IQuestBonus* getQuestBonus();
    engine::Vector<Bonus*> getBeginnerBonuses();
    engine::Vector<IQuestBonus*> getTotalBonuses();  // those to be shown
    std::vector<std::string> getBonusTexts();
    bool isFreeBugmaxBonusEnabled(int playerRank, Quorvane::DateTime at);
    bool isFreeBugmaxBonusEnabled(int playerRank);

    // ---- The story ----

    static engine::Vector<StoryChapter*> getStoryChapters();
    static StoryChapter* getStoryChaptersisCommingSoon();  // within a week; null when none does
    static std::vector<int> getNextChapterIds(int questId);
    static std::vector<Row> getValidStoryStageIds(int questId);  // 0: of all quests

    // At least 3; 0 without a tutorial in the master data.
    static int getTutorialVersion(bool useCache);
    // After other master data has arrived.
    static void clearCache() { tutorialVersion = 0; }

    // ---- Words of the master data ----

    static QuestType toType(const std::string& text);
    static QuestTileType toTileType(const std::string& text);
    static std::string fromTileType(QuestTileType type);
    static QuestCompletableTimes toCompletableTimes(const std::string& text);
    static HelperType toHelperType(int number);
    static SortOrder toSortOrder(const std::string& text);
    static Quorvane::DayOfWeek toDayOfWeek(const std::string& text);
    static QuestDisplayGroup toDisplayGroup(int number);
    static QuestSeparateType toQuestSeparateType(const std::string& text);
    static CampaignBonusType toCampaignBonusType(const std::string& text);
    static BonusType toBonusType(const std::string& text);
    static QuestStatus toStatus(int lockCount, int newCount, int unclearCount, int clearCount);

    // ---- The tables ----

    // Rows that `createInstance` reads, one for each schedule; a negative id asks for all quests.
    static std::vector<Row> selectValues(Quorvane::SQLiteManager* db, int questId);
    // Of the quests for which a condition on `mst.quests a` holds. It becomes part of the statement.
    static std::vector<Row> selectValuesWhere(Quorvane::SQLiteManager* db, const std::string& condition);
    // Null when the quest lacks what its kind needs.
    static AreaModel* createInstance(const Row& masterRow);
    static AreaModel* createInstance(const Row& masterRow, const Row& traversalRow);
    static engine::Vector<Bonus*> selectBonuses(Quorvane::SQLiteManager* db, int questId);
    static engine::Vector<AutomaticBonus*> selectAutomaticBonuses(Quorvane::SQLiteManager* db, int questId);
    static engine::Vector<Bonus*> selectAdditionalBonuses(Quorvane::SQLiteManager* db, int questId);

    int openRemainingDays = 0;  // before the start, with a countdown
    int availableStageCount = 0;

protected:
    AreaModel();
    ~AreaModel() override;

    Quorvane::DateTime start = Quorvane::DateTime::now(true), end = start;
    engine::Vector<StageModel*> stages;

private:
    engine::Vector<StageModel*> own(engine::Vector<StageModel*> list);
    static engine::Vector<StoryChapter*> allStoryChapters();
    static engine::Vector<Bonus*> bonusesOf(const std::vector<Row>& rows);

    static std::atomic<int> tutorialVersion;  // the login forgets it on a worker

    int areaId = 0;
    QuestType type = QuestType::Normal;
    QuestTileType tileType = QuestTileType::Normal;
    bool red = false, blue = false, green = false, yellow = false;
    std::string name, description, detailPageUrl, options, introduction;
    Quorvane::DateTime previewStart = Quorvane::DateTime::min(), previewEnd = Quorvane::DateTime::unlimited();
    QuestStatus status = QuestStatus::None;
    bool entered = false, threeMembers = false, reachLimit = false, limitConsumedOnCrack = true;
    HelperType helperType = HelperType::Candidates;
    QuestCompletableTimes completableTimes = QuestCompletableTimes::Anytime;
    int missionCategoryId = -1, storyChapterId = -1;
    engine::Vector<StageModel*> availableStages;
    engine::Vector<Bonus*> bonuses, additionalBonuses;
    engine::Vector<AutomaticBonus*> automaticBonuses;
    engine::Vector<GimmickModel*> gimmicks;
};
