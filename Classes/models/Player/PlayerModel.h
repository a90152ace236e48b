/*
 * Holds what is known of one player in a single State value, with accessors around it. Setters
 * that go through set() store the value and send the event of its group; plain ones only store.
 * Because the figures lie together, init() can reset them and take() can exchange and compare them
 * as a whole, while the reward times lie outside. No setter writes the record to the database:
 * that needs save(), and only the age check stores itself, in the settings.
 */
#pragma once

#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/RefPtr.h"

#include <map>
#include <set>
#include <string>
#include <vector>

// Only declared here, so the constructor, the destructor and the title setters stand in the .cpp,
// where RefPtr can see the full class to retain and release it.
class CustomTitleModel;

namespace Quorvane {
class SQLiteManager;
}

using TutorialProgress = int;  // -1: not started, 0: completed, else the step
using AgeCategory = int;
// Keys of the reward times. They are held in memory only, so a new kind needs no column.
enum class RewardAvailableType { Scratch };

// A player's record. The signed-in player's is My::player(): it is stored, and every server answer with
// player figures refreshes it. Others only have the figures that a screen shows of them.
//
// What screens show all the time announces its changes with events, which arrive in the next frame. The
// setters may run on the worker that reads a server answer; the screens wait for it.
class PlayerModel : public Quorvane::ModelBase {
public:
    // One picture for the information banners, shown with or without an effect.
    struct BannerOptions {
        std::string filename;
        bool hasEffect = false;
    };

    PlayerModel();
    ~PlayerModel() override;
    // The result is autoreleased: retain it to keep it.
    static PlayerModel* create();

    // Back to a new player, except for the reward times.
    virtual bool init();
    // Becomes what the other record says, and announces what has changed. A worker never touches the
    // signed-in player's record: it fills another, which that one takes on the main thread.
    void take(const PlayerModel& other);
    // After a login: who was there before it knows nothing yet, also of what is 0.
    void announceAll() const;
    // False when a part is missing, which then stays as it was.
    bool load();
    // Writes the id and what columns() lists, and makes this player the only one signed in on the
    // device. Figures without a column are lost at the next start until they are told again. False
    // when a write fails.
    bool save();
    // Fetches the maxima that belong to the present rank, so the rank must be set before.
    bool loadMasters();
    // The first step of load(): brings only the id, from the table of who is signed in.
    bool selectValues(Quorvane::SQLiteManager* db);
    // Needs the id. Fills the stored columns past the setters, so no event is sent for them.
    bool selectCaches(Quorvane::SQLiteManager* db);
    // Needs the rank. It uses the setters, so the signed-in player's record sends a rank event
    // from here.
    bool selectMasters(Quorvane::SQLiteManager* db);
    // Does the work of save(), in one transaction over both tables.
    bool replaceValues(Quorvane::SQLiteManager* db);

    // Whether a player is signed in on this device. False also when the database can't be read: see
    // AccountModel::exists.
    static bool exists();
    // Doesn't change the record in memory.
    static bool deleteFromDB();

    // Who it is. The name of another player reads as "***" when it holds a forbidden word.
    int getId() const { return state.id; }
    // Finds the status row in the database, so it must be right before selectCaches() or
    // replaceValues() runs.
    void setId(int value) { state.id = value; }
    // By value, since the result may be the mask and not the stored name.
    std::string getName() const;
    // Sends the event even when the name is the same as before, as the other setters with an event
    // do. Only take() compares.
    void setName(const std::string& value) { set(state.name, value, "NOTIFY_PLAYER_NAME_UPDATED"); }
    // Null when no title is set.
    CustomTitleModel* getCustomTitle1() const { return state.customTitle1; }
    void setCustomTitle1(CustomTitleModel* title);
    CustomTitleModel* getCustomTitle2() const { return state.customTitle2; }
    void setCustomTitle2(CustomTitleModel* title);
    std::string getCustomTitle() const;  // both parts
    // Has no column: load() leaves it as it is.
    int getAchievedTitles() const { return state.achievedTitles; }
    void setAchievedTitles(int value) { state.achievedTitles = value; }
    const std::string& getFriendCode() const { return state.friendCode; }
    // Friend, inquiry and invitation codes are stored with the record, but change without an
    // event.
    void setFriendCode(const std::string& value) { state.friendCode = value; }
    const std::string& getInquiryCode() const { return state.inquiryCode; }
    void setInquiryCode(const std::string& value) { state.inquiryCode = value; }
    const std::string& getInvitationCode() const { return state.invitationCode; }
    void setInvitationCode(const std::string& value) { state.invitationCode = value; }
    int getInviteCount() const { return state.inviteCount; }
    void setInviteCount(int value) { state.inviteCount = value; }
    bool isAlreadyInvited() const { return state.alreadyInvited; }
    void setAlreadyInvited(bool value) { state.alreadyInvited = value; }
    // DateTime::min() until a date is told, so it can't be shown unchecked.
    Quorvane::DateTime getCreatedDate() const { return state.createdDate; }
    void setCreatedDate(const Quorvane::DateTime& value) { state.createdDate = value; }
    // A text beside the date above. Neither setter changes the other, so whoever has both must set
    // both.
    const std::string& getCreatedAt() const { return state.createdAt; }
    void setCreatedAt(const std::string& value) { state.createdAt = value; }
    Quorvane::DateTime getLastLoginDate() const { return state.lastLoginDate; }
    void setLastLoginDate(const Quorvane::DateTime& value) { state.lastLoginDate = value; }
    int getLoginCount() const { return state.loginCount; }
    // canPushNotification() depends on this count.
    void setLoginCount(int value) { state.loginCount = value; }

    // Rank. Setting it brings what the master data says of the rank: experience for the next, cost, friends
    // and energy at most.
    int getRank() const { return state.rank; }
    // Reads the database, so it costs more than a plain setter. Set it before figures that should
    // differ from the master data, or it overwrites them.
    void setRank(int value);
    // Asks the database at each call; 0 when the query fails.
    static int getRankMax();
    int getRankExperience() const { return state.rankExperience; }
    void setRankExperience(int value) { set(state.rankExperience, value, "NOTIFY_RANK_UPDATED"); }
    // 0 at the highest rank, and also before master data is loaded: check it before dividing by it
    // for a gauge.
    int getRankExperienceMax() const { return state.rankExperienceMax; }
    void setRankExperienceMax(int value) { set(state.rankExperienceMax, value, "NOTIFY_RANK_UPDATED"); }
    // Comes from the master data of the rank and isn't stored with the player, so it is there only
    // after selectMasters() has found a row.
    int getMaxCost() const { return state.maxCost; }
    void setMaxCost(int value) { state.maxCost = value; }
    // The part that the rank grants; the bought or given rest is counted apart, so a new rank
    // doesn't wipe it out.
    int getFriendSize() const { return state.friendSize; }
    void setFriendSize(int value) { state.friendSize = value; }
    int getFriendExpandedSize() const { return state.friendExpandedSize; }
    void setFriendExpandedSize(int value) { state.friendExpandedSize = value; }
    // A rank that grants 30 with an expansion of 5 gives 35 places.
    int getFriendSlotSize() const { return getFriendSize() + getFriendExpandedSize(); }
    int getFolderSize() const { return state.folderSize; }
    void setFolderSize(int value) { state.folderSize = value; }

    // Energy. May exceed its maximum. The timer counts the seconds towards the next point.
    int getEnergy() const { return state.energy; }
    // Takes the value as it is, with no limit at either end.
    void setEnergy(int value) { set(state.energy, value, "NOTIFY_ENERGY_UPDATED"); }
    // A negative amount spends: 20 and -5 give 15. The caller checks first that there is enough.
    void addEnergy(int amount) { setEnergy(state.energy + amount); }
    int getEnergyMax() const { return state.energyMax; }
    void setEnergyMax(int value) { state.energyMax = value; }
    int getEnergyTimerElapsed() const { return state.energyTimerElapsed; }
    // Stores the seconds only. Turning a full timer into a point of energy is up to the caller.
    void setEnergyTimerElapsed(int value) {
        set(state.energyTimerElapsed, value, "NOTIFY_ENERGY_TIMER_UPDATED");
    }
    void addEnergyTimerElapsed(int amount) { setEnergyTimerElapsed(state.energyTimerElapsed + amount); }
    // The seconds that one point takes, from the column recovery_speed_sec.
    int getEnergyTimerMax() const { return state.energyTimerMax; }
    void setEnergyTimerMax(int value) { state.energyTimerMax = value; }

    // Currencies. Polygons are the paid one.
    int getPolygon() const;  // all four kinds
    // The four kinds are stored in columns of their own and share one event, so a listener reads
    // the sum again whichever of them changed.
    int getPolygonPurchased() const { return state.polygonPurchased; }
    void setPolygonPurchased(int value) { set(state.polygonPurchased, value, "NOTIFY_POLYGON_UPDATED"); }
    int getPolygonAddition() const { return state.polygonAddition; }
    void setPolygonAddition(int value) { set(state.polygonAddition, value, "NOTIFY_POLYGON_UPDATED"); }
    int getPolygonHandout() const { return state.polygonHandout; }
    void setPolygonHandout(int value) { set(state.polygonHandout, value, "NOTIFY_POLYGON_UPDATED"); }
    int getPolygonReward() const { return state.polygonReward; }
    void setPolygonReward(int value) { set(state.polygonReward, value, "NOTIFY_POLYGON_UPDATED"); }
    int getBit() const { return state.bit; }
    // One of the two currencies with an event each, so a listener can follow just this one.
    void setBit(int value) { set(state.bit, value, "NOTIFY_BIT_UPDATED"); }
    // Goes through the setter, so an addition is announced like any other change. The sum is made
    // in int and isn't limited.
    void addBit(int amount) { setBit(state.bit + amount); }
    int getLink() const { return state.link; }
    void setLink(int value) { set(state.link, value, "NOTIFY_LINK_UPDATED"); }
    void addLink(int amount) { setLink(state.link + amount); }
    int getGhosts() const { return state.ghosts; }
    // Stored with the record like bits and links, but a change sends no event: a screen has to ask
    // again.
    void setGhosts(int value) { state.ghosts = value; }
    void addGhosts(int amount) { setGhosts(state.ghosts + amount); }

    // Purchases. The age check is stored at once, apart from the record.
    int getPurchaseCount() const { return state.purchaseCount; }
    // Count and amount have no column, so they start at 0 on each start until they are set.
    void setPurchaseCount(int value) { state.purchaseCount = value; }
    int getPurchaseAmount() const { return state.purchaseAmount; }
    void setPurchaseAmount(int value) { state.purchaseAmount = value; }
    AgeCategory getAgeCategory() const { return state.ageCategory; }
    // Goes to the settings right away. They are one for the device, not one for each player, as
    // the key holds no player id.
    void setAgeCategory(AgeCategory value);
    Quorvane::DateTime getAgeVerificationTime() const { return state.ageVerificationTime; }
    // Stored apart from the category, so a caller who changes both makes two writes.
    void setAgeVerificationTime(const Quorvane::DateTime& value);

    // Teams and stages
    int getCurrentTeamSeq() const { return state.currentTeamSeq; }
    // My::currentTeam() looks for this seq in the list of teams and gives null when none has it.
    void setCurrentTeamSeq(int value) { state.currentTeamSeq = value; }
    // The map itself, so changes made through it count at once and without an event. Only the
    // colours named in columns() are stored.
    std::map<UnitColor, int>& getHelperUnitSeqs() { return state.helperUnitSeqs; }
    // Looks through all colours. Useful before a unit is given away, as a seq that is still in the
    // map would point to nothing.
    bool isUseForHelper(int unitSeq) const;
    int getBugmaxUnitsCount() const { return state.bugmaxUnitsCount; }
    void setBugmaxUnitsCount(int value) { state.bugmaxUnitsCount = value; }
    // Area and stage belong together and are set one by one, so set both. They aren't stored with
    // the record.
    int getPreviousChallengeAreaId() const { return state.previousChallengeAreaId; }
    void setPreviousChallengeAreaId(int value) { state.previousChallengeAreaId = value; }
    int getPreviousChallengeStageId() const { return state.previousChallengeStageId; }
    void setPreviousChallengeStageId(int value) { state.previousChallengeStageId = value; }
    // My::isLockQuestFreeUnlockable() needs this above 0, and the rank as well.
    int getCountOfFreeUnlockable() const { return state.countOfFreeUnlockable; }
    void setCountOfFreeUnlockable(int value) { state.countOfFreeUnlockable = value; }

    // Ranking. The title's text and picture come with its id.
    int getRankingTitleId() const { return state.rankingTitleId; }
    // Looks the title up in the master data. An id that isn't found leaves the text and the
    // picture as they were.
    void setRankingTitleId(int value);
    const std::string& getRankingTitle() const { return state.rankingTitle; }
    // Without an event: it is meant to be followed by that of setRankingTitleId().
    void setRankingTitle(const std::string& value) { state.rankingTitle = value; }
    const std::string& getRankingTitleImage() const { return state.rankingTitleImage; }
    void setRankingTitleImage(const std::string& value) { state.rankingTitleImage = value; }
    int getRankingInGroup() const { return state.rankingInGroup; }
    // Place in the group, place in total and title id share one event.
    void setRankingInGroup(int value) { set(state.rankingInGroup, value, "NOTIFY_RANKING_UPDATED"); }
    int getRankingInTotal() const { return state.rankingInTotal; }
    void setRankingInTotal(int value) { set(state.rankingInTotal, value, "NOTIFY_RANKING_UPDATED"); }
    // long long, since scores can go past the range of an int.
    long long getRankingBestScore() const { return state.rankingBestScore; }
    void setRankingBestScore(long long value) { state.rankingBestScore = value; }

    // Raids
    int getRaidQuestTickets() const { return state.raidQuestTickets; }
    // Not held to the maximum: a caller who adds tickets decides about the limit.
    void setRaidQuestTickets(int value) { set(state.raidQuestTickets, value, "NOTIFY_RAID_TICKET_UPDATED"); }
    void addRaidQuestTickets(int amount) { setRaidQuestTickets(state.raidQuestTickets + amount); }
    // 10 until another figure is set, so a gauge has a sensible range from the start.
    int getRaidQuestTicketsMax() const { return state.raidQuestTicketsMax; }
    void setRaidQuestTicketsMax(int value) { state.raidQuestTicketsMax = value; }
    int getRaidQuestTicketTimerElapsed() const { return state.raidQuestTicketTimerElapsed; }
    // Shares its event with the recovery time, as a countdown needs both figures.
    void setRaidQuestTicketTimerElapsed(int value) {
        set(state.raidQuestTicketTimerElapsed, value, "NOTIFY_RAID_TICKET_TIMER_UPDATED");
    }
    void addRaidQuestTicketTimerElapsed(int amount) {
        setRaidQuestTicketTimerElapsed(state.raidQuestTicketTimerElapsed + amount);
    }
    int getRaidQuestTicketsRecoveryTime() const { return state.raidQuestTicketsRecoveryTime; }
    void setRaidQuestTicketsRecoveryTime(int value) {
        set(state.raidQuestTicketsRecoveryTime, value, "NOTIFY_RAID_TICKET_TIMER_UPDATED");
    }
    // Added up in long long too: addRaidPoints() takes a long long, so large gains aren't cut.
    long long getRaidPoints() const { return state.raidPoints; }
    void setRaidPoints(long long value) { set(state.raidPoints, value, "NOTIFY_RAID_POINT_UPDATED"); }
    void addRaidPoints(long long amount) { setRaidPoints(state.raidPoints + amount); }
    int getRaidAttackBoosters() const { return state.raidAttackBoosters; }
    // As with the tickets, the maximum beside it is a figure to show or check, not a limit that is
    // kept here.
    void setRaidAttackBoosters(int value) {
        set(state.raidAttackBoosters, value, "NOTIFY_RAID_ATTACK_BOOSTER_UPDATED");
    }
    void addRaidAttackBoosters(int amount) { setRaidAttackBoosters(state.raidAttackBoosters + amount); }
    int getRaidAttackBoostersMax() const { return state.raidAttackBoostersMax; }
    void setRaidAttackBoostersMax(int value) { state.raidAttackBoostersMax = value; }
    // The raid's own chips. Those of the total war are another figure with another event.
    int getDataChips() const { return state.dataChips; }
    void setDataChips(int value) { set(state.dataChips, value, "NOTIFY_RAID_DATACHIP_UPDATED"); }
    void addDataChips(int amount) { setDataChips(state.dataChips + amount); }

    // Total war
    long long getTotalWarPoints() const { return state.totalWarPoints; }
    // Same pattern as the raid points, with a separate event, so a screen of one event isn't
    // redrawn for the other.
    void setTotalWarPoints(long long value) {
        set(state.totalWarPoints, value, "NOTIFY_TOTALWAR_POINT_UPDATED");
    }
    void addTotalWarPoints(long long amount) { setTotalWarPoints(state.totalWarPoints + amount); }
    // Changes without an event, so a screen reads it when it opens.
    long long getTotalWarMaxDamage() const { return state.totalWarMaxDamage; }
    void setTotalWarMaxDamage(long long value) { state.totalWarMaxDamage = value; }
    int getTotalWarBoostLevel() const { return state.totalWarBoostLevel; }
    // The level isn't held to its maximum: 9 and an addition of 3 give 12 with a maximum of 10.
    void setTotalWarBoostLevel(int value) {
        set(state.totalWarBoostLevel, value, "NOTIFY_TOTALWAR_BOOST_LEVEL_UPDATED");
    }
    void addTotalWarBoostLevel(int amount) { setTotalWarBoostLevel(state.totalWarBoostLevel + amount); }
    int getTotalWarBoostLevelMax() const { return state.totalWarBoostLevelMax; }
    void setTotalWarBoostLevelMax(int value) { state.totalWarBoostLevelMax = value; }
    int getTotalWarDataChips() const { return state.totalWarDataChips; }
    void setTotalWarDataChips(int value) {
        set(state.totalWarDataChips, value, "NOTIFY_TOTALWAR_DATACHIP_UPDATED");
    }
    void addTotalWarDataChips(int amount) { setTotalWarDataChips(state.totalWarDataChips + amount); }
    // long long like the damage that is set against it.
    long long getTotalWarCorpsMaxHp() const { return state.totalWarCorpsMaxHp; }
    void setTotalWarCorpsMaxHp(long long value) { state.totalWarCorpsMaxHp = value; }

    // Point-gauge event
    long long getDefragEventPoints() const { return state.defragEventPoints; }
    void setDefragEventPoints(long long value) { state.defragEventPoints = value; }
    int getDefragEventGauge() const { return state.defragEventGauge; }
    void setDefragEventGauge(int value) { state.defragEventGauge = value; }
    int getDefragEventScheduleId() const { return state.defragEventScheduleId; }
    void setDefragEventScheduleId(int value) { state.defragEventScheduleId = value; }

    // Tutorial and missions
    TutorialProgress getTutorialProgress() const { return state.tutorialProgress; }
    void setTutorialProgress(TutorialProgress value) { state.tutorialProgress = value; }
    // A new record has -1 and so isn't completed, and neither is any step in between.
    bool isTutorialCompleted() const { return getTutorialProgress() == 0; }
    bool isTutorialBattleCompleted() const;
    // From the third login on: a count of 2 gives false, 3 gives true.
    bool canPushNotification() const { return getLoginCount() > 2; }
    int getCurrentGuideMissionCategoryId() const { return state.currentGuideMissionCategoryId; }
    void setCurrentGuideMissionCategoryId(int value) { state.currentGuideMissionCategoryId = value; }
    bool getIsCompletedReviewMission() const { return state.reviewMissionCompleted; }
    void setIsCompletedReviewMission(bool value) { state.reviewMissionCompleted = value; }
    bool getExistsGooglePlusId() const { return state.googlePlusIdExists; }
    void setExistsGooglePlusId(bool value) { state.googlePlusIdExists = value; }

    // What the home screen still has to show
    bool shouldShowInformation() const { return state.informationPending; }
    // These three marks are false on a new record and aren't stored, so they must be set again on
    // each start.
    void setShouldShowInformation(bool value) { state.informationPending = value; }
    bool shouldShowIGuideMissionChallenge() const { return state.guideMissionChallengePending; }
    void setShouldShowGuideMissionChallenge(bool value) { state.guideMissionChallengePending = value; }
    bool shouldShowRemindItemStore() const { return state.itemStoreReminderPending; }
    void setShouldShowRemindItemStore(bool value) { state.itemStoreReminderPending = value; }
    // The set itself, to which a caller adds an id once it is shown. A set takes the same id twice
    // without harm.
    std::set<int>& getShowedEventInformationIds() { return state.showedEventInformationIds; }
    std::vector<BannerOptions>& getInformationBanners() { return state.informationBanners; }
    // The map itself, keyed by the kind of reward. Look with find(), as operator[] would add an
    // entry for a kind that is absent.
    std::map<RewardAvailableType, Quorvane::DateTime>& getNextRewardAvailableTimes() {
        return nextRewardAvailableTimes;
    }

private:
    // A field added here is reset by init() and copied by take() with no more code. To be stored
    // it needs a line in columns(), and to be announced by take() one in announcements().
    struct State {
        int id = 0;
        std::string name;
        // Copies of a State share the title objects and keep them alive. take() compares the
        // pointers, so another object with the same text counts as a change.
        engine::RefPtr<CustomTitleModel> customTitle1, customTitle2;
        int achievedTitles = 0;
        std::string friendCode, inquiryCode, invitationCode;
        int inviteCount = 0;
        bool alreadyInvited = false;
        Quorvane::DateTime createdDate = Quorvane::DateTime::min();
        std::string createdAt;
        Quorvane::DateTime lastLoginDate = Quorvane::DateTime::min();
        int loginCount = 0;
        int rank = 0, rankExperience = 0, rankExperienceMax = 0, maxCost = 0, friendSize = 0,
            friendExpandedSize = 0, folderSize = 0;
        int energy = 0, energyMax = 0, energyTimerElapsed = 0, energyTimerMax = 0;
        int polygonPurchased = 0, polygonAddition = 0, polygonHandout = 0, polygonReward = 0, bit = 0,
            link = 0, ghosts = 0;
        int purchaseCount = 0, purchaseAmount = 0;
        AgeCategory ageCategory = 0;
        Quorvane::DateTime ageVerificationTime = Quorvane::DateTime::min();
        int currentTeamSeq = 0;
        // Empty at first. A colour gets its entry when it is read from the database, written to it
        // or set by a caller.
        std::map<UnitColor, int> helperUnitSeqs;
        int bugmaxUnitsCount = 0, previousChallengeAreaId = 0, previousChallengeStageId = 0,
            countOfFreeUnlockable = 0;
        int rankingTitleId = 0;
        std::string rankingTitle, rankingTitleImage;
        int rankingInGroup = 0, rankingInTotal = 0;
        long long rankingBestScore = 0;
        // The maxima of tickets, boosters and boost level start at 10 and not 0.
        int raidQuestTickets = 0, raidQuestTicketsMax = 10, raidQuestTicketTimerElapsed = 0,
            raidQuestTicketsRecoveryTime = 0;
        long long raidPoints = 0;
        int raidAttackBoosters = 0, raidAttackBoostersMax = 10, dataChips = 0;
        long long totalWarPoints = 0, totalWarMaxDamage = 0;
        int totalWarBoostLevel = 0, totalWarBoostLevelMax = 10, totalWarDataChips = 0;
        long long totalWarCorpsMaxHp = 0;
        long long defragEventPoints = 0;
        // The gauge starts at 1. The schedule id starts at -1, so it can be told from an id of 0.
        int defragEventGauge = 1, defragEventScheduleId = -1;
        // Not 0, which would make a new player look like one who has completed the tutorial.
        TutorialProgress tutorialProgress = -1;
        int currentGuideMissionCategoryId = 0;
        bool reviewMissionCompleted = false, googlePlusIdExists = false;
        bool informationPending = false, guideMissionChallengePending = false,
             itemStoreReminderPending = false;
        std::set<int> showedEventInformationIds;
        std::vector<BannerOptions> informationBanners;
    };
    // Both are defined in the .cpp; as nested types they may use the private State.
    struct Announcement;
    struct Column;

    // Two types, so that a plain pointer can go into a RefPtr member. The value is stored before
    // the event, so a listener reads the new one.
    template <class Member, class T>
    void set(Member& member, const T& value, const char* event) {
        member = value;
        announce(event);
    }
    // Screens hear of the signed-in player only: lists of others would flood them.
    void announce(const char* event) const;

    // Built at the first use and shared by all records.
    static const std::vector<Announcement>& announcements();
    static const std::vector<Column>& columns();

    State state;
    // Outside State, so init() can replace State and leave the times alone. take() has to copy
    // them by itself for the same reason.
    std::map<RewardAvailableType, Quorvane::DateTime> nextRewardAvailableTimes;
};
