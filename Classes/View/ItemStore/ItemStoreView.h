#pragma once

#include "Classes/Keeper/ItemStore/ItemStoreKeeper.h"
#include "Classes/View/ItemStore/StoreHoldings.h"
#include "Classes/models/ItemStore/StoreProducts.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/widget/TableView.h"

#include <memory>
#include <optional>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
}
class PurseBar;
class ResponsiveTableView;

// What an exchange store has to give, chosen and ordered as the player likes it, and the way to it.
class ItemStoreView : public Quorvane::ViewBase,
                      public ItemStoreKeeper::Delegate,
                      engine::TableViewDataSource {
public:
    class ExchangeDialog;
    class ExchangeItemsDetailDialog;
    class UnitView;

    static ItemStoreView* create(ItemStoreModel* store) { return engine::make<ItemStoreView>(store); }
    bool init(ItemStoreModel* store);

    std::string getViewId() const override { return "ItemStoreView"; }
    void onEnter() override;
    void onExit() override;

    // As many as the player has chosen.
    void requestExchange(ItemStoreProductModel* product);

private:
    void successInquire() override;
    void failInquire(int code) override;
    void successTrade() override;
    void failTrade(int code) override;

    Size cellSizeForTable(engine::TableView*) override { return Size(592, 170); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(products.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;

    void makeTable(Drelm::Framework::UI::UILayer* layout);
    void takeStore();       // the latest record of it
    void updateContents();  // by the player's settings
    void updatePossession();
    void showButtons();  // the caption bar's
    Node* createBonusButton();

    void showDetail(ItemStoreProductModel* product);
    void askToExchange(ItemStoreProductModel* product);
    void showSortDialog();
    void showResult();
    void showNext();  // after the result: what the trade has done besides

    RefPtr<ItemStoreModel> store;
    RefPtr<ItemStoreKeeper> keeper;
    RefPtr<ItemStoreProductModel> traded;
    StoreProducts products;  // on show
    std::optional<StoreHoldings> holdings;
    ResponsiveTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    PurseBar* purse = nullptr;
    std::shared_ptr<void> loading;
};
