// Rows and buttons that answer a press, how lists come in, the wheel, and a tutorial's one tap.
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/List/RevolverScrollView.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Say = GalleryPage::Say;

namespace {

class RowsPage : public Node,
                 public engine::TableViewDataSource,
                 public RevolverScrollView::RevolverScrollViewDalegate {
public:
    bool init(const Say& reported, bool onWheel) {
        // Set before the list is created, since the list gets this page as its data source and
        // rows call say.
        say = reported;
        // A wheel is held as a ResponsiveTableView too, so the rest of the page treats both alike.
        // Only the plain list gets the buttons that run transitions and the guide.
        if (onWheel) {
            list = RevolverScrollView::create(this, Size(640, 502), nullptr, 200, 200);
            list->setPosition(0, 320);
        } else {
            list = ResponsiveTableView::create(this, Size(640, 840), nullptr, 20, 40);
            list->setPosition(0, 180);
            addButtons();
        }
        list->setDelegate(this);
        addChild(list);
        return true;
    }

private:
    using Transitions = ResponsiveTableViewTransitions;

    void addButtons() {
        addChild(gallery::makeButton("Come in", Vec2(120, 120),
                                     [this] { Transitions::transit(list, [this] { say("They are in"); }); }));
        addChild(gallery::makeButton("Swap", Vec2(320, 120), [this] {
            // The rows are reloaded only once the old ones have gone out, and the new ones come in
            // after that. A reload outside this callback would change the rows in the middle of
            // their way out.
            Transitions::transitOut(list, [this] {
                list->reloadData();
                Transitions::transit(list, nullptr);
            });
        }));
        addChild(gallery::makeButton("Guide", Vec2(520, 120), [this] { GuidedTap::row(this, list, 5); }));
    }

    Size cellSizeForTable(engine::TableView*) override { return Size(560, 124); }
    long numberOfCellsInTableView(engine::TableView*) override { return 40; }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override {
        auto row = listRow(table, index, "debug/ResponsiveRow.ccbi");
        row.content->setText("title", "Row " + std::to_string(index + 1));
        using Drelm::Framework::UI::Component::UIInputComponent;
        // The button is looked up by its name in the layout, and a row without it simply goes
        // without the report. The index is copied, so each button names the row it was set up for:
        // index 0 says row 1.
        if (auto* button = row.content->GetUIComponent<UIInputComponent>("btn_take")) {
            button->AddTouchEndDelegate([this, index] { say("Took from row " + std::to_string(index + 1)); });
        }
        return row.cell;
    }
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override {
        say("Tapped row " + std::to_string(cell->getIndex() + 1));
    }
    // The index counts from zero, so 19 is reported as row 20.
    void onCenterCellChanged(int index) override {
        say("Row " + std::to_string(index + 1) + " is in the middle");
    }

    Say say;
    ResponsiveTableView* list = nullptr;
};

GalleryPage rows("List that responds", [](const Say& say) { return engine::make<RowsPage>(say, false); });
// The same page as the plain list, with the same forty rows; the flag alone makes it a wheel.
GalleryPage wheel("Wheel", [](const Say& say) { return engine::make<RowsPage>(say, true); });

}  // namespace
