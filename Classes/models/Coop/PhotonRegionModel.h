#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}

// A region of the hosted service for common battles, and how to reach it.
class PhotonRegionModel : public Quorvane::ModelBase {
public:
    using Row = std::vector<std::string>;

    static PhotonRegionModel* create();
    static PhotonRegionModel* create(int id);  // null when there is none
    static PhotonRegionModel* createInstance(const Row& row);
    static engine::Vector<PhotonRegionModel*> getRegions();
    static std::vector<Row> selectValues(Quorvane::SQLiteManager* db, int id);  // a negative id: all

    int getRegionId() const { return regionId; }
    void setRegionId(int value) { regionId = value; }
    const std::string& getRegionName() const { return regionName; }
    void setRegionName(const std::string& text) { regionName = text; }
    const std::string& getHost() const { return host; }
    void setHost(const std::string& text) { host = text; }
    const std::string& getApplicationId() const { return applicationId; }
    void setApplicationId(const std::string& text) { applicationId = text; }
    const std::string& getToken() const { return token; }
    void setToken(const std::string& text) { token = text; }

private:
    int regionId = 0;
    std::string regionName, host, applicationId, token;
};
