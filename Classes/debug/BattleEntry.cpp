#include "Classes/debug/BattleEntry.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/Message/StoryLayer.h"
#include "Classes/Battle/View/Scene/SoloBattleScene.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/node/Scene.h"

#include <cstdlib>
#include <filesystem>

using Quorvane::File;
using Quorvane::Path;
using Quorvane::SQLiteManager;

static bool isNewer(const std::string& file, const std::string& than) {
    std::error_code none;
    return std::filesystem::last_write_time(file, none) > std::filesystem::last_write_time(than, none);
}

void openBattleStore() {
    SQLiteManager* db = SQLiteManager::getInstance();
    Tables::createTemporaryStore(db);
    const bool hasMasters = !db->getValuesForKeys("SELECT 1 FROM mst.units LIMIT 1").empty();
    const std::string target = SQLiteManager::getMasterDataPath();
    const std::string name = "../masterdata/talvek_mst_" + Quorvane::Localized::currentLanguage() + ".db";
    const std::string masters = Path::combine(engine::Files::assetsPath(), name);
    if (!File::isExist(masters) || (hasMasters && !isNewer(masters, target))) return;
    db->close();
    SQLiteManager::dropJournal(target);
    File::copy(masters, target);
    if (db->reopen()) Tables::createCacheTables();
}

void whenBattleEnds(BattleEnd left) {
    BattleMediator::battleLeft = [left = std::move(left)](auto* model) {
        BattleMediator::deleteStashedData();
        left(*model);
    };
}

bool layStoryAside() {
    auto* scene = Battle::BattleSceneBase::getInstance();
    engine::Node* window = scene ? scene->getChildByTag(Battle::BattleSceneBase::kWindowTag) : nullptr;
    auto* story = dynamic_cast<Battle::StoryLayer*>(window);
    if (story) story->showNext();
    return story;
}

bool hasInterruptedBattle() {
    openBattleStore();
    return BattleMediator::hasStashedData();
}

engine::Scene* enterBattle(std::unique_ptr<Battle::Model> battle, BattleEnd left) {
    auto seed = std::strtoull(battle->GetValue<std::string>("random_seed").c_str(), nullptr, 0);
    RandomGenerator::initializeAll(seed);
    whenBattleEnds(std::move(left));
    openBattleStore();
    auto* scene = Battle::SoloBattleScene::scene(static_cast<Battle::BattleModel*>(battle.release()));
    if (!scene) return nullptr;
    static_cast<Battle::BattleSceneBase*>(scene->getChildren().front())->loadResources(nullptr);
    return scene;
}
