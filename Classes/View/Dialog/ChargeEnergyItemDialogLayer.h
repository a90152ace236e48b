#pragma once

#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"

#include <map>
#include <memory>

class ItemTableView;
class ItemThumbnailViewModel;

// Fills the energy with items: the player chooses how many of which. A long press tells what an item is.
class ChargeEnergyItemDialogLayer : public DialogLayer,
                                    public ShopKeeper::Delegate,
                                    public Quorvane::SimpleThumbnailTableViewDelegate {
public:
    // `charged` runs only after the energy has come.
    static ChargeEnergyItemDialogLayer* showDialog(bool forStage, const std::function<void()>& charged,
                                                   Node* parent = nullptr);
    bool init(const std::function<void()>& charged);

    void OnTouchEnded(Touch* touch, Node* node) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void chargeSucceeded() override;
    void chargeFailed(int code) override;

private:
    void fillThumbnails();
    int energyAfter() const;
    void choose(ItemThumbnailViewModel* item, int count);
    void updateThumbnails();
    void updateLabels();
    void chargeEnergy();
    void leaveWith(const std::string& reason);

    Vector<Quorvane::ISimpleThumbnail*> thumbnails;
    std::map<std::string, int> selection;  // counts by the item's code, none of them 0
    ItemTableView* table = nullptr;
    Drelm::Framework::UI::UILayer* content = nullptr;
    std::function<void()> charged;
    RefPtr<ShopKeeper> keeper;
    std::shared_ptr<void> loading;
};
