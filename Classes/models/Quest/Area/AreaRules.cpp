#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>

int AreaModel::tutorialVersion = 0;

int AreaModel::getTutorialVersion(bool useCache) {
    if (useCache && tutorialVersion > 0) return tutorialVersion;
    auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.options FROM mst.quests a WHERE a.quest_type = ? AND a.valid_flg >= ?", {"tutorial", 3});
    if (rows.empty()) return 0;
    const char* option = std::strstr(rows[0][0].c_str(), "tutorial_ver");
    int version = option ? std::atoi(option + std::strlen("tutorial_ver")) : 0;
    return tutorialVersion = std::max(version, 3);
}
