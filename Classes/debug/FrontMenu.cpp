#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Turn/BattleResult.h"
#include "Classes/Battle/View/Dialog/TipsDialogLayer.h"
#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/BattleFile.h"
#include "Classes/debug/MenuScreen.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"

#include <chrono>
#include <cstring>

using Battle::Model;
using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

constexpr const char* kBattles[] = {"one_floor", "three_floors", "obstacles", "skills",
                                    "attacks",   "gauges",       "statuses"};

const Model* childOf(const Model& parent, const char* type) {
    for (const Model* child : parent.children()) {
        if (std::strcmp(child->GetType(), type) == 0) return child;
    }
    return nullptr;
}

std::unique_ptr<Model> readBattle(const std::string& name) {
    std::string problem;
    auto battle = readBattleFile(engine::Files::assetsPath() + "battles/" + name + ".json", problem);
    if (!battle) engine::log(engine::LogPriority::error, "Battle", "%s", problem.c_str());
    return battle;
}

std::string describe(const Model& area) {
    std::size_t floors = 0, enemies = 0;
    for (const Model* floor : area.children()) {
        if (std::strcmp(floor->GetType(), "FloorModel") != 0) continue;
        ++floors;
        for (const Model* enemy : floor->children()) enemies += !std::strcmp(enemy->GetType(), "EnemyModel");
    }
    return std::to_string(floors) + (floors == 1 ? " floor, " : " floors, ") + std::to_string(enemies) +
           (enemies == 1 ? " enemy" : " enemies");
}

void openFrontMenu() {
    showScene(makeFrontMenu());
}

void play(const std::string& name);

// How a battle went, and another one.
class BattleSummary : public engine::Layer {
public:
    bool init(const std::string& name, const Model& battle) {
        auto* layout = CCBManager::getInstance()->readFile<UILayer>("debug/BattleSummary.ccbi");
        if (!Layer::init() || !layout) return false;
        addChild(layout);
        const bool isCleared = battle.GetValue<int>("result") == Battle::Cleared;
        layout->setText("title", isCleared ? "CLEAR!" : "DEFEAT");
        layout->setText("stage", childOf(battle, "AreaModel")->GetValue<std::string>("stage_name"));
        const Model& statistic = *childOf(battle, "StatisticModel");
        layout->setText("turns", std::to_string(statistic.GetValue<int>("total_turn")));
        layout->setText("taps", std::to_string(statistic.GetValue<int>("tap_total")));
        layout->setText("chain", std::to_string(statistic.GetValue<int>("block_break_max")));
        layout->setText("damage", std::to_string(statistic.GetValue<long long>("attack_total")));
        layout->setText("hit", std::to_string(statistic.GetValue<long long>("attack_max")));
        layout->playTimeline(isCleared ? "clear" : "defeat");
        layout->GetUIComponent<UIInputComponent>("btn_again")->AddTouchEndDelegate([name] { play(name); });
        layout->GetUIComponent<UIInputComponent>("btn_back")->AddTouchEndDelegate(openFrontMenu);
        return true;
    }
};

std::function<void(const Model&)> summaryOf(const std::string& name) {
    return [name](const Model& ended) {
        auto* scene = engine::Scene::create();
        scene->addChild(engine::make<BattleSummary>(name, ended));
        showScene(scene, openFrontMenu);
    };
}

void play(const std::string& name) {
    auto battle = readBattle(name);
    if (!battle) return;
    battle->SetValue("force_gameover", 0);
    auto now = std::chrono::system_clock::now().time_since_epoch();
    battle->SetValue("random_seed",
                     std::to_string(std::chrono::duration_cast<std::chrono::seconds>(now).count()));
    showScene(enterBattle(std::move(battle), summaryOf(name)));
}

// The battle that the program's end has interrupted
void resume() {
    auto battle = BattleMediator::loadStashedBattleModel();
    if (!battle) return;  // logged
    auto stage = [](const Model& model) {
        return childOf(model, "AreaModel")->GetValue<std::string>("stage_name");
    };
    std::string name = kBattles[0];
    for (const char* other : kBattles) {
        auto fresh = readBattle(other);
        if (fresh && stage(*fresh) == stage(*battle)) name = other;
    }
    whenBattleEnds(summaryOf(name));
    BattleMediator::resumeBattle(std::move(battle));
}

std::string textOf(const std::string& key) {
    return Quorvane::Localized::textOf("FrontMenu", key);
}

// One card after the other, each told by another unit.
void explain(std::size_t card) {
    constexpr int kUnits[] = {1, 6, 4, 1, 9};
    if (card >= std::size(kUnits)) return;
    TipsDialogLayer::showDialog(
        textOf("HOW_TO_PLAY_" + std::to_string(card + 1)), textOf("HOW_TO_PLAY"), "", kUnits[card],
        [card] { explain(card + 1); }, false, false, false);
}

void openShowcase() {
    std::vector<MenuRow> rows;
    for (const ShowcaseScene* scene : ShowcaseScene::all()) {
        if (scene->name == "menu") continue;
        rows.push_back(
            {scene->name, scene->description, [scene] { showScene(scene->make(), openShowcase); }});
    }
    showScene(makeMenu("Showcase", std::move(rows)), openFrontMenu);
}

ShowcaseScene menu("menu", "The sample battles, and these scenes", makeFrontMenu);

}  // namespace

engine::Scene* makeFrontMenu() {
    My::player()->setTutorialProgress(0);  // battles offer double speed and auto-play
    std::vector<MenuRow> rows;
    if (hasInterruptedBattle()) rows.push_back({"Play on", "The battle that was interrupted", resume});
    for (const std::string name : kBattles) {
        auto battle = readBattle(name);
        if (!battle) continue;
        const Model& area = *childOf(*battle, "AreaModel");
        rows.push_back(
            {area.GetValue<std::string>("stage_name"), describe(area), [name] { play(name); },
             Quorvane::text::fill("Background/Background%04d.png", {area.GetValue<int>("background_id")})});
    }
    rows.push_back({textOf("HOW_TO_PLAY"), textOf("HOW_TO_PLAY_SUMMARY"), [] { explain(0); }});
    rows.push_back({"Showcase", "Scenes made to be looked at", openShowcase});
    return makeMenu("Tessarune", std::move(rows));
}
