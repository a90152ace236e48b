/*
 * Shows one team as a row of a corps page, from a layout of its own; `init` must have loaded that
 * layout before `setUp` fills it.
 */
#include "Classes/View/TotalWar/Corps/TotalWarCorpsMemberItem.h"

#include "Classes/View/TotalWar/Corps/MainUnitThumbnail.h"
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;

bool TotalWarCorpsMemberItem::init() {
    if (!Node::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_CorpsForm_Team.ccbi");
    if (layout) addChild(layout);
    return layout;
}

void TotalWarCorpsMemberItem::setUp(int teamIndex, TotalWarTeamModel* team) {
    // Indices count from 0 but pictures and thumbnails from 1: team index 2 shows "tw_team_3.png",
    // and its first unit goes to "Thumbnail1".
    layout->setPicture("sprNumber", "tw_team_" + std::to_string(teamIndex + 1) + ".png");
    int number = 0;
    for (TotalWarUnionUnitModel* unit : team->getUnionUnits()) {
        const std::string name = "Thumbnail" + std::to_string(++number);
        showMainUnit(layout->getOptionalComponent<ThumbnailSimple>(name), unit);
    }
}
