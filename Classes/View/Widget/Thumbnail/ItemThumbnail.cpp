/*
 * Shows a single item outside the table, using the same layout, with its parts switched by a
 * view-model. init loads the layout and leaves it empty; set stores a model and reset copies its
 * state into the parts, which happens again whenever the thumbnail enters a scene. The single
 * setters can also be called alone, but most of them show nothing without a model. The number
 * badge is separate from the model and is created at its first use.
 */
#include "Classes/View/Widget/Thumbnail/ItemThumbnail.h"

#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Quorvane::Number;

ItemThumbnail* ItemThumbnail::create(float width, float height) {
    return engine::make<ItemThumbnail>(width, height);
}

ItemThumbnail::ItemThumbnail() = default;
ItemThumbnail::~ItemThumbnail() = default;

bool ItemThumbnail::init(float width, float height) {
    if (!ThumbnailSprite::init(width, height)) return false;
    // On a second init the old layout is taken out, so that two don't lie on top of each other.
    if (layout) layout->removeFromParent();
    layout = CCBManager::getInstance()->readFile<UILayer>("View/ItemList.ccbi");
    if (!layout) return false;
    layout->setPosition(Vec2(width, height) * 0.5f);
    addChild(layout);
    // The base's own sprite gives way to the one inside the layout, so whatever works through
    // image from here on draws beneath the layout's frame and marks.
    image->removeFromParent();
    image = layout->GetUIComponent<engine::Sprite>("item");
    layout->setShown("selected_count_group", false);
    // clear leaves the two small parts and the selected count alone, so they are hidden here.
    setSmallFrame(false);
    setSmallCount(false);
    clear();
    ignoreAnchorPointForPosition(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    return true;
}

void ItemThumbnail::onEnter() {
    ThumbnailSprite::onEnter();
    // The model may have changed while the thumbnail was off the scene.
    reset();
}

void ItemThumbnail::set(ItemThumbnailViewModel* model) {
    viewModel = model;
    // A null model changes nothing on screen, since reset returns at once; emptying the thumbnail
    // is the task of clear.
    reset();
}

void ItemThumbnail::reset() {
    if (!viewModel) return;
    image->setTexture(viewModel->getFileName());
    setFrame(viewModel->isFrameVisible());
    setCount(viewModel->isCountVisible());
    setTimer(viewModel->isTimerVisible());
    setGrayout(viewModel->isGrayoutVisible());
    setCursor(viewModel->isCursorVisible());
    setSmallFrame(viewModel->isSmallFrameVisible());
    setSmallCount(viewModel->isSmallCountVisible());
    setLimit(viewModel->isLimitVisible());

    Node* stars = layout->GetUIComponent("rarity_anchor");
    // reset can run many times for one model, and each run builds a new row of stars.
    stars->removeAllChildren();
    if (viewModel->isRarityVisible()) {
        Node* row = RareStars::createForThumbnails(viewModel->getRarity(), false);
        row->setAnchorPoint(Vec2(0.5f, 0.5f));
        stars->addChild(row);
    }
    if (viewModel->isUpdateCountLabelPosition()) {
        Node* count = layout->GetUIComponent("count");
        // The layout's place is saved in the model before the label moves. The flag is then
        // cleared, so a later reset doesn't record the moved place as the initial one.
        viewModel->setCountLabelInitialPosition(count->getPosition());
        count->setPosition(viewModel->getCountLabelPosition());
        viewModel->setCountLabelPositionUpdate(false);
    }
    setVisible(viewModel->isThumbnailVisible());
}

void ItemThumbnail::clear() {
    // Dropped first, because the setters below look at it.
    viewModel = nullptr;
    // An empty rectangle leaves nothing of the last picture to draw.
    image->setTextureRect(Rect());
    setFrame(false);
    setCount(false);
    setTimer(false);
    setGrayout(false);
    setCursor(false);
    setLimit(false);
    layout->GetUIComponent("rarity_anchor")->removeAllChildren();
    layout->playTimeline("Default Timeline");
}

// ---- Single parts ----

void ItemThumbnail::setEnabled(bool on) {
    enabled = on;
    setTouchEnabled(on);
}

void ItemThumbnail::setFrame(bool on) {
    layout->setShown("frame", viewModel && on);
}

void ItemThumbnail::setSmallFrame(bool on) {
    layout->setShown("small_frame", viewModel && on);
}

void ItemThumbnail::setGrayout(bool on) {
    layout->setShown("grayout", viewModel && on);
}

void ItemThumbnail::setCursor(bool on) {
    layout->setShown("ItemCursor", viewModel && on);
}

void ItemThumbnail::setCount(bool on) {
    layout->setText("count", viewModel && on ? "x" + Number::toString(viewModel->getCount()) : "");
}

void ItemThumbnail::setSmallCount(bool on) {
    // The node follows the switch alone, but without a model its text stays empty.
    layout->setShown("small_count", on);
    layout->setText("small_count", viewModel && on ? "x" + Number::toString(viewModel->getCount()) : "");
}

void ItemThumbnail::setTimer(bool on) {
    // Asking for the timer isn't enough: an item without a time limit doesn't get one.
    layout->setShown("timer", viewModel && on && !viewModel->getLimit().isUnlimited());
}

void ItemThumbnail::setLimit(bool on) {
    layout->setShown("limit", on);
    layout->setText("remaining", viewModel && on ? remainingTimeOf(*viewModel) : "");
}

void ItemThumbnail::setNumber(int number) {
    // A negative number takes the badge away; zero is still passed on to it.
    if (number < 0) return clearNumber();
    if (!numberBadge) {
        numberBadge = Badge::create();
        if (!numberBadge) return;
        // Near the upper right corner: at 114 by 135 this is 102.6, 121.5.
        numberBadge->setPosition(Vec2(getContentSize()) * 0.9f);
        addChild(numberBadge, 110);
    }
    numberBadge->showCount(number);
    numberBadge->setVisible(true);
}

void ItemThumbnail::clearNumber() {
    if (numberBadge) numberBadge->setVisible(false);
}

std::string ItemThumbnail::remainingTimeOf(const ItemThumbnailViewModel& item) {
    // Indexed by the unit of the time span, so the order must match that enum, from seconds up to
    // months.
    static constexpr const char* kUnits[] = {"EVENT_REMAIN_SECONDS", "EVENT_REMAIN_MINUTES",
                                             "EVENT_REMAIN_HOURS", "EVENT_REMAIN_DAYS",
                                             "EVENT_REMAIN_MONTHS"};
    if (item.getLimit().isUnlimited()) return "";
    Quorvane::TimeSpan left = item.getLimit().getTimeSpan();
    // A limit that has passed would read as a negative time; an empty span takes its place.
    if (left.value < 0) left = {};
    const char* section = "AreaListView";
    return Localized::textOf(section, "EVENT_REMAIN") + Number::toString(left.value) +
           Localized::textOf(section, kUnits[static_cast<std::size_t>(left.unit)]);
}
