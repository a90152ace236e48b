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
    enum class ViewType { None, Friends, Search, HelpResult, Applications };

    static FriendListItem* create(ViewType type);  // null without its layout
    bool init(ViewType type);

    void setData(FriendModel* entry);
    Thumbnail* getThumbnail() const;
    Node* getCancelButton() const;  // of a request that the player has sent

private:
    bool init() override { return Layer::init(); }

    Drelm::Framework::UI::UILayer* itemLayer = nullptr;
    ViewType viewType = ViewType::None;
};
