#include "Classes/View/Dialog/FolderExpandDialog.h"

#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/Slider.h"

#include <algorithm>
#include <limits>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Drelm::Framework::UI::Component::UISpriteButton;
using Quorvane::Number;

namespace {

constexpr int kPlaces = 5, kPrice = 10, kMostSteps = 50;
constexpr const char *kMore = "btn_increaseOne", *kLess = "btn_decreaseOne";

int mostSteps() {
    const PlayerModel* player = My::player();
    const int limit =
        Quorvane::MyBase::application()->getConstantAsInt("FOLDER_SIZE_MAX", std::numeric_limits<int>::max());
    return std::min({player->getPolygon() / kPrice, kMostSteps, (limit - player->getFolderSize()) / kPlaces});
}

Vector<GuidanceModel*> guidances() {
    return GuidanceModel::createFromDisplayPlace("FolderExpandDialog", My::player()->getRank());
}

}  // namespace

FolderExpandDialog* FolderExpandDialog::showDialog(const Answered& answered) {
    auto* dialog = engine::make<FolderExpandDialog>(answered);
    if (dialog) dialog->show();
    return dialog;
}

bool FolderExpandDialog::init(const Answered& function) {
    if (!DialogLayerBase::init(nullptr, nullptr)) return false;
    answered = function;
    shownColor = engine::Color4B(255, 255, 255, 204);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Folder_Expand_Dialog.ccbi");
    if (!layout) return false;
    content->addChild(layout);
    for (const char* name : {kMore, kLess, "btn_left", "btn_right", "hint"})
        layout->AddInputDelegate(name, this);
    for (const char* name : {kMore, kLess}) {
        if (auto* button = layout->GetUIComponent<UINodeButton>(name)) button->setPressedRepeatedly(true);
    }
    most = mostSteps();
    layout->setText("max_label", Number::toString(std::max(most, 0)));
    if (!addSlider()) return false;
    updateLabels();
    return true;
}

bool FolderExpandDialog::addSlider() {
    Node* place = layout->GetUIComponent("voiceControlSlider");
    slider = engine::Slider::create("extensions/sliderTrack.png", "extensions/sliderProgress.png",
                                    "extensions/sliderThumb.png");
    if (!place || !slider) return false;
    slider->setPosition(Vec2(place->getContentSize()) * 0.5f);
    slider->setMinimumValue(1);
    slider->setMaximumValue(static_cast<float>(std::max(most, 1)));
    slider->setValue(1);
    slider->setEnabled(most > 1);
    slider->addTarget(this, static_cast<engine::ControlHandler>(&FolderExpandDialog::sliderMoved),
                      engine::ControlEvent::valueChanged);
    place->addChild(slider);
    return true;
}

// ---- What it shows ----

void FolderExpandDialog::sliderMoved(Ref*, engine::ControlEvent) {
    count = static_cast<int>(slider->getValue());
    updateLabels();
}

void FolderExpandDialog::refleshDisplay(int change) {
    count = std::clamp(count + change, 1, std::max(most, 1));
    slider->setValue(static_cast<float>(count));
}

void FolderExpandDialog::updateLabels() {
    const int size = My::player()->getFolderSize();
    layout->setText("before_folder_label", Number::toString(size));
    layout->setText("after_folder_label", Number::toString(size + (most > 0 ? count * kPlaces : 0)));
    layout->setText("label_loop_count", Number::toString(count));
    if (auto* price = layout->GetUIComponent<Quorvane::MultiColorLabel>("polygon_text")) {
        price->setDefaultColor({65, 66, 88});
        price->setDefaultSize(24);
        price->setString(Number::format(
            count * kPrice, Quorvane::Localized::textOf("ShopView", "EXPAND_FOLDER_DIALOG_TEXT")));
    }
    const std::pair<const char*, bool> buttons[] = {
        {kLess, count > 1}, {kMore, count < most}, {"btn_left", most > 0}};
    for (const auto& [name, usable] : buttons) {
        layout->setShown(std::string(name) + "_gray", !usable);
        if (auto* button = layout->GetUIComponent<UINodeButton>(name)) button->setTouchEnabled(usable);
    }
}

void FolderExpandDialog::onEnter() {
    DialogLayerBase::onEnter();
    setOpacity(0);
    runAction(engine::FadeTo::create(0.2f, shownColor.a));
    layout->setScale(0.5f);
    layout->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(0.5f, 1), 0.22f));
    const auto help = guidances();
    layout->setShown("hint", !help.empty());
    if (!help.empty()) GuidanceDialogLayer::show(help, true, 0);
}

// ---- Touches ----

void FolderExpandDialog::step(Node* button, int size) {
    const std::string name = UIInputComponent::nameOf(button);
    if (name == kMore) refleshDisplay(size);
    if (name == kLess) refleshDisplay(-size);
}

void FolderExpandDialog::OnPressed(Touch*, Node* node, int repeat) {
    constexpr int kSlowSteps = 10;
    step(node, repeat < kSlowSteps ? 1 : 10);
}

void FolderExpandDialog::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_left" || name == "btn_right") return answer(name == "btn_left");
    if (name == "hint") {
        GuidanceDialogLayer::show(guidances(), false, 0);
        return;
    }
    step(node, 1);
}

void FolderExpandDialog::onKeyReleased(engine::KeyCode key, Event*) {
    if (key == engine::KeyCode::back) answer(false);
}

void FolderExpandDialog::answer(bool expand) {
    const auto function = std::exchange(answered, nullptr);
    if (!function) return;
    const RefPtr<FolderExpandDialog> alive = this;
    close();
    function(expand, expand ? count * kPrice : 0);
}

void FolderExpandDialog::setFixedPriority(int priority) {
    ahead.set(this, priority, true, Quorvane::FixedPriorityListener::replaces);
    const int before = priority == 0 ? 0 : priority - 1;
    for (const char* name : {kMore, kLess, "btn_left", "btn_right"}) {
        if (auto* button = layout->GetUIComponent<UINodeButton>(name)) button->setFixedPriority(before);
    }
    if (auto* hint = layout->GetUIComponent<UISpriteButton>("hint")) hint->setFixedPriority(before);
}
