#include "Classes/View/Widget/UnitSummary.h"

#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

void showUnitSummary(Drelm::Framework::UI::UILayer* layout, UnitModel* unit) {
    constexpr float kNameWidth = 330;
    auto* name = layout->GetUIComponent<engine::Label>("UnitName");
    name->setString(unit ? unit->getName() : Quorvane::Localized::textOf("MyPageView", "EMPTY_UNIT"));
    ViewHelper::unitLabelShorten(name, kNameWidth);
    Node* stars = layout->GetUIComponent("rarity_anchor");
    stars->removeAllChildren();
    if (unit) stars->addChild(RareStars::create(unit->getRarity(), unit->isEXAwake()));

    auto plus = [](int count) { return count > 0 ? "+" + std::to_string(count) : std::string(); };
    layout->setText("lab_HP", std::to_string(unit ? unit->getHpTotal() : 0));
    layout->setText("lab_Attack", std::to_string(unit ? unit->getAttackTotal() : 0));
    layout->setText("lab_Defense", std::to_string(unit ? unit->getDefenseTotal() : 0));
    layout->setText("lab_Repare", std::to_string(unit ? unit->getHealTotal() : 0));
    layout->setText("lab_HPPlus", plus(unit ? unit->getHpPlusCount() : 0));
    layout->setText("lab_AttackPlus", plus(unit ? unit->getAttackPlusCount() : 0));
    layout->setText("lab_ReparePlus", plus(unit ? unit->getHealPlusCount() : 0));
    auto* bug = layout->GetUIComponent<BugIcon>("bug");
    bug->setVisible(unit != nullptr);
    if (unit) bug->show(unit);
}

const char* elementOf(UnitColor color) {
    switch (color) {
        case UnitColor::Green:
            return "Wood";
        case UnitColor::Blue:
            return "Aqua";
        case UnitColor::Yellow:
            return "Elec";
        default:
            return "Fire";
    }
}
