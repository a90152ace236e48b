#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Value.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace engine {
class Texture;
}

// The units that introduce themselves while the game is downloaded, and their pictures, which it holds until
// somebody lets them go. Main thread.
class LoadPageModel : public Quorvane::ModelBase {
public:
    static LoadPageModel* getInstance();

    bool existsRecordData() const;
    // Each with "character_id", "name", "attribute" ("Fire", "Wood", "Aqua", "Elec"), "introduction" and
    // "rarity"; those without a picture are left out. Their pictures are held, all others let go.
    std::vector<engine::ValueMap> getDisplayUnitList();
    static void setDisplayUnitData(engine::ValueMap& map, const std::vector<std::string>& row);

    // Whether the unit's picture is held now: the downloaded one, else that of the application.
    bool createUnitTexture(int id);
    bool exsitUnitTexture(int id) const { return textures.count(id) != 0; }
    engine::Texture* getUnitTexture(int id);  // null when there is none
    void removeUnitTexture() { textures.clear(); }

private:
    LoadPageModel();
    ~LoadPageModel() override;

    std::unordered_map<int, engine::RefPtr<engine::Texture>> textures;
};
