/*
 * Fills a panel with a unit's name, its bug icon and where it is found. The place is either the
 * unit's own words or the names of quest and stage, never both at once.
 */
#include "Classes/View/Unit/Habitat.h"

#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

using Quorvane::StringUtil;

namespace {

std::string nameOf(const StageModel& stage) {
    constexpr int kLongest = 17, kShortened = 16;
    const std::string name = stage.getDifficultyName() + stage.getNameWithoutDifficulty();
    // Up to 17 characters stay whole. A name of 18 is cut to 16 plus the ellipsis, so 17 are
    // shown.
    return StringUtil::length(name.c_str()) > kLongest ? StringUtil::subString(name, kShortened) + "…" : name;
}

}  // namespace

void fillHabitat(Drelm::Framework::UI::UILayer* panel, UnitModel* unit, StageModel* stage) {
    constexpr float kNameWidth = 330;
    panel->setText("Unit_Name", unit->getName());
    // The label is fitted to its width after the text is set, since it works on what the label
    // holds.
    ViewHelper::unitLabelShorten(panel->GetUIComponentAtAll<engine::Label>("Unit_Name"), kNameWidth);
    const AreaModel* quest = stage ? stage->getArea() : nullptr;
    panel->setText("Quest_Name", quest ? quest->getName() : "");
    panel->setText("Stage_Name", stage ? nameOf(*stage) : "");
    const std::string words = unit->getHabitatText();
    panel->setText("Free_Text", words);
    panel->setShown("Free_Text", !words.empty());
    // The names were filled in above even if there are words; only what is visible changes.
    // Without words or a stage these labels show, but are empty.
    for (const char* name : {"Quest_Name", "Stage_Name"}) panel->setShown(name, words.empty());
    panel->setShown("bug", unit->getBug() > 1);
    if (auto* icon = panel->GetUIComponentAtAll<BugIcon>("bug")) icon->showNormal(unit);
}
