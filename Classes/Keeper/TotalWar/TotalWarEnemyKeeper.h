#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/TotalWar/TotalWarCollectModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

class TotalWarModel;

// One enemy of the total war, the battle information's, and what the last battle against it has brought.
class TotalWarEnemyKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successShow() = 0;
        virtual void failShow(int code) = 0;
    };

    // `collect`: null before any battle, and after one that wasn't won.
    static TotalWarEnemyKeeper* create(BattleInformationModel* battle, TotalWarCollectModel* collect);
    bool init(BattleInformationModel* battle, TotalWarCollectModel* collect);

    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return battle; }
    TotalWarCollectModel* getTotalWarCollectModel() const { return collect; }
    void setTotalWarCollectModel(TotalWarCollectModel* model) { collect = model; }

    // How the fight against it stands. The answer brings the player's corps, too.
    void show(TotalWarModel* enemy);

private:
    void successShow(const Fields& answer);
    void failShow(int code);

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> battle;
    RefPtr<TotalWarCollectModel> collect;
};
