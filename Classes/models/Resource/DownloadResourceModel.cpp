#include "Classes/models/Resource/DownloadResourceModel.h"

#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "platform/engine/base/Files.h"

#include <cstdlib>

using Quorvane::Path;
using Quorvane::SQLiteManager;

namespace {

constexpr std::size_t kRowsPerStatement = 100;  // the library takes 999 values

std::string shortPathOf(const std::string& path) {
    return Path::getFilenameWithParentDirectory(path, 1);
}

// The master data lie beside the other databases.
std::string localPathOf(const std::string& shortPath) {
    const std::string masterData = Path::getFilename(SQLiteManager::getMasterDataPath());
    if (Path::getFilename(shortPath) == masterData) return SQLiteManager::getMasterDataPath();
    return Path::combine(engine::Files::cachesPath(), "images/", shortPath);
}

// `start` is the statement up to VALUES.
bool replaceRows(const std::string& start, const std::vector<ValueVector>& rows) {
    for (std::size_t first = 0; first < rows.size(); first += kRowsPerStatement) {
        std::string sql = start;
        ValueVector values;
        for (std::size_t i = first; i < rows.size() && i < first + kRowsPerStatement; ++i) {
            sql += i == first ? " (" : ", (";
            for (std::size_t column = 0; column < rows[i].size(); ++column) sql += column ? ", ?" : "?";
            sql += ")";
            values.insert(values.end(), rows[i].begin(), rows[i].end());
        }
        if (!SQLiteManager::getInstance()->replaceValues(sql, values)) return false;
    }
    return true;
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
        record->highResolutionAvailable = !row[5].empty();
        record->downloaded = row[6] == "1";
        record->useHighResolution = row[7] == "1" && record->highResolutionAvailable;
        record->url = row[record->useHighResolution ? 3 : 1];
        record->size = std::atoi(row[record->useHighResolution ? 4 : 2].c_str());
        records.pushBack(record);
    }
    return records;
}

bool DownloadResourceModel::shouldUseHighResolutionByDefault() {
    TemporaryStoreModel* choice = TemporaryStoreModel::create("APPLY_HIGH_RESOLUTION_FOR_DEFAULT");
    return choice && choice->getValue() == "true";
}

bool DownloadResourceModel::insert(const engine::Vector<DownloadResourceModel*>& models) {
    std::vector<ValueVector> rows;
    for (const DownloadResourceModel* model : models) rows.push_back({model->path, model->url, model->size});
    return replaceRows("REPLACE INTO download_resources (short_path, url, size) VALUES", rows);
}

bool DownloadResourceModel::completeDownload(const std::vector<std::string>& paths) {
    std::vector<ValueVector> rows;
    for (const std::string& path : paths) rows.push_back({shortPathOf(path), 1});
    return replaceRows("REPLACE INTO download_resource_statuses (short_path, downloaded) VALUES", rows);
}

bool DownloadResourceModel::makeUseHighResolution(const std::vector<int>& unitIds) {
    std::vector<ValueVector> rows;
    for (int id : unitIds) rows.push_back({shortPathOf(ImageStore::getUnitImagePath(id).front()), 1});
    return replaceRows("REPLACE INTO high_resolution_settings (short_path, use_high_resolution) VALUES",
                       rows);
}
