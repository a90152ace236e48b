#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/TotalWar/TotalWarCollectModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// Reports one battle of a total war that has ended, and keeps what it has brought.
class TotalWarBattleKeeper : public Quorvane::KeeperBase {
public:
    struct ResultDelegate {
        virtual ~ResultDelegate() = default;
        virtual void successResult() {}
        virtual void failResult(int code) {}  // nothing has changed
    };

    static TotalWarBattleKeeper* create(BattleInformationModel* battle);
    bool init(BattleInformationModel* battle);
    void setResultDelegate(ResultDelegate* listener) { resultDelegate = listener; }

    // `reattack`: nobody has played it; the boss loses once more what it lost at most.
    void sendResult(bool reattack);
    BattleInformationModel* getBattleInformationModel() const { return battle; }
    TotalWarCollectModel* getCollect() const { return collect; }  // null unless the battle was won

private:
    void readBoss(const Fields& answer);
    void readEnergy(const Fields& answer);
    void setResult(const Fields& answer);
    TotalWarCollectModel* toTotalWarCollectModel(const Fields& answer) const;
    void limitComets() const;

    Quorvane::DelegatePtr<ResultDelegate> resultDelegate;
    RefPtr<BattleInformationModel> battle;
    RefPtr<TotalWarCollectModel> collect;
};
