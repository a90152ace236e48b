#include "Classes/View/Widget/Panel/MaterialUnitPanel.h"

#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

constexpr std::size_t kPlaces = 5;

// The place of "Material_1" is 0; -1 for other buttons.
int placeOf(const Node* node) {
    const std::string name = UIInputComponent::nameOf(node), start = "Material_";
    return name.compare(0, start.size(), start) == 0 ? std::atoi(name.c_str() + start.size()) - 1 : -1;
}

bool isReminded(StageModel* stage) {
    const auto* schedule = PushNotificationQuestScheduleModel::create(stage->getAreaId());
    return schedule && schedule->getQuestPushStatus() != QuestPushStatus::NotSet;
}

}  // namespace

MaterialUnitPanel* MaterialUnitPanel::create() {
    return engine::make<MaterialUnitPanel>();
}

bool MaterialUnitPanel::readLayout(const std::string& file) {
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layout || !Layer::init()) return false;
    addChild(layout);
    return true;
}

bool MaterialUnitPanel::init() {
    if (!readLayout("View/Unit_MaterialUnit.ccbi")) return false;
    for (std::size_t place = 1; place <= kPlaces; ++place)
        layout->AddInputDelegate("Material_" + std::to_string(place), this);
    setUnits(Units(), true);
    showBugs({});
    setReservi({});
    setUnitAttributes({});
    return true;
}

void MaterialUnitPanel::onEnter() {
    Layer::onEnter();
    layout->playTimeline("Default Timeline");
}

// ---- The places ----

void MaterialUnitPanel::fillSlot(Node* button, Node* face, Thumbnail* thumbnail, ThumbnailViewModel* unit,
                                 bool showEmptyButton) {
    using Status = ThumbnailViewModel::IndicateStatuses;
    const bool isShown = unit || showEmptyButton;
    button->setVisible(isShown);
    if (auto* responsive = dynamic_cast<ResponsiveUINodeButton*>(button)) responsive->clearHighlightCache();
    face->setVisible(!unit);
    thumbnail->setVisible(unit);
    if (!unit) return thumbnail->clear();
    const UnitModel* model = unit->getUnit();
    const bool isStack = model && (model->isEnhanceMaterial() || model->isAwakeMaterial());
    unit->setStatus(isStack ? Status::Count : Status::Level);
    thumbnail->set(unit);
}

void MaterialUnitPanel::setUnits(const Units& units, bool showEmptyButtons) {
    for (std::size_t i = 0; i < kPlaces; ++i) {
        const std::string number = std::to_string(i + 1);
        fillSlot(layout->GetUIComponent("Material_" + number), layout->GetUIComponent("Empty_" + number),
                 layout->GetUIComponent<Thumbnail>("Thumb_" + number), i < units.size() ? units[i] : nullptr,
                 showEmptyButtons);
    }
}

void MaterialUnitPanel::setUnits(const Units& units, const std::vector<int>& bugs, bool showEmptyButtons) {
    setUnits(units, showEmptyButtons);
    showBugs(bugs);
}

void MaterialUnitPanel::setUnits(const Vector<UnitModel*>& units, bool showEmptyButtons) {
    setUnits(ThumbnailViewModel::createViewModelsFrom(units), showEmptyButtons);
}

void MaterialUnitPanel::setUnits(const Vector<UnitModel*>& units, const std::vector<int>& bugs,
                                 bool showEmptyButtons) {
    setUnits(ThumbnailViewModel::createViewModelsFrom(units), bugs, showEmptyButtons);
}

// ---- Marks under them ----

void MaterialUnitPanel::showBugs(const std::vector<int>& bugs) {
    for (std::size_t i = 0; i < kPlaces; ++i) {
        const std::string label = "bug" + std::to_string(i + 1);
        const bool isShown = i < bugs.size() && bugs[i] > 1;
        layout->setShown(label, isShown);
        if (isShown) layout->setText(label, "b" + std::to_string(bugs[i]));
    }
}

void MaterialUnitPanel::setReservi(const Units& units) {
    for (std::size_t i = 0; i < kPlaces; ++i) {
        const std::string mark = "Reservation" + std::to_string(i + 1);
        UnitModel* unit = i < units.size() ? units[i]->getUnit() : nullptr;
        const Vector<StageModel*> stages = unit ? unit->getHabitats() : Vector<StageModel*>();
        const bool isOn = std::any_of(stages.begin(), stages.end(), isReminded);
        layout->setShown(mark + "_ON", isOn);
        layout->setShown(mark + "_OFF", !stages.empty() && !isOn);
    }
}

void MaterialUnitPanel::setUnitAttributes(const Units& units) {
    constexpr std::pair<UnitColor, const char*> kMarks[] = {{UnitColor::Red, "fire_"},
                                                            {UnitColor::Green, "wood_"},
                                                            {UnitColor::Blue, "aqua_"},
                                                            {UnitColor::Yellow, "elec_"}};
    for (std::size_t i = 0; i < kPlaces; ++i) {
        const UnitModel* unit = i < units.size() ? units[i]->getUnit() : nullptr;
        for (const auto& [color, mark] : kMarks)
            layout->setShown(mark + std::to_string(i + 1), unit && unit->getColor() == color);
    }
}

void MaterialUnitPanel::setCost(int cost) {
    layout->setText("bit", std::to_string(cost));
}

// ---- Touches ----

void MaterialUnitPanel::OnTouchEnded(Touch*, Node* node) {
    if (const int place = placeOf(node); place >= 0) tell(tapped, place);
}

void MaterialUnitPanel::OnPressed(Touch*, Node* node, int) {
    if (const int place = placeOf(node); place >= 0) tell(pressed, place);
}
