#pragma once

#include "Classes/View/Friend/FriendFilter.h"
#include "Classes/View/Widget/Panel/FriendListItem.h"
#include "Classes/models/Friend/FriendModel.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/widget/TableView.h"

#include <memory>
#include <optional>

class ResponsiveTableView;
namespace Quorvane {
class ScrollBar;
}

// What the lists of friends, of requests in both directions and of candidates have in common: search, filter
// and order, kept for each, and the count against the player's places for friends. A tap on a row leads to
// the player's card, a long one on his unit to the unit. The texts stand in a section named like the screen.
class FriendListFrame : public Quorvane::ViewBase,
                        FriendFilter::Screen,
                        engine::TableViewDataSource,
                        engine::TableViewDelegate {
public:
    void onEnter() override;

protected:
    struct Form {
        FriendListItem::ViewType rows;
        const char* tips;                        // key of the footer's line
        SortOrder without = SortOrder::Default;  // an order that says nothing here
        float rowHeight = 168, spaceBelow = 50;
        bool hasNotices = true;  // tells when there is nobody to show
    };

    explicit FriendListFrame(const Form& form) : form(form) {}
    bool init() override;

    virtual const Vector<FriendModel*>& getEntries() const = 0;  // the controller's
    virtual void fillRow(FriendListItem* /*row*/, FriendModel* /*entry*/) {}
    virtual void openProfile(FriendModel* entry);
    virtual void showButtons();  // the caption bar's

    void updateContents() override;  // from the controller's list
    void popIn();
    void showCounts(const Vector<FriendModel*>& counted);
    void showNoFriends(bool nobody);  // in place of the list: how to find some
    void showSortDialog() { friendFilter->showSortDialog(); }
    std::string text(const char* key) const;
    // Asks first, then waits with `act` for the controller's answer.
    void ask(const std::string& question, std::function<void()> act);
    void end(int code);  // of what was waited for

    std::shared_ptr<void> loading;

private:
    FriendFilter::List filtered(const FilterInfo& filter) const override;
    Size cellSizeForTable(engine::TableView* table) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    void showNotice();

    const Form form;
    Drelm::Framework::UI::UILayer *layout = nullptr, *howTo = nullptr;
    ResponsiveTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    FriendFilter* friendFilter = nullptr;
    Vector<FriendModel*> shown;
    std::optional<engine::Color3B> countColors[2];  // as the layout has them
};
