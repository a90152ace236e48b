#pragma once

#include "Classes/View/Widget/List/ResponsiveMultiColumnTableView.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/layout/LayoutHooks.h"

#include <functional>
#include <string>

class BonusBalloon;
namespace Drelm::Framework::UI {
class UILayer;
}

// A list of large buttons, one or two to a row, with what waits behind them: counts, bonuses, locks. A
// feature that has just been unlocked opens before the player's eyes, once.
class BasicMenuList : public ResponsiveMultiColumnTableView {
public:
    class BasicMenuListItem;
    class BasicMenuListDataSource;
    using Items = engine::Vector<BasicMenuListItem*>;
    enum Kind { Blue, Red, BlueSmall, BlueNoIcon, Custom };

    // The items aren't copied: whoever changes them calls `reloadData`. What has changed while another screen
    // was open shows by itself.
    static BasicMenuList* create(const Items& items, Size view, float topMargin, float bottomMargin);
    bool init(const Items& items, Size view, float topMargin, float bottomMargin);

    // The rows pop in, then their balloons, one after another.
    void transit(std::function<void()> done);

    void onEnter() override;
    void onExit() override;

private:
    BonusBalloon* balloonOf(long index) const;

    RefPtr<BasicMenuListDataSource> source;
    bool refreshOnReturn = false;
};

class BasicMenuList::BasicMenuListItem : public Ref {
public:
    static BasicMenuListItem* create() {
        return engine::pooled(RefPtr<BasicMenuListItem>::adopt(new BasicMenuListItem));
    }

    int kind = Blue;
    std::string title, description;
    std::string iconFile;  // "": the layout's own
    Ref* target = nullptr;
    engine::CallHandler selector = nullptr;  // gets the row
    std::function<void()> onTap;
    std::function<void()> onLockedTap;  // after the dialog that says what unlocks it has come
    bool enabled = true;
    UnlockContentsModel::Function unlockFunction = UnlockContentsModel::Function::None;
    int badgeCount = 0;
    float bonusRate = 0;  // of success, in a balloon
    bool bergenBadge = false;
    bool ghostPointVisible = false;
    int ghostPoint = 0;
    bool isNew = false, attention = false;
    std::function<Node*()> createNode;  // the whole row of a custom entry
    Size nodeSize;                      // of a row with `createNode`
};

class BasicMenuList::BasicMenuListDataSource : public Ref,
                                               public engine::TableViewDataSource,
                                               public engine::TableViewDelegate {
public:
    explicit BasicMenuListDataSource(const Items& items) : items(items) {}

    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(items.size()); }
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    static void fill(Drelm::Framework::UI::UILayer* entry, const BasicMenuListItem& item);
    static void showLock(Drelm::Framework::UI::UILayer* entry, UnlockContentsModel::Function function);
    static void open(Drelm::Framework::UI::UILayer* entry, UnlockContentsModel::Function function);

    const Items& items;
};
