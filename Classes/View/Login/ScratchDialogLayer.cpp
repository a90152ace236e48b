/*
 * Offers a scratch card that costs bits and fetches its reward. init needs a card and the layout,
 * notes the bits held and asked for, and uses nextDraw to tell whether a draw is open. A tap on
 * btnLeft compares the bits and sends the request through a RewardKeeper; the answer comes back to
 * successReceiveReward or failReceiveReward. After a draw the completion goes to the reward
 * dialog, while btnRight closes without calling it here.
 */
#include "Classes/View/Login/ScratchDialogLayer.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Login/ScratchRewardDialogLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Home/ScratchModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Listener.h"

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Quorvane::Number;

namespace {

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("ScratchDialogLayer", key);
}

}  // namespace

ScratchDialogLayer* ScratchDialogLayer::showDialog(const Completion& drawn) {
    auto* dialog = engine::make<ScratchDialogLayer>(drawn);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::ZeroButton, "", "", "");
    dialog->show();
    return dialog;
}

DateTime ScratchDialogLayer::nextDraw() {
    const auto& times = My::player()->getNextRewardAvailableTimes();
    const auto found = times.find(RewardAvailableType::Scratch);
    // Without an entry there is nothing to wait for, so the present moment stands in.
    return found == times.end() ? DateTime::now(true) : found->second;
}

bool ScratchDialogLayer::init(const Completion& drawn) {
    constexpr int kNoCard = -9000;
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    const ScratchModel* card = ScratchModel::createFromDate();
    // Without a card the failure is shown and init returns false, so showDialog gives null.
    if (!card) {
        showFailure(kNoCard, nullptr);
        return false;
    }
    contentLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Common_UI_Dialog_scratchbonus01.ccbi");
    if (!contentLayer) return false;
    setBackgroundColor(engine::Color4B(255, 255, 255, 204));
    setContent(contentLayer);
    completion = drawn;
    scratchId = card->getScratchId();
    // Read once, when the dialog opens; a later tap is judged by this number.
    heldBits = My::player()->getBit();
    usedBits = card->getUseBit();
    contentLayer->setPicture("top_sprite", ImageStore::getImage(card->getImageFileName()));
    if (!card->getTitleImageFileName().empty())
        contentLayer->setPicture("title", ImageStore::getImage(card->getTitleImageFileName()));
    contentLayer->setText("have_bits", Number::separate(heldBits));
    contentLayer->setText("use_bits", Number::separate(usedBits));
    for (const char* button : {"btnLeft", "btnRight"}) contentLayer->AddInputDelegate(button, this);
    const bool isAvailable = nextDraw() <= DateTime::now(true);
    setEnabledScratchButton(isAvailable);
    showWindow(isAvailable);
    return true;
}

// A new draw comes at 2, 10 and 18 o'clock in Japan; the player reads his own clock.
void ScratchDialogLayer::showWindow(bool isAvailable) {
    constexpr int kHours[] = {2, 10, 18}, kLength = 8;
    contentLayer->setText("challenge", textOf(isAvailable ? "CHALLENGE" : "NEXT_CHALLENGE"));
    const DateTime moment = isAvailable ? DateTime::now(true) : nextDraw();
    const int hour = moment.getHours();
    int window = 3;
    // Window 1 covers the hours 2 to 9 and window 2 those from 10 to 17; the rest, 18 to 23 and 0
    // to 1, is window 3.
    if (hour >= kHours[0] && hour < kHours[2]) window = hour < kHours[1] ? 1 : 2;
    // Moves to the full hour at which the window opens: 13:25:40 loses 3 hours, 25 minutes and 40
    // seconds and becomes 10:00. At 1 o'clock it goes 17 hours forward, to 18:00 of the same day;
    // the text has hours and minutes but no date.
    const DateTime start = moment.addHours(kHours[window - 1] - hour)
                               .addMinutes(-moment.getMinutes())
                               .addSeconds(-moment.getSeconds());
    contentLayer->setText("challenge_time1", Quorvane::String::format(
                                                 start.toDisplayString("%H:%M"),
                                                 start.addHours(kLength).toDisplayString("%H:%M"),
                                                 textOf(Number::format(window, "CHALLENGE_TIME%d").c_str())));
}

void ScratchDialogLayer::setEnabledScratchButton(bool enabled) {
    auto* button = contentLayer->GetUIComponent<Drelm::Framework::UI::Component::UINodeButton>("btnLeft");
    button->setTouchEnabled(enabled);
    const engine::Color3B tint = enabled ? engine::Color3B::white : engine::Color3B(166, 166, 166);
    for (Node* child : button->getChildren()) child->setColor(tint);
}

void ScratchDialogLayer::onKeyReleased(engine::KeyCode key, Event*) {
    // While the loading layer is up the key does nothing, because the answer comes to this dialog,
    // which has to be there.
    if (key == engine::KeyCode::back && !LoadingLayer::isShowing()) close();
}

void ScratchDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name == "btnRight") return close();
    if (name != "btnLeft") return DialogLayer::OnTouchEnded(touch, node);
    // Just enough will do: 100 held and 100 needed goes through, 99 opens the shortage dialog.
    if (heldBits >= usedBits) return getScratchReward();
    showOneButtonDialog(textOf("SHORTAGE_BITS"), textOf("CLOSE"), nullptr);
}

void ScratchDialogLayer::getScratchReward() {
    loading = LoadingLayer::hold(this);  // a link may lead away before the answer
    keeper = RewardKeeper::create();
    // Set before the request, as the answer comes through the delegate. The keeper is a member
    // because the rewards are read from it then.
    keeper->setDelegate(this);
    keeper->recieveScratchReward(scratchId, usedBits);
}

void ScratchDialogLayer::successReceiveReward() {
    loading = nullptr;
    const auto& rewards = keeper->getRewards();
    // The first reward is shown and its dialog takes over the completion. With no reward or no
    // dialog the completion runs here instead, so the caller isn't left waiting.
    if (rewards.empty() || !ScratchRewardDialogLayer::showDialog(rewards.front(), completion)) {
        if (completion) completion();
    }
    close();
}

void ScratchDialogLayer::failReceiveReward(int code) {
    giveUp(loading, code);
}
