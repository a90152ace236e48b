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
constexpr struct {
    const char *layout, *section;
    bool showsNews;
} kForms[] = {{"View/Friend_ListItem.ccbi", "FriendListView", false},
              {"View/Friend_ListItem.ccbi", "FriendListView", true},
              {"View/Friend_ListItem.ccbi", "FriendSearchView", true},
              {"View/Friend_ListItem.ccbi", "HelpResultDialogLayer", false},
              {"View/Friend_DisAgreeListItem.ccbi", "FriendApplicationView", false},
              {"View/Friend_AgreeListItem.ccbi", "FriendApprovalView", true},
              {"View/Friend_Request_ListItem.ccbi", "FriendRequestListView", false}};

}  // namespace

FriendListItem* FriendListItem::create(ViewType type) {
    return engine::make<FriendListItem>(type);
}

bool FriendListItem::init(ViewType type) {
    viewType = type;
    itemLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        kForms[static_cast<int>(type)].layout);
    if (!itemLayer || !Layer::init()) return false;
    addChild(itemLayer);
    return true;
}

// ---- What it shows ----

void FriendListItem::setData(FriendModel* entry) {
    HelperPanel::showPlayer(itemLayer, entry->getPlayer());
    HelperPanel::showUnit(itemLayer, entry->getHelper());
    const auto& form = kForms[static_cast<int>(viewType)];
    HelperPanel::showLastLogin(itemLayer, *entry, form.section);
    getThumbnail()->set(ThumbnailViewModel::create(entry->getHelper()));
    itemLayer->setShown("new", form.showsNews && entry->isUnread());
    itemLayer->setShown("friend", viewType == ViewType::HelpResult && entry->getType() == HelperType::Friend);
}

Thumbnail* FriendListItem::getThumbnail() const {
    return itemLayer->GetUIComponent<Thumbnail>("helperThumb");
}
