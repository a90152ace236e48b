/*
 * Shows the contents of a product as a grid of pictures in a scrolling strip, with the product's
 * name below. showDialog makes the dialog and init lays it out: createGrid places one cell per
 * reward, four to a line, and createPicture fills it. The grid goes into a scroll view one cell
 * high, that into a scroll bar, and the bar and the name into the body handed to setContent.
 */
#include "Classes/View/ItemStore/ExchangeItemsDetailDialog.h"

#include "Classes/View/Widget/Thumbnail/RewardGrid.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"

#include <algorithm>

using Dialog = ItemStoreView::ExchangeItemsDetailDialog;

namespace {

constexpr int kInALine = 4;
constexpr float kCell = 120;

// Null for what nobody knows: its place stays empty.
Node* createPicture(GiftItemModel* reward) {
    const std::string picture = getRewardPicture(*reward);
    // A reward with a unit needs no picture path, so only one with neither is given up. createGrid
    // then skips it without moving the others up.
    if (!reward->getUnit() && picture.empty()) return nullptr;
    auto* thumbnail = Thumbnail::create();
    if (reward->getUnit()) {
        showRewardPicture(*reward, nullptr, thumbnail);
        thumbnail->getViewModel()->setStatus(ThumbnailViewModel::IndicateStatuses::Count);
        thumbnail->reset();
    } else {
        auto* icon = Quorvane::QuorSprite::create(picture);
        icon->setPosition(Vec2(thumbnail->getContentSize()) * 0.5f);
        ViewHelper::applyCount(icon, reward->getQuantity());
        thumbnail->addChild(icon);
    }
    // The callback holds its own reference, so the reward lives as long as the callback does, even
    // if the product lets go of it.
    thumbnail->setTarget(nullptr, [reward = RefPtr<GiftItemModel>(reward)](auto*) { tellAbout(reward); });
    return thumbnail;
}

Node* createGrid(const engine::Vector<GiftItemModel*>& rewards) {
    // Rounds up to whole lines: 5 rewards give (5 + 3) / 4 = 2, 8 give 11 / 4 = 2, and none give
    // 0.
    const int count = static_cast<int>(rewards.size()), lines = (count + kInALine - 1) / kInALine;
    Node* grid = Node::create();
    // Fewer than four rewards make the grid narrower, 3 of them 360 wide, so that init can centre
    // what is really there.
    grid->setContentSize(
        Size(kCell * static_cast<float>(std::min(count, kInALine)), kCell * static_cast<float>(lines)));
    for (int i = 0; i < count; ++i) {
        Node* picture = createPicture(rewards[static_cast<std::size_t>(i)]);
        if (!picture) continue;
        // Centres of the cells, with y counted from the bottom, so the first line is on top. Of 6
        // rewards in 2 lines, index 0 lies at (60, 180) and index 5 at (180, 60).
        picture->setPosition(kCell * (static_cast<float>(i % kInALine) + 0.5f),
                             kCell * (static_cast<float>(lines - i / kInALine) - 0.5f));
        grid->addChild(picture);
    }
    return grid;
}

}  // namespace

Dialog* Dialog::showDialog(ItemStoreProductModel* product, Node* owner) {
    auto* dialog = engine::make<Dialog>(product);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OK);
    dialog->show(nullptr, owner);
    return dialog;
}

bool Dialog::init(ItemStoreProductModel* product) {
    constexpr float kLeastWidth = 500, kGap = 30;
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    auto* name = engine::make<Quorvane::MultiColorLabel>();
    name->setDefaultColor({0, 169, 255});
    name->setDefaultSize(22);
    name->setHorizontalAlignment(engine::HAlign::center);
    name->setString(product->getName());

    Node* grid = createGrid(product->getItems());
    // Only one line shows at a time; further lines are reached by scrolling.
    auto* view = Quorvane::ScrollView::create(Size(grid->getContentSize().width, kCell), grid);
    view->setDirection(engine::ScrollDirection::vertical);
    view->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(view);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setMargin(Vec2(10, 0));

    const Size title = name->getContentSize();
    const float width = std::max({kLeastWidth, grid->getContentSize().width, title.width});
    Node* body = Node::create();
    // From the bottom: name, gap, strip, gap. With a name 30 high that is 120 + 30 + 60 = 210, and
    // the strip reaches from 60 to 180.
    body->setContentSize(Size(width, kCell + title.height + 2 * kGap));
    body->setAnchorPoint(Vec2(0.5f, 0.5f));
    name->setAnchorPoint(Vec2(0.5f, 0));
    name->setPosition(width / 2, 0);
    // Centres the strip: a grid 360 wide in a body of 500 starts at 70.
    bar->setPosition((width - grid->getContentSize().width) / 2, title.height + kGap);
    body->addChild(name);
    body->addChild(bar);
    setContent(body);
    return true;
}
