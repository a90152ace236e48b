#include "Classes/models/Battle/RandomGenerator.h"

#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/base/Log.h"

#include <charconv>
#include <ctime>
#include <map>
#include <memory>

namespace {

constexpr std::size_t kAhead = 50;
constexpr std::int64_t kLongestBattle = 1'000'000;  // draws

// "{7,8,9}", as far as it can be read. A last number without anything behind it may have lost digits.
std::vector<std::uint32_t> parseValues(const std::string& text) {
    std::vector<std::uint32_t> values;
    const char* at = text.data();
    const char* end = at + text.size();
    while (at != end) {
        if (*at != (values.empty() ? '{' : ',')) break;
        std::uint32_t value = 0;
        auto [rest, error] = std::from_chars(at + 1, end, value);
        if (error != std::errc() || rest == end) break;
        values.push_back(value);
        at = rest;
    }
    return values;
}

}  // namespace

RandomGenerator* RandomGenerator::getInstance(RandomKey key) {
    static std::map<RandomKey, std::unique_ptr<RandomGenerator>> instances;
    auto& instance = instances[key];
    if (!instance) instance = std::make_unique<RandomGenerator>(key);
    return instance.get();
}

RandomGenerator* RandomGenerator::ofBoard(RandomKey usual) {
    return getInstance(isBoardShared ? RandomKey::Shared : usual);
}

void RandomGenerator::initializeAll(unsigned long seed) {
    for (RandomKey key : {RandomKey::Board, RandomKey::Battle, RandomKey::Roulette, RandomKey::Display}) {
        getInstance(key)->initialize(seed);
    }
}

unsigned long RandomGenerator::newSeed() {
    return fixedSeed.value_or(static_cast<std::uint32_t>(engine::systemTime() / 1000000));
}

RandomGenerator::RandomGenerator(RandomKey key) : key(key) {
    initialize(static_cast<unsigned long>(std::time(nullptr)));
}

void RandomGenerator::initialize(unsigned long newSeed) {
    seed = newSeed;
    engine.seed(static_cast<std::uint32_t>(newSeed));
    known = kAhead;
    callCount = kAhead;
    restored.clear();
    next = 0;
}

std::uint64_t RandomGenerator::getRandom() {
    ++callCount;
    return next < restored.size() ? restored[next++] : static_cast<std::uint32_t>(engine());
}

int RandomGenerator::getRandomInt(int n) {
    return static_cast<int>(static_cast<double>(getRandom()) * (n * (1.0 / 4294967296.0)));
}

double RandomGenerator::getRandomDouble() {
    return static_cast<double>(getRandom()) * (1.0 / 4294967295.0);
}

std::string RandomGenerator::storeKey() const {
    return "PRELOADED_RANDOM_VALUES_" + std::to_string(static_cast<int>(key));
}

std::pair<std::string, std::string> RandomGenerator::getSaveString() const {
    std::string text = "{";
    std::mt19937 preview = engine;
    for (std::size_t i = 0; i < known; ++i) {
        if (i > 0) text += ',';
        const std::size_t at = next + i;
        text += std::to_string(at < restored.size() ? restored[at] : static_cast<std::uint32_t>(preview()));
    }
    return {storeKey(), text + "}"};
}

bool RandomGenerator::save() const {
    auto [storedKey, text] = getSaveString();
    auto* entry = TemporaryStoreModel::create();
    entry->setKey(storedKey);
    entry->setValue(text);
    return entry->save();
}

void RandomGenerator::load() {
    auto* entry = TemporaryStoreModel::create(storeKey());
    if (!entry || entry->getValue().empty()) return;
    std::vector<std::uint32_t> values = parseValues(entry->getValue());
    if (values.empty()) {
        engine::log(engine::LogPriority::warning, "battle",
                    "The stored values of random stream %d can't be read", static_cast<int>(key));
        return;
    }
    engine.discard(known - (restored.size() - next));  // the values that these replace
    goOnBehind(values);
    known = values.size();
    restored = std::move(values);
    next = 0;
}

// The backup doesn't tell how much was drawn before it, but the seed's sequence does.
void RandomGenerator::goOnBehind(const std::vector<std::uint32_t>& values) {
    if (values.size() < 2) return;  // one may occur by chance
    std::mt19937 fromSeed(static_cast<std::uint32_t>(seed));
    std::size_t found = 0;
    for (std::int64_t drawn = 1; drawn <= kLongestBattle; ++drawn) {
        auto value = static_cast<std::uint32_t>(fromSeed());
        if (value != values[found]) found = 0;
        if (value == values[found]) ++found;
        if (found < values.size()) continue;
        engine = fromSeed;
        callCount = drawn;
        return;
    }
}
