#include "Classes/View/Dialog/FolderExpandDialog.h"

#include "Classes/View/Dialog/CountSlider.h"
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
    for (const char* name : {"btn_left", "btn_right", "hint"}) layout->AddInputDelegate(name, this);
    steps = CountSlider::create(layout, [this] { updateLabels(); });
    if (!steps) return false;
    const int most = mostSteps();
    layout->setText("max_label", Number::toString(std::max(most, 0)));
    steps->setMost(most);
    return true;
}

// ---- What it shows ----

void FolderExpandDialog::updateLabels() {
    const int size = My::player()->getFolderSize(), count = steps->getCount();
    const bool canPay = steps->getMost() > 0;
    layout->setText("before_folder_label", Number::toString(size));
    layout->setText("after_folder_label", Number::toString(size + count * kPlaces));
    layout->setText("label_loop_count", Number::toString(count));
    if (auto* price = layout->GetUIComponent<Quorvane::MultiColorLabel>("polygon_text")) {
        price->setDefaultColor({65, 66, 88});
        price->setDefaultSize(24);
        price->setString(Number::format(
            count * kPrice, Quorvane::Localized::textOf("ShopView", "EXPAND_FOLDER_DIALOG_TEXT")));
    }
    layout->setShown("btn_left_gray", !canPay);
    if (auto* button = layout->GetUIComponent<UINodeButton>("btn_left")) button->setTouchEnabled(canPay);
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

void FolderExpandDialog::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_left" || name == "btn_right") return answer(name == "btn_left");
    if (name == "hint") GuidanceDialogLayer::show(guidances(), false, 0);
}

void FolderExpandDialog::onKeyReleased(engine::KeyCode key, Event*) {
    if (key == engine::KeyCode::back) answer(false);
}

void FolderExpandDialog::answer(bool expand) {
    if (std::exchange(isAnswered, true)) return;
    const RefPtr<FolderExpandDialog> alive = this;
    close();
    if (answered) answered(expand, expand ? steps->getCount() * kPrice : 0);
}
