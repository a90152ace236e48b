#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"

// Keeps how the player finds others for a stage.
class CoopConnectionModeKeeper : public engine::Ref {
public:
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void showOnInit() = 0;
    };

    // The battle may be null until something is selected.
    explicit CoopConnectionModeKeeper(BattleInformationModel* battle) : battleInformation(battle) {}

    virtual Delegate* getDelegate() const { return delegate; }
    virtual void setDelegate(Delegate* screen) { delegate = screen; }
    virtual BattleInformationModel* getBattleInformationModel() const { return battleInformation; }

    virtual void init() {
        if (delegate) delegate->showOnInit();
    }
    virtual void select(BattleInformationModel::PlayMode mode) { battleInformation->setPlayMode(mode); }
    virtual void select(BattleInformationModel::InvitationMode mode) {
        battleInformation->setInvitationMode(mode);
    }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<BattleInformationModel> battleInformation;
};
