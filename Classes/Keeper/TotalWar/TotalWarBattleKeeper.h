#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/TotalWar/TotalWarCollectModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <string>

// One attack on an enemy of the total war: asks the server for the battle, reports how it has ended, and
// keeps what it has brought. The corps that fights is the current one of the player's corps list.
class TotalWarBattleKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successScan() {}
        virtual void failScan(int code) {}
        virtual void successCrack() {}
        virtual void failCrack(int code) {}
    };
    struct ResultDelegate {
        virtual ~ResultDelegate() = default;
        virtual void successResult() {}
        virtual void failResult(int code) {}  // nothing has changed
    };

    static TotalWarBattleKeeper* create(BattleInformationModel* battle);
    bool init(BattleInformationModel* battle);
    void setDelegate(Delegate* screen) { delegate = screen; }
    void setResultDelegate(ResultDelegate* listener) { resultDelegate = listener; }

    // `reattack`: nobody plays it; the boss loses once more what it lost at most. The caller has written
    // damage and result into the battle.

    // Whom the corps meets, and for how much energy. Does nothing once it has succeeded.
    void requestScan(bool reattack);
    // The start, which costs energy and an item for each mode. When its answer got lost, the same start is
    // asked for again: for a battle by the next call, else by the player's "Yes".
    void requestCrack(bool reattack, bool useKillMode);
    // A report whose answer got lost may be sent again: it counts once. Battles that haven't ended aren't
    // reported. `isBooked`: the server has had this report before the login. What it has brought is there,
    // and only shown.
    void sendResult(bool reattack, bool isBooked = false);
    BattleInformationModel* getBattleInformationModel() const { return battle; }
    TotalWarCollectModel* getCollect() const { return collect; }  // null unless the enemy has fallen

private:
    engine::ValueMap parametersOf(bool reattack) const;  // of all requests
    void track(const std::string& event) const;
    void readState(const Fields& answer);
    void readBoss(const Fields& answer, bool isWon);  // and how the attack went
    void readEnergy(const Fields& answer);
    void setResult(const Fields& answer, bool isBooked);
    TotalWarCollectModel* toTotalWarCollectModel(const Fields& answer) const;
    void limitComets() const;

    Quorvane::DelegatePtr<Delegate> delegate;
    Quorvane::DelegatePtr<ResultDelegate> resultDelegate;
    RefPtr<BattleInformationModel> battle;
    RefPtr<TotalWarCollectModel> collect;
    bool scanned = false;
    std::string openStart;  // the token of a start whose answer got lost
};
