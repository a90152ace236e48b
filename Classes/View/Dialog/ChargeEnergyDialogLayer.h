#pragma once

#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"

#include <memory>

class StageModel;

// Fills the energy for the paid currency, after a second question. Without any it leads to the shop.
class ChargeEnergyDialogLayer : public DialogLayer, public ShopKeeper::Delegate {
public:
    // The stage, which may be null, is the one that needs it. `charged` runs only after the energy has come.
    static ChargeEnergyDialogLayer* showDialog(StageModel* stage, const std::function<void()>& charged,
                                               Node* parent = nullptr);
    bool init(StageModel* stage, const std::function<void()>& charged);

    void OnTouchEnded(Touch* touch, Node* node) override;
    void chargeSucceeded() override;
    void chargeFailed(int code) override;

private:
    void goToShop();
    void askAgain();
    void charge();

    RefPtr<StageModel> stage;
    std::function<void()> charged;
    RefPtr<ShopKeeper> keeper;
    std::shared_ptr<void> loading;
};
