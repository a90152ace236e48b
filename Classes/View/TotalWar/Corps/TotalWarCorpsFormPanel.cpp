/*
 * Shows one corps on a panel: its teams with their main units, marks and figures, the total of
 * all, and the name. `init` wires the buttons once, and `updateUI` then sets the corps they act
 * on, so one panel can show different corps in turn. Until a corps is set, the team and change
 * buttons do nothing. Edits of the name go straight into the model and are reported through
 * `onChange`.
 */
#include "Classes/View/TotalWar/Corps/TotalWarCorpsFormPanel.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Setting/TextField.h"
#include "Classes/View/TotalWar/Corps/MainUnitThumbnail.h"
#include "Classes/View/TotalWar/Status/TotalWarStatusAssignView.h"
#include "Classes/View/TotalWar/Union/InvalidMark.h"
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"

using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::String;

bool TotalWarCorpsFormPanel::init() {
    constexpr int kLongestName = 16;
    constexpr float kFontSize = 20;
    if (!Node::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_CorpsForm_CorpsPanel.ccbi");
    if (!layout) return false;
    addChild(layout);
    // Panels and buttons are numbered from 1 up to the largest team count in the settings.
    const int teams = TotalWarSettingModel::getInstance()->getMaxTeamCount();
    for (int number = 1; number <= teams; ++number) {
        const std::string text = std::to_string(number), button = "btnTeam" + text;
        if (UILayer* panel = layout->GetChildLayer("Panel" + text))
            panel->setPicture("sprNumber", "tw_team_" + text + ".png");
        // A swipe that begins on a team turns the page.
        if (auto* node = layout->GetUIComponent<UINodeButton>(button)) node->setSwallowsTouches(false);
        layout->whenTapped(button, [this, number] {
            // The callback gets an index from 0: a tap on "btnTeam2" reports team 1.
            if (corps && onTeamEdit) onTeamEdit(corps->corpsNo, number - 1);
        });
    }
    nameBox = addTextField(layout->GetUIComponent("nodeCorpsName"), "", kLongestName, kFontSize);
    nameBox->setFontColor(engine::Color3B::black);
    // Ties the end of editing to `editBoxEditingDidEnd`, where the name is checked and stored.
    nameBox->setDelegate(this);
    layout->whenTapped("btnInputName", [this] { openInputView(); });
    layout->whenTapped("btnChange", [this] {
        if (corps) DefaultTransition::pushTo(TotalWarStatusAssignView::create(corps, stage), true);
    });
    return true;
}

// ---- The corps ----

void TotalWarCorpsFormPanel::updateUI(TotalWarCorpsModel* shown, StageModel* where) {
    // The pointers are kept for the button handlers, which read them at the time of the tap.
    corps = shown;
    stage = where;
    CorpsFigures total;
    // Read once here and passed to every team, so that all units are checked against the same
    // folder.
    const auto folder = TotalWarUnionUnitModel::readFolder();
    int number = 0;
    // Each team fills its own panel and returns its sum, so the total needs no second pass.
    for (TotalWarTeamModel* team : corps->getTeams()) total += showTeam(team, ++number, folder);
    total.show(layout, "lblTotal");
    nameBox->setText(String::eliminateControlCharacters(corps->corpsName));
}

CorpsFigures TotalWarCorpsFormPanel::showTeam(TotalWarTeamModel* team, int number, const Folder& folder) {
    constexpr int kThumbnail = 10;
    CorpsFigures total;
    UILayer* panel = layout->GetChildLayer("Panel" + std::to_string(number));
    // A team without a panel returns zeros and so is missing from the corps total as well.
    if (!panel) return total;
    int place = 0;
    for (TotalWarUnionUnitModel* unit : team->getUnionUnits()) {
        // The number goes up before the check, so a missing node doesn't shift the units after it:
        // the third unit still looks for "Node3".
        Node* node = panel->getOptionalComponent("Node" + std::to_string(++place));
        // A unit without a node is left out of the sums, too.
        if (!node) continue;
        showMainUnit(dynamic_cast<ThumbnailSimple*>(node->getChildByTag(kThumbnail)), unit);
        showInvalidMark(node, unit->isValid(folder));
        // Units count towards the figures even when they are marked invalid.
        total += CorpsFigures::of(*unit);
    }
    if (Node* labels = layout->GetUIComponent("StatusNode" + std::to_string(number))) total.show(labels);
    return total;
}

// ---- Its name ----

void TotalWarCorpsFormPanel::openInputView() {
    // The box starts empty for typing, while the model keeps the old name until editing ends.
    nameBox->setText("");
    nameBox->openKeyboard();
}

// The old name stays in place of none, or of one with pictures in it.
void TotalWarCorpsFormPanel::editBoxEditingDidEnd(engine::EditBox*) {
    if (!corps) return;
    // Cleaned before the test, so a name made up of nothing but control characters counts as
    // empty.
    const std::string name = String::eliminateControlCharacters(nameBox->getText());
    const bool isName = !name.empty() && !Quorvane::StringUtil::hasEmoji(name.c_str());
    if (isName) corps->corpsName = name;
    // Written back in both cases: it shows the cleaned new name, or brings back the old one after
    // `openInputView` emptied the box.
    nameBox->setText(String::eliminateControlCharacters(corps->corpsName));
    // Runs after the model has the name. Typing the same name again is reported as well, since
    // nothing compares it with the old one.
    if (isName && onChange) onChange(corps->corpsNo);
}
