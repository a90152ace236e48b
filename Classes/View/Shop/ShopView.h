#pragma once

#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/View/Shop/OfferListView.h"

// The shop: banners of what is sold for money, and below them what the game itself sells for polygons.
class ShopView : public OfferListView, public ShopKeeper::Delegate {
public:
    static ShopView* create(ShopKeeper* keeper);
    bool init(ShopKeeper* keeper);
    void onEnter() override;
    void onExit() override;

    void showOnInit() override;
    void chargeSucceeded() override;
    void chargeFailed(int code) override { giveUp(code); }
    void expandFolderSucceeded() override;
    void expandFolderFailed(int code) override { giveUp(code); }
    void expandFriendSlotSucceeded() override;
    void expandFriendSlotFailed(int code) override { giveUp(code); }

protected:
    float getBottomSpace() const override { return 140; }
    Bars getBars() const override;
    void openGroup(int group) override;

private:
    // The buttons bear the texts KIND_OK and KIND_CANCEL.
    void ask(const std::string& question, const std::string& kind, const std::function<void()>& buy);
    void charge();
    void expandFolder();
    void expandFriendSlot();
    void giveUp(int code);

    RefPtr<ShopKeeper> keeper;
    Drelm::Framework::UI::UILayer* buttons = nullptr;
};
