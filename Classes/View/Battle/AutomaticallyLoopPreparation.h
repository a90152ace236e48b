#pragma once

#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

// By which drinks missing energy comes back.
class AutomaticallyLoopCalculator {
public:
    struct UseItemInfo {
        std::string code;
        int count;
    };
    // Of those that the player allows: the small ones first. Empty when they don't suffice.
    static std::vector<UseItemInfo> calcNeedsHeal(int missing);
};

// The next run of a stage that plays itself: finds a helper, restores the energy, and starts the battle. What
// goes wrong is told, and ends the loop.
class AutomaticallyLoopPreparation : public engine::Ref,
                                     public HelperListKeeper::Delegate,
                                     public ShopKeeper::Delegate,
                                     public TeamPickerKeeper::Delegate {
public:
    static AutomaticallyLoopPreparation* create(HelperListKeeper* keeper);
    bool init(HelperListKeeper* keeper);

    bool m_needsHeal = false;  // the energy doesn't suffice, and something may be spent
    // `over`: once the battle is there, or nothing comes of it. Nothing of this is touched afterwards.
    void execute(std::function<void()> over);

    void showOnInit() override {}
    void helperCandidatesUpdated() override;
    void failRetrieveHelperCandidates(int code) override { fail(code); }
    void chargeSucceeded() override;
    void chargeFailed(int code) override { fail(code); }
    void successPrepare() override;
    void approvedBattle() override;
    void battleAborted(int code) override;

private:
    BattleInformationModel* battle() const { return helpers->getBattleInformationModel(); }
    void chooseHelper();
    void heal();
    void useNextDrink();
    void requestToSoloScan();
    void fail(int code);
    void tell(const std::string& reason);
    void stop();
    void backToMainScene();

    RefPtr<HelperListKeeper> helpers;
    RefPtr<ShopKeeper> shop;
    RefPtr<TeamPickerKeeper> picker;
    std::vector<AutomaticallyLoopCalculator::UseItemInfo> drinks;
    std::function<void()> over;
    std::shared_ptr<void> loading;
};
