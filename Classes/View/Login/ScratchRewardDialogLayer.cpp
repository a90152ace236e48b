/*
 * Shows a reward that is settled before the boxes appear, so the player's choice only decides
 * which box displays it. Control runs one way: init arms the boxes, the first tap goes to pick,
 * the end of that box's timeline to revealed, and from there the reward dialog leads to canClose.
 * Until that is set, backPressed refuses to leave, so the completion can't run too early. From
 * revealed on, a timer keeps the time to the next draw current.
 */
#include "Classes/View/Login/ScratchRewardDialogLayer.h"

#include "Classes/View/Dialog/RewardDialogLayer.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Home/ScratchModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using Boxes = ScratchDialogLayer::ScratchRewardDialogLayer;

namespace {

// Goes into names: the layout needs box1 to box5 and btn_box1 to btn_box5.
constexpr int kBoxes = 5;

}  // namespace

Boxes* Boxes::showDialog(GiftItemModel* reward, const Completion& done) {
    auto* dialog = engine::make<ScratchRewardDialogLayer>(reward, done);
    if (dialog) dialog->show();
    return dialog;
}

bool Boxes::init(GiftItemModel* drawn, const Completion& done) {
    if (!open("View/Common_UI_Dialog_scratchbonus02.ccbi")) return false;
    layout->setPosition(Vec2(getContentSize()) * 0.5f);  // its boxes lie around its own corner
    reward = drawn;
    completion = done;
    const ScratchModel* card = ScratchModel::createFromDate();  // its time may just have ended
    for (int number = 1; number <= kBoxes; ++number) {
        layout->whenTapped(Number::format(number, "btn_box%d"), [this, number] { pick(number); });
        // Without a card the boxes keep the layout's own pictures but can still be tapped.
        if (!card) continue;
        const std::string picture = Number::format(number, card->getButtonImageFileName());
        layout->GetChildLayer(Number::format(number, "box%d"))
            ->setPicture("box", ImageStore::getImage(picture));
    }
    if (card && !card->getTitleImageFileName().empty())
        layout->setPicture("title", ImageStore::getImage(card->getTitleImageFileName()));
    layout->whenTapped("btn_close", [this] { backPressed(); });
    layout->setShown("btn_close", false);
    layout->setShown("next_countdown", false);
    return true;
}

void Boxes::pick(int number) {
    // Yields the old value while setting the new one: the first tap gets false and goes on, a
    // later one on whichever box gets true and stops.
    if (std::exchange(isPicked, true)) return;
    UILayer* box = layout->GetChildLayer(Number::format(number, "box%d"));
    showRewardPicture(*reward, box->GetUIComponent<engine::Sprite>("icon"),
                      box->GetUIComponent<Thumbnail>("thumb"), StackCount::Shown);
    Drelm::Framework::UI::playTimelineThen(box, "item_rare",
                                           engine::whileAlive(this, [this] { revealed(); }));
}

void Boxes::revealed() {
    constexpr float kInterval = 0.1f;
    const std::function<void()> seen = engine::whileAlive(this, [this] {
        canClose = true;
        layout->setShown("btn_close", true);
    });
    // If no reward dialog opens, nothing else would call seen, and the player could never close
    // the boxes.
    if (!RewardDialogLayer::show(reward, seen)) seen();
    schedule([this](float) { countDown(); }, kInterval,
             "ScratchDialogLayer::ScratchRewardDialogLayer::countDown");
}

void Boxes::countDown() {
    // 3725 seconds are shown as 1, 2 and 5: hours, then minutes and seconds below 60. At 0 or less
    // the label is hidden.
    const int seconds = static_cast<int>(nextDraw().getTimeSpanIn(Quorvane::TimeUnits::Seconds));
    layout->setShown("next_countdown", seconds > 0);
    layout->setText("next_countdown",
                    Number::format(seconds / 3600, seconds / 60 % 60, seconds % 60,
                                   Quorvane::Localized::textOf("ScratchDialogLayer", "NEXT_DRAW")));
}
