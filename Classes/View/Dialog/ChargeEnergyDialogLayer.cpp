#include "Classes/View/Dialog/ChargeEnergyDialogLayer.h"

#include "Classes/View/Battle/AutoPlaySettingDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using Quorvane::Localized;

namespace {

std::string text(const std::string& key) {
    return Localized::textOf("ChargeEnergyDialogLayer", key);
}

bool hasPolygons() {
    return My::player()->getPolygon() > 0;
}

}  // namespace

ChargeEnergyDialogLayer* ChargeEnergyDialogLayer::showDialog(StageModel* stage,
                                                             const std::function<void()>& charged,
                                                             Node* parent) {
    auto* dialog = engine::make<ChargeEnergyDialogLayer>(stage, charged);
    if (dialog) dialog->show(parent);
    return dialog;
}

bool ChargeEnergyDialogLayer::init(StageModel* wanted, const std::function<void()>& then) {
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    stage = wanted;
    charged = then;
    setMessage(text(std::string(hasPolygons() ? "CONFIRM_CHARGE_ENERGY" : "CONFIRM_PURCHASE_POLYGON") +
                    (stage ? "" : "_NO_ITEMS")));
    setDialogType(DialogType::YesNo);
    return true;
}

void ChargeEnergyDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    if (!isVisible() || node->getTag() != Yes) return DialogLayer::OnTouchEnded(touch, node);
    hasPolygons() ? askAgain() : goToShop();
}

void ChargeEnergyDialogLayer::goToShop() {
    DefaultTransition::transitToShop();
    const Vector<Node*> children(engine::Director::getInstance()->getRunningScene()->getChildren());
    for (Node* child : children) {
        if (auto* settings = dynamic_cast<AutoPlaySettingDialogLayer*>(child)) settings->close();
    }
    pushButtonToClose(Yes);
}

// It waits behind the second question.
void ChargeEnergyDialogLayer::askAgain() {
    setVisible(false);
    auto answered = [this](DialogLayerBase*, ButtonID button) {
        button == Yes ? charge() : pushButtonToClose(button);
    };
    DialogLayer* reminder = DialogLayer::showYesNoDialog(
        text("CONFIRM_CHARGE_ENERGY_REMIND") + text("LEGAL_NOTICE"), engine::whileAlive(this, answered));
    if (!reminder) return pushButtonToClose(No);
    if (getFixedPriority() != 0) reminder->setFixedPriority(getFixedPriority() - 2);
}

void ChargeEnergyDialogLayer::charge() {
    loading = LoadingLayer::hold(this);
    keeper = ShopKeeper::create();
    keeper->setDelegate(this);
    stage ? keeper->charge(stage->getAreaId(), stage->getStageId()) : keeper->charge();
}

void ChargeEnergyDialogLayer::chargeSucceeded() {
    loading = nullptr;
    const auto then = std::exchange(charged, nullptr);
    close();
    if (then) then();
}

void ChargeEnergyDialogLayer::chargeFailed(int code) {
    loading = nullptr;
    const int priority = getFixedPriority();
    close();
    DialogLayer* reason = DialogLayer::showOKDialog(Localized::textOf(code), nullptr);
    if (reason && priority != 0) reason->setFixedPriority(priority - 2);
}
