#include "Classes/debug/BattleFile.h"

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/JsonText.h"

#include <cJSON.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <sstream>

using Battle::Model;
using Models = std::vector<Model*>;

namespace {

bool isA(const Model* model, const char* type) {
    return std::strcmp(model->GetType(), type) == 0;
}

Models childrenOf(const Model& parent, const char* type) {
    Models found;
    for (Model* child : parent.children()) {
        if (isA(child, type)) found.push_back(child);
    }
    return found;
}

Model* make(const char* type, Model& parent) {
    Model* model = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create(type);
    parent.AddChild(model);
    return model;
}

struct Kind {
    const char* type;
    bool isNeeded = true;
};

// Brings the children of these types to the front, in this order, and adds the missing ones.
void settle(Model& parent, std::initializer_list<Kind> kinds) {
    Models others = parent.children(), first;
    for (Model* child : others) parent.RemoveChild(child);
    for (const Kind& kind : kinds) {
        auto isNext = [&kind](Model* child) { return isA(child, kind.type); };
        auto rest = std::stable_partition(others.begin(), others.end(), isNext);
        if (rest == others.begin() && kind.isNeeded) make(kind.type, parent);
        for (auto child = others.begin(); child != rest; ++child) parent.AddChild(*child);
        others.erase(others.begin(), rest);
    }
    for (Model* child : others) parent.AddChild(child);
}

// Every floor has its score.
void addScores(Model& statistic, const Models& floors) {
    Models scores = childrenOf(statistic, "ScoreModel");
    for (const Model* floor : floors) {
        int number = floor->GetValue<int>("floor_index");
        auto isOfFloor = [number](Model* score) { return score->GetValue<int>("floor_no") == number; };
        if (std::none_of(scores.begin(), scores.end(), isOfFloor)) {
            make("ScoreModel", statistic)->SetValue("floor_no", number);
        }
    }
}

// A skill may have a "text" as in the master data, in place of its effects.
void readSkillTexts(const cJSON* object, Model& model) {
    const cJSON* text = cJSON_GetObjectItem(object, "text");
    if (auto* skill = dynamic_cast<Battle::SkillModelBase*>(&model); skill && cJSON_IsString(text)) {
        skill->init(text->valuestring);
        return;
    }
    const Models children = model.children();
    const cJSON* child = cJSON_GetObjectItem(object, "models");
    child = child ? child->child : nullptr;
    for (std::size_t i = 0; child && i < children.size(); ++i, child = child->next) {
        readSkillTexts(child, *children[i]);
    }
}

// Unless the file says otherwise, units are as they are after a rest.
void restUnits(const Model& party) {
    for (Model* unit : childrenOf(party, "UnitModel")) {
        if (unit->GetValue<long long>("hp") == 0) unit->SetValue("hp", unit->GetValue<long long>("max_hp"));
    }
}

std::string findMissing(const Battle::BattleModel& battle) {
    if (std::string missing = battle.findMissing(); !missing.empty()) return missing;
    for (const Model* floor : childrenOf(*childrenOf(battle, "AreaModel").front(), "FloorModel")) {
        if (!childrenOf(*floor, "EnemyModel").empty()) continue;
        return "an enemy (EnemyModel) on floor " + std::to_string(floor->GetValue<int>("floor_index"));
    }
    return "";
}

}  // namespace

std::unique_ptr<Model> readBattleFile(const std::string& path, std::string& problem) {
    std::ifstream file(path, std::ios::binary);
    std::stringstream text;
    text << file.rdbuf();
    if (!file) {
        problem = path + ": can't be read";
        return nullptr;
    }
    std::unique_ptr<cJSON, void (*)(cJSON*)> json(Drelm::Framework::Battle::parseBattleJson(text.str()),
                                                  cJSON_Delete);
    const cJSON* type = cJSON_GetObjectItem(json.get(), "type");
    if (!cJSON_IsString(type) || std::strcmp(type->valuestring, "BattleModel") != 0) {
        problem = path + ": isn't a battle (a JSON object of the type \"BattleModel\")";
        return nullptr;
    }
    const cJSON* version = cJSON_GetObjectItem(json.get(), "version");
    if (version && !Model::IsValidBackUpJsonData(version)) {
        problem = path + ": is of another version";
        return nullptr;
    }
    Battle::BattleFactory::getInstance()->initNodeFactories();
    std::unique_ptr<Model> battle(
        Battle::Director::GetInstance()->GetModelFactoryLibrary().Create("BattleModel"));
    battle->ReadFromJsonData(json.get());
    readSkillTexts(json.get(), *battle);
    if (std::string missing = findMissing(static_cast<const Battle::BattleModel&>(*battle));
        !missing.empty()) {
        problem = path + ": lacks " + missing;
        return nullptr;
    }
    settle(*battle, {{"TutorialBattleModel", false},
                     {"StatisticModel"},
                     {"PuzzleModel"},
                     {"FieldModel"},
                     {"PartyModel"},
                     {"AreaModel"}});
    Model& area = *childrenOf(*battle, "AreaModel").front();
    settle(area, {{"DropAggregateModel"}});
    addScores(*childrenOf(*battle, "StatisticModel").front(), childrenOf(area, "FloorModel"));
    restUnits(*childrenOf(*battle, "PartyModel").front());
    return battle;
}
