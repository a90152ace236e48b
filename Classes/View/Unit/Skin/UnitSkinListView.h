#pragma once

#include "Classes/Keeper/Unit/UnitSkinKeeper.h"
#include "Classes/View/Unit/Skin/UnitSkinView.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/widget/TableView.h"

#include <functional>
#include <memory>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}

// One unit and its skins. A tap shows a skin on it, and puts it on where it is released; the server hears of
// that when the player leaves, whichever way.
class UnitSkinView::UnitSkinListView : public Quorvane::ViewBase,
                                       public Quorvane::HierarchicalScene::Delegate,
                                       public UnitSkinKeeper::Delegate,
                                       public engine::TableViewDataSource,
                                       public engine::TableViewDelegate,
                                       public Drelm::Framework::UI::IUILayerDelegate {
public:
    // Of the controller's unit. The function runs once the player has left.
    static UnitSkinListView* create(UnitSkinKeeper* keeper, std::function<void()> left = nullptr) {
        return engine::make<UnitSkinListView>(keeper, std::move(left));
    }
    // Begins with the skin that the item releases. Who hasn't the unit may look.
    static UnitSkinListView* createWithSelected(UnitSkinKeeper* keeper, int itemId,
                                                std::function<void()> left = nullptr);
    bool init(UnitSkinKeeper* keeper, std::function<void()> left);
    std::string getViewId() const override { return "UnitSkinView::UnitSkinListView"; }
    void onEnter() override;
    bool overrideBack() override;

    Size cellSizeForTable(engine::TableView*) override { return Size(533, 150); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(skins.size()) + 1; }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    void OnEventCallback(Node* layer, const std::string& name) override;

    void successPutOn() override { leave(); }
    void failPutOn(int code) override;
    void successRelease() override;
    void failRelease(int code) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void addList();
    void setUnit();
    void showPlate();
    void showName(UnitSkinModel* skin);
    void showThumbnail(UnitModel* dressed);
    void fillLocked(UILayer* row, const UnitSkinModel& skin) const;
    static void showCutin(UILayer* row, const char* name, const std::string& file);

    void chooseSkinFromItemId(int itemId);
    void choose(UnitSkinModel* skin);
    void putOnSkin();    // the selected one, until the player leaves
    void previewSkin();  // the same on the unit above the list
    void applyShown(UILayer* change) const;
    void askForRelease();
    void skinUnlock();
    void leave();

    RefPtr<UnitModel> unit;
    RefPtr<UnitSkinKeeper> keeper;
    std::function<void()> left;
    std::shared_ptr<void> loading;
    UILayer* layout = nullptr;
    ResponsiveTableView* table = nullptr;
    Vector<UnitSkinModel*> skins;  // below the unit's own look
    // Null is the unit's own look.
    RefPtr<UnitSkinModel> selectedSkin, wornSkin;
    int shownSkinId = 0;
    bool ownedUnit = true;
};
