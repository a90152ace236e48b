#include "Classes/View/TotalWar/Union/InvalidMark.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

void showInvalidMark(engine::Node* place, int fault) {
    constexpr int kMark = 100, kAboveThumbnail = 10;
    if (!place) return;
    if (fault == 0) return place->removeChildByTag(kMark, true);
    auto* mark = dynamic_cast<UILayer*>(place->getChildByTag(kMark));
    if (!mark) {
        mark =
            CCBManager::getInstance()->readFile<UILayer>("View/TotalWar/TotalWar_UnionUnit_InvalidIcon.ccbi");
        if (!mark) return;
        mark->setPosition(Vec2(place->getContentSize() / 2));
        place->addChild(mark, kAboveThumbnail, kMark);
    }
    const char* const timelines[] = {"UnitDuplication", "RequireUnSet", "Invalid"};
    if (fault > 0 && fault <= 3) mark->playTimeline(timelines[fault - 1]);
}
