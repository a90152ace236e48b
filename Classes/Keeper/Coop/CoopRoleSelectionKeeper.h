#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"

// Keeps whether the player goes into a stage alone or with others.
class CoopRoleSelectionKeeper : public engine::Ref {
public:
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void showOnInit() = 0;
    };

    // The battle may be null until something is selected.
    explicit CoopRoleSelectionKeeper(BattleInformationModel* battle) : battleInformation(battle) {}

    virtual Delegate* getDelegate() const { return delegate; }
    virtual void setDelegate(Delegate* screen) { delegate = screen; }
    virtual BattleInformationModel* getBattleInformationModel() const { return battleInformation; }

    virtual void init() {
        if (delegate) delegate->showOnInit();
    }
    // Who plays with others takes no helper along.
    virtual void select(BattleInformationModel::PlayMode mode) {
        battleInformation->setPlayMode(mode);
        if (mode != BattleInformationModel::PlayMode::Solo) battleInformation->setHelper(nullptr);
    }
    virtual bool isHelperUnit() const { return battleInformation && battleInformation->getHelper(); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<BattleInformationModel> battleInformation;
};
