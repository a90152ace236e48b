/*
 * Lays rewards out in a grid of touchable pictures and builds the panel and the heading around it.
 * rewardGrid() asks showReward() for each picture, places it in its cell, and adds marks, shine
 * and the received stamp around or on it. placeRewards() centres such a grid in a layout's place
 * and hands it to placePage(). A touch on a picture ends in tellAbout(), which opens a screen or a
 * dialog.
 */
#include "Classes/View/Widget/Thumbnail/RewardGrid.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/StackedPage.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"

namespace {

// The side of a cell and of the picture in it, which leaves 10 between neighbours.
constexpr float kPitch = 110, kPicture = 100;

engine::Sprite* fitted(const std::string& file) {
    auto* sprite = engine::Sprite::create(file);
    // The width decides the scale for both directions, so a picture that isn't square keeps its
    // proportions.
    sprite->setScale(kPicture / sprite->getContentSize().width);
    return sprite;
}

// A unit shows its own picture, all else lies in a frame.
Node* showReward(GiftItemModel* reward) {
    auto* thumbnail = Thumbnail::create(kPicture, kPicture);
    // The callback holds its own reference, so the reward lives as long as it can be touched, even
    // when the caller's list is gone.
    thumbnail->setTarget(nullptr, [held = RefPtr<GiftItemModel>(reward)](auto*) { tellAbout(held); });
    if (reward->getType() == GiftType::Unit) {
        showRewardPicture(*reward, nullptr, thumbnail, StackCount::Shown);
        return thumbnail;
    }
    auto* frame = fitted("00_common/ItemList/bgi_itemflame_02.png");
    engine::Sprite* icon = Quorvane::QuorSprite::create();
    // The thumbnail isn't passed on here: it would be hidden for a reward that is no unit, and
    // with it the frame and the icon that are its children.
    showLargeReward(*reward, icon, nullptr);
    for (engine::Sprite* part : {frame, icon}) {
        part->setPosition(Vec2(thumbnail->getContentSize()) * 0.5f);
        thumbnail->addChild(part);
    }
    ViewHelper::applyCount(icon, reward->getQuantity());
    return thumbnail;
}

// Veil and stamp become children of the picture and so move with it. The veil goes in first, so
// that the stamp lies on top of it. Units need another veil because they have no item frame.
void stampReceived(Node* picture, bool isUnit) {
    auto* veil =
        fitted(isUnit ? "00_common/bgi_Thumb_Disabled.png" : "00_common/ItemList/bgi_itemflame_02_grey.png");
    veil->setPosition(Vec2(picture->getContentSize()) * 0.5f);
    picture->addChild(veil);
    auto* stamp = fitted("00_common/ItemList/bgi_Stagelist_get_L.png");
    stamp->setRotation(-20);
    stamp->setPosition(veil->getPosition());
    picture->addChild(stamp);
}

}  // namespace

// The unit itself decides, not the reward's type, so a reward without a unit object gets the
// dialog.
void tellAbout(GiftItemModel* reward) {
    if (UnitModel* unit = reward->getUnit())
        DefaultTransition::pushTo(UnitDetailView::create(unit), true);
    else
        ViewHelper::showItemDialog(reward);
}

Node* rewardGrid(const Vector<GiftItemModel*>& rewards, int columns, bool areReceived,
                 const std::set<int>& special) {
    // Rounded up: 7 rewards in 3 columns give (7 + 2) / 3 = 3 rows, and an empty list gives none.
    // The columns must be above zero.
    const int rows = (static_cast<int>(rewards.size()) + columns - 1) / columns;
    auto* panel = Node::create();
    panel->setContentSize(Size(kPitch * static_cast<float>(columns), kPitch * static_cast<float>(rows)));
    int index = 0;
    for (GiftItemModel* reward : rewards) {
        // The middle of the cell. Heights count from the bottom, so rows are taken off the panel's
        // height. With 7 rewards in 3 columns, index 4 is in column 1 of row 1: x = 110 * 1.5 =
        // 165 and y = 330 - 165 = 165.
        const Vec2 place(
            kPitch * (static_cast<float>(index % columns) + 0.5f),
            panel->getContentSize().height - kPitch * (static_cast<float>(index / columns) + 0.5f));
        // The mark is added before the picture and so lies beneath it; the shine further down is
        // added after it and lies above.
        if (special.count(index) > 0) {
            auto* mark = engine::NineSlice::create("00_common/card_Chosen.png");
            mark->setContentSize(Size(kPitch, kPitch));
            mark->setPosition(place);
            panel->addChild(mark);
        }
        Node* picture = showReward(reward);
        picture->setPosition(place);
        panel->addChild(picture);
        if (special.count(index) > 0) {
            auto* shine = engine::ParticleSystem::create("asset/images/effect/pfx_shine_0105.plist");
            shine->setPosition(place);
            panel->addChild(shine);
        }
        if (areReceived) stampReceived(picture, reward->getType() == GiftType::Unit);
        ++index;
    }
    return panel;
}

void placeRewards(Node* place, const Vector<GiftItemModel*>& rewards) {
    constexpr int kInARow = 3;
    const Size view = place->getContentSize();
    Node* grid = rewardGrid(rewards, kInARow);
    auto* panel = Node::create();
    // As wide as the place but as high as the grid. In a place 400 wide the grid of 330 starts at
    // 35.
    panel->setContentSize(Size(view.width, grid->getContentSize().height));
    grid->setPositionX((view.width - grid->getContentSize().width) / 2);
    panel->addChild(grid);
    placePage(place, view, panel);
}

Node* rewardHeading(const std::string& text, bool isReached) {
    auto* strip = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_StrengtheningItem.ccbi");
    // The caller gets null when the layout can't be read and has to check for it.
    if (!strip) return nullptr;
    const std::string shown = isReached ? "Orange" : "Blue";
    // The layout holds a strip in each colour. One is hidden, and the nodes filled below are found
    // by the colour's name as a prefix.
    for (const char* color : {"Orange", "Blue"}) strip->setShown(color, color == shown);
    strip->setShown(shown + "_Unit", false);  // nothing is counted here
    strip->setText(shown + "_Label", text);
    strip->setText(shown + "_Count", Quorvane::Localized::textOf("TraversalRewardListView",
                                                                 isReached ? "ACHIEVED" : "NOT_ACHIEVED"));
    return strip;
}
