#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"
#include "Classes/View/Widget/Button/SlotDrag.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <string>
#include <vector>

class UnitModel;

// The four places of a room. Whoever has units in several of them is himself in the first; the others show
// only whose their units are. The host changes the order: he holds a place and draws it onto another.
class RoomSlots : public Node, SlotDrag::Page {
public:
    struct Actions {
        std::function<void()> changeTeam;
        std::function<void(CoopPlayerModel*)> befriend;
    };

    // The places are nodes of the room's layout.
    static RoomSlots* create(CoopRoomKeeperBase* room, Drelm::Framework::UI::UILayer* layout,
                             Actions actions);
    bool init(CoopRoomKeeperBase* room, Drelm::Framework::UI::UILayer* layout, Actions actions);

    void onEnter() override;
    void update();
    int getMyIndex() const;  // among the members
    // Over the member's place, if he is still there. A word that nobody wants to read makes the text "***".
    void showMessage(int member, const std::string& text);
    bool showStamp(int member, const std::string& file);  // false: he has no place, or it is none

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    static constexpr int kPlaces = 4;

    // "active", "inactive", "provisional" or "wait"
    UILayer* layerAt(int place, const char* state) const;
    CoopPlayerModel* memberAt(int place) const;  // null: nobody
    UnitModel* unitAt(int place) const;
    int minPlayerIndex(const CoopPlayerModel* member) const;  // his first place; -1 for none
    int minPlayerIndex(int member) const;
    int getMyUnitIndex(int place) const;  // among the player's own
    void dressOwnUnit(int place, UnitModel* unit) const;
    void fill(int place, const CoopPlayerModel* best);
    void showMember(int place, CoopPlayerModel* member, UnitModel* unit, bool isBest);
    // Over the unit of this member, in place of what he said before. Null if he isn't there.
    UILayer* beginSaying(int member, const char* how) const;

    void enableSwap();
    bool isAt(int slot, const Vec2& point, bool isDrop) const override;
    void slotLifted() override;
    void swap(int from, int to) override;

    CoopRoomKeeperBase* room = nullptr;  // the screen has it
    Actions actions;
    UILayer* layout = nullptr;
    std::vector<ResponsiveUINodeButton*> places;  // they take no taps, but glow
    SlotDrag* drag = nullptr;                     // the host's
};
