#pragma once

#include "Classes/Battle/Common/Status/Condition/ConditionEvents.h"
#include "Classes/Battle/Common/Status/Condition/IEveryTimeCountingCondition.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"
#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include <functional>
#include <vector>

namespace Battle {

// Conditions about what the turn's taps break: "count" panels of the kind "type" and "color"
class PanelConditionNodeBase : public StatusConditionNodeBase, public ICrackPanelCondition {
public:
    using StatusConditionNodeBase::StatusConditionNodeBase;
    void onCrackPanel(const std::vector<BurstBlockInfo>& records) override;
    virtual bool checkPanels() = 0;  // after each tap

protected:
    using Tap = std::vector<BurstBlockInfo>;
    using Cracks = std::vector<MinimumBlockInfo>;

    bool checkCondition() override { return met; }
    void conditionReset() override;
    int countPanels(const Tap& tap, bool onlyChain) const;

    bool met = false;
    std::vector<Tap> taps;             // of this turn
    std::vector<Cracks> frozenCracks;  // the frozen panels that each of them cracked
};

// "panel_chain": "meet" of "range" taps in a row have broken as many by their own chain, and so has the tap
// "index".
class ChainCountConditionNode : public PanelConditionNodeBase {
public:
    ChainCountConditionNode() : PanelConditionNodeBase("ChainCountConditionNode") {}
    bool checkPanels() override;

protected:
    bool isLongEnough(const Tap& tap) const;
};

// "every_panel_chain": counts such taps, up to "max_invoke_count".
class EveryTimeChainCountConditionNode : public ChainCountConditionNode, public IEveryTimeCountingCondition {
public:
    bool checkPanels() override;
    int getCount() override { return count; }
    int getTotalCount() override { return totalCount; }
    void resetCount() override { count = 0; }
    void resetTotalCount() override { totalCount = 0; }
    void countingConditionReset() override;

protected:
    void conditionReset() override;
    void decreaseStatusConditionTurn() override;
    void continueBattle() override { decreaseStatusConditionTurn(); }

private:
    int count = 0, totalCount = 0;
};

// "panel_total": "range" taps in a row have broken as many in all, however; with "block_status" "protect",
// as many frozen panels.
class TotalTapCountConditionNode : public PanelConditionNodeBase {
public:
    TotalTapCountConditionNode() : PanelConditionNodeBase("TotalTapCountConditionNode") {}
    bool checkPanels() override;

protected:
    virtual bool checkTotalCountCondition(int range, int needed, std::function<int(Tap)> countOf);
    virtual bool checkFrozenTotalCountCondition(int range, int needed, std::function<int(Cracks)> countOf);

private:
    bool isReached(const std::vector<int>& counts, int range, int needed) const;
};

}  // namespace Battle
