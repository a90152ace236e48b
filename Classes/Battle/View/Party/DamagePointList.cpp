#include "Classes/Battle/View/Party/DamagePointList.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::UI::UILayer;

namespace {

constexpr float kPlateHeight = 30;
constexpr const char* kElements[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};

}  // namespace

DamagePointList* DamagePointList::create() {
    return engine::make<DamagePointList>();
}

void DamagePointList::addDamageLabel(long long damage, int attribute,
                                     CharacterUtility::AttributeAffinity affinity) {
    if (nextIndex == labels.size()) {
        auto* plate = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "asset/interface/ui/duv_DamagePoint.ccbi");
        if (!plate) return;
        plate->setTimelineEndCallback([plate](const std::string& name) {
            if (name == "AllClear") plate->setVisible(false);
        });
        labels.push_back(plate);
        plate->setPositionY(kPlateHeight * static_cast<float>(labels.size()));
        addChild(plate);
    }
    UILayer* plate = labels[nextIndex++];
    plate->setVisible(true);
    if (auto* number = plate->GetUIComponentAtAll<engine::Label>("damagePoint")) {
        number->setString(std::to_string(damage));
    }
    const bool isListed = attribute >= 0 && attribute < static_cast<int>(std::size(kElements));
    if (auto* stage = plate->GetUIComponentAtAll<engine::Sprite>("stageImage")) {
        stage->setTexture(std::string("asset/images/ui/bgi_DamagePointStage_") +
                          kElements[isListed ? attribute : 0] + ".png");
    }
    plate->playTimeline(affinity == CharacterUtility::Good  ? "Damage_Double"
                        : affinity == CharacterUtility::Bad ? "Damage_Half"
                                                            : "Damage_Normal");
}

void DamagePointList::clearLabels() {
    nextIndex = 0;
    for (UILayer* plate : labels) {
        if (plate->isVisible()) plate->playTimeline("AllClear");
    }
}
