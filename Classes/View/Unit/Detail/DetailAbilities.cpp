// The panel's abilities, one below the other. Locked ones tell what opens them.
#include "Classes/View/Unit/Detail/PartStack.h"
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"

#include <algorithm>
#include <vector>

using Drelm::Framework::CCBI::CCBManager;
using Layer = UnitDetailView::UnitDetailLayer;
using UnlockType = AbilityModel::UnlockType;

namespace {

std::string text(const char* key, int number) {
    return Quorvane::Number::format(number, Quorvane::Localized::textOf("UnitDetailView", key));
}

}  // namespace

Node* Layer::createAbilitiesContent() {
    abilityRows.clear();
    std::vector<const AbilityModel*> own;
    for (const AbilityModel* ability : unit->getAbilities()) {
        if (!ability->weaponMarker) own.push_back(ability);
    }
    Node* section = Node::create();
    float height = 0;
    for (std::size_t i = own.size(); i-- > 0;) {
        UILayer* row = createAbilityRow(*own[i], static_cast<int>(i) + 1);
        if (!row) continue;
        row->setPosition(0, height);
        height += row->getContentSize().height;
        section->addChild(row);
        section->setContentSize(Size(row->getContentSize().width, height));
        abilityRows.pushBack(row);
    }
    return section;
}

Layer::UILayer* Layer::createAbilityRow(const AbilityModel& ability, int number) const {
    constexpr float kUnderBand = 6, kAbove = 10;
    auto* row = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Detail_Content_Ability.ccbi");
    if (!row) return nullptr;
    row->setText("lab_Name", text("ABILITY", number));
    row->setText("txt_Name", ability.getName());
    row->setText("txt_Description", ability.getDescription());
    PartStack parts(row, 0);
    parts.add("txt_Description", kUnderBand);
    parts.add("category_name_area", kAbove);
    parts.finish();

    const UnlockType type = ability.getUnlockType();
    const int value = ability.getUnlockValue();
    // Nobody's unit has neither level nor bugs: it tells what its abilities take, and none is dim.
    const int reached = statusMax ? 1 : type == UnlockType::Bug ? unit->getBug() : unit->getLevel();
    const bool isLocked = (type == UnlockType::Bug || type == UnlockType::Level) && reached < value;
    row->setShown("ability_Lock", isLocked);
    if (!isLocked) return row;
    const Size size(row->getContentSize() - Size(0, kAbove));
    Node* veil = row->GetUIComponent("grayout");
    veil->setContentSize(Size(veil->getContentSize().width, size.height));
    veil->setVisible(!statusMax);
    row->GetUIComponent("open_condition")
        ->setPositionY(row->GetUIComponent("category_name_area")->getPositionY());
    row->setText("txt_Open", text(type == UnlockType::Bug ? "OPENS_WITH_BUGS" : "OPENS_AT_LEVEL", value));
    return row;
}

// Past so many of the lowest rows; the last one stays at the panel's lower edge.
void Layer::slideToAbility(int rows) {
    constexpr std::size_t kBefore = 4;
    float above = 0;
    for (std::size_t i = 0; i < kBefore; ++i) above += statusContents[i]->getContentSize().height;
    const float limit =
        above + statusContents[kBefore]->getContentSize().height - statusScrollView->getViewSize().height;
    float offset = above;
    for (std::size_t i = 0; i < std::min(abilityRows.size(), static_cast<std::size_t>(rows)); ++i)
        offset += abilityRows[i]->getContentSize().height;
    scrollTo(std::min(offset, limit), false);
}
