/*
 * Draws a unit as its view-model describes it: picture, frame, stars, marks, a number and messages
 * that take turns. set() keeps the model and calls reset(), which fills the parts anew; entering
 * the scene and the end of a round of skill effects lead to reset() too. empty() puts the parts
 * back to neutral, and clear() also lets go of the model. The methods work on layouts handed over
 * by takeParts(), so an init() has to call that before anything is filled or cleared.
 */
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"

#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/View/Widget/Thumbnail/UnitPicture.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/TextureUtil.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using engine::DelayTime;
using engine::FadeIn;
using engine::FadeOut;
using engine::Sprite;
using Quorvane::Number;

namespace {

// overlay() finds its layers again by these tags, so no other child of the layout may use them.
constexpr int kRestrictionTag = 100, kDuplicateTag = 101;
// The drawing order of badge and messages, above the layout and the skill effects.
constexpr int kAboveAll = 110;
constexpr float kMessageSeconds = 4;  // the turn of each

// A node can have one parent, and the view-model's messages are added again at each fill, so a
// copy is shown and the original stays untouched. Labels are turned into a sprite; for other nodes
// the result is null. Position and scale are left to addMessage().
Sprite* copyOf(Node* node) {
    if (auto* sprite = dynamic_cast<Sprite*>(node)) {
        Sprite* copy = Sprite::createWithTexture(sprite->getTexture(), sprite->getTextureRect(),
                                                 sprite->isTextureRectRotated());
        copy->setFlippedX(sprite->isFlippedX());
        copy->setFlippedY(sprite->isFlippedY());
        return copy;
    }
    return dynamic_cast<engine::Label*>(node) ? Quorvane::TextureUtil::toSprite(node) : nullptr;
}

}  // namespace

// ---- Its parts ----

Thumbnail* Thumbnail::create(float width, float height) {
    return engine::make<Thumbnail>(width, height);
}

Thumbnail::Thumbnail() = default;
Thumbnail::~Thumbnail() = default;

bool Thumbnail::init(float width, float height) {
    if (!ThumbnailSprite::init(width, height)) return false;
    // A second init() replaces the layout of the first one.
    if (layout) layout->removeFromParent();
    auto* thumbnail = CCBManager::getInstance()->readFile<UILayer>("View/Thumbnail.ccbi");
    if (!thumbnail) return false;
    thumbnail->ignoreAnchorPointForPosition(false);
    thumbnail->setAnchorPoint(Vec2(0.5f, 0.5f));
    thumbnail->setPosition(Vec2(width, height) * 0.5f);
    addChild(thumbnail);
    // Here the grey covers are in the thumbnail's own layout, so it is passed for both. clear()
    // comes after it because it already needs the parts.
    takeParts(thumbnail, thumbnail);
    clear();
    return true;
}

void Thumbnail::takeParts(UILayer* thumbnail, UILayer* greyLayout) {
    // The effects were centred for the size at that time. Dropped here, they are loaded and
    // centred anew when next needed.
    for (UILayer** effect : {&leaderSkillEffect, &multiSkillEffect}) {
        if (*effect) (*effect)->removeFromParent();
        *effect = nullptr;
    }
    layout = thumbnail;
    greys = greyLayout;
    // The sprite of the base class gives way to the one in the layout, and the member points there
    // from now on, so that later pictures land inside the frame.
    image->removeFromParent();
    image = layout->GetUIComponent<Sprite>("img_Thumbnail");
    weaponSlot = layout->GetUIComponent<WeaponThumbnailSmall>("weapon_slot");
    ignoreAnchorPointForPosition(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
}

// A cell enters in the frame in which it was filled.
void Thumbnail::onEnter() {
    ThumbnailSprite::onEnter();
    // A fill in this same frame is still fresh and isn't repeated. Entering in a later frame draws
    // again, which shows what has changed in the model since.
    if (filledFrame != engine::Director::getInstance()->getTotalFrames()) reset();
}

// Reads the file when the layer is first wanted and only shows or hides it afterwards. A call that
// doesn't want it never reads a file. A layer that was loaded is returned even when it is hidden,
// so callers must check their condition again before they use it.
Thumbnail::UILayer* Thumbnail::overlay(int tag, const char* file, bool wanted) {
    auto* known = dynamic_cast<UILayer*>(layout->getChildByTag(tag));
    if (!known && wanted) {
        known = CCBManager::getInstance()->readFile<UILayer>(file);
        if (!known) return nullptr;
        known->setTag(tag);
        layout->addChild(known);
    }
    if (known) known->setVisible(wanted);
    return known;
}

// Takes the member pointer by reference, so the loaded layer is remembered for the next fill. It
// starts hidden. After a failed read the pointer stays null, and the next call tries again.
Thumbnail::UILayer* Thumbnail::effect(UILayer*& kept, const char* file) {
    if (!kept) {
        kept = CCBManager::getInstance()->readFile<UILayer>(file);
        if (!kept) return nullptr;
        kept->setPosition(Vec2(getContentSize()) * 0.5f);
        kept->setVisible(false);
        addChild(kept);
    }
    return kept;
}

// ---- Filling ----

void Thumbnail::set(ThumbnailViewModel* model) {
    // With a null model reset() returns at once and the old picture stays; clear() is the way to
    // empty the thumbnail.
    viewModel = model;
    reset();
}

void Thumbnail::reset() {
    if (!viewModel) return;
    filledFrame = engine::Director::getInstance()->getTotalFrames();
    // A model without a unit shows an empty slot. empty() is used and not clear(), so the model is
    // kept and a later reset() can find a unit in it.
    if (!unit()) {
        empty();
        setImageFromFile(ImageStore::getFilePathWithCheckDownloaded("00_common/UnitThumb_empty.png"));
        setFrame(UnitColor::Blue, false);
        return;
    }
    UnitModel& shown = *unit();
    const bool isKnown = viewModel->isThumbnailVisible();
    // Number and messages of the former fill go first, as the messages below are added and don't
    // replace older ones.
    clearNumber();
    clearMessages();
    abilityIcons.clear();
    abilityIconPosition = viewModel->getAbilityIconPosition();
    setImageFromFile(isKnown ? viewModel->getFileName() : "00_common/thum_NoImage.png");
    // A unit that isn't to be seen gets the grey frame, so that its colour isn't given away.
    const bool isColored = isKnown && shown.getColor() != UnitColor::Colorless;
    setFrame(isColored ? shown.getColor() : kGreyFrame, shown.isEXAwake());
    setFavorite(shown.isFavorite());
    resetStatus();
    setEnabled(viewModel->isEnabled());
    // This must come before setDeepGray(), which turns the grey cover on by itself; the other way
    // round, a false here would take it away again.
    setGrayout(viewModel->isGrayout() || viewModel->isBan() || viewModel->duplicateId);
    setDeepGray(viewModel->isDeepGray());
    setHighlight(viewModel->isHighlight());
    setBlinkMessage(viewModel->isBlinkMessage());
    setNumber(viewModel->getNumber());
    showStars(shown);
    if (viewModel->isNewIconVisible() && viewModel->isNew()) {
        auto* mark = Sprite::create("07_gacha/anime/ico_NewGets2.png");
        mark->setScale(0.7f);
        mark->setPosition(Vec2(getContentSize().width * 0.2f, getContentSize().height * 0.9f));
        addMessage(mark);
    }
    for (Node* message : viewModel->getMessages()) addMessage(message);
    layout->playTimeline(timelineForRarity(shown.getRarity()));
    // Without values the strip below them would be empty. A timeline shows it.
    using SubStatus = ThumbnailViewModel::SubIndicateStatuses;
    const SubStatus second = viewModel->getSubStatus();
    // A limit counts as a value only from a plus count of 1 on. With no status, sub-status Limit
    // and a plus count of 0 the strip becomes transparent.
    const bool hasValues =
        viewModel->getStatus() != ThumbnailViewModel::IndicateStatuses::None ||
        (second == SubStatus::Limit ? shown.getPlusCount() > 0 : second != SubStatus::None);
    // The opacity is used because the timeline started above controls whether the strip is
    // visible.
    layout->GetUIComponent("foot")->setOpacity(hasValues ? 255 : 0);
    showMarks(shown);
    showSkillEffects(shown);
    resetAction();
}

void Thumbnail::showStars(UnitModel& shown) {
    Node* anchor = layout->GetUIComponent("rarity_anchor");
    // Before the early return, so that the stars of the former unit go even when none are shown
    // now.
    anchor->removeAllChildren();
    if (!viewModel->isRarityVisible() || !viewModel->isThumbnailVisible()) return;
    // The highest rarity is the total: a unit of rarity 4 that can reach 6 has four lit stars and
    // two unlit ones.
    Node* stars = RareStars::createForThumbnails(shown.getRarity(), shown.isEXAwake(), shown.getMaxRarity());
    stars->setAnchorPoint(Vec2(0.5f, 0.5f));
    anchor->addChild(stars);
}

void Thumbnail::showMarks(UnitModel& shown) {
    layout->setShown("bug", viewModel->isBugIconVisible());
    auto* bug = layout->GetUIComponent<BugIcon>("bug");
    if (bug && viewModel->isBugIconVisible()) bug->show(&shown);
    layout->setShown("ico_bugmax", viewModel->isBugMaxedVisible());
    layout->setShown("ico_deeplog", viewModel->isDeepLogIconVisible());
    if (viewModel->isDeepLogIconVisible())
        layout->GetChildLayer("ico_deeplog")
            ->setText("value_normal", Number::toString(shown.getGainPotentialPoint()));
    layout->setShown("PotentialAbility", viewModel->isPotentialIconVisible());
    auto* potential = layout->GetUIComponent<PotentialIcon>("PotentialAbility");
    if (potential && viewModel->isPotentialIconVisible()) potential->show(&shown);
    // The view-model's wish isn't enough: the unit must also be set to auto-enhance or be
    // consumed.
    layout->setShown("ico_auto_enhance", viewModel->isAutoEnhanceIconVisible() &&
                                             (shown.isAutoEnhanceEnabled() || shown.isConsumed()));
    UILayer* restriction = overlay(kRestrictionTag, "View/Unit_Restriction.ccbi", viewModel->isBan());
    // The layer can exist from an earlier fill, so the ban itself is checked again before the
    // timeline starts.
    if (restriction && viewModel->isBan()) {
        restriction->setPosition(Vec2(layout->getContentSize()) * 0.5f);
        restriction->playTimeline("Default Timeline");
    }
    overlay(kDuplicateTag, "View/TotalWar/TotalWar_Thumbnail_DuplicateId.ccbi", viewModel->duplicateId);
}

// Who leads and has several skills shows both in turn; each turn ends with a new fill.
void Thumbnail::showSkillEffects(UnitModel& shown) {
    // Ends the turns of the former fill first; otherwise its callbacks would go on beside the new
    // ones.
    stopSkillEffects();
    const bool leads = viewModel->isLeaderSkillIconVisible() && shown.getLeaderSkill();
    const bool hasSeveral = viewModel->isMultiSkillIconVisible() && !shown.getMultipleSkill().empty();
    UILayer* leader = leads ? effect(leaderSkillEffect, "View/Unit_LederSkill_EF.ccbi") : nullptr;
    UILayer* several = hasSeveral ? effect(multiSkillEffect, "View/Unit_MultiSkill_EF.ccbi") : nullptr;
    constexpr float kRibbonHeight = 22;
    for (Node* message : messages) {  // both would lie at the upper edge
        // At a height of 100 the limit is 78: a message at 90 moves down to 68, one at 50 stays.
        // The messages are new copies in each fill, so the shift doesn't add up.
        const bool isAbove = message->getPositionY() > getContentSize().height - kRibbonHeight;
        if (isAbove && (leader || several)) message->setPositionY(message->getPositionY() - kRibbonHeight);
    }
    auto play = [](UILayer* layer) {
        layer->setVisible(true);
        layer->playTimeline("Default Timeline");
    };
    // With one effect there is nothing to alternate with, so it plays without a callback.
    if (!leader) {
        if (several) play(several);
        return;
    }
    play(leader);
    if (!several) return;
    // The end of the leader's timeline hides it and starts the other. The end of that one calls
    // reset(), which comes back here and begins the next round, with the model read afresh.
    leader->setTimelineEndCallback([this, leader, several, play](const std::string&) {
        leader->setVisible(false);
        several->setTimelineEndCallback([this](const std::string&) { reset(); });
        play(several);
    });
}

void Thumbnail::stopSkillEffects() {
    for (UILayer* effect : {leaderSkillEffect, multiSkillEffect}) {
        if (!effect) continue;
        effect->stopAllActions();
        // Without its callback a stopped effect can't start the other one or a new fill after
        // clear(). The layers themselves are kept for later.
        effect->setTimelineEndCallback(nullptr);
        effect->setVisible(false);
    }
}

void Thumbnail::clear() {
    // With the model gone, onEnter() finds nothing to draw and the thumbnail stays empty.
    viewModel = nullptr;
    empty();
}

// Has to undo whatever reset() and the setters can switch on, since thumbnails are filled again
// with other units. A new part needs its neutral state here too. The model is left alone.
void Thumbnail::empty() {
    clearNumber();
    clearMessages();
    overlay(kRestrictionTag, "", false);
    overlay(kDuplicateTag, "", false);
    // An empty rectangle leaves nothing of the old picture to draw.
    image->setTextureRect(Rect());
    setFrame(UnitColor::Colorless, false);
    setBackWhite(false);
    setStatus("");
    layout->setText("lab_count", "");
    setSubStatus("");
    setStatusIcon("");
    setText("");
    setUnitId("");
    setUnitIdIcon(false);
    setFavorite(false);
    setEnabled(true);
    setDeepGray(false);
    setGrayout(false);
    setHighlight(false);
    setBlinkMessage(false);
    layout->GetUIComponent("rarity_anchor")->removeAllChildren();
    for (const char* mark : {"bug", "ico_bugmax", "ico_deeplog", "PotentialAbility", "ico_auto_enhance"})
        layout->setShown(mark, false);
    hideWeaponIcon();
    stopSkillEffects();
    layout->playTimeline("none");
    hideAbilityIcon();
}

// ---- Single parts ----

void Thumbnail::setEnabled(bool on) {
    // This concerns touch alone; the grey look is set separately by setGrayout().
    enabled = on;
    setTouchEnabled(on);
}

void Thumbnail::setGrayout(bool on) {
    // The covers may be in another layout than the picture: in MaterialThumbnail they belong to
    // the sheet around it.
    greys->setShown("grayout", on);
}

void Thumbnail::setDeepGray(bool on) {
    greys->setShown("deepGray", on);
    // The deep grey goes together with the ordinary cover. Switching it off leaves that cover as
    // it is, so the caller has to set it by itself.
    if (on) setGrayout(true);
}

void Thumbnail::setHighlight(bool on) {
    layout->setShown("ThumbFrameHighlight", on);
    if (on) layout->GetChildLayer("ThumbFrameHighlight")->playTimeline("Default Timeline");
}

void Thumbnail::setBackWhite(bool on) {
    layout->setShown("UnitBackground_White", on);
}

void Thumbnail::setFavorite(bool on) {
    layout->setShown("ico_LikeStar", on);
}

void Thumbnail::setFrame(UnitColor color, bool exAwake) {
    const UnitFrame frame = unitFrameOf(color, exAwake);
    // A frame without a file means that none is drawn.
    if (frame.file.empty()) return layout->setShown("ThumbFrame", false);
    setFrame(frame.file, frame.highlightFile);
}

void Thumbnail::setFrame(const std::string& file, const std::string& highlightFile) {
    layout->setShown("ThumbFrame", true);
    layout->setPicture("ThumbFrame", file);
    // The highlight layer has a frame of its own. It is kept the same even while hidden, so
    // setHighlight() can show it at any time.
    UILayer* highlight = layout->GetChildLayer("ThumbFrameHighlight");
    highlight->setPicture("frame", file);
    highlight->setPicture("frame_highlight", highlightFile);
}

bool Thumbnail::setImageFromFile(const std::string& file) {
    // Fills the whole node; a derived class whose node is larger than the picture overrides this.
    showUnitPicture(image, file, getContentSize());
    return true;
}

// ---- On the upper edge ----

void Thumbnail::setNumber(int number) {
    if (number < 0) return clearNumber();
    // The badge is made at the first number and then reused. At a size of 100 by 100 it sits at
    // 90, 90.
    if (!numberBadge) {
        numberBadge = Badge::create();
        if (!numberBadge) return;
        numberBadge->setPosition(Vec2(getContentSize()) * 0.9f);
        addChild(numberBadge, kAboveAll);
    }
    numberBadge->showCount(number);
    numberBadge->setVisible(true);
}

void Thumbnail::clearNumber() {
    if (numberBadge) numberBadge->setVisible(false);
}

void Thumbnail::addMessage(Node* node) {
    Sprite* copy = copyOf(node);
    if (!copy) return;
    const Vec2 place = node->getPosition(), usual(getContentSize().width / 2, getContentSize().height * 0.9f);
    // A zero coordinate counts as not given. At a size of 100 by 100 a node at 30, 50 goes to 30,
    // 90, as its height is ignored once x is given; one at 0, 50 goes to 50, 50, and one at 0, 0
    // to 50, 90.
    copy->setPosition(place.x != 0 ? Vec2(place.x, usual.y)
                                   : Vec2(usual.x, place.y != 0 ? place.y : usual.y));
    copy->setScale(node->getScaleX(), node->getScaleY());
    addChild(copy, kAboveAll);
    messages.pushBack(copy);
    // One more message makes the round longer, so the turns of the others have to be planned
    // again.
    resetAction();
}

void Thumbnail::clearMessages() {
    for (Node* message : messages) message->removeFromParent();
    messages.clear();
}

void Thumbnail::resetAction() {
    const auto count = static_cast<float>(messages.size());
    // A single message stands still unless it is to blink.
    if (count < 1 || (count < 2 && !blinkMessage)) return;
    float before = 0;
    // They all start again together and have rounds of equal length, 4 seconds times their number,
    // which keeps them in step. Of three messages the second waits 4 seconds, takes 4 for its turn
    // and waits 4 more, 12 in all. A single blinking one has no waits and repeats every 4 seconds.
    for (Node* message : messages) {
        message->stopAllActions();
        // Invisible until its turn comes, or the waiting ones would cover the first.
        message->setOpacity(0);
        const float after = kMessageSeconds * (count - 1) - before;
        message->runAction(engine::RepeatForever::create(
            engine::Sequence::create(DelayTime::create(before), FadeIn::create(1), DelayTime::create(1),
                                     FadeOut::create(1), DelayTime::create(1), DelayTime::create(after))));
        before += kMessageSeconds;
    }
}
