/*
 * Keeps the list of files to fetch in the main database, together with what was fetched and which
 * resolution the player chose. Four tables share the short path as their key: the files, their
 * high resolution versions, the statuses and the choices. selectValues joins them into records
 * that already point to the right version, and the other lookups go through it. The writing
 * methods turn their input into flat lists of values for replaceRows, so they change the tables
 * and not the records that are already in memory.
 */
#include "Classes/models/Resource/DownloadResourceModel.h"

#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/TextRules.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <map>

using Quorvane::NetworkManager;
using Quorvane::Path;
using Quorvane::SQLiteManager;

namespace {

std::string shortPathOf(const std::string& path) {
    return Path::getFilenameWithParentDirectory(path, 1);
}

// The master data lie beside the other databases.
std::string localPathOf(const std::string& shortPath) {
    // Compared by name alone, so the master data are recognised whatever folder the list gives
    // them.
    const std::string masterData = Path::getFilename(SQLiteManager::getMasterDataPath());
    if (Path::getFilename(shortPath) == masterData) return SQLiteManager::getMasterDataPath();
    return Quorvane::DownloadedFiles::pathOf(shortPath);
}

// The content server may have moved since the file was listed: today's address stands before the folder of
// the file's kind, which is the first of such a name.
std::string urlOfToday(const std::string& url) {
    const std::string today = NetworkManager::contentAddress();
    // An address that is already today's stays as it is.
    if (url.compare(0, today.size(), today) == 0) return url;
    // npos is the largest value, so std::min passes over folders that the URL lacks.
    std::size_t start = std::string::npos;
    for (const char* folder : {"/images/foreground/", "/images/background/", "/images/tutorial/",
                               "/images_high_resolution/", "/plist/", "/master_data/"}) {
        start = std::min(start, url.find(folder));
    }
    // The slash before the folder is dropped, so today's address has to end in one: "old/plist/a"
    // becomes today's address and "plist/a". A URL without a known folder stays unchanged.
    return start == std::string::npos ? url : today + url.substr(start + 1);
}

constexpr const char* kStatuses = "download_resource_statuses (short_path, downloaded)";
constexpr const char* kChoices = "high_resolution_settings (short_path, use_high_resolution)";

// Takes getPath() for the short path. That holds for records made for inserting; a selected one
// has its place on the device there, which would match no other table.
bool insertInto(const std::string& table, const engine::Vector<DownloadResourceModel*>& models) {
    ValueVector values;
    for (const auto* model : models) {
        for (const Value& value : {Value(model->getPath()), Value(model->getUrl()), Value(model->getSize())})
            values.push_back(value);
    }
    return replaceRows(table + " (short_path, url, size)", 3, values);
}

// The numbers are in the players' databases: keep them, and add new ones at the end.
enum Status { Undownloaded, Downloaded, Withdrawn };  // as stored

// Cuts each path down to its short form, the key that selectValues joins by.
bool markAll(const std::vector<std::string>& paths, Status status) {
    ValueVector values;
    for (const std::string& path : paths) {
        values.emplace_back(shortPathOf(path));
        values.emplace_back(static_cast<int>(status));
    }
    return replaceRows(kStatuses, 2, values);
}

// The inner join leaves out files with one version only, so both sums cover the same files and can
// be compared. Both tables have a size, so `column` needs its "a." or "b.".
long long sumOfBoth(const std::string& column) {
    auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT SUM(" + column +
        ") FROM download_resources a JOIN download_resources_high_resolution b ON a.short_path = "
        "b.short_path");
    return rows.empty() ? 0 : std::atoll(rows[0][0].c_str());
}

// Of units by rarity, in normal resolution; rarer ones are larger, and vary more.
struct PictureSize {
    // The tolerance is the difference in pixels up to which a picture still passes for the wanted
    // size.
    float pixels, tolerance;
};

constexpr float kScale = 2.5f;  // of the high resolution, in both directions

PictureSize pictureSizeOf(int rarity) {
    constexpr PictureSize kSizes[] = {{21600, 100000}, {30800, 150000},  {63480, 300000},
                                      {95040, 450000}, {140800, 700000}, {166400, 873600}};
    // Rarities 1 to 5 take the first five entries. Everything else takes the last and largest,
    // also the 0 that stands for an unknown unit.
    return kSizes[rarity >= 1 && rarity <= 5 ? rarity - 1 : 5];
}

// From the file's first bytes; 0 when that is no picture.
float pixelsOf(const std::string& path) {
    // A PNG starts with its signature and the header chunk, which has the width at byte 16 and the
    // height at byte 20, so 24 bytes are enough. A shorter file fails to read and counts as no
    // picture.
    unsigned char head[24];
    std::ifstream file(path, std::ios::binary);
    if (!file.read(reinterpret_cast<char*>(head), sizeof head) || std::memcmp(head, "\x89PNG", 4) != 0)
        return 0;
    auto number = [&head](int at) {
        // The highest byte comes first. It is widened before the shift, since 24 bits to the left
        // could overflow an int.
        return std::uint32_t(head[at]) << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3];
    };
    return static_cast<float>(number(16)) * static_cast<float>(number(20));
}

}  // namespace

DownloadResourceModel* DownloadResourceModel::create() {
    auto* model = new DownloadResourceModel;
    model->autorelease();
    return model;
}

DownloadResourceModel* DownloadResourceModel::create(const std::string& shortPath) {
    auto records = selectValues(shortPath);
    return records.empty() ? nullptr : records.front();
}

DownloadResourceModel* DownloadResourceModel::create(int unitId) {
    std::string shortPath = shortPathOf(ImageStore::getUnitImagePath(unitId).front());
    DownloadResourceModel* record = create(shortPath);
    if (!record) {
        // A unit missing from the list is noted for the crash reports; the caller still gets null.
        std::string text = Quorvane::text::fill("ユニットID[%d]  パス[%s]", {unitId, shortPath});
        Quorvane::CrashlyticsWrapper::setCustomKey("ユニットバス不正", text.c_str());
    }
    return record;
}

DownloadResourceModel* DownloadResourceModel::createFromSkinId(int skinId) {
    return create(shortPathOf(ImageStore::getSkinImagePath(skinId)));
}

engine::Vector<DownloadResourceModel*> DownloadResourceModel::getResources() {
    return selectValues("");
}

engine::Vector<DownloadResourceModel*> DownloadResourceModel::selectValues(const std::string& shortPath) {
    // The left joins keep files that have no second version, status or choice yet. Without a
    // status a file counts as not fetched, and without a choice the default in ?1 decides.
    std::string sql =
        "SELECT a.short_path, a.url, a.size, IFNULL(b.url, ''), IFNULL(b.size, 0), IFNULL(b.short_path, ''), "
        "IFNULL(c.downloaded, 0), IFNULL(d.use_high_resolution, ?1) FROM download_resources a "
        "LEFT OUTER JOIN download_resources_high_resolution b ON a.short_path = b.short_path "
        "LEFT OUTER JOIN download_resource_statuses c ON a.short_path = c.short_path "
        "LEFT OUTER JOIN high_resolution_settings d ON a.short_path = d.short_path";
    ValueVector values = {shouldUseHighResolutionByDefault() ? 1 : 0};
    if (!shortPath.empty()) {
        sql += " WHERE a.short_path = ?2";
        values.emplace_back(shortPath);
    }
    engine::Vector<DownloadResourceModel*> records;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(sql, values)) {
        DownloadResourceModel* record = create();
        record->shortPath = row[0];
        record->path = localPathOf(row[0]);
        // Column 5 is the short path from the high resolution table, empty when the file isn't in
        // it.
        record->highResolutionAvailable = !row[5].empty();
        const int status = std::atoi(row[6].c_str());
        record->downloaded = status == Downloaded;
        record->withdrawn = status == Withdrawn;
        // The default may ask for high resolution where there is none. Then row[7] is "1" but
        // row[5] is empty, the flag becomes false, and URL and size come from the normal columns 1
        // and 2.
        record->useHighResolution = row[7] == "1" && record->highResolutionAvailable;
        record->url = urlOfToday(row[record->useHighResolution ? 3 : 1]);
        // The version that wasn't taken: column 1 when the high resolution is in use, otherwise 3.
        if (record->highResolutionAvailable)
            record->otherUrl = urlOfToday(row[record->useHighResolution ? 1 : 3]);
        record->size = std::atoi(row[record->useHighResolution ? 4 : 2].c_str());
        records.pushBack(record);
    }
    return records;
}

engine::Vector<DownloadResourceModel*> DownloadResourceModel::getHighResolutionAvailables() {
    engine::Vector<DownloadResourceModel*> records;
    for (DownloadResourceModel* record : getResources()) {
        if (record->highResolutionAvailable) records.pushBack(record);
    }
    return records;
}

bool DownloadResourceModel::save() {
    // The key is the short path, which only selectValues sets. From here on the file has a choice
    // of its own and no longer follows the default. If the status can't be written, the choice
    // isn't tried.
    return replaceRows(kStatuses, 2, {shortPath, downloaded ? 1 : 0}) &&
           replaceRows(kChoices, 2, {shortPath, useHighResolution ? 1 : 0});
}

bool DownloadResourceModel::shouldUseHighResolutionByDefault() {
    return TemporaryStoreModel::getBoolForKey("APPLY_HIGH_RESOLUTION_FOR_DEFAULT", false);
}

void DownloadResourceModel::setUseHighResolutionByDefault(bool value) {
    TemporaryStoreModel::setBoolForKey("APPLY_HIGH_RESOLUTION_FOR_DEFAULT", value);
    // Turning the default on leaves the single choices, so a file that was set to normal stays
    // normal.
    if (!value) SQLiteManager::getInstance()->deleteForKey("DELETE FROM high_resolution_settings");
}

long long DownloadResourceModel::getHighResolutionDownloadSize() {
    return sumOfBoth("b.size");
}

long long DownloadResourceModel::getNormalResolutionDownloadSize() {
    return sumOfBoth("a.size");
}

bool DownloadResourceModel::needRecover() {
    auto rows =
        SQLiteManager::getInstance()->getValuesForKeys("SELECT COUNT(*), SUM(size) FROM download_resources");
    // An empty list isn't a damaged one, so both numbers are needed: 300 files with a sum of 0 ask
    // for recovery, while no files, or a single known size, don't.
    return !rows.empty() && std::atoll(rows[0][0].c_str()) > 0 && std::atoll(rows[0][1].c_str()) <= 0;
}

bool DownloadResourceModel::insert(const engine::Vector<DownloadResourceModel*>& models) {
    return insertInto("download_resources", models);
}

bool DownloadResourceModel::insertForHighResolution(const engine::Vector<DownloadResourceModel*>& models) {
    return insertInto("download_resources_high_resolution", models);
}

bool DownloadResourceModel::completeDownload(const std::vector<std::string>& paths) {
    return markAll(paths, Downloaded);
}

bool DownloadResourceModel::makeUndownloaded(const std::vector<std::string>& paths) {
    return markAll(paths, Undownloaded);
}

bool DownloadResourceModel::makeWithdrawn(const std::vector<std::string>& paths) {
    return markAll(paths, Withdrawn);
}

// Stores the choice for the first picture of each unit. Status and file stay as they are.
bool DownloadResourceModel::makeUseHighResolution(const std::vector<int>& unitIds) {
    ValueVector values;
    for (int id : unitIds) {
        values.emplace_back(shortPathOf(ImageStore::getUnitImagePath(id).front()));
        values.emplace_back(1);
    }
    return replaceRows(kChoices, 2, values);
}

bool DownloadResourceModel::zeroFilledDownloadedStatuses() {
    return SQLiteManager::getInstance()->exec("UPDATE download_resource_statuses SET downloaded = 0");
}

bool DownloadResourceModel::deleteDownloadResourcesData() {
    auto* db = SQLiteManager::getInstance();
    return db->deleteForKey("DELETE FROM download_resources") &&
           db->deleteForKey("DELETE FROM download_resources_high_resolution");
}

void DownloadResourceModel::removeWrongResolutions() {
    // Without the default nothing is checked, not even files that were chosen one by one.
    if (!shouldUseHighResolutionByDefault()) return;
    std::map<std::string, int> rarities;
    for (const auto& row :
         SQLiteManager::getInstance()->getValuesForKeys("SELECT character_id, rare FROM mst.characters")) {
        // Builds the short path of the unit's picture, so that records can be looked up by it: 12
        // gives "Units/Unit0012.png".
        std::string picture = Quorvane::Number::format(std::atoi(row[0].c_str()), "Units/Unit%04d.png");
        rarities[picture] = std::atoi(row[1].c_str());
    }
    for (const DownloadResourceModel* record : getHighResolutionAvailables()) {
        auto rarity = rarities.find(record->shortPath);
        // A file that is no unit's picture isn't in the map and is measured by the largest size.
        PictureSize usual = pictureSizeOf(rarity == rarities.end() ? 0 : rarity->second);
        // The scale counts for width and height, so the pixels grow by 2.5 * 2.5 = 6.25.
        float large = usual.pixels * kScale * kScale;
        float wanted = record->useHighResolution ? large : usual.pixels;
        float other = record->useHighResolution ? usual.pixels : large;
        float pixels = pixelsOf(record->path);
        // Files that are missing, are no PNG or come close enough to the wanted size stay.
        if (pixels <= 0 || std::abs(pixels - wanted) <= usual.tolerance) continue;
        // Deletes only what nearly matches the other resolution; a picture of some third size
        // stays. At rarity 1 the sizes are 21600 and 135000: if the large one is wanted and the
        // file has 21600, it is off by 113400, more than the tolerance of 100000, and matches the
        // other exactly, so it goes.
        if (std::abs(pixels - other) < 5000) std::remove(record->path.c_str());
    }
}
