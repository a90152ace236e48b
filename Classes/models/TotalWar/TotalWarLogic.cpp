/*
 * Finds, for each of four figures, the strongest copy of each character, and keeps the winners,
 * the numbers of the outdone and, once asked for, the totals. `calcTotalStatus` works on local
 * maps and moves them in under the lock; it also resets the totals, so that
 * `getTotalStatusInFolder` adds them up anew. When the folder has changed, one of the two
 * calculating methods has to run, the first with `force`, or the old results stay.
 */
#include "Classes/models/TotalWar/TotalWarLogic.h"

#include <algorithm>
#include <cmath>
#include <utility>

TotalWarLogic* TotalWarLogic::getInstance() {
    static TotalWarLogic instance;
    return &instance;
}

void TotalWarLogic::calcTotalStatusInFolder(bool force) {
    if (!force) {
        std::lock_guard guard(lock);
        if (!folderBest.empty()) return;
    }
    calcTotalStatus(UnitModel::getUnitsInFolder());
}

void TotalWarLogic::calcTotalStatus(const engine::Vector<UnitModel*>& units) {
    Best bestOnes;
    Excluded outdone;
    for (UnitModel* unit : units) {
        const int seq = unit->getSeq(), id = unit->getId(), bug = unit->getBug();
        const long long totals[] = {unit->getHpTotal(), unit->getAttackTotal(), unit->getHealTotal(),
                                    unit->getDefenseTotal()};
        for (int i = 0; i < 4; ++i) {
            const auto type = static_cast<TotalWarUnionStatusType>(i);
            // Bugs raise a figure by that many percent, rounded up: 1001 with 5 bugs gives
            // 1051.05, so 1052.
            const statusTbl own = {seq, static_cast<std::int64_t>(
                                            std::ceil(static_cast<double>(totals[i]) * (bug + 100) / 100))};
            auto [best, isFirst] = bestOnes[type].emplace(id, own);
            if (isFirst) continue;
            // Folders are in the order of their numbers: most belong at the end.
            std::set<int>& excluded = outdone[type];
            // On a tie the earlier copy stays and the later one is excluded.
            if (best->second.value < own.value) {
                excluded.insert(excluded.end(), best->second.seq);
                best->second = own;
            } else {
                excluded.insert(excluded.end(), seq);
            }
        }
    }
    std::lock_guard guard(lock);
    folderBest = std::move(bestOnes);
    folderExcluded = std::move(outdone);
    folderTotals = {};
}

std::set<int> TotalWarLogic::getExcluded(TotalWarUnionStatusType type) {
    std::lock_guard guard(lock);
    return folderExcluded[type];
}

void TotalWarLogic::getTotalStatusInFolder(std::int64_t (&out)[4]) {
    std::lock_guard guard(lock);
    if (std::all_of(folderTotals.begin(), folderTotals.end(),
                    [](std::int64_t total) { return total == 0; })) {
        // Takes the same lock again, which is why the mutex is recursive.
        calcTotalStatusInFolder(false);
        for (const auto& [type, units] : folderBest) {
            for (const auto& unit : units) folderTotals[static_cast<std::size_t>(type)] += unit.second.value;
        }
    }
    std::copy(folderTotals.begin(), folderTotals.end(), out);
}

std::int64_t TotalWarLogic::calcAssignStatusByWeight(float total, float weightSum, float weight) {
    // Rounded up, so shares can exceed the total: 1000 at weights 5, 5 and 5 gives 334 each.
    return weightSum == 0 ? 0 : static_cast<std::int64_t>(std::ceil(total / weightSum * weight));
}
