#include "Classes/View/Widget/Thumbnail/RewardGrid.h"

#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "platform/engine/drawing/Sprite.h"

namespace {

constexpr float kPitch = 110, kPicture = 100;

// A unit shows its own picture, all else lies in a frame.
Node* showReward(const GiftItemModel& reward) {
    if (reward.getType() == GiftType::Unit) {
        auto* thumbnail = Thumbnail::create(kPicture, kPicture);
        showRewardPicture(reward, nullptr, thumbnail, StackCount::Shown);
        return thumbnail;
    }
    auto* frame = engine::Sprite::create("00_common/ItemList/bgi_itemflame_02.png");
    frame->setScale(kPicture / frame->getContentSize().width);
    auto* icon = engine::Sprite::create();
    showLargeReward(reward, icon, nullptr);
    icon->setPosition(Vec2(frame->getContentSize()) * 0.5f);
    frame->addChild(icon);
    ViewHelper::applyCount(icon, reward.getQuantity());
    return frame;
}

}  // namespace

void placeRewards(Node* place, const Vector<GiftItemModel*>& rewards) {
    constexpr int kInARow = 3;
    const Size view = place->getContentSize();
    const int rows = (static_cast<int>(rewards.size()) + kInARow - 1) / kInARow;
    const Size all(view.width, kPitch * static_cast<float>(rows));
    auto* panel = Node::create();
    panel->setContentSize(all);
    int index = 0;
    for (const GiftItemModel* reward : rewards) {
        Node* picture = showReward(*reward);
        picture->setPosition(view.width / 2 + kPitch * static_cast<float>(index % kInARow - 1),
                             all.height - kPitch * (static_cast<float>(index / kInARow) + 0.5f));
        panel->addChild(picture);
        ++index;
    }
    auto* list = Quorvane::ScrollView::create(view, panel);
    list->setDirection(engine::ScrollDirection::vertical);
    list->setGLContentOffset(Vec2());
    placeList(place, list)->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
}
