/*
 * Edits copies of a filter and a sort order on two tab pages. init loads the layout, makes a
 * column for each page and puts it into a scroll view. A change in either column leads to
 * updateValues, which reads both into the copies and shows the new count. The caller's settings
 * stay as they are, and only confirm hands the copies to `onResult`. Both columns must exist
 * before showPage or updateValues runs, as these use them unchecked.
 */
#include "Classes/View/Filter/SortDialogLayer.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Filter/FilterColumn.h"
#include "Classes/View/Filter/SortColumn.h"
#include "Classes/View/Widget/Button/UnitTab.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;

// Returns null, with nothing shown, if the dialog could not be made. It asks for no standard
// buttons because the layout brings its own for OK and reset.
SortDialogLayer* SortDialogLayer::showDialog(const FilterInfo& filter, const SortInfo& sort,
                                             const Result& result, const Count& count, Node* parent) {
    auto* dialog = engine::make<SortDialogLayer>(filter, sort, result, count);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::ZeroButton, "", "", "");
    dialog->show(parent);
    return dialog;
}

bool SortDialogLayer::init(const FilterInfo& filter, const SortInfo& sort, const Result& result,
                           const Count& count) {
    const Size kSize(640, 900);
    constexpr float kMiddle = 0.52f;
    // The layout's OK button gets here by way of pushButtonToClose(OK). Closing with another
    // button leaves the caller's settings alone.
    const auto answered = [this](auto*, ButtonID button) {
        if (button == OK) confirm();
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    filterInfo = filter;
    sortInfo = sort;
    onResult = result;
    countUnits = count;
    setCloseButtonVisible(true);
    setDialogSize(kSize);

    contentLayer =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_FilterDialog.ccbi");
    // One check covers both cases: without a layout there is no tab either.
    auto* tab = contentLayer ? contentLayer->GetUIComponent<UnitTab>("tab") : nullptr;
    if (!tab) return false;
    contentLayer->setPosition(frame->getPosition() + Vec2(kSize.width * 0.5f, kSize.height * kMiddle));
    layout->addChild(contentLayer);
    contentLayer->AddInputDelegate("ok", this);
    contentLayer->AddInputDelegate("reset", this);
    contentLayer->setText("text_reset", Localized::textOf("SortDialogLayer", "BUTTON_RESET"));
    contentLayer->setText("text_ok", Localized::textOf("DialogLayer", "BUTTON_OK"));
    contentLayer->setText("text_caption", Localized::textOf("SortDialogLayer", "UNITS"));

    const auto changed = [this] { updateValues(); };
    const auto width = [this](const char* anchor) {
        return contentLayer->GetUIComponent(anchor)->getContentSize().width;
    };
    filterColumn = engine::make<FilterColumn>(width("filter_scroll_anchor"), filterInfo, changed);
    sortColumn = engine::make<SortColumn>(width("sort_scroll_anchor"), sortInfo, changed);
    addScroll("filter_scroll_anchor", filterColumn);
    addScroll("sort_scroll_anchor", sortColumn);

    tab->setType(UnitTab::Type::SortFilter);
    tab->setIndexChanged([this](int index) { showPage(index); });
    showPage(tab->getIndex());
    updateValues();
    return true;
}

void SortDialogLayer::addScroll(const char* anchor, Node* column) {
    Node* place = contentLayer->GetUIComponent(anchor);
    auto* scroll = Quorvane::ScrollView::create(place->getContentSize(), column);
    scroll->setDirection(engine::ScrollDirection::vertical);
    scroll->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(scroll);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(-5, 0));
    // The anchor receives the bar, which was made around the scroll view; the scroll view is not
    // added to the anchor itself.
    place->addChild(bar);
}

// The other page lies beside the screen, where no finger reaches it.
void SortDialogLayer::showPage(int index) {
    constexpr float kAway = 1000;
    page = index;
    // Page 0 is the filter and page 1 the order. For page 1, `filter` is hidden and moved to x
    // 1000 while `sort` goes to 0.
    for (int side : {0, 1}) {
        Node* node = contentLayer->GetUIComponent(side == 0 ? "filter" : "sort");
        node->setVisible(side == page);
        node->setPosition(side == page ? 0 : kAway, 0);
    }
    // The cost boxes belong to the filter page, so a keyboard left open would type into a box that
    // is out of sight.
    filterColumn->closeKeyboard();
}

// Reads both columns whichever page is showing, so the copies match the controls before they are
// counted or handed out. Without a count function the number shown is 0.
void SortDialogLayer::updateValues() {
    filterColumn->read(filterInfo);
    sortColumn->read(sortInfo);
    const long long count = countUnits ? countUnits(filterInfo) : 0;
    contentLayer->setText("text_unit", Quorvane::Number::separate(count));
}

// Resets the page in view and leaves the other as it is. The search text is cleared separately,
// before the count is taken. The columns reset silently, so updateValues has to be called here.
void SortDialogLayer::reset() {
    if (page == 0) {
        filterColumn->reset();
        filterInfo.searchText.clear();
    } else {
        sortColumn->reset(sortInfo);
    }
    updateValues();
}

void SortDialogLayer::confirm() {
    // A cost box reports only when its editing ends, so the controls are read one last time.
    updateValues();
    if (onResult) onResult(filterInfo, sortInfo);
    // The answer may arrive after the dialog has gone; its function therefore captures nothing.
    BackgroundCommunicator::getInstance()->completeClientEvent(
        "unit_sort_or_filter", nullptr, [](int code) { showOKDialog(Localized::textOf(code), nullptr); });
}

void SortDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "ok") return pushButtonToClose(OK);
    if (name == "reset") return reset();
    DialogLayer::OnTouchEnded(touch, node);
}
