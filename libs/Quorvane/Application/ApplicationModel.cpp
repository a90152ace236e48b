/*
 * Keeps application-wide state in memory and reads settings and resource versions from SQLite. The
 * constructor and `init` set first values and then call `load`, so making the model already
 * queries the database. To change the settings in force, set the id first and load them
 * afterwards: `loadSettings` asks with the id of that moment. Switches and versions are atomics;
 * token, schedule and pending events share `guard`; settings are read without a lock, through an
 * atomic pointer to a map that stays unaltered once published.
 */
#include "libs/Quorvane/Application/ApplicationModel.h"

#include "libs/Quorvane/Model/VersionModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cstdlib>

namespace Quorvane {
namespace {

using Lock = std::lock_guard<std::mutex>;

const std::string kSelectVersions =
    " SELECT     key, "
    "            value "
    " FROM       resource_versions ";

const std::string kSelectSettings =
    " SELECT     name, "
    "            value "
    " FROM       mst.settings "
    " WHERE      setting_id = ? ";

const std::string kReplaceInfoVersion =
    " REPLACE INTO usr.info_versions ( "
    "    version_no, "
    "    start_date, "
    "    end_date, "
    "    priority "
    " ) VALUES ( "
    "    ?, "
    "    ?, "
    "    ?, "
    "    ? "
    " ) ";

}  // namespace

ApplicationModel::ApplicationModel() {
    // An empty map to begin with, since `loadSettings` and `getConstants` follow the pointer
    // without asking for null.
    loadedConstants.push_back(std::make_unique<const ValueMap>());
    constants = loadedConstants.back().get();
    init();
}

ApplicationModel::~ApplicationModel() = default;

void ApplicationModel::init() {
    // Pointers, because atomics cannot be copied into a list. A new switch has to be added here
    // too, or `init` leaves it as it was.
    for (std::atomic<bool>* value :
         {&invitation, &forceUpdate, &customerReview, &promotion, &reward, &purchase, &forceHideAdvertice,
          &resourceUpdate, &downloadLess, &testPlay, &lowSpec, &inMulti}) {
        *value = false;
    }
    for (std::atomic<int>& version : versions) version = 0;
    masterDataSettingId = 0;
    {
        Lock lock(guard);
        accessToken.clear();
        resourceUpdateSchedule = DateTime::min();
        pendingEvents.clear();
    }
    // Outside the block above: `loadSettings` takes `guard` itself, and one thread must not lock a
    // std::mutex twice.
    load();
}

bool ApplicationModel::load() {
    // Two statements, since `&&` between the calls would skip the versions whenever the settings
    // have no row.
    bool hasSettings = loadSettings();
    bool hasVersions = loadResourceVersions();
    return hasSettings && hasVersions;
}

bool ApplicationModel::loadSettings() {
    auto rows = SQLiteManager::getInstance()->getValuesForKeys(kSelectSettings, {getMasterDataSettingId()});
    if (rows.empty()) return false;
    auto loaded = std::make_unique<ValueMap>();
    for (auto& row : rows) (*loaded)[row[0]] = std::move(row[1]);
    Lock lock(guard);
    // Equal settings keep the former map, so that loading the same rows repeatedly does not make
    // `loadedConstants` grow.
    if (*loaded == *constants.load()) return true;
    constants = loaded.get();
    loadedConstants.push_back(std::move(loaded));
    return true;
}

bool ApplicationModel::loadResourceVersions() {
    return loadVersions(ResourceCount);
}

bool ApplicationModel::loadInfoVersions() {
    return loadVersions(BackgroundFiles + 1);
}

// The first `count` resources only.
bool ApplicationModel::loadVersions(int count) {
    auto rows = SQLiteManager::getInstance()->getValuesForKeys(kSelectVersions);
    for (const auto& row : rows) {
        for (int i = 0; i < count; ++i) {
            // Unknown keys are passed over, and a version without a row keeps its value. Text that
            // does not begin with a number becomes 0.
            if (row[0] == keyOf(i)) versions[i] = std::atoi(row[1].c_str());
        }
    }
    return !rows.empty();
}

// The order is that of `Resource`: `ForegroundFiles` is 2 and gives "foreground_dl_file_version".
// The argument has to lie between 0 and 6.
const char* ApplicationModel::keyOf(int resource) {
    static const char* const keys[ResourceCount] = {
        "master_data_version",        "localized_text_version", "foreground_dl_file_version",
        "background_dl_file_version", "font_dl_file_version",   "plist_dl_file_version",
        "tutorial_dl_file_version"};
    return keys[resource];
}

bool ApplicationModel::saveVersion(Resource resource) const {
    return SQLiteManager::getInstance()->replaceValues(
        " REPLACE INTO resource_versions(key, value) VALUES(?, ?) ",
        {keyOf(resource), versions[resource].load()});
}

int ApplicationModel::getConstantAsInt(const std::string& name, int fallback) const {
    // One reference for both `find` and `end`: another thread may publish new settings between two
    // calls of `getConstants`, and iterators of different maps must not be compared.
    const ValueMap& settings = getConstants();
    auto found = settings.find(name);
    return found == settings.end() ? fallback : found->second.asInt();
}

std::string ApplicationModel::getConstantAsString(const std::string& name,
                                                  const std::string& fallback) const {
    const ValueMap& settings = getConstants();
    auto found = settings.find(name);
    return found == settings.end() ? fallback : found->second.asString();
}

// Both ends of a period count as inside. Where periods overlap, the position in the list decides
// and not `priority`.
ApplicationModel::InfoVersion ApplicationModel::getCurrentInfoVersion() const {
    if (infoVersions.empty()) return {};
    DateTime now = DateTime::now(true);
    for (const InfoVersion& version : infoVersions) {
        if (version.startDate <= now && now <= version.endDate) return version;
    }
    return infoVersions.back();
}

bool ApplicationModel::saveInfoVersions() const {
    SQLiteManager* db = SQLiteManager::getInstance();
    if (!db->deleteForKey(" DELETE FROM usr.info_versions ")) return false;
    bool isSaved = true;
    for (const InfoVersion& version : infoVersions) {
        // `&=` does not short-circuit: after a failed row the rest are still tried, and the result
        // stays false.
        isSaved &= db->replaceValues(kReplaceInfoVersion, {version.versionNo, version.startDate.toString(),
                                                           version.endDate.toString(), version.priority});
    }
    return isSaved;
}

DateTime ApplicationModel::getResourceUpdateSchedule() const {
    Lock lock(guard);
    return resourceUpdateSchedule;
}

void ApplicationModel::setResourceUpdateSchedule(const DateTime& date) {
    Lock lock(guard);
    resourceUpdateSchedule = date;
}

std::string ApplicationModel::getAccessToken() const {
    Lock lock(guard);
    return accessToken;
}

void ApplicationModel::setAccessToken(const std::string& token) {
    Lock lock(guard);
    accessToken = token;
}

void ApplicationModel::addPendingEvents(const std::string& name, const Value& item) {
    Lock lock(guard);
    // Name and item change under one lock, so no other thread finds a name whose item is not there
    // yet. A second notice of the same name replaces the item.
    pendingEvents.insert(name);
    pendingEventItems[name] = item;
}

bool ApplicationModel::hasPendingEvents(const std::string& name) const {
    Lock lock(guard);
    return pendingEvents.count(name) != 0;
}

Value ApplicationModel::getPendingEventItem(const std::string& name) const {
    Lock lock(guard);
    return engine::lookup(pendingEventItems, name);
}

void ApplicationModel::consumePendingEvents(const std::string& name) {
    Lock lock(guard);
    pendingEvents.erase(name);
    pendingEventItems.erase(name);
}

VersionModel* ApplicationModel::version() {
    static VersionModel version(7, 10, 0, 0);
    return &version;
}

}  // namespace Quorvane
