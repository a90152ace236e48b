#include "Classes/View/Gacha/EggGrid.h"

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/View/Gacha/EggPictures.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/EggColor.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using Drelm::Framework::UI::UILayer;
using engine::Sprite;

namespace {

constexpr int kColumns = 5;
constexpr float kStep = 120, kAboveMiddle = 75;
constexpr int kAboveNeighbours = 10;

UILayer* readLayout(const char* file) {
    return CCBManager::getInstance()->readFile<UILayer>(file);
}

void setEgg(UILayer* layout, int color, const std::string& ending = "") {
    const EggPictures egg = EggPictures::inLayout(color);
    layout->setPicture("egg_up" + ending, egg.upper);
    layout->setPicture("egg_down" + ending, egg.lower);
}

// The sheet is there as soon as one egg is.
Sprite* spriteOf(const char* frame) {
    auto* cache = engine::SpriteFrameCache::getInstance();
    return cache->getSpriteFrameByName(frame) ? Sprite::createWithSpriteFrameName(frame) : nullptr;
}

const char* openingOf(const GachaKeeper::DrawResult& result) {
    return result.eggUpTwice ? "egg_up_two_before" : result.eggUp ? "egg_up_before" : "open";
}

}  // namespace

EggGrid::EggGrid() = default;
EggGrid::~EggGrid() = default;

EggGrid* EggGrid::create(GachaKeeper* keeper) {
    return engine::make<EggGrid>(keeper);
}

bool EggGrid::init(GachaKeeper* keeper) {
    if (!Node::init()) return false;
    results = keeper->getDrawResults();
    if (results.size() > 1) bonuses = keeper->getBonuses();
    const Size window = engine::Director::getInstance()->getWinSize();
    setContentSize(window);
    // Its first row's leftmost egg is the origin.
    const int last = getEggCount() - 1;
    grid = engine::make<Node>();
    grid->setPosition(
        Vec2(window.width / 2 - kStep / 2 * static_cast<float>(std::min(last, kColumns - 1)),
             window.height / 2 + kAboveMiddle + kStep / 2 * static_cast<float>(last / kColumns)));
    addChild(grid);
    for (int i = 0; i <= last; ++i) addEgg(i);
    if (!bonuses.empty()) addBoxes();
    return true;
}

void EggGrid::onEnter() {
    Node::onEnter();
    // Timelines end without a word when a screen is left: an egg that was opening would stay closed.
    for (const auto& [layer, timeline] : played) {
        if (layer) layer->playTimeline(timeline);
    }
}

void EggGrid::play(UILayer* layer, const char* timeline) {
    const auto isOver = [layer](const auto& other) { return !other.first || other.first == layer; };
    played.erase(std::remove_if(played.begin(), played.end(), isOver), played.end());
    played.emplace_back(layer, timeline);
    layer->playTimeline(timeline);
}

// ---- How they stand ----

void EggGrid::addEgg(int index) {
    constexpr float kScale = 0.6f, kScaleAlone = 0.9f;
    const auto& result = *results[index];
    const Vec2 place(kStep * static_cast<float>(index % kColumns),
                     -kStep * static_cast<float>(index / kColumns));
    const bool isAlone = getEggCount() == 1;
    if (Sprite* frame = result.isSettle && !isAlone ? spriteOf("bgi_gacha_egg_frame.png") : nullptr) {
        frame->setPosition(place);
        grid->addChild(frame);
    }
    Node* cell = engine::make<Node>();
    cell->setPosition(place);
    grid->addChild(cell);
    eggCells.push_back(cell);
    UILayer* egg = readLayout(result.eggUp ? "View/Gacha_Anime_egg_up.ccbi" : "View/Gacha_Anime_egg.ccbi");
    if (!egg) return;
    egg->setScale(isAlone ? kScaleAlone : kScale);
    if (result.eggUp) {
        setEgg(egg, result.eggColor, "_before");
        setEgg(egg, result.eggUpTwice ? result.eggMiddleColor : result.eggFinalColor, "_after");
    } else {
        setEgg(egg, result.eggColor);
    }
    if (static_cast<EggColor>(result.eggColor) == EggColor::Diamond) play(egg, "diamond");
    cell->addChild(egg);
}

// Below the eggs, under a heading.
void EggGrid::addBoxes() {
    const int eggRows = (getEggCount() - 1) / kColumns + 1;
    const float middle = static_cast<float>(std::min(getEggCount(), kColumns) - 1) / 2;
    if (Sprite* heading = spriteOf("Gatya_Item_omake_top.png")) {
        heading->setPosition(Vec2(kStep * middle, -kStep * static_cast<float>(eggRows) - 25));
        grid->addChild(heading);
    }
    for (int i = 0; i < getBonusCount(); ++i) {
        const int row = i / kColumns, inRow = std::min(getBonusCount() - row * kColumns, kColumns);
        const float column = middle + static_cast<float>(i % kColumns) - static_cast<float>(inRow - 1) / 2;
        Node* cell = engine::make<Node>();
        cell->setPosition(Vec2(kStep * column, -kStep * static_cast<float>(row + eggRows + 1)));
        grid->addChild(cell);
        bonusCells.push_back(cell);
        if (UILayer* box = readLayout("View/Gacha_Anime_omake.ccbi")) cell->addChild(box);
    }
}

void EggGrid::dropIn(float seconds) {
    setPosition(Vec2(0, getContentSize().height));
    runAction(engine::EaseBounceOut::create(engine::MoveTo::create(seconds, Vec2())));
}

// So that the whole row can be seen.
void EggGrid::scrollTo(const Node* cell) {
    constexpr float kMargin = 100;
    const float height = cell->convertToWorldSpace(Vec2()).y;
    const float wanted = std::clamp(height, kMargin, getContentSize().height - kMargin);
    setPosition(getPosition() + Vec2(0, wanted - height));
}

Vec2 EggGrid::getEggPosition(int index) const {
    return eggCells[static_cast<std::size_t>(index)]->convertToWorldSpace(Vec2());
}

// ---- Eggs ----

bool EggGrid::isPresented(int egg) const {
    constexpr int kCostly = 59;
    const auto& result = *results[egg];
    const UnitModel* unit = result.giftItem->getUnit();
    return getEggCount() == 1 || (!unit->isCaptured() && (unit->getCost() >= kCostly || result.isPickupUnit));
}

void EggGrid::breakEgg(int index, const Callback& whenShown) {
    shown = whenShown;
    opening = index;
    Node* cell = eggCells[static_cast<std::size_t>(index)];
    if (index % kColumns == 0) scrollTo(cell);
    auto* egg = cell->getChildren().empty() ? nullptr : dynamic_cast<UILayer*>(cell->getChildren().front());
    const char* timeline = openingOf(*results[index]);
    if (!egg || !egg->hasTimeline(timeline) || (fastMode && !isPresented(index))) return revealEgg(index);
    cell->setLocalZOrder(kAboveNeighbours);
    egg->AddDelegate([this, index](Node*, const std::string&) { revealEgg(index); });
    egg->setTimelineEndCallback([this, egg, index](const std::string& name) {
        if (name == "egg_up_two_before") {
            setEgg(egg, results[index]->eggMiddleColor, "_before");
            setEgg(egg, results[index]->eggFinalColor, "_after");
        } else if (name == "open" || name == "egg_up_after") {
            egg->removeFromParent();
            revealEgg(index);
        }
    });
    play(egg, timeline);
}

// The first of the egg's keyframes, its end and the player's hurry lead here.
void EggGrid::revealEgg(int index) {
    if (opening != index) return;
    opening = kNothing;
    if (isPresented(index) && onPresent) return onPresent(index);
    if (fastMode) eggCells[static_cast<std::size_t>(index)]->removeAllChildren();
    Node* thumbnail = showThumbnail(index);
    results[index]->giftItem->getUnit()->setCaptured(true);
    popIn(thumbnail);
}

void EggGrid::showPresented(int index) {
    eggCells[static_cast<std::size_t>(index)]->removeAllChildren();
    showThumbnail(index);
}

Node* EggGrid::showThumbnail(int index) {
    const auto& result = *results[index];
    const Vec2 place = eggCells[static_cast<std::size_t>(index)]->getPosition();
    if (UILayer* effect = result.isPremiumDrop ? readLayout("View/Gacha_Anime_RareUnitEff.ccbi") : nullptr) {
        effect->setPosition(place);
        grid->addChild(effect);
        play(effect, "loop");
    }
    Thumbnail* thumbnail = makeThumbnail(result.giftItem->getUnit());
    thumbnail->setPosition(place);
    grid->addChild(thumbnail);
    return thumbnail;
}

Thumbnail* EggGrid::makeThumbnail(UnitModel* unit) {
    constexpr Vec2 kCorner(20, 90);
    using Status = ThumbnailViewModel::IndicateStatuses;
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
    model->setStatus(unit->isPotentialTarget() ? Status::Cost : Status::Count);
    model->setDeepLogIconVisible(unit->isPotentialTarget());
    model->setAutoEnhanceIconVisible(true);
    Thumbnail* thumbnail = Thumbnail::create();
    thumbnail->set(model);
    thumbnail->setTarget(nullptr, [this](Quorvane::ThumbnailSprite* held) {
        if (!isOver) return;
        UnitDetailView* detail =
            UnitDetailView::create(static_cast<Thumbnail*>(held)->getViewModel()->getUnit(), false);
        detail->setEnhanceEnabled(false);
        DefaultTransition::pushTo(detail, true);
    });
    if (unit->isCaptured()) return thumbnail;
    if (Sprite* mark = Sprite::create("07_gacha/anime/ico_NewGets2.png")) {
        mark->setPosition(kCorner);
        mark->setScale(0.7f);
        thumbnail->addChild(mark);
    }
    return thumbnail;
}

void EggGrid::popIn(Node* node) {
    constexpr float kSeconds = 0.2f;
    auto tell = engine::CallFunc::create([this] { tellShown(); });
    if (fastMode) {
        runAction(tell);
        return;
    }
    node->setScale(0);
    node->runAction(
        engine::Sequence::create(engine::EaseElasticOut::create(engine::ScaleTo::create(kSeconds, 1)), tell));
}

void EggGrid::tellShown() {
    if (const Callback told = std::exchange(shown, nullptr)) told();
}

// ---- Boxes ----

void EggGrid::breakBox(int index, const Callback& whenShown) {
    shown = whenShown;
    opening = index;
    Node* cell = bonusCells[static_cast<std::size_t>(index)];
    if (index % kColumns == 0) scrollTo(cell);
    GiftItemModel& reward = *bonuses[index]->getItem();
    const bool isUnit = reward.getType() == GiftType::Unit;
    UILayer* box = boxOf(index);
    if (!box || (isUnit && fastMode)) return revealBox(index);
    box->setPicture("ico_omake", isUnit ? ImageStore::getEggImage(reward.getUnit()->getEggColor())
                                        : getRewardPicture(reward));
    box->setShown("quantity", !isUnit);
    box->setText("quantity", Quorvane::Number::format(reward.getQuantity(),
                                                      Quorvane::Localized::textOf("Formatter", "QUANTITY")));
    const auto opened = engine::whileAlive(this, [this, index, isUnit]() {
        if (opening == index) isUnit ? breakBonusEgg(index) : revealBox(index);
    });
    playTimelineThen(box, isUnit ? "open_unit" : fastMode ? "end_loop" : "open", opened);
}

UILayer* EggGrid::boxOf(int index) const {
    const auto& children = bonusCells[static_cast<std::size_t>(index)]->getChildren();
    return children.empty() ? nullptr : dynamic_cast<UILayer*>(children.front());
}

void EggGrid::breakBonusEgg(int index) {
    constexpr float kScale = 0.4f;
    boxOf(index)->setVisible(false);
    UILayer* egg = readLayout("View/Gacha_Anime_egg.ccbi");
    if (!egg || !egg->hasTimeline("open")) return revealBox(index);
    setEgg(egg, static_cast<int>(bonuses[index]->getItem()->getUnit()->getEggColor()));
    egg->setScale(kScale);
    egg->AddDelegate([this, index](Node*, const std::string&) { revealBox(index); });
    egg->setTimelineEndCallback([this, egg, index](const std::string&) {
        egg->removeFromParent();
        revealBox(index);
    });
    play(egg, "open");
    bonusCells[static_cast<std::size_t>(index)]->addChild(egg);
}

// A thing stays in its box, a unit steps out of it.
void EggGrid::revealBox(int index) {
    if (opening != index) return;
    opening = kNothing;
    const GiftItemModel& reward = *bonuses[index]->getItem();
    if (reward.getType() != GiftType::Unit) {
        if (UILayer* box = boxOf(index)) box->playTimeline("end_loop");  // its opening may have been cut off
        return tellShown();
    }
    Node* cell = bonusCells[static_cast<std::size_t>(index)];
    if (fastMode) cell->removeAllChildren();
    Thumbnail* thumbnail = makeThumbnail(reward.getUnit());
    cell->addChild(thumbnail);
    popIn(thumbnail);
}

// ---- Skipping ----

void EggGrid::hurryEgg() {
    fastMode = true;
    if (opening != kNothing && !isPresented(opening)) revealEgg(opening);
}

void EggGrid::hurryBox() {
    fastMode = true;
    if (opening != kNothing) revealBox(opening);
}
