/*
 * Shows pop-up numbers in layouts drawn from shared pools, and adds a badge to long chains.
 * loadFontFile() has to fill the pools before create() can succeed. The show methods set the
 * labels and hand over to play(); if a result is wanted, the end of the "number" timeline leads to
 * endTimeLine(), which fetches the badge and shows it after a delay. close() fades the labels and
 * removes the node.
 */
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"

#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Resource/UILayerPool.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdio>

namespace {

constexpr int kLayersOfBoard = 46;
// Also the offset into kEvaluations, whose first entry stands for this length.
constexpr int kShortestEvaluated = 4;

struct Evaluation {
    const char* font;
    const char* badge;
};
// For chains of 4 and less, 5, 6 ... 12 and more.
constexpr Evaluation kEvaluations[] = {
    {"Nice", "nice"},           {"Good", "good"},           {"Verygood", "verygood"},
    {"Cool", "cool"},           {"Great", "great"},         {"Beautiful", "beautiful"},
    {"Excellent", "excellent"}, {"Wonderful", "wonderful"}, {"Fantastic", "fantastic"},
};

// A chain of 7 gives index 3, "Cool"; 2 is raised to 4 and gives "Nice"; 20 is cut to 12 and gives
// "Fantastic". The upper limit has to match the nine entries of the table.
const Evaluation& evaluationOf(int count) {
    return kEvaluations[std::clamp(count, kShortestEvaluated, 12) - kShortestEvaluated];
}

std::string fontFile(const char* name) {
    return std::string("asset/images/font/btf_Chain_") + name + "-export.fnt";
}

std::unique_ptr<UILayerPool> layerPool, layerPoolEvaluation, layerPoolEvaluationNew;

std::unique_ptr<UILayerPool> makePool(const char* path, int count) {
    auto pool = std::make_unique<UILayerPool>(path);
    // Stops at the first layer that can't be added, so a pool may hold fewer than asked for.
    while (count-- > 0 && pool->addPlayableUILayer()) {
    }
    return pool;
}

float halfWidth(const Node* node) {
    return node->getContentSize().width * node->getScaleX() / 2;
}

}  // namespace

void BlockNumber::loadFontFile() {
    layerPool = makePool("asset/interface/ui/duv_PanelNumber.ccbi", kLayersOfBoard);
    layerPoolEvaluation = makePool("asset/interface/ui/duv_PanelNumberEvaluation.ccbi", 1);
    layerPoolEvaluationNew = makePool("asset/interface/ui/duv_PanelNumberEvaluation_New.ccbi", 1);
}

void BlockNumber::destroy() {
    layerPool.reset();
    layerPoolEvaluation.reset();
    layerPoolEvaluationNew.reset();
}

bool BlockNumber::isChainOption() {
    return engine::SettingsStore::getBool("CHAIN");
}

std::string BlockNumber::getNumberName(int count) {
    return fontFile(evaluationOf(count).font);
}

std::string BlockNumber::getResultName(int count) {
    return evaluationOf(count).badge;
}

// Healing overrides the value. The narrow band around 1 absorbs rounding: 0.5 gives "Verygood", 1
// "Nice", 1.5 "Wonderful" and 3 "Excellent".
std::string BlockNumber::getNumberFontName(float value, bool isHeal) {
    if (isHeal) return fontFile("Beautiful");
    if (value <= 0.999f) return fontFile("Verygood");
    if (value <= 1.001f) return fontFile("Nice");
    return fontFile(value <= 2.999f ? "Wonderful" : "Excellent");
}

BlockNumber* BlockNumber::create() {
    return engine::make<BlockNumber>();
}

bool BlockNumber::init() {
    numberLayer = layerPool ? layerPool->getPlayableUILayer() : nullptr;
    if (!numberLayer || !Node::init()) return false;
    attackLabel = numberLayer->GetUIComponentAtAll<engine::Label>("attackLabel");
    integerLabel = numberLayer->GetUIComponentAtAll<engine::Label>("integerLabel");
    fractionalLabel = numberLayer->GetUIComponentAtAll<engine::Label>("fractionalLabel");
    // The other methods use these labels without a check, so a layout that lacks one of them is
    // refused here.
    if (!attackLabel || !integerLabel || !fractionalLabel) return false;
    numberLayer->setVisible(false);
    addChild(numberLayer, 10);
    return true;
}

void BlockNumber::showText(engine::Label* label, const std::string& font, const std::string& text) {
    label->setBMFontFilePath(font);
    label->setString(text);
    // close() fades these same labels, so full opacity is set each time.
    label->setOpacity(255);
    label->setVisible(true);
}

// Starts from a clean state, so a second call restarts the number. Without a result, the count and
// callback of an earlier call stay in place.
void BlockNumber::play(bool withResult, int newCount) {
    numberLayer->stopAllActions();
    numberLayer->setScale(1);
    numberLayer->setVisible(true);
    numberLayer->setOpacity(255);
    if (withResult) {
        count = newCount;
        // Set before the timeline starts, so that its end can't be missed.
        numberLayer->setTimelineEndCallback([this](const std::string& ended) { endTimeLine(ended); });
    }
    numberLayer->playTimeline("number");
}

void BlockNumber::showNumber(int newCount) {
    // showNewNumberResult() may have left the split labels visible.
    integerLabel->setVisible(false);
    fractionalLabel->setVisible(false);
    showText(attackLabel, getNumberName(newCount), std::to_string(newCount));
    play(false, 0);
}

void BlockNumber::showNumberResult(int newCount) {
    showNumber(newCount);
    play(true, newCount);
}

void BlockNumber::showNewNumberResult(float value, bool isHeal, bool withResult, int newCount) {
    char text[32];
    // The text is rounded to one decimal before it is split: 1.5 becomes "1" and ".5", while 2.04
    // becomes "2.0" and shows as a plain "2".
    std::snprintf(text, sizeof text, "%.1f", value);
    const std::string digits = text;
    const std::size_t point = digits.find('.');
    const std::string integer = digits.substr(0, point);
    const std::string fraction = point == std::string::npos ? ".0" : digits.substr(point);

    // All labels go first, since each case below shows only those it needs. A value below 0 shows
    // none, yet the timeline still runs, so a badge can follow.
    for (engine::Label* label : {attackLabel, integerLabel, fractionalLabel}) label->setVisible(false);
    const std::string font = getNumberFontName(value, isHeal);
    if (value < 0) {
        // Nothing to tell.
    } else if (isHeal) {
        showText(attackLabel, font, value > 0 ? "h" : "a");
    } else if (fraction == ".0") {
        showText(attackLabel, font, integer);
    } else {
        showText(integerLabel, font, integer);
        showText(fractionalLabel, font, fraction);
        // Side by side, centred together.
        const float left = halfWidth(integerLabel), right = halfWidth(fractionalLabel);
        // Each label moves by half the width of the other. With widths of 40 and 20, the integer
        // sits at -10 and covers -30 to 10, the fraction at 20 and covers 10 to 30.
        integerLabel->setPositionX(-right);
        fractionalLabel->setPositionX(left);
    }
    play(withResult, newCount);
}

void BlockNumber::showColorBreakNumber(int newCount) {
    addChild(engine::ParticleSystem::create("Battle/NumberEffect.plist"));
    integerLabel->setVisible(false);
    fractionalLabel->setVisible(false);
    showText(attackLabel, "asset/images/font/fnt_AttackResonance.fnt", "+" + std::to_string(newCount));
    play(false, 0);
}

void BlockNumber::endTimeLine(const std::string& name) {
    const bool isChain = isChainOption();
    // The badge comes once per node, and only after the number's own timeline. It takes a chain of
    // 4 with the option "CHAIN", and of 2 without it.
    if (name != "number" || resultLayer || count < (isChain ? kShortestEvaluated : 2)) return;
    const auto& pool = isChain ? layerPoolEvaluation : layerPoolEvaluationNew;
    resultLayer = pool ? pool->getPlayableUILayer() : nullptr;
    if (!resultLayer) return;
    auto* badge = resultLayer->GetUIComponentAtAll<engine::Sprite>(getResultName(count));
    if (isChain) {
        // Set only with the option "CHAIN"; adjustmentResultPos() does nothing for the other
        // layout, which is placed below.
        resultSprite = badge;
        if (badge) {
            badge->stopAllActions();
            badge->setOpacity(255);
        }
    } else {
        // Its badge is part of the layout, and fades with it.
        const float half = badge ? badge->getContentSize().width / 2 : 0;
        // With a half width of 100, a number at 30 gets its badge at 100. The inner max keeps the
        // upper limit from falling below the lower one when the badge is wider than the screen,
        // which std::clamp requires.
        const float x = std::clamp(getPositionX(), half, std::max(half, screenWidth - half));
        // The layer is a child of this node, so it takes the difference and not the place on
        // screen.
        resultLayer->setPositionX(x - getPositionX());
        for (const char* label : {"niceNumber", "fantasticNumber"}) {
            if (auto* number = resultLayer->GetUIComponentAtAll<engine::Label>(label)) {
                number->setString(std::to_string(count));
            }
        }
    }
    resultLayer->setVisible(false);
    addChild(resultLayer, 11);
    runAction(engine::Sequence::create(engine::DelayTime::create(isChain ? 0.3f : 0.8f),
                                       engine::CallFunc::create([this] {
                                           // The order matters: the first call lifts the badge by
                                           // 50, and the second then limits the height reached.
                                           adjustmentResultPos(screenWidth);
                                           keepOnBoard();
                                           resultLayer->setVisible(true);
                                           resultLayer->playTimeline(getResultName(count));
                                       })));
}

void BlockNumber::adjustmentResultPos(float width) {
    if (!resultSprite) return;
    const float half = resultSprite->getContentSize().width / 2;
    // At x 600 with a half width of 100 the right edge is at 700; on a width of 640 the layer
    // shifts by -60.
    const float left = getPositionX() - half, right = getPositionX() + half;
    if (right > width) {
        resultLayer->setPositionX(width - right);
    } else if (left < 0) {
        resultLayer->setPositionX(-left);
    }
    // Adds to the present height, so each further call would lift the badge again.
    resultLayer->setPositionY(resultLayer->getPositionY() + 50);
}

// Above it stand the party's hit points.
void BlockNumber::keepOnBoard() {
    constexpr float kHeight = 140;  // of badge and number, above the panel
    const PuzzleLayer* board = PuzzleLayer::getCurrent();
    if (!board) return;
    // The board's upper edge goes through world coordinates into those of this node, where the
    // badge is placed. If it lies 150 above the number, the badge may sit at 10 at most.
    const float top = convertToNodeSpace(board->convertToWorldSpace(Vec2(board->getContentSize()))).y;
    resultLayer->setPositionY(std::min(resultLayer->getPositionY(), top - kHeight));
}

void BlockNumber::close() {
    // Running timelines stop first, so that they don't compete with the fade.
    numberLayer->stopAllActions();
    if (resultLayer) resultLayer->stopAllActions();
    for (Node* part :
         std::initializer_list<Node*>{attackLabel, integerLabel, fractionalLabel, resultSprite}) {
        if (!part) continue;
        part->runAction(
            engine::Sequence::create(engine::DelayTime::create(0.3f), engine::FadeTo::create(0.3f, 0)));
    }
    // The fades end after 0.6 seconds, so the node goes only once its labels are invisible.
    runAction(engine::Sequence::create(engine::DelayTime::create(isChainOption() ? 0.7f : 1.2f),
                                       engine::RemoveSelf::create()));
}
