#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"

namespace Drelm::Framework::Battle::Model {
class Model;
}

// What became of the battle that has ended last: whether the server has been told of it, and who knows what
// it has brought. One for the process.
class BattleReport : BattleResultKeeper::SendResultDelegate, TotalWarBattleKeeper::ResultDelegate {
public:
    static BattleReport& last();

    // `isBooked`: the server has had it before the login, so what it has brought is in the player's folder.
    void send(const Drelm::Framework::Battle::Model::Model& battle, bool isBooked = false);
    void forget();

    bool isBegun() const { return begun; }
    bool isUnderWay() const;
    int getCode() const { return resultCode; }  // 0: the server has it
    // The server has read it and will have none of it, however often it is sent.
    bool isHopeless() const;

    BattleResultKeeper* getResult() const { return battleResultKeeper; }  // one of the two
    TotalWarBattleKeeper* getTotalWarResult() const { return totalWarBattleKeeper; }

private:
    void successResult() override { successSendResult(); }
    void failResult(int code) override { failSendResult(code); }
    void successSendResult() override;
    void failSendResult(int code) override;
    void letKeepersGo();

    RefPtr<BattleResultKeeper> battleResultKeeper;
    RefPtr<TotalWarBattleKeeper> totalWarBattleKeeper;
    int resultCode = 0, refusals = 0;
    bool begun = false;
};
