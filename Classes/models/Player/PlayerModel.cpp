/*
 * Moves a player's figures between the database, the settings and the record in memory, and tells
 * the screens of changes. Two tables drive this: columns() pairs each stored column with its place
 * in State and serves both the reading and the writing SQL, and announcements() pairs each event
 * with the fields it watches. Loading goes from the id to the status row to the master row, since
 * each step needs what the one before it found. Events leave only from the record of My::player().
 */
#include "Classes/models/Player/PlayerModel.h"

#include "Classes/models/Chat/ChatNGWordModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Ranking/RankingTitleModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/SettingsStore.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

using engine::SettingsStore;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// load() and the two age setters share these keys. Renaming one would lose the answer that a
// device has already stored.
constexpr const char* kAgeCategory = "SHOP_AGE_VERIFICATION_AGETYPE";
constexpr const char* kAgeVerificationTime = "SHOP_AGE_VERIFICATION_TIME";

// Text that doesn't start with a number gives 0, and so does empty text.
int toInt(const std::string& text) {
    return std::atoi(text.c_str());
}

}  // namespace

// A column of usr.player_status, and where its value lies: one of the three members, or else the helper of a
// colour.
struct PlayerModel::Column {
    // The type of the member pointer picks the constructor, so at most one of the three pointers
    // is set. A field of another type, such as long long, would need its own pointer, constructor
    // and branch in read() and write().
    Column(const char* name, int State::*number) : name(name), number(number) {}
    Column(const char* name, std::string State::*text) : name(name), text(text) {}
    Column(const char* name, bool State::*flag) : name(name), flag(flag) {}
    Column(const char* name, UnitColor helper) : name(name), helper(helper) {}

    // Tests the pointers in the same order as write(). A flag is true only for 1: "1" gives true,
    // "0" and "2" give false.
    void read(const std::string& value, State& state) const {
        if (number)
            state.*number = toInt(value);
        else if (text)
            state.*text = value;
        else if (flag)
            state.*flag = toInt(value) == 1;
        else
            state.helperUnitSeqs[helper] = toInt(value);
    }
    // The state can't be const here: operator[] adds a missing colour with 0, so that its column
    // still gets a value.
    Value write(State& state) const {
        if (number) return state.*number;
        if (text) return state.*text;
        if (flag) return state.*flag;
        return state.helperUnitSeqs[helper];
    }

    const char* name;
    int State::*number = nullptr;
    std::string State::*text = nullptr;
    bool State::*flag = nullptr;
    // Counts only when all three pointers are null; otherwise it is an unused default.
    UnitColor helper = UnitColor::Colorless;
};

const std::vector<PlayerModel::Column>& PlayerModel::columns() {
    // This order is the order of the names in the SQL and of the values in each row, so both
    // directions rely on this one list. A new line needs its column in usr.player_status; a field
    // without a line isn't stored with the record.
    static const std::vector<Column> columns = {
        {"player_name", &State::name},
        {"invitation_code", &State::invitationCode},
        {"invite_count", &State::inviteCount},
        {"is_already_invited", &State::alreadyInvited},
        {"friend_code", &State::friendCode},
        {"rank", &State::rank},
        {"experience", &State::rankExperience},
        {"stamina", &State::energy},
        {"elapsed_time_sec", &State::energyTimerElapsed},
        {"recovery_speed_sec", &State::energyTimerMax},
        {"polygon", &State::polygonPurchased},
        {"polygon_addition", &State::polygonAddition},
        {"polygon_handout", &State::polygonHandout},
        {"polygon_reward", &State::polygonReward},
        {"bits", &State::bit},
        {"links", &State::link},
        {"ghosts", &State::ghosts},
        {"current_deck_no", &State::currentTeamSeq},
        {"helper_unit_no_free", UnitColor::Colorless},
        {"helper_unit_no_red", UnitColor::Red},
        {"helper_unit_no_blue", UnitColor::Blue},
        {"helper_unit_no_green", UnitColor::Green},
        {"helper_unit_no_yellow", UnitColor::Yellow},
        {"folder_size", &State::folderSize},
        {"expanded_friend_size", &State::friendExpandedSize},
        {"daily_login_count", &State::loginCount},
        {"tutorial_progress", &State::tutorialProgress},
        {"inquiry_code", &State::inquiryCode},
    };
    return columns;
}

// What an event tells of.
struct PlayerModel::Announcement {
    // The fields are template arguments, so each set of them makes a plain function that isDue can
    // point to. One difference is enough: energy 5 and 5 with a maximum of 20 and 22 gives true.
    template <auto... values>
    static bool differs(const State& a, const State& b) {
        return ((a.*values != b.*values) || ...);
    }

    const char* event;
    bool (*isDue)(const State& old, const State& now);
};

const std::vector<PlayerModel::Announcement>& PlayerModel::announcements() {
    using A = Announcement;
    using S = State;
    // Only take() and announceAll() use this table; setters name their event themselves. The names
    // must match on both ways, or a listener would hear of a change by one way only.
    static const std::vector<A> announcements = {
        {"NOTIFY_PLAYER_NAME_UPDATED", A::differs<&S::name, &S::customTitle1, &S::customTitle2>},
        {"NOTIFY_RANK_UPDATED", A::differs<&S::rank, &S::rankExperience, &S::rankExperienceMax>},
        {"NOTIFY_ENERGY_UPDATED", A::differs<&S::energy, &S::energyMax>},
        {"NOTIFY_ENERGY_TIMER_UPDATED", A::differs<&S::energyTimerElapsed, &S::energyTimerMax>},
        {"NOTIFY_POLYGON_UPDATED",
         A::differs<&S::polygonPurchased, &S::polygonAddition, &S::polygonHandout, &S::polygonReward>},
        {"NOTIFY_BIT_UPDATED", A::differs<&S::bit>},
        {"NOTIFY_LINK_UPDATED", A::differs<&S::link>},
        {"NOTIFY_RANKING_UPDATED", A::differs<&S::rankingTitleId, &S::rankingInGroup, &S::rankingInTotal>},
        {"NOTIFY_RAID_TICKET_UPDATED", A::differs<&S::raidQuestTickets>},
        {"NOTIFY_RAID_TICKET_TIMER_UPDATED",
         A::differs<&S::raidQuestTicketTimerElapsed, &S::raidQuestTicketsRecoveryTime>},
        {"NOTIFY_RAID_POINT_UPDATED", A::differs<&S::raidPoints>},
        {"NOTIFY_RAID_ATTACK_BOOSTER_UPDATED", A::differs<&S::raidAttackBoosters>},
        {"NOTIFY_RAID_DATACHIP_UPDATED", A::differs<&S::dataChips>},
        {"NOTIFY_TOTALWAR_POINT_UPDATED", A::differs<&S::totalWarPoints>},
        {"NOTIFY_TOTALWAR_BOOST_LEVEL_UPDATED", A::differs<&S::totalWarBoostLevel>},
        {"NOTIFY_TOTALWAR_DATACHIP_UPDATED", A::differs<&S::totalWarDataChips>},
    };
    return announcements;
}

PlayerModel::PlayerModel() = default;
PlayerModel::~PlayerModel() = default;

// The autorelease pool lets go of the record unless someone retains it, so a caller who keeps it
// needs a RefPtr or a list that retains.
PlayerModel* PlayerModel::create() {
    auto* model = new PlayerModel;
    model->autorelease();
    return model;
}

bool PlayerModel::init() {
    // A fresh State gives each field its default at once, and no event is sent.
    state = State();
    return true;
}

void PlayerModel::announce(const char* event) const {
    if (this == My::player()) dispatchCustomEvent(event);
}

void PlayerModel::take(const PlayerModel& other) {
    // The old figures are put aside before they are overwritten, as each test needs both. All of
    // State is taken, also what the other record left at its defaults, so the other must be filled
    // completely first.
    const State old = std::exchange(state, other.state);
    nextRewardAvailableTimes = other.nextRewardAvailableTimes;
    for (const Announcement& announcement : announcements()) {
        // One event for a group, however many of its fields differ: a new rank together with new
        // experience sends NOTIFY_RANK_UPDATED once.
        if (announcement.isDue(old, state)) announce(announcement.event);
    }
}

void PlayerModel::announceAll() const {
    for (const Announcement& announcement : announcements()) announce(announcement.event);
}

bool PlayerModel::load() {
    SQLiteManager* db = SQLiteManager::getInstance();
    // The order counts: the id finds the status row, and the rank in that row finds the master
    // row. All three run even when one finds nothing; the results are put together only at the
    // end.
    bool hasId = selectValues(db), hasStatus = selectCaches(db), hasRank = selectMasters(db);
    state.ageCategory = SettingsStore::getInt(kAgeCategory, 0);
    state.ageVerificationTime =
        DateTime::fromString(SettingsStore::getString(kAgeVerificationTime, "1970-01-01 09:00:00"));
    return hasId && hasStatus && hasRank;
}

bool PlayerModel::save() {
    return replaceValues(SQLiteManager::getInstance());
}

bool PlayerModel::loadMasters() {
    return selectMasters(SQLiteManager::getInstance());
}

bool PlayerModel::selectValues(SQLiteManager* db) {
    auto rows = db->getValuesForKeys("SELECT player_id FROM players");
    if (rows.empty()) return false;
    setId(toInt(rows[0][0]));
    return true;
}

bool PlayerModel::selectCaches(SQLiteManager* db) {
    // Built once from columns(), so that value i of the row belongs to column i in the loop below.
    static const std::string sql = [] {
        std::string names;
        for (const Column& column : columns())
            names += (names.empty() ? "" : ", ") + std::string(column.name);
        return "SELECT " + names + " FROM usr.player_status WHERE player_id = ?";
    }();
    auto rows = db->getValuesForKeys(sql, {getId()});
    if (rows.empty()) return false;
    for (std::size_t i = 0; i < columns().size(); ++i) columns()[i].read(rows[0][i], state);
    return true;
}

// The experience to reach is that of the next rank: 0 at the highest.
bool PlayerModel::selectMasters(SQLiteManager* db) {
    // a is the row of this rank, b that of the next: at rank 10, b is rank 11. The outer join
    // keeps a when there is no b; an inner join would give no row at the highest rank, and so no
    // energy, cost or friend figures either.
    auto rows = db->getValuesForKeys(
        "SELECT a.stamina, a.cost, coalesce(b.experience, 0) AS experience_max, a.friend_size "
        "FROM player_ranks a LEFT OUTER JOIN player_ranks b ON a.rank + 1 = b.rank WHERE a.rank = ?",
        {getRank()});
    if (rows.empty()) return false;
    // The indexes follow the order of the SELECT, so a column put in between would shift those
    // after it.
    setEnergyMax(toInt(rows[0][0]));
    setMaxCost(toInt(rows[0][1]));
    setRankExperienceMax(toInt(rows[0][2]));
    setFriendSize(toInt(rows[0][3]));
    return true;
}

bool PlayerModel::replaceValues(SQLiteManager* db) {
    // Names and marks grow together: columns a and b would give (player_id, a, b) VALUES (?, ?,
    // ?).
    static const std::string sql = [] {
        std::string names = "player_id", marks = "?";
        for (const Column& column : columns()) {
            names += ", " + std::string(column.name);
            marks += ", ?";
        }
        return "REPLACE INTO usr.player_status (" + names + ") VALUES (" + marks + ")";
    }();
    // The next start takes the row that it finds first: a former player must not come back.
    Quorvane::Transaction writes;
    // A failed write returns before commit(), so true means that each write and the commit went
    // through.
    if (!db->deleteForKey("DELETE FROM players WHERE player_id != ?", {getId()}) ||
        !db->replaceValues("REPLACE INTO players (player_id) VALUES (?)", {getId()}))
        return false;
    // The id comes first, as player_id does in the statement, then the values in the order of
    // columns().
    ValueVector values = {getId()};
    for (const Column& column : columns()) values.push_back(column.write(state));
    return db->replaceValues(sql, values) && writes.commit();
}

bool PlayerModel::exists() {
    return !SQLiteManager::getInstance()->getValuesForKeys(" select player_id from players ").empty();
}

// Empties only the table that says who is signed in; the row in usr.player_status is left. With no
// row here, selectValues() finds no id.
bool PlayerModel::deleteFromDB() {
    return SQLiteManager::getInstance()->deleteForKey(" DELETE FROM players ");
}

// Asks by id and not by address, so another record of the signed-in player shows the real name
// too. Columns are written from state.name directly, so the stars are never stored.
std::string PlayerModel::getName() const {
    bool isOther = getId() != My::player()->getId();
    return isOther && ChatNGWordModel::isNG(state.name) ? "***" : state.name;
}

void PlayerModel::setCustomTitle1(CustomTitleModel* title) {
    set(state.customTitle1, title, "NOTIFY_PLAYER_NAME_UPDATED");
}

void PlayerModel::setCustomTitle2(CustomTitleModel* title) {
    set(state.customTitle2, title, "NOTIFY_PLAYER_NAME_UPDATED");
}

// Joined with nothing in between. A title that isn't set adds nothing, and with neither the text
// is empty.
std::string PlayerModel::getCustomTitle() const {
    std::string text;
    for (CustomTitleModel* title : {getCustomTitle1(), getCustomTitle2()}) {
        if (title) text += title->getTitle();
    }
    return text;
}

// The rank goes in first because loadMasters() looks it up. A rank without a master row keeps the
// former maxima, and the event is sent all the same.
void PlayerModel::setRank(int value) {
    state.rank = value;
    loadMasters();
    announce("NOTIFY_RANK_UPDATED");
}

int PlayerModel::getRankMax() {
    // An aggregate gives one row even over an empty table, so no row at all means that the query
    // failed.
    auto rows = SQLiteManager::getInstance()->getValuesForKeys("SELECT max(rank) FROM mst.player_ranks");
    return rows.empty() ? 0 : toInt(rows[0][0]);
}

int PlayerModel::getPolygon() const {
    // 0LL makes the additions run in long long, where four ints can't overflow. 2000000000 and
    // 500000000 then give 2147483647, the highest int, and not a wrapped number.
    const long long sum =
        0LL + getPolygonPurchased() + getPolygonAddition() + getPolygonHandout() + getPolygonReward();
    return static_cast<int>(
        std::clamp<long long>(sum, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

// Flushed at once, so the answer doesn't wait for save(), which has no part in it.
void PlayerModel::setAgeCategory(AgeCategory value) {
    SettingsStore::setInt(kAgeCategory, value);
    SettingsStore::flush();
    state.ageCategory = value;
}

// Stored as text that load() reads back with fromString(), so the two must agree on the format.
void PlayerModel::setAgeVerificationTime(const DateTime& value) {
    SettingsStore::setString(kAgeVerificationTime, value.toString());
    SettingsStore::flush();
    state.ageVerificationTime = value;
}

// -1 never counts as a helper, even where a colour holds it. Otherwise a match in one colour is
// enough.
bool PlayerModel::isUseForHelper(int unitSeq) const {
    const auto& helpers = state.helperUnitSeqs;
    return unitSeq != -1 && std::any_of(helpers.begin(), helpers.end(),
                                        [&](const auto& helper) { return helper.second == unitSeq; });
}

// The text and the picture have no event of their own, so the event comes last, when listeners can
// read them together with the id.
void PlayerModel::setRankingTitleId(int value) {
    state.rankingTitleId = value;
    if (RankingTitleModel* title = RankingTitleModel::getTitleOf(value)) {
        setRankingTitle(title->getTitle());
        setRankingTitleImage(title->getImageFilename());
    }
    announce("NOTIFY_RANKING_UPDATED");
}

// Only later versions of the tutorial go on after its battle.
bool PlayerModel::isTutorialBattleCompleted() const {
    // Completed is 0 and not the highest step, so it is asked by itself and not left to the
    // comparison.
    return isTutorialCompleted() ||
           (getTutorialProgress() >= TutorialStep::NameMissing && AreaModel::getTutorialVersion(true) > 4);
}
