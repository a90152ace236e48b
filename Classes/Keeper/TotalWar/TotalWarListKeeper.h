#pragma once

#include "Classes/Keeper/Quest/StageListKeeper.h"

class TotalWarStageModel;

// The enemies of the chosen total war: its stages, and how the player's fight on each of them stands.
class TotalWarListKeeper : public StageListKeeper {
public:
    struct TotalWarDelegate {
        virtual ~TotalWarDelegate() = default;
        virtual void successList() {}
        virtual void failList(int code) {}
    };

    static TotalWarListKeeper* create(BattleInformationModel* information);
    bool init(BattleInformationModel* information);
    using StageListKeeper::init;

    void setTotalWarDelegate(TotalWarDelegate* screen) { totalWarDelegate = screen; }

    // Every stage gets its enemy anew: one that the server doesn't name is as the master data describe it.
    void list();

private:
    void toTotalWarModel(TotalWarStageModel* stage, const std::vector<Fields>& records) const;

    Quorvane::DelegatePtr<TotalWarDelegate> totalWarDelegate;
    int totalWarId = 0;
};
