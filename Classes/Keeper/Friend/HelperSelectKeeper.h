#pragma once

#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

class BattleInformationModel;
class UnitModel;

// Chooses which of the player's units help others: one of any colour, and one of each.
class HelperSelectKeeper : public Quorvane::KeeperBase {
public:
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void successSetToHelper() {}
        virtual void failSetToHelper(int code) {}
    };

    HelperSelectKeeper();
    ~HelperSelectKeeper() override;
    static HelperSelectKeeper* create(BattleInformationModel* battle);  // which may be null
    void setDelegate(Delegate* screen) { delegate = screen; }
    void setBattleInfo(BattleInformationModel* battle);
    BattleInformationModel* getBattleInfo() const { return battleInfo; }

    // The answer says whose place has changed, and the player's record follows it.
    void setToHelper(UnitModel* unit, UnitColor color);
    // Of a colour the server's word; "free" for any.
    static UnitColor toType(const std::string& word);
    static std::string fromType(UnitColor color);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<BattleInformationModel> battleInfo;
};
