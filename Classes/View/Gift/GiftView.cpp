#include "Classes/View/Gift/GiftView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;

bool GiftView::init(GiftKeeper* server) {
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/MyPage_Giftbox.ccbi");
    if (!layout) return false;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    list = ResponsiveTableView::create(this, place->getContentSize());
    list->setDelegate(this);
    place->addChild(list);
    keeper = server;
    keeper->setDelegate(this);
    loading = LoadingLayer::hold(this);
    keeper->getGifts();
    return true;
}

void GiftView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "PRESENT_BOX", Localized::textOf("GiftView", "CAPTION")}.show();
}

void GiftView::giftsChanged() {
    loading = nullptr;
    list->updateContents();
}

void GiftView::failed(int code) {
    loading = nullptr;
    showFailure(code);
}

long GiftView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(My::gifts().size());
}

engine::TableViewCell* GiftView::tableCellAtIndex(engine::TableView* table, long index) {
    auto row = listRow(table, index, "View/Gift_BonusListItem.ccbi");
    row.content->setText("title", My::gifts()[index]->getTitle());
    return row.cell;
}

void GiftView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    loading = LoadingLayer::hold(this);
    keeper->receive(My::gifts()[cell->getIndex()]);
}
