/*
 * Sums up what friends' use of the player's unit has brought in, with a row for each entry.
 * showDialog makes the dialog and shows it if init succeeded; init copies the list and the
 * completion, writes the figures and adds the table. From then on the table asks this object for
 * the number, size and content of its cells, so the list has to stay as it is while the dialog is
 * open. Both buttons end in backPressed, which leaves with the completion.
 */
#include "Classes/View/Login/HelpResultDialogLayer.h"

#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/Panel/FriendListItem.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Quorvane::Number;

HelpResultDialogLayer* HelpResultDialogLayer::showDialog(const Vector<FriendModel*>& helpers,
                                                         const Completion& done) {
    auto* dialog = engine::make<HelpResultDialogLayer>(helpers, done);
    if (dialog) dialog->show();
    return dialog;
}

bool HelpResultDialogLayer::init(const Vector<FriendModel*>& uses, const Completion& done) {
    if (!open("View/Title_FriendHelp.ccbi")) return false;
    helpers = uses;
    completion = done;
    int links = 0;
    // A friend who helped twice is in the list twice and counts twice: entries worth 10, 10 and 5
    // links give a count of 3 and a sum of 25.
    for (const FriendModel* helper : helpers) links += helper->getLink();
    layout->setText("dialogName", "ZUZEV SYSTEM");
    layout->setText("headerLabel", Quorvane::Localized::textOf("HelpResultDialogLayer", "HEADER_LABEL"));
    layout->setText("helpCount", Number::toString(static_cast<int>(helpers.size())));
    layout->setText("getLinks", Number::toString(links));
    // The player's whole stock as the model has it now; the sum above isn't added to it here.
    layout->setText("totalLinks", Number::toString(My::player()->getLink()));
    for (const char* button : {"buttonOK", "dialogClose"})
        layout->whenTapped(button, [this] { backPressed(); });
    addList();
    return true;
}

void HelpResultDialogLayer::addList() {
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    auto* bars = Quorvane::ScrollBar::create(ResponsiveTableView::create(this, place->getContentSize()));
    bars->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bars->setMargin(Vec2(-5, 0));
    place->addChild(bars);
}

Size HelpResultDialogLayer::cellSizeForTable(engine::TableView*) {
    return Size(514.25f, 136);
}

long HelpResultDialogLayer::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(helpers.size());
}

engine::TableViewCell* HelpResultDialogLayer::tableCellAtIndex(engine::TableView* table, long index) {
    constexpr float kScale = 0.85f;
    const ListRow row = emptyRow(table, index);
    auto* item = FriendListItem::create(FriendListItem::ViewType::HelpResult);
    // Without an item the row stays empty, but the table still gets its cell.
    if (!item) return row.cell;
    item->setData(helpers[static_cast<std::size_t>(index)]);
    item->setAnchorPoint(Vec2());  // its middle is the layout's
    item->setScale(kScale);
    item->setPosition(Vec2(row.root->getContentSize() / 2));
    row.root->addChild(item);
    return row.cell;
}
