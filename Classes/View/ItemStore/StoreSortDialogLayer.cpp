/*
 * Builds the dialog in which the player edits filter and order, and gives the outcome to a
 * callback. init loads the board into the dialog's layout, wires its buttons and puts a
 * StoreColumn with the choices into a scroll view. The column holds what is being edited: the
 * reset button acts on it alone, and the ok button closes the dialog with OK, upon which the
 * column is read and the result sent.
 */
#include "Classes/View/ItemStore/StoreSortDialogLayer.h"

#include "Classes/View/ItemStore/StoreColumn.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"

using Drelm::Framework::UI::UILayer;

StoreSortDialogLayer* StoreSortDialogLayer::showDialog(const FilterInfo& filter, const SortInfo& sort,
                                                       const std::vector<StoreFilterType>& offered,
                                                       const Result& result, Node* parent) {
    auto* dialog = engine::make<StoreSortDialogLayer>(filter, sort, offered, result);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::ZeroButton, "", "", "");
    dialog->show(parent);
    return dialog;
}

bool StoreSortDialogLayer::init(const FilterInfo& filter, const SortInfo& sort,
                                const std::vector<StoreFilterType>& offered, const Result& result) {
    const Size kSize(640, 920);
    constexpr float kMiddle = 0.52f;
    // Filter and sort are captured as copies, because the answer comes long after init has
    // returned. The column reads into further copies, so the caller's own values don't change.
    auto answered = [this, filter, sort, result](auto*, ButtonID button) {
        // Closing in another way drops the edits, and an empty callback is passed over.
        if (button != OK || !result) return;
        FilterInfo chosen = filter;
        SortInfo order = sort;
        column->read(chosen, order);
        result(chosen, order);
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    setCloseButtonVisible(true);
    setDialogSize(kSize);
    setHeaderVisible(true);
    setHeaderTitle(Quorvane::Localized::textOf("ItemStoreView", "SORT_DIALOG_TITLE"));
    auto* board =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Store_FilterDialog.ccbi");
    if (!board) return false;
    board->setPosition(frame->getPosition() + Vec2(kSize.width * 0.5f, kSize.height * kMiddle));
    layout->addChild(board);
    // Both handlers look up `column` when tapped, so they can be wired before it is made below.
    board->whenTapped("ok", [this] { pushButtonToClose(OK); });
    board->whenTapped("reset", [this] { column->reset(); });

    Node* place = board->GetUIComponent("filter_scroll_anchor");
    const Size room = place->getContentSize();
    column = engine::make<StoreColumn>(room.width, filter, sort, offered);
    auto* scroll = Quorvane::ScrollView::create(room, column);
    scroll->setDirection(engine::ScrollDirection::vertical);
    scroll->setGLContentOffset(Vec2());
    placeList(place, scroll);
    return true;
}
