#pragma once

#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel.h"
#include "Classes/models/Unit/SelectMaterialType.h"
#include "platform/engine/widget/TableView.h"

#include <functional>
#include <set>

namespace Quorvane {
class ScrollBar;
}
class Badge;
class ResponsiveTableView;

// Up to a hundred materials for an enhancement, in rows of five, and the switches by which the screen chooses
// them for the player.
//
// While one of the tutorials of enhancing runs, only the first place can be tapped.
class MaterialUnitPanel10 : public MaterialUnitPanel, engine::TableViewDataSource, engine::TableViewDelegate {
public:
    // A switch of this panel
    class MaterialToggleButton : public ToggleLabelButton {
    public:
        static MaterialToggleButton* create(const std::string& text, const Size& size, float fontSize);
    };
    using AutoSelect = std::function<void(bool full, bool half, bool attack, bool hp, bool heal, bool skill,
                                          bool rainbow, bool bug, SelectMaterialType type)>;

    static MaterialUnitPanel10* create();
    bool init() override;

    using MaterialUnitPanel::setUnits;
    // Every place without a unit has its button. The list stays where it is.
    void setUnits(const Units& units, bool) override;

    // Hears of the player's changes: all switches, and the kind just switched on, else None.
    void setAutoSelectCallback(AutoSelect callback) { autoSelect = std::move(callback); }
    void setCheckButtons(bool full, bool half, bool attack, bool hp, bool heal, bool skill, bool rainbow,
                         bool bug);
    void resetCheckButtons() { setCheckButtons(false, false, false, false, false, false, false, false); }
    void updateButtons();
    // The player can use no other switches.
    void setUsable(const std::set<SelectMaterialType>& kinds);
    void setSkillBadgeVisible(bool on);  // only while that switch can be used

    // For tutorials: now only the first place can be tapped, or with `showTutorial2` the switch for attack.
    // `continuation` runs with that tap, ahead of what it does otherwise; at once when there is nothing to
    // tap.
    void showTutorial(std::function<void()> continuation);
    void showTutorial1(std::function<void()> continuation) { showTutorial(std::move(continuation)); }
    void showTutorial2(std::function<void()> continuation);

    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnPressed(Touch* touch, Node* node, int count) override;

private:
    Size cellSizeForTable(engine::TableView*) override;
    long numberOfCellsInTableView(engine::TableView*) override { return 20; }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long row) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell*) override {}

    Drelm::Framework::UI::UILayer* slotAt(long row, long column) const;
    MaterialToggleButton* addToggle(const char* anchor, const char* caption, SelectMaterialType type);
    void makeGrid();
    void setSwitchEnabled(const std::string& name, bool on);
    void toggled(MaterialToggleButton* toggle, SelectMaterialType type);
    void report(SelectMaterialType type);
    void runContinuation();

    MaterialToggleButton *attack = nullptr, *hp = nullptr, *heal = nullptr, *skill = nullptr,
                         *rainbow = nullptr;
    bool bug = false, full = false, half = false;
    AutoSelect autoSelect;
    ResponsiveTableView* grid = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Badge* skillBadge = nullptr;
    Units units;
    bool onlyFirst = false;
    std::function<void()> continuation;
};
