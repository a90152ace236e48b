#pragma once

#include <cstdint>
#include <optional>
#include <random>
#include <string>
#include <utility>
#include <vector>

// Who draws from which stream is part of a battle: the same seeds and taps give the same battle.
enum class RandomKey {
    Board = 0,     // new panels
    Battle = 1,    // targets, skills, probabilities
    Roulette = 2,  // turn delays, values of dropped panels
    Display = 3,   // what only decorates
    Shared = 4,    // all that happens on the board of a common battle
};

// One of the battle's streams of chance. It knows its next 50 values, which is what a stored battle keeps of
// it.
class RandomGenerator {
public:
    // Made at the first call, seeded with the time. Battles seed it again.
    static RandomGenerator* getInstance(RandomKey key);
    static void initializeAll(unsigned long seed);  // all but `Shared` begin at the same place
    // What a new battle alone begins with: the time, or always the same.
    static unsigned long newSeed();
    static void fixNewSeeds(unsigned long seed) { fixedSeed = seed; }
    // For whatever happens on the board: that stream, but in a common battle `Shared`. Only one of its boards
    // draws panels, and the rules must go on alike for all.
    static RandomGenerator* ofBoard(RandomKey usual);
    static void setBoardShared(bool on) { isBoardShared = on; }

    explicit RandomGenerator(RandomKey key);
    virtual ~RandomGenerator() = default;

    void initialize(unsigned long seed);

    std::uint64_t getRandom();  // 32 bits
    int getRandomInt(int n);    // 0 to n - 1
    double getRandomDouble();   // 0 to 1, both included: never an index

    std::uint64_t getRandomSeed() const { return seed; }
    std::int64_t getCallCount() const { return callCount; }

    // Key and text of the next values in the store of the running battle.
    std::pair<std::string, std::string> getSaveString() const;
    bool save() const;
    // Without a sound text everything stays as it is. Seed the stream first: it then goes on behind the
    // stored values, as if it had never stopped. Values of another seed are followed by this one's first.
    void load();

private:
    static inline bool isBoardShared = false;
    static inline std::optional<unsigned long> fixedSeed;

    std::string storeKey() const;
    void goOnBehind(const std::vector<std::uint32_t>& values);

    RandomKey key;
    std::mt19937 engine;  // gives what follows the restored values
    std::uint64_t seed = 0;
    std::int64_t callCount = 0;  // the known values count as drawn
    std::size_t known = 0;       // how many of the next values a backup takes along
    std::vector<std::uint32_t> restored;
    std::size_t next = 0;  // of the restored ones
};
