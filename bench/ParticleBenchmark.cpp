// A heavy battle scene has a few thousand particles.
#include "platform/engine/effect/ParticleSystem.h"

#include <benchmark/benchmark.h>

#include <vector>

using engine::ParticleSystem;
using engine::Vec2;

namespace {

// Times one update of 1/60 second of a particle system that has already run for a while, and
// beside it a loop that applies gravity and velocity to 3,000 points.
constexpr int kCount = 3000;

void particleFrame(benchmark::State& state) {
    engine::ValueMap emitter;
    auto pair = [](float value, float variance) {
        return engine::ValueVector{engine::Value(value), engine::Value(variance)};
    };
    emitter["max"] = engine::Value(kCount);
    emitter["life"] = engine::Value(pair(2, 0.5f));
    emitter["angle"] = engine::Value(pair(90, 20));
    emitter["speed"] = engine::Value(pair(200, 40));
    emitter["endSpin"] = engine::Value(pair(180, 180));
    // The same helper as for value and variance, but here the two numbers are x and y, as in the
    // plain loop's Vec2(0, -100).
    emitter["gravity"] = engine::Value(pair(0, -100));
    auto system = engine::RefPtr<ParticleSystem>::adopt(new ParticleSystem);
    system->initWithDictionary(emitter, "");
    // 300 steps are 5 seconds, well beyond a life of 2 with a variance of 0.5, so particles are
    // dying as well as being born when the timing starts.
    for (int i = 0; i < 300; ++i) system->update(1.0f / 60);
    for (auto _ : state) system->update(1.0f / 60);
    // Reported so that a run with too few particles shows in the results.
    state.counters["particles"] = system->getParticleCount();
}
BENCHMARK(particleFrame);

// Only moving as many points.
void particleFramePlain(benchmark::State& state) {
    struct Point {
        Vec2 position, velocity;
    };
    std::vector<Point> points(kCount, Point{{0, 0}, {3, 200}});
    for (auto _ : state) {
        for (Point& point : points) {
            // Velocity comes first and the position uses the new one: 200 falls to about 198.3,
            // which moves the point up by about 3.3.
            point.velocity += Vec2(0, -100) * (1.0f / 60);
            point.position += point.velocity * (1.0f / 60);
        }
        benchmark::DoNotOptimize(points.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(particleFramePlain);

}  // namespace
