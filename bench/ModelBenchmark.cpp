// Model values beside a plain map: sorting the unit folder reads them some 100,000 times. And what a
// sequential executor costs in a frame: idle, and while its task waits for the server.
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Thread/SequentialExecutor.h"
#include "platform/engine/Names.h"

#include <benchmark/benchmark.h>

#include <map>
#include <string>

using Quorvane::ModelBase;

namespace {

constexpr const char* kKeys[] = {"hp",     "attack",  "defense",        "heal",      "level",
                                 "rarity", "element", "potentialPoint", "sortOrder", "cost"};

void readValue(benchmark::State& state) {
    RefPtr<ModelBase> model = ModelBase::create();
    for (const char* key : kKeys) model->setValue(key, 7);
    std::size_t i = 0;
    for (auto _ : state) benchmark::DoNotOptimize(model->getValue<int>(kKeys[++i % std::size(kKeys)]));
}
BENCHMARK(readValue);

void readValuePlain(benchmark::State& state) {
    std::map<std::string, int> model;
    for (const char* key : kKeys) model[key] = 7;
    std::size_t i = 0;
    for (auto _ : state) benchmark::DoNotOptimize(model.find(kKeys[++i % std::size(kKeys)])->second);
}
BENCHMARK(readValuePlain);

class Waiting : public Quorvane::Task {
public:
    void execute() override {}
};

void executorFrame(benchmark::State& state) {
    RefPtr<Quorvane::SequentialExecutor> executor = Quorvane::SequentialExecutor::create();
    auto* task = new Waiting;
    executor->continueWith(task);
    task->release();
    if (state.range(0)) executor->run();
    for (auto _ : state) executor->update(1.0f / 60);
}
BENCHMARK(executorFrame)->ArgName("waiting")->Arg(0)->Arg(1);

}  // namespace
