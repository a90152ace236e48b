#include "Classes/View/Widget/Panel/FriendListItem.h"

#include "Classes/View/Widget/Panel/HelperPanel.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::UI::UILayer;

namespace {

// By the list
constexpr const char* kSections[] = {"FriendListView", "FriendListView", "FriendSearchView",
                                     "HelpResultDialogLayer", "FriendApplicationView"};
}  // namespace

FriendListItem* FriendListItem::create(ViewType type) {
    return engine::make<FriendListItem>(type);
}

bool FriendListItem::init(ViewType type) {
    viewType = type;
    const bool isRequest = type == ViewType::Applications;
    itemLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        isRequest ? "View/Friend_DisAgreeListItem.ccbi" : "View/Friend_ListItem.ccbi");
    if (!itemLayer || !Layer::init()) return false;
    addChild(itemLayer);
    return true;
}

// ---- What it shows ----

void FriendListItem::setData(FriendModel* entry) {
    HelperPanel::showPlayer(itemLayer, entry->getPlayer());
    HelperPanel::showUnit(itemLayer, entry->getHelper());
    HelperPanel::showLastLogin(itemLayer, *entry, kSections[static_cast<int>(viewType)]);
    getThumbnail()->set(ThumbnailViewModel::create(entry->getHelper()));
    const bool showsNews = viewType == ViewType::Friends || viewType == ViewType::Search;
    itemLayer->setShown("new", showsNews && entry->isUnread());
    itemLayer->setShown("friend", viewType == ViewType::HelpResult && entry->getType() == HelperType::Friend);
}

Thumbnail* FriendListItem::getThumbnail() const {
    return itemLayer->GetUIComponent<Thumbnail>("helperThumb");
}

Node* FriendListItem::getCancelButton() const {
    return itemLayer->getOptionalComponent("btnDisAgree");
}
