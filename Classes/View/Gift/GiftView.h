#pragma once

#include "Classes/Keeper/Gift/GiftKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <memory>
#include <string>

class ResponsiveTableView;
namespace Quorvane {
class ScrollBar;
}

// The gift box: on one tab what can be received, on the other what has been.
class GiftView : public Quorvane::ViewBase,
                 public GiftKeeper::Delegate,
                 public Drelm::Framework::UI::IUIInputDelegate,
                 engine::TableViewDataSource,
                 engine::TableViewDelegate {
public:
    class CollectivelyReceiveDialogLayer;

    static GiftView* create(GiftKeeper* keeper) {
        return engine::make<GiftView>(keeper ? keeper : GiftKeeper::create());
    }
    bool init(GiftKeeper* keeper);
    std::string getViewId() const override { return "GiftView"; }
    void onEnter() override;
    void onExit() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void successGetGifts() override;
    void failGetGifts(int code) override;
    void successGetReceivedGifts() override;
    void failGetReceivedGifts(int code) override;
    void successCheck() override;
    void failCheck(int code) override;
    void successReceive() override;
    void failReceive(int code) override;
    void successCollectivelyReceive() override;
    void failCollectivelyReceive(int code) override;
    void successRemove() override;
    void failRemove(int code) override;

    // Waiting before received ones, then the latest.
    static void sort(Vector<GiftModel*>& gifts);
    static std::string formatDate(const std::string& date);  // "2016-05-01 12:00:00" is "05/01"

private:
    enum Tab { Unreceived, Received };

    void load();
    void switchTo(Tab tab);
    void enterRows();  // as they are now, from the top
    void updateCurrent();
    void updateBars();
    void showNotice();
    void showDetail(GiftModel* gift);
    void showConfirm();  // whether to delete all received ones
    static void finishReceipt(bool isFolderOverfull);
    std::string describeReceipt() const;

    Size cellSizeForTable(engine::TableView*) override { return Size(600, 140); }
    long numberOfCellsInTableView(engine::TableView*) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;

    RefPtr<GiftKeeper> keeper;
    Drelm::Framework::UI::UILayer *layout = nullptr, *tabLayer = nullptr;
    RefPtr<Drelm::Framework::UI::UILayer> receiveAllButton;
    ResponsiveTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Tab currentTab = Unreceived;
    Vector<GiftModel*> gifts;  // as the rows show them
    Vector<GiftModel*> known;  // all, when the screen was left
    RefPtr<GiftModel> selectedGift;
    bool isReceivedListLoaded = false;
    std::shared_ptr<void> loading;
};
