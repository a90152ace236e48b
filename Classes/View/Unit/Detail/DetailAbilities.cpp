// The panel's abilities, one below the other. Locked ones tell what opens them.
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"

#include <algorithm>
#include <cmath>
#include <vector>

using Drelm::Framework::CCBI::CCBManager;
using Layer = UnitDetailView::UnitDetailLayer;
using UnlockType = AbilityModel::UnlockType;

namespace {

constexpr float kEdge = 5;  // of a stage, above and below its rows

// The layout's font turns the letter into words.
void showCondition(Drelm::Framework::UI::UILayer* row, const AbilityModel& ability) {
    const bool byBugs = ability.getUnlockType() == UnlockType::Bug;
    row->setShown("BugLock", byBugs);
    row->setShown("LevelLock", !byBugs);
    row->setText(byBugs ? "txt_OpenBug" : "txt_OpenLevel",
                 Quorvane::Number::format(ability.getUnlockValue(), byBugs ? "b%d" : "l%d"));
}

}  // namespace

Node* Layer::createAbilitiesContent() {
    abilityRows.clear();
    std::vector<const AbilityModel*> own;
    for (const AbilityModel* ability : unit->getAbilities()) {
        if (!ability->weaponMarker) own.push_back(ability);
    }
    Vector<Node*> rows;
    for (std::size_t i = own.size(); i-- > 0;) {
        if (UILayer* row = createAbilityRow(*own[i], static_cast<int>(i) + 1)) rows.pushBack(row);
    }
    abilityRows = rows;
    return createStage(rows, true);
}

// Rows from the lowest upwards, on a ground of their own. None: nothing.
Node* Layer::createStage(const Vector<Node*>& rows, bool hasPicture) {
    Node* section = Node::create();
    if (rows.empty()) return section;
    auto* stage = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Detail_Content_Ability_Stage.ccbi");
    if (!stage) return section;
    float height = kEdge;
    for (Node* row : rows) {
        row->setPosition((stage->getContentSize().width - row->getContentSize().width) / 2, height);
        height = std::trunc(height + row->getContentSize().height);
        stage->addChild(row, 0, row->getTag());
    }
    const Size size(stage->getContentSize().width, height + kEdge);
    stage->setContentSize(size);
    stage->GetUIComponent("ContentStage")->setContentSize(size);
    const Node* picture = stage->GetUIComponent("ability_robo");
    stage->setShown("ability_robo", hasPicture && picture->getContentSize().height < size.height);
    section->setContentSize(size);
    section->addChild(stage);
    return section;
}

Layer::UILayer* Layer::createAbilityRow(const AbilityModel& ability, int number) const {
    constexpr float kBelow = 35, kRim = 4;
    auto* row = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Detail_Content_Ability.ccbi");
    if (!row) return nullptr;
    row->setText("lab_Name",
                 Quorvane::Localized::textOf("UnitDetailView", "ABILITY" + std::to_string(number)));
    row->setText("txt_Name", ability.getName());
    row->setText("txt_Description", ability.getDescription());
    Node *band = row->GetUIComponent("category_name_area"), *words = row->GetUIComponent("txt_Description");
    const float head = band->getContentSize().height, body = words->getContentSize().height;
    const Size size(row->getContentSize().width, head + body + kBelow);
    band->setPositionY(size.height - head / 2);
    words->setPositionY(size.height - head - body / 2);
    row->setContentSize(size);

    const UnlockType type = ability.getUnlockType();
    // Nobody's unit has neither level nor bugs: it tells what its abilities take, and none is dim.
    const int reached = statusMax ? 1 : type == UnlockType::Bug ? unit->getBug() : unit->getLevel();
    const bool isLocked =
        (type == UnlockType::Bug || type == UnlockType::Level) && reached < ability.getUnlockValue();
    row->setShown("ability_Lock", isLocked);
    if (!isLocked) return row;
    const Vec2 middle = Vec2(size) * 0.5f;
    row->GetUIComponent("ability_Lock")->setPosition(middle);
    row->GetUIComponent("grayout")->setContentSize(size - Size(kRim, kRim));
    if (statusMax) row->setShown("grayout", false);
    for (const char* frame : {"lock_frame_bug", "lock_frame_level"}) {
        row->GetUIComponent(frame)->setContentSize(size);
        row->GetUIComponent(frame)->setPosition(middle);
    }
    for (const char* lock : {"BugLock", "LevelLock"}) row->GetUIComponent(lock)->setContentSize(size);
    showCondition(row, ability);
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
