/*
 * Builds a screen out of one layout and a single list of buttons. `init` loads the layout, lets
 * the derived class fill `items` through `addRows`, and only then creates the list from them and
 * sets it at the layout's anchor. Each entry of the screen shows the bars anew and starts the
 * list's transition.
 */
#include "Classes/View/Menu/MenuListView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

bool MenuListView::init() {
    if (!ViewBase::init()) return false;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!layout) return false;
    addChild(layout);
    // Has to come before `BasicMenuList::create`, which is handed `items` as they stand at that
    // moment.
    addRows();
    constexpr float kTopSpace = 20;
    place = layout->GetUIComponent("scrollViewAnchor");
    list = BasicMenuList::create(items, fitBetweenMargins(place), kTopSpace, getBottomSpace());
    placeList(place, list);
    return true;
}

void MenuListView::onEnter() {
    ViewBase::onEnter();
    getBars().show();
    list->transit(nullptr);
}

BasicMenuList::BasicMenuListItem* MenuListView::add(const std::string& prefix, const char* icon,
                                                    std::function<void()> tapped) {
    auto* item = BasicMenuList::BasicMenuListItem::create();
    item->kind = icon ? BasicMenuList::Blue : BasicMenuList::BlueNoIcon;
    item->title = text(prefix + "_TITLE");
    item->description = text(prefix + "_DESCRIPTION");
    // A null icon can't be assigned to a string, so `iconFile` keeps what the new item came with.
    if (icon) item->iconFile = icon;
    item->onTap = std::move(tapped);
    items.pushBack(item);
    return item;
}

std::string MenuListView::text(const std::string& key) const {
    return Quorvane::Localized::textOf(section, key);
}

void MenuListView::open(Node* screen) {
    DefaultTransition::pushTo(screen, true);
}
