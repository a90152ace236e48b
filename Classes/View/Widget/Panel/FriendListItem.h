#pragma once

#include "platform/engine/node/Layer.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
class FriendModel;
class Thumbnail;

// A row of the lists of other players, with the unit that each lends.
class FriendListItem : public engine::Layer {
public:
    // The list it stands in; 0 is as the friends' own.
    enum class ViewType { None, Friends, Search, HelpResult, Applications, Approvals, Candidates };

    static FriendListItem* create(ViewType type);  // null without its layout
    bool init(ViewType type);

    void setData(FriendModel* entry);
    Thumbnail* getThumbnail() const;
    // With the buttons of its list: "btnDisAgree", "btnAgree", "friendRequestButton".
    Drelm::Framework::UI::UILayer* getLayout() const { return itemLayer; }

private:
    bool init() override { return Layer::init(); }

    Drelm::Framework::UI::UILayer* itemLayer = nullptr;
    ViewType viewType = ViewType::None;
};
