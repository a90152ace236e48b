// How a floor's enemies are drawn.
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/FloorModel.h"
#include "Classes/models/Quest/Stage/HintModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <numeric>
#include <random>

using Enemies = FloorModel::Enemies;

namespace {

// Applies only while enemies are added to a line; one that is already longer isn't cut.
constexpr std::size_t kMostInLine = 5;

// An enemy without forms takes no room.
int sizeOf(EnemyModel* enemy) {
    return enemy->getSoulList().empty() ? 0 : enemy->getSoulList().front()->getSize();
}

int sizeOf(const Enemies& line) {
    return std::accumulate(line.begin(), line.end(), 0,
                           [](int sum, EnemyModel* enemy) { return sum + sizeOf(enemy); });
}

// The seed is the present time, so lists of the same length shuffled at the same clock value get
// the same order.
void shuffle(std::vector<EnemyModel*>& enemies) {
    const auto seed = static_cast<std::uint32_t>(Quorvane::DateTime::now(false).toStandardTime());
    std::shuffle(enemies.begin(), enemies.end(), std::mt19937(seed));
}

// Places those with a fixed count; what remains can be drawn. Who takes no room, or never comes, can't: the
// draw would have no end. Who has no form is nobody.
std::vector<EnemyModel*> placeFixed(const Enemies& candidates, Enemies& placed) {
    std::vector<EnemyModel*> others;
    for (EnemyModel* enemy : candidates) {
        if (enemy->getSoulList().empty()) continue;
        for (int i = 0; i < enemy->getFixCount(); ++i) placed.pushBack(enemy);
        if (enemy->getFixCount() < 1 && enemy->getIncidence() > 0 && sizeOf(enemy) > 0)
            others.push_back(enemy);
    }
    return others;
}

// The first whose share of a hundred the threshold falls into; null when the shares don't reach it.
EnemyModel* pick(const std::vector<EnemyModel*>& enemies, int threshold) {
    // With shares of 30 and 50, thresholds 0 to 30 give the first, 31 to 80 the second, and 81 to
    // 99 nobody.
    int total = 0;
    for (EnemyModel* enemy : enemies) {
        total += enemy->getIncidence();
        if (threshold <= total) return enemy;
    }
    return nullptr;
}

}  // namespace

// The floor must be loaded first: its ids choose the candidates, and sizeMax is the budget.
Enemies FloorModel::makeEnemyHabitats() {
    return decideEnemyAppearance(this, EnemyModel::getEnemies(areaId, stageId, floorIndex));
}

// Bosses draw first, servants from what the bosses leave, and normal enemies from what both leave.
// Flag 1 is a boss, 2 a servant, and other values are normal.
Enemies FloorModel::decideEnemyAppearance(FloorModel* floor, const Enemies& candidates) {
    Enemies bosses, servants, normals;
    for (EnemyModel* enemy : candidates) {
        (enemy->getBossFlg() == 1 ? bosses : enemy->getBossFlg() == 2 ? servants : normals).pushBack(enemy);
    }
    const int budget = floor->getSizeMax();
    Enemies middle = selectBossAtRandom(bosses, budget);
    const Enemies beside = selectBossAtRandom(servants, budget - sizeOf(middle));
    return locateEnemiesInFloor(middle, beside, normals, budget);
}

// Enemies with a fixed count are placed even beyond the budget. The room can then be negative, and
// nobody is drawn in addition.
Enemies FloorModel::selectBossAtRandom(const Enemies& candidates, int budget) {
    Enemies chosen;
    auto others = placeFixed(candidates, chosen);
    shuffle(others);
    // One that is too large ends the draw.
    const int room = budget - sizeOf(chosen);
    // Cuts off the first that is too large and all behind it. With room 3 and shuffled sizes 2, 4,
    // 1, only the 2 can still be picked.
    others.erase(std::find_if(others.begin(), others.end(),
                              [room](EnemyModel* enemy) { return sizeOf(enemy) > room; }),
                 others.end());
    if (EnemyModel* enemy = pick(others, std::rand() % 100)) chosen.pushBack(enemy);
    return chosen;
}

// First draws a size, each with the same chance, then an enemy of that size by its share. With
// room 5 and sizes 2 and 3, drawing a 3 leaves room 2, so size 3 drops out; a 2 then fills the
// floor and ends the loop.
Enemies FloorModel::selectEnemyAtRandom(const Enemies& candidates, int budget, int used) {
    Enemies chosen;
    std::map<int, std::vector<EnemyModel*>> bySize;
    for (EnemyModel* enemy : placeFixed(candidates, chosen)) bySize[sizeOf(enemy)].push_back(enemy);
    for (int room = budget - used - sizeOf(chosen);;) {
        bySize.erase(bySize.upper_bound(room), bySize.end());
        if (bySize.empty()) return chosen;
        auto& enemies = std::next(bySize.begin(), std::rand() % static_cast<long>(bySize.size()))->second;
        shuffle(enemies);
        // A miss leaves the room as it is and draws again. The loop still ends: threshold 0 hits
        // even the smallest share, and each hit takes at least 1 from the room, since placeFixed
        // lets no size below 1 through.
        if (EnemyModel* enemy = pick(enemies, std::rand() % 100)) {
            chosen.pushBack(enemy);
            room -= sizeOf(enemy);
        }
    }
}

Enemies FloorModel::locateBossServantInFloor(const Enemies& toPlace, Enemies& line) {
    for (EnemyModel* enemy : toPlace) {
        if (line.size() >= kMostInLine) break;
        // An odd line grows at the front, an even one at the back, which keeps the first enemy
        // central. From A, adding B, C, D, E gives BA, BAC, DBAC, DBACE.
        line.insert(line.size() % 2 == 1 ? 0 : line.size(), enemy);
    }
    return line;
}

// The servants are added to the caller's `bosses` itself; the normal enemies go into a copy. The
// size is taken after the servants stand, so only those that found a place use up budget.
Enemies FloorModel::locateEnemiesInFloor(Enemies& bosses, const Enemies& servants, const Enemies& normals,
                                         int budget) {
    locateBossServantInFloor(servants, bosses);
    if (normals.empty()) return bosses;
    Enemies line = bosses;
    return locateBossServantInFloor(selectEnemyAtRandom(normals, budget, sizeOf(bosses)), line);
}
