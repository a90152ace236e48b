/*
 * Puts a team leader's picture, light rings, element colours and figures into a stage unit's
 * layout. The layout's own unit and name plate are hidden, and a portrait loaded from a second
 * layout takes their place under a fixed name, so that the next call can find and replace it. The
 * rings come from one of two further layouts, chosen by rarity, and are tinted by the unit's
 * colour. Without a leader an empty picture is used and the rings are left out.
 */
#include "Classes/View/Team/Picker/LeaderPortrait.h"

#include "Classes/View/Widget/UnitSummary.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <iterator>
#include <string>
#include <vector>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

// Rings of light behind a unit: the rarer, the more.
UILayer* createRipple(UnitModel* unit) {
    struct Look {
        const char* center;
        engine::Color3B rings;
    };
    constexpr engine::Color3B kWhite(255, 255, 255);
    // Indexed by the unit's colour. The first entry has no centre and also serves for values
    // beyond the table.
    const Look looks[] = {{nullptr, kWhite},
                          {"center_red", {240, 143, 158}},
                          {"center_green", {152, 232, 166}},
                          {"center_blue", {101, 183, 250}},
                          {"center_yellow", {249, 212, 134}}};
    const auto color = static_cast<std::size_t>(unit->getColor());
    const Look& look = looks[color < std::size(looks) ? color : 0];
    const int rarity = unit->getRarity();
    const bool isRare = rarity > 3;
    auto* ripple = CCBManager::getInstance()->readFile<UILayer>(isRare ? "View/Unit_Detail_RippleR4_.ccbi"
                                                                       : "View/Unit_Detail_RippleR1_R3.ccbi");
    if (!ripple) return nullptr;
    if (isRare) {
        // A unit of rarity 4 gets this layout without the "R5" part, one of rarity 5 with it. In
        // the other layout, rarity 2 shows "R1-2" alone and rarity 3 adds "R3".
        ripple->setShown("R5", rarity > 4);
    } else {
        ripple->setShown("R1-2", rarity > 0);
        ripple->setShown("R3", rarity > 2);
    }
    // The two layouts name their rings differently, so only those of the loaded one may be looked
    // up.
    const std::vector<const char*> rings =
        isRare ? std::vector<const char*>{"repperR4_1", "repperR4_2", "repperR4_3",
                                          "repperR5_1", "repperR5_2", "repperR5_3"}
               : std::vector<const char*>{"repperR1-2", "repperR3"};
    for (const char* ring : rings) ripple->GetUIComponent(ring)->setColor(look.rings);
    // `look` refers into this same table, so comparing addresses leaves just its own centre on.
    // For the white entry all four go off.
    for (const Look& other : looks) {
        if (other.center) ripple->setShown(other.center, &other == &look);
    }
    return ripple;
}

}  // namespace

void showLeaderPortrait(UILayer* stageUnit, UnitModel* leader) {
    constexpr const char* kName = "leader";
    stageUnit->playTimeline("loop");
    for (const char* dweller : {"unit", "name_plate"}) stageUnit->setShown(dweller, false);
    Node* place = stageUnit->GetUIComponent("position_up_anchor");
    // Without this, each call would lay another portrait over the last. It comes before the
    // loading, so if that fails the place stays empty rather than showing the former leader.
    place->removeChildByName(kName);
    auto* portrait = CCBManager::getInstance()->readFile<UILayer>("View/Quest_PartyUnit.ccbi");
    if (!portrait) return;
    place->addChild(portrait, 0, kName);
    portrait->GetUIComponent("party_unit_image")
        ->addChild(leader ? leader->getSprite(false)
                          : Quorvane::QuorSprite::create("00_common/Unit_empty.png"));
    if (UILayer* ripple = leader ? createRipple(leader) : nullptr)
        portrait->GetUIComponent("waveAnchor")->addChild(ripple);
    // An empty place is drawn in blue.
    const std::string element = elementOf(leader ? leader->getColor() : UnitColor::Blue);
    portrait->setPicture("bgi_UnitInfo", "00_common/bgi_UnitInfo_" + element + ".png");
    portrait->setPicture("bgi_BasicStatus", "00_common/bgi_BasicStatus_" + element + ".png");
    showUnitSummary(portrait, leader);
}
