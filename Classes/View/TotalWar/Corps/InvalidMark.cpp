/*
 * Keeps at most one mark on a place, finding it again by its name, and picks its timeline by the
 * fault.
 */
#include "Classes/View/TotalWar/Corps/InvalidMark.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;

void setInvalidMark(Node* place, int fault) {
    constexpr const char* kName = "invalid_mark";
    constexpr const char* kTimelines[] = {"", "UnitDuplication", "RequireUnSet", "Invalid"};
    constexpr int kAboveUnit = 10;
    auto* mark = static_cast<UILayer*>(place->getChildByName(kName));
    // Also keeps the index below within the table, whose entry 0 is never played.
    if (fault < 1 || fault > 3) {
        if (mark) mark->removeFromParent();
        return;
    }
    // A mark left from an earlier call is reused, so going from fault 1 to 3 only changes the
    // timeline.
    if (!mark) {
        mark = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/TotalWar/TotalWar_UnionUnit_InvalidIcon.ccbi");
        if (!mark) return;
        mark->setName(kName);
        mark->setPosition(Vec2(place->getContentSize()) * 0.5f);
        place->addChild(mark, kAboveUnit);
    }
    mark->playTimeline(kTimelines[fault]);
}
