#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Node.h"

#include <array>
#include <functional>
#include <string>

class UnitModel;

// The four places of a room. Whoever has units in several of them is himself in the first; the others show
// only whose their units are. The host changes the order: he holds a place and draws it onto another.
class RoomSlots : public Node {
public:
    struct Actions {
        std::function<void()> changeTeam;
        std::function<void(CoopPlayerModel*)> befriend;
    };

    // The places are nodes of the room's layout.
    static RoomSlots* create(CoopRoomKeeperBase* room, Drelm::Framework::UI::UILayer* layout,
                             Actions actions);
    bool init(CoopRoomKeeperBase* room, Drelm::Framework::UI::UILayer* layout, Actions actions);

    void update();
    int getMyIndex() const;  // among the members
    // Over the member's place, if he is still there. A word that nobody wants to read makes the text "***".
    void showMessage(int member, const std::string& text);
    void showStamp(int member, const std::string& file);

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    static constexpr int kPlaces = 4;

    CoopPlayerModel* memberAt(int place) const;  // null: nobody
    UnitModel* unitAt(int place) const;
    int placeOf(const CoopPlayerModel* member) const;  // his first; -1 for none
    int placeOf(int member) const;
    void dressOwnUnit(int place, UnitModel* unit) const;
    void fill(int place, const CoopPlayerModel* best);
    void showMember(UILayer* slot, CoopPlayerModel* member, UnitModel* unit, bool isBest);
    void showExtraUnit(UILayer* slot, const CoopPlayerModel* member, UnitModel* unit);

    // ---- SlotSwap.cpp ----
    void listenForDrags();
    int placeUnder(Vec2 point) const;
    bool canSwap(int place) const;
    void lift();
    void drop(int target);

    CoopRoomKeeperBase* room = nullptr;  // the screen has it
    Actions actions;
    std::array<Node*, kPlaces> places{};
    std::array<UILayer*, kPlaces> slots{};
    int dragged = -1;
    bool isLifted = false;
    Vec2 home;
};
