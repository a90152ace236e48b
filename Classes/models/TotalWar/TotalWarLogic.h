#pragma once

#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

#include <array>
#include <mutex>
#include <set>

// The strength of the player's whole folder: each character counts once for each figure, with its strongest
// copy. The corps share it out by the player's weights. Any thread.
class TotalWarLogic {
public:
    static TotalWarLogic* getInstance();

    // Reads the folder, unless it did and isn't forced to.
    void calcTotalStatusInFolder(bool force);
    void calcTotalStatus(const engine::Vector<UnitModel*>& folder);  // for who has read it anyway
    // HP, attack, heal, defence.
    void getTotalStatusInFolder(std::int64_t (&out)[4]);
    static std::int64_t calcAssignStatusByWeight(float total, float weightSum, float weight);

    // Folder numbers of those that a stronger copy outdoes.
    std::set<int> getExcluded(TotalWarUnionStatusType type);

private:
    struct statusTbl {
        int seq;
        std::int64_t value;
    };

    TotalWarLogic() = default;

    using Best = std::map<TotalWarUnionStatusType, std::map<int, statusTbl>>;  // by character
    using Excluded = std::map<TotalWarUnionStatusType, std::set<int>>;

    std::recursive_mutex lock;  // of what follows
    Best folderBest;
    Excluded folderExcluded;
    std::array<std::int64_t, 4> folderTotals{};  // all 0: not yet added up
};
