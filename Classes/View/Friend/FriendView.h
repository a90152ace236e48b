#pragma once

#include "Classes/View/Menu/MenuListView.h"
#include "platform/engine/base/Make.h"

// The menu of all that has to do with friends. Two of its rows count what is new.
class FriendView : public MenuListView {
public:
    static FriendView* create() { return engine::make<FriendView>(); }
    FriendView() : MenuListView("FriendView", "FRIENDS") {}
    std::string getViewId() const override { return "FriendView"; }
    void onEnter() override;

private:
    void addRows() override;
    void updateBadges();

    BasicMenuList::BasicMenuListItem *friends = nullptr, *approval = nullptr;
};
