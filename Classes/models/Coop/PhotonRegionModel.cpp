#include "Classes/models/Coop/PhotonRegionModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

PhotonRegionModel* PhotonRegionModel::create() {
    auto* model = new PhotonRegionModel;
    model->autorelease();
    return model;
}

PhotonRegionModel* PhotonRegionModel::create(int id) {
    if (id < 0) return nullptr;
    const auto rows = selectValues(SQLiteManager::getInstance(), id);
    return rows.empty() ? nullptr : createInstance(rows.front());
}

PhotonRegionModel* PhotonRegionModel::createInstance(const Row& cells) {
    RowReader row(cells);
    PhotonRegionModel* region = create();
    region->regionId = row.number();
    region->regionName = row.text();
    region->host = row.text();
    region->applicationId = row.text();
    region->token = row.text();
    return region;
}

engine::Vector<PhotonRegionModel*> PhotonRegionModel::getRegions() {
    engine::Vector<PhotonRegionModel*> regions;
    for (const Row& row : selectValues(SQLiteManager::getInstance(), -1))
        regions.pushBack(createInstance(row));
    return regions;
}

std::vector<PhotonRegionModel::Row> PhotonRegionModel::selectValues(SQLiteManager* db, int id) {
    return db->getValuesForKeys(
        "SELECT id, region, host, application_id, token FROM photon_regions WHERE ?1 < 0 OR id = ?1", {id});
}
