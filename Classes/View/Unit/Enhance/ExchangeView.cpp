#include "Classes/View/Unit/Enhance/ExchangeView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UISpriteButton;
using Quorvane::Number;
using View = ReduceLimitbreaksView::ExchangeView;

namespace {

constexpr int kBitsForOne = 1000;

// What can be given up, by its words in the names of buttons and of labels.
struct Figure {
    const char *button, *label;
    int (UnitModel::*getCount)() const;
    void (UnitModel::*setCount)(int);
    long long (UnitModel::*getTotal)();
};
constexpr Figure kValues[] = {
    {"btn_Hp", "HP", &UnitModel::getHpPlusCount, &UnitModel::setHpPlusCount, &UnitModel::getHpTotal},
    {"btn_Attack", "Attack", &UnitModel::getAttackPlusCount, &UnitModel::setAttackPlusCount,
     &UnitModel::getAttackTotal},
    {"btn_Heal", "Heal", &UnitModel::getHealPlusCount, &UnitModel::setHealPlusCount,
     &UnitModel::getHealTotal},
};

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ReduceLimitbreaksView", key);
}

void enable(UILayer* layout, const std::string& button, bool on) {
    if (auto* input = dynamic_cast<UIInputComponent*>(layout->GetUIComponent(button))) input->SetEnabled(on);
    layout->setShown(button + "_disabled", !on);
}

void showFigures(UILayer* layout, const std::string& when, UnitModel& unit) {
    for (const Figure& value : kValues) {
        layout->setText(when + value.label, Number::toString((unit.*value.getTotal)()));
        layout->setText(when + "Plus" + value.label, Number::toString((unit.*value.getCount)()));
    }
    layout->setText(when + "PlusTotal", Number::format(unit.getPlusCount(), "+%d"));
}

}  // namespace

View* View::create(ReduceLimitbreaksKeeper* keeper) {
    return engine::make<ExchangeView>(keeper);
}

bool View::init(ReduceLimitbreaksKeeper* server) {
    constexpr float kNameWidth = 400;
    if (!ViewBase::init() || !server->getBaseUnit()) return false;
    keeper = server;
    now = keeper->getBaseUnit();
    after = UnitModel::createFromSeq(now->getSeq());
    layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_AppleChange.ccbi");
    if (!after || !layout) return false;
    addChild(layout);
    for (const Figure& value : kValues) {
        for (const char* way : {"Plus", "Minus"}) {
            const std::string name = std::string(value.button) + way;
            layout->AddInputDelegate(name, this);
            if (auto* button = layout->GetUIComponent<UISpriteButton>(name))
                button->setPressedRepeatedly(true);
        }
    }
    layout->whenTapped("btn_exchange", [this] { ask(); });
    layout->whenTapped("btn_reset", [this] { reset(); });
    if (auto* thumbnail = layout->GetUIComponent<Thumbnail>("BaseThumb"))
        thumbnail->set(ThumbnailViewModel::create(now));
    if (auto* picture = layout->getOptionalComponent<engine::Sprite>("picture"))
        now->applyImage(picture, false);
    layout->setText("Unit_Name", now->getName());
    if (auto* label = layout->GetUIComponent<engine::Label>("Unit_Name"))
        ViewHelper::unitLabelShorten(label, kNameWidth);
    if (auto* icon = layout->GetUIComponent<BugIcon>("bug")) icon->show(now);
    if (auto* icon = layout->GetUIComponent<PotentialIcon>("PotentialAbility")) {
        icon->show(now);
        icon->setVisible(!now->getValidPotentials().empty());
    }
    updateView();
    return true;
}

void View::onEnter() {
    ViewBase::onEnter();
    keeper->setDelegate(this);
    Bars{Footer::Unit, "REDUCE_LIMITBREAKS", text("EXCHANGE_CAPTION")}.show();
}

int View::getGivenUp() const {
    return now->getPlusCount() - after->getPlusCount();
}

void View::updateView() {
    showFigures(layout, "Now", *now);
    showFigures(layout, "After", *after);
    for (const Figure& value : kValues) {
        const int kept = (after->*value.getCount)();
        enable(layout, std::string(value.button) + "Plus", kept < (now->*value.getCount)());
        enable(layout, std::string(value.button) + "Minus", kept > 0);
    }
    layout->setText("bit", Number::separate(getGivenUp() * kBitsForOne));
    enable(layout, "btn_exchange", getGivenUp() > 0);
    enable(layout, "btn_reset", getGivenUp() != 0);
}

// ---- What the player gives up ----

void View::step(Node* button, int size) {
    const std::string name = UIInputComponent::nameOf(button);
    for (const Figure& value : kValues) {
        const bool isPlus = name == std::string(value.button) + "Plus";
        if (!isPlus && name != std::string(value.button) + "Minus") continue;
        const int kept = (after->*value.getCount)() + (isPlus ? size : -size);
        (after->*value.setCount)(std::min(std::max(kept, 0), (now->*value.getCount)()));
        updateView();
    }
}

void View::OnPressed(Touch*, Node* node, int repeat) {
    constexpr int kSlowSteps = 10;
    step(node, repeat < kSlowSteps ? 1 : 10);
}

void View::OnTouchEnded(Touch*, Node* node) {
    step(node, 1);
}

void View::reset() {
    if (UnitModel* stored = UnitModel::createFromSeq(now->getSeq())) after = stored;
    updateView();
}

// ---- The exchange ----

void View::ask() {
    const std::string question = Quorvane::String::format(
        Number::toString(getGivenUp()), Number::separate(getGivenUp() * kBitsForOne), text("CONFIRM_REDUCE"));
    DialogLayer::showYesNoDialog(
        question,
        [this](auto*, auto button) {
            if (button != DialogLayer::Yes) return;
            loading = LoadingLayer::hold(this);
            keeper->reduce(after->getHpPlusCount(), after->getAttackPlusCount(), after->getDefensePlusCount(),
                           after->getHealPlusCount());
        },
        this);
}

void View::successReduce() {
    loading = nullptr;
    Quorvane::AudioManager::getInstance()->playEffect("ChangeManaSE");
    DialogLayer::showOKDialog(text("SUCCESS_REDUCE"), nullptr, this);
    updateView();
}

void View::failReduce(int code) {
    giveUp(loading, code);
}
