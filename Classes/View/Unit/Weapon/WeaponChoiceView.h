#pragma once

#include "Classes/Keeper/Unit/WeaponEditKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"

#include <string>
#include <vector>

// Which weapons shall a unit carry? Above, its places as they are; below, what it wears and what is new. It
// keeps as many as it has free places. Only a whole choice counts; for the others there are items.
class WeaponChoiceView : public Quorvane::ViewBase,
                         public Drelm::Framework::UI::IUIInputDelegate,
                         public WeaponEditKeeper::Delegate,
                         public engine::TableViewDataSource,
                         public engine::TableViewDelegate {
public:
    void OnTouchEnded(Touch* touch, Node* node) override;

    Size cellSizeForTable(engine::TableView*) override { return Size(600, 122); }
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

protected:
    using UILayer = Drelm::Framework::UI::UILayer;
    struct WeaponInfo {
        RefPtr<WeaponModel> weapon;
        int equippedSlot;  // -1 for a new one
        bool isNew() const { return equippedSlot < 0; }
    };

    bool readLayout(const char* file);  // with its buttons and words
    void listWeapons(const Vector<WeaponModel*>& fresh);
    void addTable(Node* place, const Size& room, float barMargin);
    void updateContents();  // the unit may have got another place
    void updateChoice();

    virtual UnitModel* getWearer() const = 0;  // may be null
    virtual std::string textOf(const char* key) const = 0;
    // Whether so many are all that the player can choose.
    virtual bool isComplete() const;
    virtual void askToSettle(const std::string& question, const DialogLayer::Callback& answered);
    // `changes`: the unit gets what was chosen, else it keeps what it wears.
    virtual void settle(bool changes) = 0;

    UILayer* layoutLayer = nullptr;
    ResponsiveTableView* weaponTable = nullptr;
    std::vector<WeaponInfo> weaponInfos;     // the unit's own first
    std::vector<std::size_t> selectedInfos;  // places in that list, in the order in which they were chosen

private:
    void showConfirmationDialog(bool changes);
    void showChoice(UILayer* row, std::size_t index) const;
    bool isSelected(std::size_t index) const;
    bool isChanged() const;
    int getRemaining() const { return selectableCount - static_cast<int>(selectedInfos.size()); }

    int selectableCount = 0;
};
