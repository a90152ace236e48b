// What a battle's course costs: a frame without news beside the same calls made by hand, the same while the
// player thinks and his time runs, messages beside a plain queue of functions, the backup of a turn beside
// its text alone, and whole turns on the real board against the time that they take on the screen.
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/SoloBattleScene.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/SampleBattle.h"
#include "bench/AllocationCount.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/View.h"

#include <benchmark/benchmark.h>

#include <deque>
#include <filesystem>
#include <functional>

namespace {

using namespace Battle;
using engine::Director;
constexpr float kFrame = 1.0f / 60;
// 720 frames, which is 12 seconds of the battle's time.
constexpr int kLongestRest = 12 * 60;  // frames: some boards never quite come to rest

// Its sums give the callbacks a result that the benchmarks hand to DoNotOptimize, so the calls
// can't be dropped as useless.
class Listener : public IStateDelegate {
public:
    void onUpdate(float seconds) { time += seconds; }
    void onMessage(Message* message) { sum += message->GetValue<int>("damage"); }
    float time = 0;
    long long sum = 0;
};

void BattleFlow_IdleFrame(benchmark::State& state) {
    BattleManager battle(SampleBattle().root);
    Listener listener;
    battle.GetState(StateId::Init)->SetDelegatorF(State::PhaseUpdate, &listener, &Listener::onUpdate);
    for (auto _ : state) battle.Update(kFrame);
    benchmark::DoNotOptimize(listener.time);
}
BENCHMARK(BattleFlow_IdleFrame);

void BattleFlow_IdleFrameByHand(benchmark::State& state) {
    Listener listener;
    std::function<void(float)> update = [&](float seconds) { listener.onUpdate(seconds); };
    for (auto _ : state) {
        // The compiler must assume that the function has changed, so it can't see through it and
        // inline the call.
        benchmark::DoNotOptimize(update);
        update(kFrame);
    }
    benchmark::DoNotOptimize(listener.time);
}
BENCHMARK(BattleFlow_IdleFrameByHand);

constexpr int kMessages = 1000;

void BattleFlow_Messages(benchmark::State& state) {
    BattleManager battle(SampleBattle().root);
    Listener listener;
    battle.GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, &listener, &Listener::onMessage);
    for (auto _ : state) {
        for (int i = 0; i < kMessages; ++i) {
            auto* message = new Message(MessageType::PartyDamage);
            message->SetValue("damage", i);
            battle.PostMessage(message);
        }
        battle.Update(kFrame);
    }
    // Counts messages, not rounds: 10 iterations make 10,000 items. The plain queue counts the
    // same way, so the two rates compare directly.
    state.SetItemsProcessed(state.iterations() * kMessages);
    benchmark::DoNotOptimize(listener.sum);
}
BENCHMARK(BattleFlow_Messages);

void BattleFlow_MessagesAsFunctions(benchmark::State& state) {
    std::deque<std::function<void()>> queue;
    long long sum = 0;
    for (auto _ : state) {
        for (int i = 0; i < kMessages; ++i) queue.push_back([&sum, i] { sum += i; });
        // Each function runs while still in the queue and is popped only afterwards, so it lives
        // until it has returned. One round adds 0 to 999, which is 499,500.
        for (; !queue.empty(); queue.pop_front()) queue.front()();
    }
    state.SetItemsProcessed(state.iterations() * kMessages);
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(BattleFlow_MessagesAsFunctions);

// A battle on the real board, in an application without a display.
class PlayedBattle {
public:
    // Saves nothing, so the turns are measured without their backup; BattleFlow_Backup measures
    // the making of its rows alone.
    class Scene : public SoloBattleScene {
        void saveBackup() override {}
    };

    explicit PlayedBattle(int tapSeconds = -1) : scene(RefPtr<Scene>::adopt(new Scene)) {
        engine::setMainThread();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        engine::Files::setAssetsPath(
            (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/").string());
        Director::getInstance()->setView(engine::View::create("battle"));
        Director::getInstance()->getView()->setDesignSize(640, 1136);
        Director::getInstance()->runWithScene(engine::Scene::create());
        step();
        SampleBattle models;
        // The first child at each of three levels below the area; the sample must have one at
        // each.
        Model* enemy = models.area->children()[0]->children()[0]->children()[0];
        // The suffix matters: the value doesn't fit in 32 bits, and the type of the literal is the
        // type that SetValue gets.
        for (const char* points : {"hp", "max_hp"}) enemy->SetValue(points, 1'000'000'000'000LL);
        models.unit->SetValue("max_hp", 1'000'000'000'000LL);  // nobody falls
        auto* model = static_cast<BattleModel*>(models.root);
        model->SetValue("tap_time_limit", tapSeconds);
        scene->init(model);
        // The scene joins the running one only when its resources are there. The function holds
        // this, so the object must stay until then; waitForPlayer below keeps the constructor from
        // returning earlier.
        scene->loadResources([this] { Director::getInstance()->getRunningScene()->addChild(scene); });
        waitForPlayer();
    }
    ~PlayedBattle() {
        // The scene leaves its parent and this reference to it goes before the director is reset.
        // Left to the member's own destructor, the reference would outlast the reset.
        scene->removeFromParent();
        scene = nullptr;
        Director::getInstance()->resetForTest();
    }

    // Frames that the turn took.
    int playTurn() {
        PuzzleLayer* board = scene->getPuzzleLayer();
        // From here on every frame counts: those in which the board still settles, the one between
        // press and release, and those until the player's next input. The settling ends after 720
        // frames even if the board still moves.
        frames = 0;
        while (board->isWorldStepping() && frames < kLongestRest) step();
        // Whichever panel comes first will do, but the board must have one.
        Block* panel = board->getBlockManager()->allBlocks().begin()->second;
        // The panel's position is relative to the board, while the touch is given in world
        // coordinates.
        Vec2 finger = board->convertToWorldSpace(panel->getPosition());
        engine::input::touchBegan(0, finger);
        // The press gets a frame of its own, so that it doesn't begin and end within the same one.
        step();
        engine::input::touchEnded(0, finger);
        waitForPlayer();
        return frames;
    }
    BattleManager& battle() { return *scene->getBattleManager(); }

private:
    void step() {
        Director::getInstance()->stepFrame(kFrame);
        ++frames;
    }
    // Steps before it asks. Right after a tap the state may still be PlayerInput, and asking first
    // could end the turn before it began. There is no limit of frames: the battle must come to
    // PlayerInput by itself.
    void waitForPlayer() {
        do step();
        while (!battle().getCurrentState().isRunning(StateId::PlayerInput));
    }

    RefPtr<Scene> scene;
    int frames = 0;
};

void BattleFlow_WaitForPlayer(benchmark::State& state) {
    // A limit that is set but far away: at 60 updates a second it takes 60 million of them to use
    // up a million seconds.
    PlayedBattle played(1'000'000);
    // One update goes ahead of the count, so that what is allocated only the first time stays out
    // of the average.
    played.battle().Update(kFrame);
    std::size_t before = allocationCount();
    for (auto _ : state) played.battle().Update(kFrame);
    // The difference is divided by the iterations: 3000 allocations in 1000 updates show as 3.
    // Those of other threads in that time are in it too.
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(BattleFlow_WaitForPlayer);

void BattleFlow_Turn(benchmark::State& state) {
    PlayedBattle played;
    int frames = 0;
    for (auto _ : state) frames += played.playTurn();
    // Seconds of play divided by the seconds measured: 600 frames are 10 seconds of play, and if
    // they took half a second the counter shows 20.
    state.counters["timesRealTime"] =
        benchmark::Counter(static_cast<double>(frames) * kFrame, benchmark::Counter::kIsRate);
}
BENCHMARK(BattleFlow_Turn)->Unit(benchmark::kMillisecond);

// Makes the text and then its rows; what it takes beyond BattleFlow_BackupTextOnly is the price of
// the rows.
void BattleFlow_Backup(benchmark::State& state) {
    PlayedBattle played;
    for (auto _ : state) {
        benchmark::DoNotOptimize(BattleBackup::makeRows(played.battle().ConvToJsonStr()));
    }
}
BENCHMARK(BattleFlow_Backup)->Unit(benchmark::kMicrosecond);

// With each backup the panels get new bodies.
void BattleFlow_RenewBoard(benchmark::State& state) {
    PlayedBattle played;
    // The current board is the one that played has set up, so played must live through the loop
    // although nothing else here uses it.
    for (auto _ : state) PuzzleLayer::getCurrent()->renewWorld();
}
BENCHMARK(BattleFlow_RenewBoard)->Unit(benchmark::kMicrosecond);

void BattleFlow_BackupTextOnly(benchmark::State& state) {
    PlayedBattle played;
    for (auto _ : state) benchmark::DoNotOptimize(played.battle().ConvToJsonStr());
}
BENCHMARK(BattleFlow_BackupTextOnly)->Unit(benchmark::kMicrosecond);

}  // namespace
