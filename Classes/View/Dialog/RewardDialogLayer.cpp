/*
 * Fills a dialog layout with one reward's picture and title, and hands the caller's function on to
 * leave when the player closes it.
 */
#include "Classes/View/Dialog/RewardDialogLayer.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

RewardDialogLayer* RewardDialogLayer::show(GiftItemModel* reward, std::function<void()> onClosed) {
    auto* dialog = engine::make<RewardDialogLayer>(reward, std::move(onClosed));
    // Named in full because this class's own static show hides the inherited one.
    if (dialog) dialog->DialogLayerBase::show();
    return dialog;
}

bool RewardDialogLayer::init(GiftItemModel* reward, std::function<void()> closed) {
    // Must come first: the steps below look up their nodes in the layout.
    if (!open("View/VeskenDialog.ccbi")) return false;
    onClosed = std::move(closed);
    layout->whenTapped("btn_close", [this] { backPressed(); });
    showRewardPicture(*reward, layout->GetUIComponent<engine::Sprite>("icon"),
                      layout->GetUIComponent<Thumbnail>("thumb"), StackCount::Shown);
    layout->setText("title", Formatter::getGiftTitleFrom(reward));
    return true;
}
