#include "Classes/View/TotalWar/Enemy/TotalWarEnemyCorpsPanel.h"

#include "Classes/View/TotalWar/Union/InvalidMark.h"
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;

bool TotalWarEnemyCorpsPanel::init() {
    if (!Layer::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_Enemy_Top_CorpsPanel.ccbi");
    if (!layout) return false;
    addChild(layout);
    const TotalWarSettingModel* rules = TotalWarSettingModel::getInstance();
    const int unionUnits = rules->getMaxTeamCount() * rules->getMaxUnionCount();
    for (int unionNo = 1; unionNo <= unionUnits; ++unionNo) {
        auto* thumbnail = layout->GetUIComponent<ThumbnailSimple>("Thumbnail" + std::to_string(unionNo));
        if (!thumbnail) continue;
        thumbnail->setTag(unionNo);
        thumbnails.push_back(thumbnail);
    }
    layout->setShown("sprNonEdit", false);
    return true;
}

void TotalWarEnemyCorpsPanel::updateUI(TotalWarCorpsModel* corps, bool nothingFormed) {
    layout->setText("CorpsName", corps->corpsName);
    layout->setShown("sprNonEdit", nothingFormed);
    const TotalWarUnionUnitModel::Folder folder = TotalWarUnionUnitModel::readFolder();
    for (ThumbnailSimple* thumbnail : thumbnails) {
        const int unionNo = thumbnail->getTag();
        TotalWarUnionUnitModel* unionUnit = corps->getUnionUnitModelFromUninNo(unionNo);
        if (!unionUnit) continue;
        if (UnitModel* unit = unionUnit->getUnitFromSlotType(TotalWarUnionSlotType::MAIN))
            thumbnail->set(unit);
        else
            thumbnail->clear();
        showInvalidMark(layout->GetUIComponent("Node" + std::to_string(unionNo)), unionUnit->isValid(folder));
    }
}
