/*
 * Debug page that browses the defined skill effects, previews them on a small stage and gives the
 * chosen one to the current unit's skill. nodeSetting() loads the effect list and the unit's
 * present choice, then builds the widgets that the callbacks later update. Button taps move
 * currentIndex, and setAnimationAtIndex() turns it into the selected id, the labels and, if the
 * preview flag is on, a call to play(). The playing effect reports its events to the log layer.
 * Nothing reaches the skill's model until OK calls applyAnimation().
 */
#include "Classes/debug/Skill/PlayerSkillEffectDebugLayer.h"

#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/Skill/SkillGauges.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using engine::Label;

namespace {

// The values tie each widget to its case: buttons are told apart in didTapButtonCallBack(), the
// toggles kPreview and kLog in didControlCallBack().
enum Tag { kNext, kPrevious, kOk, kCancel, kReplay, kPreview, kLog, kPreload };

constexpr const char *kNone = "なし", *kUnselected = "未選択";

DebugSetting& settings() {
    return *DebugSetting::getInstance();
}

// Gives null if the unit, its skill or the skill's factor node is absent, so callers need only one
// check.
Battle::SkillFactorNode* firstEffectOf(const Battle::UnitNode* unit) {
    const auto* skill = unit ? unit->GetChild<Battle::UnitSkillNodeBase>() : nullptr;
    return skill ? skill->GetChild<Battle::SkillFactorNode>() : nullptr;
}

Label* blackLabel(const std::string& text, float size) {
    auto* label = Label::createWithSystemFont(text, "arial", size);
    label->setColor(engine::Color3B::black);
    return label;
}

}  // namespace

// ---- The page ----

void PlayerSkillEffectDebugLayer::nodeSetting() {
    const float width = getContentSize().width, top = getContentSize().height;
    definedEffects = EffectResourceManager::getInstance()->getDefinedList();
    currentUnit = Battle::PartyNode::currentUnit();
    // The order matters: the id comes from currentUnit, and the index is searched in
    // definedEffects, so both must be set first.
    selectedAnimationId = getSkillAnimationId(currentUnit);
    currentIndex = getAnimationIndex(selectedAnimationId);
    // The id is empty when the unit has no effect node, and the labels then show placeholders. An
    // id that is missing from the list is still shown, though its index is -1.
    const bool hasId = !selectedAnimationId.empty();
    const std::string id = hasId ? selectedAnimationId : kNone;

    setLabel("スキルエフェクト設定", 35, {40, top - 50});
    if (currentUnit) setThumbnail(currentUnit->GetModel(), {80, top - 110});
    setLabel("スキル名", 20, {140, top - 90});
    setLabel(currentUnit ? currentUnit->getSkillName() : "", 20, {140, top - 110});
    setLabel("コメント", 20, {140, top - 135});
    setLabel(currentUnit ? currentUnit->getSkillComment() : "", 20, {140, top - 155});
    setLabel("アニメーションID", 25, {40, top - 205});
    animationIdLabel = setLabel(id, 20, {40, top - 235});
    setLabel("ファイルパス", 30, {40, top - 270});
    filePathLabel = setLabel(hasId ? EffectResourceManager::getInstance()->getSkillFileName(id) : kNone, 20,
                             {40, top - 295});
    setLabelButton("◀", {0.2f * width - 100, top - 365}, kPrevious)->setScale(1.5f);
    selectedIdLabel = setLabel(hasId ? id : kUnselected, 30, {0.5f * width, top - 345});
    selectedIdLabel->setAnchorPoint({0.5f, 0});
    setLabelButton("▶", {0.8f * width + 50, top - 365}, kNext)->setScale(1.5f);
    buildStage();
    setLabelButton("OK", {0.7f * width - 10, 10}, kOk);
    setLabelButton("CANCEL", {0.1f * width + 10, 10}, kCancel);
    setLabelButton("REPLAY", {0.5f * width - 65, 75}, kReplay)->setScale(0.8f);
    setToggleButton("Preview", {0.72f * width, 95}, settings().loadFlagData("DebugEffectPreview"), kPreview)
        ->setScale(0.55f);
    setToggleButton("Log", {0.72f * width, 65}, settings().loadFlagData("EventLog"), kLog)->setScale(0.55f);
    // The button is kept because preload() changes its text and locks it while loading.
    preloadButton =
        static_cast<engine::MenuItemLabel*>(setLabelButton("ぷりろーど", {0.05f * width, 95}, kPreload));
    preloadButton->setScale(0.55f);
    shrinkToFit();

    logLayer = engine::make<LogLayer>();
    logLayer->setVisible(settings().loadFlagData("EventLog"));
    logLayer->setPosition(width - 200 - 20, top - 250 - 20);
    addChild(logLayer);
}

void PlayerSkillEffectDebugLayer::buildStage() {
    previewStage = engine::Sprite::create("Battle/state.png");
    previewStage->setPosition(0.5f * getContentSize().width, 351);
    addChild(previewStage);
    const Size stage = previewStage->getContentSize();
    previewStage->addChild(engine::ColorLayer::create({0, 0, 0, 100}, stage.width, stage.height));
    loadFailedLabel = blackLabel("読み込み失敗", 42);
    loadFailedLabel->setPosition(Vec2(stage) * 0.5f);
    // Stays hidden until play() fails to create an effect.
    loadFailedLabel->setVisible(false);
    previewStage->addChild(loadFailedLabel);
}

std::string PlayerSkillEffectDebugLayer::getSkillAnimationId(const Battle::UnitNode* unit) const {
    Battle::SkillFactorNode* effect = firstEffectOf(unit);
    return effect ? effect->getAnimationId("") : "";
}

// Returns -1 for an id that isn't in the list. Stepping and replaying both rely on that value as
// "nothing selected".
int PlayerSkillEffectDebugLayer::getAnimationIndex(const std::string& id) const {
    const auto found = std::find_if(definedEffects.begin(), definedEffects.end(),
                                    [&](const auto& effect) { return effect.first == id; });
    return found == definedEffects.end() ? -1 : static_cast<int>(found - definedEffects.begin());
}

void PlayerSkillEffectDebugLayer::didTapButtonCallBack(Ref*, int tag) {
    const int count = static_cast<int>(definedEffects.size());
    switch (tag) {
        case kNext:
            // Wraps at the end: with 5 effects, 4 goes to 0. From -1 it also goes to 0, the first
            // effect.
            currentIndex = currentIndex + 1 < count ? currentIndex + 1 : 0;
            return setAnimationAtIndex(currentIndex);
        case kPrevious:
            // Wraps at the start: with 5 effects, both 0 and -1 go to 4, the last one.
            currentIndex = currentIndex >= 1 ? currentIndex - 1 : count - 1;
            return setAnimationAtIndex(currentIndex);
        case kReplay:
            // With no listed effect selected there is nothing to replay.
            if (currentIndex != -1) setAnimationAtIndex(currentIndex);
            return;
        case kOk:
            return applyAnimation();
        case kCancel:
            return returnMainDebugLayer();
        case kPreload:
            return preload();
        default:
            return;
    }
}

void PlayerSkillEffectDebugLayer::didControlCallBack(Ref* sender, ControlEvent, int tag) {
    const bool on = static_cast<ToggleButton*>(sender)->isOn();
    // Only stores the flag. It is read at the next selection or replay, so an effect that is
    // already playing runs on.
    if (tag == kPreview) settings().saveDebugData("DebugEffectPreview", on);
    if (tag != kLog) return;
    settings().saveDebugData("EventLog", on);
    logLayer->setVisible(on);
}

// ---- The effect ----

void PlayerSkillEffectDebugLayer::setAnimationAtIndex(int index) {
    const auto& [id, file] = definedEffects.at(static_cast<std::size_t>(index));
    selectedAnimationId = id;
    animationIdLabel->setString(id);
    selectedIdLabel->setString(id);
    filePathLabel->setString(file);
    // With the preview off, only the selection and its labels change.
    if (settings().loadFlagData("DebugEffectPreview")) play(id);
}

void PlayerSkillEffectDebugLayer::play(const std::string& id) {
    logLayer->clear();
    // Removes an effect that is still running, so two never overlap on the stage. This needs
    // previewEffect to be null once an effect has ended, which the end handler below takes care
    // of.
    if (previewEffect) previewEffect->removeFromParent();
    previewEffect = EffectResourceManager::getInstance()->createEffectLayer(id);
    loadFailedLabel->setVisible(!previewEffect);
    if (!previewEffect) return;
    previewEffect->setRemoveByComplete(true);
    // The handler captures event by value, since the loop variable is gone by the time the effect
    // fires it.
    for (const char* event : {"DAMAGE", "NEXT", "CONNECT"})
        previewEffect->addEventHandler(event, [this, event](auto&&...) { logLayer->addLog(event); });
    previewEffect->addTimelineEndHandler([this](auto&&...) {
        previewEffect = nullptr;  // it removes itself now
        logLayer->addLog("END");
    });
    const Size stage = previewStage->getContentSize();
    previewEffect->setPosition(stage.width * 0.5f, stage.height * 0.5f - 51);
    // The high z-order draws the effect above the stage's dark shade.
    previewStage->addChild(previewEffect, 100);
}

void PlayerSkillEffectDebugLayer::applyAnimation() {
    // Without a selection OK does nothing, and the page stays open.
    if (selectedAnimationId.empty()) return;
    if (Battle::SkillFactorNode* effect = firstEffectOf(currentUnit))
        static_cast<Battle::SkillFactorModel*>(effect->GetModel())->setAnimation(selectedAnimationId);
    Battle::fillPartySkillGauges();
    returnMainDebugLayer();
}

// Loads every defined effect in one blocking callback. The short delay lets the changed button
// text be drawn first, and the disabled button prevents a second run from being queued meanwhile.
void PlayerSkillEffectDebugLayer::preload() {
    constexpr float kUntilDrawn = 0.1f;
    preloadButton->setString("ろーど中");
    preloadButton->setEnabled(false);
    auto load = [this] {
        auto* effects = EffectResourceManager::getInstance();
        for (const auto& effect : definedEffects) {
            effects->preloadLwf(effect.first);
            effects->addEffectTextureCash(effect.first, true);
        }
        preloadButton->setString("ぷりろーど");
        preloadButton->setEnabled(true);
    };
    runAction(
        engine::Sequence::create(engine::DelayTime::create(kUntilDrawn), engine::CallFunc::create(load)));
}

// ---- What the effect tells ----

bool PlayerSkillEffectDebugLayer::LogLayer::init() {
    if (!initWithColor({255, 255, 255, 180}, 200, 250)) return false;
    Label* title = blackLabel("コールバックログ", 20);
    title->setAnchorPoint({0, 1});
    title->setPosition(10, 245);
    addChild(title);
    return true;
}

// Appends a line, then lays out all the lines again so that the newest ones fill the area from the
// top down. Older lines are hidden, not deleted, and stay in logLabels until clear().
void PlayerSkillEffectDebugLayer::LogLayer::addLog(const std::string& text) {
    constexpr int kHeight = 220;
    Label* label = blackLabel(text, 18);
    label->setAnchorPoint({0, 1});
    addChild(label);
    logLabels.push_back(label);
    // At least 1, so the division below can't be by zero.
    const int lineHeight = std::max(1, static_cast<int>(label->getContentSize().height));
    // A label 22 high gives 220 / 22 = 10 lines. A remainder is dropped, so no partly fitting line
    // is counted.
    const std::size_t shown = static_cast<std::size_t>(kHeight / lineHeight);
    float y = kHeight;
    for (std::size_t i = 0; i < logLabels.size(); ++i) {
        // True for the last shown lines: with 12 lines and room for 10, i = 2 is the first to
        // pass, as 2 + 10 >= 12.
        const bool isShown = i + shown >= logLabels.size();
        logLabels[i]->setVisible(isShown);
        if (!isShown) continue;
        logLabels[i]->setPosition(10, y);
        y -= logLabels[i]->getContentSize().height;
    }
}

// Labels leave the layer before the list forgets them. The title isn't in logLabels, so it stays.
void PlayerSkillEffectDebugLayer::LogLayer::clear() {
    for (Label* label : logLabels) label->removeFromParent();
    logLabels.clear();
}
