#include "Classes/models/Resource/DownloadResourceModel.h"

#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

namespace {

constexpr std::size_t kRowsPerStatement = 100;  // the library takes 999 values

std::string shortPathOf(const std::string& path) {
    return Quorvane::Path::getFilenameWithParentDirectory(path, 1);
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
