#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/Unit/WeaponEditKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Result/BattleRetry.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>
#include <vector>

// Weapons that a battle has left belong to nobody. Here the player chooses which of them, and of those that
// the party's leader wears, the leader carries on; for the others there are items.
//
// The files: BattleResultWeaponView.cpp the choice, WeaponSettlement.cpp what follows from it, RestartDialog
// the last question, TutorialBattleResultWeaponView the lesson.
class BattleResultWeaponView : public Quorvane::ViewBase,
                               public Drelm::Framework::UI::IUIInputDelegate,
                               public WeaponEditKeeper::Delegate,
                               public engine::TableViewDataSource,
                               public engine::TableViewDelegate,
                               public Quorvane::HierarchicalScene::Delegate {
public:
    class RestartDialog;

    static bool isNeeded();  // while a weapon has no owner
    static BattleResultWeaponView* create(BattleResultKeeper* keeper);
    // After a new start of the game: nobody knows any more which battle it was.
    static BattleResultWeaponView* createForResume();
    bool init(BattleResultKeeper* keeper);

    std::string getViewId() const override { return "BattleResultWeaponView"; }
    bool canBack() override { return false; }
    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    Size cellSizeForTable(engine::TableView* table) override { return Size(600, 122); }
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    void successEdit() override;
    void failEdit(int code) override;
    void successExchange() override;

protected:
    using UILayer = Drelm::Framework::UI::UILayer;
    struct WeaponInfo {
        RefPtr<WeaponModel> weapon;
        int equippedSlot;  // -1 for a new one
        bool isNew() const { return equippedSlot < 0; }
    };

    // Whether so many are all that the player can choose.
    virtual bool isComplete() const;
    virtual void askToSettle(const std::string& question, const DialogLayer::Callback& answered);
    virtual void gotoNextView();
    static std::string textOf(const char* key);

    UILayer* layoutLayer = nullptr;
    ResponsiveTableView* weaponTable = nullptr;
    std::vector<WeaponInfo> weaponInfos;     // the leader's own first
    std::vector<std::size_t> selectedInfos;  // places in that list, in the order in which they were chosen
    RestartDialog* restartDialog = nullptr;
    std::shared_ptr<void> loading;

private:
    // `changes`: the leader gets what was chosen, else he keeps what he wears.
    void showConfirmationDialog(bool changes);
    void settle(bool changes);
    void restart(const std::string& button);
    static void showGuidance(const char* place);
    void showLeader();
    void listWeapons();
    void makeTable();
    void showChoice(UILayer* row, std::size_t index) const;
    void updateContents();
    void updateChoice();
    bool isSelected(std::size_t index) const;
    int getRemaining() const { return selectableCount - static_cast<int>(selectedInfos.size()); }
    bool isChanged() const;

    int selectableCount = 0;
    RefPtr<BattleResultKeeper> resultKeeper;  // null after a new start
    RefPtr<WeaponEditKeeper> weaponEditKeeper;
    RefPtr<BattleRetry> retry;
};
