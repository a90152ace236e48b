/*
 * Builds the model of one stage's battle from a few strings, without passing through a screen.
 * makeStageBattle looks up the area and the stage, then fills one BattleInformationModel with
 * them, with enemies drawn by the server's own code and with the team, and hands it to
 * BattleMediator. An unknown stage or member ends this early, with a sentence in `problem` and
 * null as the result.
 */
#include "host/StageBattle.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Keeper/Answer/EnemyRecord.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "server/Battles.h"
#include "server/Files.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <sstream>

namespace {

struct Place {
    int quest = 0, stage = 0;
};

// %n stores how many characters were read and doesn't count in sscanf's result. "1-3" reads 3 of 3
// and is taken; "1-3x" reads 3 of 4 and gives quest 0, which stands for no stage.
Place placeOf(const std::string& text) {
    Place place;
    int end = 0;
    const bool isWhole = std::sscanf(text.c_str(), "%d-%d%n", &place.quest, &place.stage, &end) == 2 &&
                         static_cast<std::size_t>(end) == text.size();
    return isWhole ? place : Place();
}

// As the built-in server would send them.
std::vector<engine::Vector<EnemyModel*>> enemiesOf(const Place& place, const std::string& seed) {
    // The tables are looked for beside the running program, whatever the working directory is.
    const std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "";
    const world::Rows rows(build + "masterdata/rows.txt");
    const world::Files files(build, rows);
    const world::Json asked;
    world::World world;
    // Never below 1: "abc" and "-5" both become 1, while "7" stays 7.
    world.chances = std::max(std::atoll(seed.c_str()), 1LL);
    world::Player player;
    world::Call call{asked, rows, files, world, player, std::time(nullptr)};
    const std::string enemies = world::enemies(call, place.quest, place.stage).text();
    return readFloors(Quorvane::Fields(engine::Value(CCJSONConverter::dictionaryFrom(enemies))));
}

FriendModel* lend(UnitModel* unit) {
    FriendModel* helper = FriendModel::create();
    helper->setPlayer(PlayerModel::create());
    helper->setHelper(unit);
    return helper;
}

// Places 0 to 2 go into the team and place 3 becomes the helper; a fifth member is refused.
// `problem` is written only on failure.
bool addTeam(const std::string& text, BattleInformationModel& battle, std::string& problem) {
    constexpr int kOwn = 3;
    TeamModel* team = TeamModel::create();
    battle.setTeam(team);
    std::istringstream members(text);
    int place = 0;
    for (std::string member; std::getline(members, member, ','); ++place) {
        int character = 0, level = 1;
        // One number is enough: "13" is character 13 at level 1. An empty member, as in
        // "1:1,,5:1", reads nothing and is refused.
        const bool isReadable = std::sscanf(member.c_str(), "%d:%d", &character, &level) > 0;
        UnitModel* unit = isReadable && place <= kOwn ? UnitModel::createFromId(character, level) : nullptr;
        if (!unit) {
            problem = "Nobody can fight as \"" + member + "\" in the team " + text;
            return false;
        }
        place < kOwn ? team->setUnit(place, unit) : battle.setHelper(lend(unit));
    }
    return true;
}

}  // namespace

bool isStageName(const std::string& text) {
    return placeOf(text).quest > 0;
}

std::unique_ptr<Battle::Model> makeStageBattle(const std::string& stage, const std::string& team,
                                               const std::string& seed, std::string& problem) {
    openBattleStore();
    const Place place = placeOf(stage);
    BattleInformationModel* information = BattleInformationModel::create();
    AreaModel* area = AreaModel::create(place.quest);
    // createForce needs the area, so a quest without one ends in the same message as a missing
    // stage.
    StageModel* model = area ? StageModel::createForce(place.quest, place.stage, area) : nullptr;
    if (!model) {
        problem = "The master data have no stage " + stage;
        return nullptr;
    }
    information->setArea(area);
    information->setStage(model);
    information->floorEnemies = enemiesOf(place, seed);
    if (!addTeam(team.empty() ? "1:1,3:1,5:1" : team, *information, problem)) return nullptr;
    RandomGenerator::initializeAll(std::strtoull(seed.c_str(), nullptr, 0));  // draws whose turn comes when
    auto battle = BattleMediator::createBattleModel(information, nullptr);
    // A stage without auto-play would switch it off.
    if (model->getAutoplayStatus() == 0) partOf(battle.get(), "AreaModel")->SetValue("area_id", 0);
    return battle;
}
