// What a battle pays its framework: the backup of each turn beside the JSON library's own printer and parser,
// a value by its name beside a hash map, a frame beside a plain loop over the same functions, and a status
// that comes and goes in a small and in a large battle.
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/ModelFactory.h"
#include "libs/framework/Battle/Node/NodeFactory.h"

#include <benchmark/benchmark.h>
#include <cJSON.h>

#include <memory>
#include <string>
#include <unordered_map>

namespace {

using namespace Drelm::Framework::Battle;
using BattleModel = Model::Model;

// As many values as a unit has.
class UnitModel : public BattleModel {
public:
    static constexpr const char* kTypeName = "BenchUnitModel";
    UnitModel() : Model(kTypeName) {}
    void InitModelParams() override {
        // With the two loops below this adds 3 + 60 + 30 = 93 parameters of four types.
        AddParams({{Int, "index", 0}, {Float, "rate", 0.2}, {LongLong, "max_hp", 123456789}});
        for (int i = 0; i < 60; ++i) {
            AddParam(new Parameter<int>(("skill_point_multiple_" + std::to_string(i)).c_str(), i * 7));
        }
        for (int i = 0; i < 30; ++i) {
            // The number stands in front here and at the end above, so some names differ at their
            // first characters and others only after a long common beginning.
            AddParam(new Parameter<std::string>((std::to_string(i) + "_weapon_name").c_str(),
                                                "Blade of the north"));
        }
    }
};

class UnitNode : public Node::NodeBase {
public:
    static constexpr const char* kTypeName = "BenchUnitNode";
    UnitNode() : NodeBase(kTypeName) {}
    // 1 is the id of the only state that Machine has; under another id the function wouldn't
    // belong to the state that the frames run in.
    void Init() override { AddStateUpdateFunc(1, &UnitNode::update); }
    void update(float dt) { time += dt; }
    float time = 0;
};

BattleModel* makeUnit() {
    Model::ModelFactoryLibrary& library = Director::GetInstance()->GetModelFactoryLibrary();
    // The director is shared by all benchmarks of the run, so the pair is added only by the first
    // call that finds it absent. The model comes back as a bare pointer that the caller must take
    // care of.
    if (!library.GetFactory(UnitModel::kTypeName)) {
        Director::GetInstance()->AddFactoryPair(new Node::NodeFactory<UnitNode>,
                                                new Model::ModelFactory<UnitModel>);
    }
    return library.Create(UnitModel::kTypeName);
}

// The root is itself one of the units: 180 gives a root with 179 children, and 1 or less gives the
// root alone.
std::unique_ptr<BattleModel> makeBattle(int units) {
    std::unique_ptr<BattleModel> root(makeUnit());
    for (int i = 1; i < units; ++i) root->AddChild(makeUnit());
    return root;
}

// The size follows from what UnitModel adds, so this number has to change with it; the bytes
// counter of writeBackup shows what it really comes to.
constexpr int kUnitsInAMegabyte = 180;

void writeBackup(benchmark::State& state) {
    auto battle = makeBattle(kUnitsInAMegabyte);
    std::size_t size = 0;
    for (auto _ : state) size = battle->ConvToJsonStr().size();
    state.counters["bytes"] = static_cast<double>(size);
}
BENCHMARK(writeBackup)->Unit(benchmark::kMillisecond);

void writeBackupPlain(benchmark::State& state) {
    // Parsed from the framework's own text and outside the loop, so both benchmarks print the same
    // content and only the printing is timed.
    cJSON* battle = cJSON_Parse(makeBattle(kUnitsInAMegabyte)->ConvToJsonStr().c_str());
    for (auto _ : state) cJSON_free(cJSON_PrintUnformatted(battle));
    cJSON_Delete(battle);
}
BENCHMARK(writeBackupPlain)->Unit(benchmark::kMillisecond);

void readBackup(benchmark::State& state) {
    std::string text = makeBattle(kUnitsInAMegabyte)->ConvToJsonStr();
    // Each round reads into a new unit, which is destroyed at the end of the statement; making and
    // destroying the models is therefore part of the time.
    for (auto _ : state) std::unique_ptr<BattleModel>(makeUnit())->ReadFromJsonStr(text);
}
BENCHMARK(readBackup)->Unit(benchmark::kMillisecond);

void readBackupPlain(benchmark::State& state) {
    std::string text = makeBattle(kUnitsInAMegabyte)->ConvToJsonStr();
    // Freeing the tree is timed as well, as destroying the models is in readBackup.
    for (auto _ : state) cJSON_Delete(cJSON_Parse(text.c_str()));
}
BENCHMARK(readBackupPlain)->Unit(benchmark::kMillisecond);

void findValue(benchmark::State& state) {
    std::unique_ptr<BattleModel> unit(makeUnit());
    std::vector<std::string> names;
    for (IParameter* parameter : unit->getParameters()) names.push_back(parameter->GetName());
    std::size_t i = 0;
    // Goes through the names in turn: with 93 of them the index runs 1, 2, up to 92, then 0, so no
    // single name decides the result.
    for (auto _ : state) benchmark::DoNotOptimize(unit->GetParam(names[++i % names.size()].c_str()));
}
BENCHMARK(findValue);

void findValuePlain(benchmark::State& state) {
    std::unique_ptr<BattleModel> unit(makeUnit());
    std::vector<std::string> names;
    std::unordered_map<std::string, IParameter*> map;
    for (IParameter* parameter : unit->getParameters()) {
        names.push_back(parameter->GetName());
        map[names.back()] = parameter;
    }
    std::size_t i = 0;
    // Given as a C string, as GetParam gets it, so each look-up also pays for the std::string that
    // the map needs as its key. Every name was put in above, so find always has a result.
    for (auto _ : state) benchmark::DoNotOptimize(map.find(names[++i % names.size()].c_str())->second);
}
BENCHMARK(findValuePlain);

class Machine : public DefaultManager {
public:
    explicit Machine(int units) : DefaultManager({{1, new State}}, makeBattle(units).release()) {
        // Set directly, so that Update has a state to run from the first frame on.
        currentState = GetState(1);
    }
};

void frame(benchmark::State& state) {
    Machine machine(200);
    for (auto _ : state) machine.Update(0.016f);
}
BENCHMARK(frame);

void framePlain(benchmark::State& state) {
    Machine machine(200);
    // Gathered before the timing, so the loop holds nothing but the calls through member pointers.
    std::vector<std::pair<UnitNode*, void (UnitNode::*)(float)>> functions;
    for (UnitNode* node : machine.getRootNode()->GetChildren<UnitNode>()) {
        functions.emplace_back(node, &UnitNode::update);
    }
    for (auto _ : state) {
        for (auto& [node, function] : functions) (node->*function)(0.016f);
    }
}
BENCHMARK(framePlain);

// The node added in a round is destroyed in the same round, so each starts with the same number of
// nodes. If the cost grows with the battle, 2000 nodes show it against 20.
void statusComesAndGoes(benchmark::State& state) {
    Machine machine(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        auto* status = new UnitNode;
        machine.AddChildNow(machine.getRootNode(), status);
        machine.DestroyNodeNow(status);
    }
}
BENCHMARK(statusComesAndGoes)->ArgName("nodes")->Arg(20)->Arg(2000);

}  // namespace
