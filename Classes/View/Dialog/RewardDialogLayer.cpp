#include "Classes/View/Dialog/RewardDialogLayer.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <utility>

using Quorvane::Localized;

namespace {

// "" for what has no name: the layout's own title stays.
std::string nameOf(const GiftItemModel& reward) {
    static constexpr std::pair<GiftType, const char*> kNames[] = {
        {GiftType::Polygon, "POLYGON"}, {GiftType::Bit, "BIT"},     {GiftType::Link, "LINK"},
        {GiftType::Ghost, "GHOST"},     {GiftType::Title, "TITLE"},
    };
    if (reward.getUnit()) return reward.getUnit()->getName();
    if (reward.getItem()) return reward.getItem()->getName();
    for (const auto& [type, key] : kNames) {
        if (type == reward.getType()) return Localized::textOf("RewardDialogLayer", key);
    }
    return "";
}

}  // namespace

RewardDialogLayer* RewardDialogLayer::show(GiftItemModel* reward, std::function<void()> onClosed) {
    auto* dialog = engine::make<RewardDialogLayer>(reward, std::move(onClosed));
    if (dialog) dialog->DialogLayerBase::show();
    return dialog;
}

bool RewardDialogLayer::init(GiftItemModel* reward, std::function<void()> closed) {
    if (!open("View/VeskenDialog.ccbi")) return false;
    onClosed = std::move(closed);
    layout->whenTapped("btn_close", [this] { backPressed(); });
    showRewardPicture(*reward, layout->GetUIComponent<engine::Sprite>("icon"),
                      layout->GetUIComponent<Thumbnail>("thumb"), StackCount::Shown);
    const std::string name = nameOf(*reward);
    if (!name.empty())
        layout->setText("title", name + Quorvane::Number::format(reward->getQuantity(), " x %d"));
    return true;
}
