#include "Classes/View/Quest/Detail/StageInfoButton.h"

#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;

std::function<void()> stageInfo(AreaModel* area, StageModel* stage) {
    if (!area || area->getType() == QuestType::Ranking) return nullptr;
    const bool hasDetails =
        stage && (area->getType() == QuestType::Normal || !area->getIntroduction().empty());
    const std::string page = area->getDetailPageUrl();
    if (!hasDetails && page.empty()) return nullptr;
    return [hasDetails, page, stage = RefPtr<StageModel>(stage)] {
        auto* scene = Quorvane::HierarchicalScene::currentScene();
        if (!hasDetails) {
            Quorvane::BrowserWrapper::showWebView(page);
        } else if (scene) {
            QuestDetailDialogLayer::showDialog(stage, scene->getCurrentLayer());
        }
    };
}

UILayer* stageInfoButton(AreaModel* area, StageModel* stage) {
    const std::function<void()> show = stageInfo(area, stage);
    if (!show) return nullptr;
    auto* button =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Quest_info_item.ccbi");
    if (button) button->whenTapped("info", show);
    return button;
}
