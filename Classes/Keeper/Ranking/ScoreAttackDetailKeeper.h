#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The battle that the screen of a score attack shows.
class ScoreAttackDetailKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
    };

    static ScoreAttackDetailKeeper* create(BattleInformationModel* information) {
        auto* keeper = engine::make<ScoreAttackDetailKeeper>();
        keeper->information = information;
        return keeper;
    }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
};
