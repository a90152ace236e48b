/*
 * Lets the player switch costs on and off, along with one check box, and hands both to a callback
 * on OK. createPanel makes the toggles and sets them from the given FilterInfo; decide reads them
 * back into a new one. The check box is remembered here in the settings, while the costs are
 * stored only when load and save are called from outside the dialog.
 */
#include "Classes/View/Unit/Folder/CollectivelySelectDialog.h"

#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SettingsStore.h"

using Drelm::Framework::UI::UILayer;
using Dialog = UnitDisposalView::CollectivelySelectDialog;

namespace {

constexpr const char* kBugMaxOnly = "COLLECTIVELY_DISPOSAL_BUGMAX_INFO";

}  // namespace

Dialog::FilterInfo Dialog::FilterInfo::load(const std::string& key) {
    FilterInfo info;
    const TemporaryStoreModel* stored = TemporaryStoreModel::create(key);
    const ValueMap values = stored ? stored->getValueAsMap() : ValueMap();
    const auto found = values.find("costs");
    // With nothing stored, no such entry or one that isn't a vector, the info stays empty and no
    // cost is chosen.
    if (found == values.end() || found->second.getType() != engine::Value::Type::vector) return info;
    for (const engine::Value& cost : found->second.asVector()) info.costs.push_back(cost.asInt());
    return info;
}

void Dialog::FilterInfo::save(const std::string& key) const {
    TemporaryStoreModel* stored = TemporaryStoreModel::create();
    stored->setKey(key);
    // load looks for this same name and accepts only a vector, so the two must change together.
    stored->setValueFromMap({{"costs", engine::ValueVector(costs.begin(), costs.end())}});
    stored->save();
}

Dialog* Dialog::showDialog(const FilterInfo& info, const std::vector<int>& costs, const Decided& decided) {
    auto* dialog = engine::make<CollectivelySelectDialog>(info, costs, decided);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OKCancel);
    dialog->show();
    return dialog;
}

bool Dialog::init(const FilterInfo& info, const std::vector<int>& costs, const Decided& decided) {
    // The callback is captured by value, because the answer comes after init has returned and the
    // reference may be gone by then. Other buttons than OK leave settings and caller untouched.
    auto answered = [this, decided](DialogLayerBase*, ButtonID button) {
        if (button == OK) decide(decided);
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    auto* content = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Disposal_Select.ccbi");
    Node* place = content ? content->GetUIComponent("cost_select_field") : nullptr;
    if (!place) return false;
    place->addChild(createPanel(info, costs));
    setContent(content);
    // Ticked as long as nothing has been stored.
    bugMaxOnly = engine::SettingsStore::getBool(kBugMaxOnly, true);
    content->setShown("redMark", bugMaxOnly);
    // Changes the member only; decide stores it, so a cancelled dialog leaves the old value.
    content->whenTapped("checkBox", [this, content] {
        bugMaxOnly = !bugMaxOnly;
        content->setShown("redMark", bugMaxOnly);
    });
    return true;
}

Node* Dialog::createPanel(const FilterInfo& info, const std::vector<int>& costs) {
    constexpr int kColumns = 4;
    // A row is the button with a gap above and below: 78 + 2 * 4.85 = 87.7. The panel is three
    // column steps and a button wide: 3 * 132 + 120 = 516.
    constexpr float kColumn = 132, kRow = 87.7f, kGap = 4.85f;
    constexpr Size kButton(120, 78);
    // Rounded up: 9 costs give 12 / 4 = 3 rows, 8 give 11 / 4 = 2, and none gives 0.
    const int rows = (static_cast<int>(costs.size()) + kColumns - 1) / kColumns;
    auto* panel = Node::create();
    panel->setContentSize(Size(516, static_cast<float>(rows) * kRow));
    int place = 0;
    for (int cost : costs) {
        auto* toggle = ToggleLabelButton::create(std::to_string(cost), kButton);
        // Fills from left to right and then downwards; y is taken from the top edge. The sixth
        // cost has place 5, so column 1 and row 1: x is 60 + 132 = 192, and y lies 4.85 + 39 +
        // 87.7 = 131.55 below the top.
        toggle->setPosition(kButton.width / 2 + kColumn * static_cast<float>(place % kColumns),
                            panel->getContentSize().height - kGap - kButton.height / 2 -
                                kRow * static_cast<float>(place / kColumns));
        toggle->setOn(std::count(info.costs.begin(), info.costs.end(), cost) > 0);
        panel->addChild(toggle);
        toggles[cost] = toggle;
        ++place;
    }
    return panel;
}

void Dialog::decide(const Decided& decided) const {
    engine::SettingsStore::setBool(kBugMaxOnly, bugMaxOnly);
    engine::SettingsStore::flush();
    FilterInfo info;
    // The map runs by rising cost, which keeps the order that FilterInfo promises, however the
    // costs were offered.
    for (const auto& [cost, toggle] : toggles) {
        if (toggle->isOn()) info.costs.push_back(cost);
    }
    if (decided) decided(info, bugMaxOnly);
}
