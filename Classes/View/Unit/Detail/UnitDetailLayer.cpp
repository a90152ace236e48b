/*
 * Fills the page of one unit: picture, stars, name plate, marks, family, switches and voice signs.
 * init loads the layout and starts the listeners; setUnit then sets every part anew and may be
 * called again for another unit, which is why anchors are emptied before they are filled. The
 * single show and update methods read `unit` and the mode of `view`, and some rest on what an
 * earlier one has set, so their order in setUnit matters. Events and onEnter renew the parts that
 * may have changed elsewhere.
 */
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"

#include "Classes/View/Unit/Detail/TutorialUnitDetailView.h"
#include "Classes/View/Unit/Detail/VoiceReplayView.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/ExchangeFrame.h"
#include "Classes/View/Widget/Thumbnail/AppleIcon.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/SerifModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <algorithm>
#include <array>

using Quorvane::Number;
using Layer = UnitDetailView::UnitDetailLayer;

Layer* Layer::create(UnitDetailView* view) {
    // Callers get the explaining layer for a newcomer without having to know of it.
    if (TutorialUnitDetailView::isNewcomer())
        return engine::make<TutorialUnitDetailView::TutorialUnitDetailLayer>(view);
    return engine::make<UnitDetailLayer>(view);
}

Layer::UnitDetailLayer() = default;

Layer::~UnitDetailLayer() {
    // The listener captures `this` and would otherwise outlive the layer.
    Quorvane::GestureCancel::stopListening(cancelListener);
}

bool Layer::init(UnitDetailView* owner) {
    if (!owner || !engine::Layer::init()) return false;
    view = owner;
    layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_Detail_New.ccbi");
    if (!layout) return false;
    addChild(layout);
    for (const char* button :
         {"magnify", "resolutionToggle", "voice", "Unit_Awake_Tree_Button", "unitTransform", "enhance_button",
          "auto_enhance_switch_button", "unit_skin_switch_button", "deep_log_switch_button", "open_switch"})
        layout->AddInputDelegate(button, this);
    // showVoices moves the mark, so its place in the layout is remembered before that.
    voiceMarkX = layout->GetUIComponent("ico_voice")->getPositionX();
    listen();
    return true;
}

// What other screens and dialogs change shows here, too.
void Layer::listen() {
    auto* own = engine::TouchListener::create();
    own->onTouchBegan = [this](Touch* touch, Event*) { return touchBegan(touch); };
    own->onTouchEnded = [this](Touch*, Event*) {
        unschedule("UnitDetailView::onPressed");
        // A finger lifted on the page leaves it, unless the touch was cancelled meanwhile by the
        // system or by a gesture.
        if (!isTouchCancelled) view->leave();
    };
    own->onTouchCancelled = [this](Touch*, Event*) {
        unschedule("UnitDetailView::onPressed");
        isTouchCancelled = true;
    };
    getEventDispatcher()->addListener(own, this);
    auto* resolution = engine::CustomEventListener::create(
        "resolution_changed_event", [this](const engine::CustomEvent* event) {
            const auto* other = static_cast<const UnitModel*>(event->getUserData());
            // Meant for another object of the same unit. Whoever sends this event must pass a
            // UnitModel or null, as the cast does not check it.
            if (!other || !unit || other == unit || other->getId() != unit->getId()) return;
            showPicture();
            showResolution();
        });
    getEventDispatcher()->addListener(resolution, this);
    cancelListener = Quorvane::GestureCancel::listen([this](Touch*, Event*) {
        unschedule("UnitDetailView::onPressed");
        isTouchCancelled = true;
    });
}

void Layer::onEnter() {
    engine::Layer::onEnter();
    unschedule("UnitDetailView::onPressed");  // of a finger that was still there when another screen came
    if (layout->hasTimeline("Normal")) layout->playTimeline("Normal");
    // The layer can be entered before setUnit has given it a unit.
    if (!unit) return;
    showResolution();
    unit->reloadSkins();
    updateUnitSkinButton();
}

// ---- A unit ----

void Layer::setUnit(UnitModel* shown, bool isStatusMax, bool isRental) {
    unit = shown;
    statusMax = isStatusMax;
    rental = isRental;
    // The voice button must be set before showSwitches, which places the skin switch by it, and
    // showPlates must come before showIcons, which gives the cost plate its final width.
    showPicture();
    setVoicePlaybackButton();
    showResolution();
    showVoices();
    layout->setShown("magnify", !view->getMode().weaponResultMode);
    Node* stars = layout->GetUIComponent("rarity_anchor");
    stars->removeAllChildren();
    RareStars* row = RareStars::create(unit->getRarity(), unit->isEXAwake());
    row->setAnchorPoint(Vec2(1, 0.5f));
    stars->addChild(row);
    layout->setShown("ex_badge", unit->isEXAwake());
    showSwitches();
    showPlates();
    showFamily();
    showIcons();
    layout->setText("lab_ID", Number::format(unit->getId(), "%05d"));
    layout->setText("Unit_Name", unit->getName());
    layout->setText("lab_Cost", std::to_string(unit->getCost()));
    layout->setText("copyright", unit->getFlavorText());
    // Follows the size of the text, so it has to come after the text is set.
    layout->GetUIComponent("under_copyright")
        ->setContentSize(layout->GetUIComponent("copyright")->getContentSize());
    createStatusLayer();
}

void Layer::refresh(UnitModel* changed) {
    const Vec2 offset = statusScrollView->getGLContentOffset();
    // The RefPtr keeps `changed` alive through the whole call, even while setUnit replaces the
    // unit held so far. The list's offset is read before and put back after, so the player stays
    // at the same place.
    setUnit(RefPtr<UnitModel>(changed), statusMax, rental);
    statusScrollView->setGLContentOffset(offset);
}

void Layer::showPicture() {
    Node* place = layout->GetUIComponent("UnitImageAnchor");
    place->removeAllChildren();
    place->addChild(unit->getSprite(true));
    Node* waves = layout->GetUIComponent("waveAnchor");
    waves->removeAllChildren();
    if (UILayer* wave = createWaveAnimation(unit->getRarity(), unit->getColor())) waves->addChild(wave);
}

// ---- What it says ----

void Layer::setVoicePlaybackButton() {
    // In weapon result mode canSpeak is not asked, and so no banks are loaded here.
    layout->setShown("voice", !view->getMode().weaponResultMode && canSpeak());
}

void Layer::showVoices() {
    auto* audio = Quorvane::AudioManager::getInstance();
    bool hasVoices = false, hasHomeLines = false;
    for (const SerifModel* line : unit->getCharacterSerifs(Quorvane::SQLiteManager::getInstance(),
                                                           Quorvane::Localized::currentLanguage(), "")) {
        hasVoices = hasVoices || audio->isCloudCkSound(line->getSerifId());
        hasHomeLines = hasHomeLines || line->getSerifType() == "mypage";
    }
    layout->setShown("ico_voice", hasVoices);
    layout->setShown("ico_serif", hasHomeLines);
    // Without home lines their sign is hidden, and the voice sign moves into its place.
    layout->GetUIComponent("ico_voice")
        ->setPositionX(hasHomeLines ? voiceMarkX : layout->GetUIComponent("ico_serif")->getPositionX());
}

// Banks may still be on their way: each is loaded once it is there.
bool Layer::canSpeak() {
    auto* audio = Quorvane::AudioManager::getInstance();
    for (const char* bank : {"cloud.ckb", "cloud_2.ckb"})
        audio->loadCloudBank(ImageStore::getSoundEffect(bank), true);
    for (const char* bank : {"cloud_gbl.ckb", "cloud_gbl_2.ckb", "cloud_gbl_3.ckb"})
        audio->loadCloudBankGbl(ImageStore::getSoundEffect(bank), true);
    return !VoiceReplayView::voicesOf(unit).empty();
}

// ---- Its switches ----

void Layer::showSwitches() {
    constexpr float kBelowVoice = -71.4f, kInItsPlace = -5.6f;
    const Mode& mode = view->getMode();
    // A sequence number of 0 or more marks a unit with an entry of its own. The skin switch goes
    // by the mode's `owned` instead.
    const bool isMine = unit->getSeq() >= 0, isPlain = !mode.transformPreview && !mode.weaponResultMode;
    layout->setShown("auto_enhance_switch", isMine && isPlain && unit->isValidAutoEnhance());
    updateAutoEnhanceButton();
    showPotentialSwitch(isMine && isPlain && unit->isPotentialTarget() &&
                        !Quorvane::MyBase::application()->isInMulti());
    // Passes its own value again, since the result also depends on the unit, which has just
    // changed.
    setEnhanceEnabled(isEnhanceEnabled);
    layout->setShown("unit_skin_switch", isPlain && mode.owned && !unit->getValidSkins().empty());
    const bool hasVoice = layout->GetUIComponent("voice")->isVisible();
    // With the voice button hidden the skin switch moves up from -71.4 to -5.6 to close the gap.
    layout->GetChildLayer("unit_skin_switch")->setPositionY(hasVoice ? kBelowVoice : kInItsPlace);
    updateUnitSkinButton();
}

void Layer::showPotentialSwitch(bool on) {
    UILayer* shown = layout->GetChildLayer("deep_log_switch");
    Node* badge = shown->GetUIComponent("badge");
    // Emptied before the early returns, so no mark of the unit shown before stays behind.
    badge->removeAllChildren();
    layout->setShown("deep_log_switch", on);
    if (!on) return;
    const std::size_t open = unit->getValidPotentials().size();
    shown->setShown("on", open > 0);
    shown->setShown("off", open == 0);
    const auto& all = unit->getPotentials();
    if (open >= all.size()) return;
    // The potentials that are open come first, so all[open] is the next one. If it opens at 30 and
    // the unit has 10, 20 are missing: with 20 points available the mark appears, with 19 it does
    // not.
    const int missing = all[open]->getUnlockValue() - unit->getPotentialPoint();
    if (missing > UnitModel::getAvailablePotentialPoint(unit->getBaseUnitId())) return;
    auto* mark = Badge::create();
    mark->showExclamation();
    badge->addChild(mark);
}

void Layer::setEnhanceEnabled(bool enabled) {
    // Remembered even when the button cannot be shown yet; showSwitches applies it once a unit is
    // there.
    isEnhanceEnabled = enabled;
    const bool canGrow = unit && unit->getSeq() >= 0 && !view->getMode().transformPreview &&
                         !Quorvane::MyBase::application()->isInMulti() && My::player()->isTutorialCompleted();
    layout->setShown("enhance_button", enabled && canGrow);
}

void Layer::updateAutoEnhanceButton() {
    UILayer* shown = layout->GetChildLayer("auto_enhance_switch");
    if (!shown || !unit) return;
    shown->setShown("on", unit->isAutoEnhanceEnabled());
    shown->setShown("off", !unit->isAutoEnhanceEnabled());
    // Darkens the "off" picture once the unit's bug value has reached its maximum.
    constexpr engine::Color3B kFull(128, 128, 128);
    shown->GetUIComponent("off")->setColor(unit->getBug() < unit->getBugMax() ? engine::Color3B::white
                                                                              : kFull);
}

// Marked while the player could pay for another skin.
void Layer::updateUnitSkinButton() {
    UILayer* shown = layout->GetChildLayer("unit_skin_switch");
    if (!shown || !unit) return;
    const bool isWorn = unit->getCurrentSkin() != nullptr;
    shown->setShown("on", isWorn);
    shown->setShown("off", !isWorn);
    Node* badge = shown->GetUIComponent("badge");
    badge->removeAllChildren();
    const auto skins = unit->getValidSkins();
    const bool canPay = std::any_of(skins.begin(), skins.end(), [](const UnitSkinModel* skin) {
        // A price item that is unknown or not held counts as 0, so such a skin is marked only if
        // it costs nothing. Holding exactly the cost is enough.
        if (skin->isUnlocked()) return false;
        const ItemModel* price = ItemModel::createFromId(skin->getItemId(), false);
        const ItemModel* held = price ? My::itemOf(price->getCode()) : nullptr;
        return (held ? held->getCount() : 0) >= skin->getReleaseCost();
    });
    if (!canPay) return;
    auto* mark = Badge::create();
    mark->showExclamation();
    badge->addChild(mark);
}

// ---- Name plate, forms and marks ----

void Layer::showPlates() {
    constexpr std::array<const char*, 5> kElements{nullptr, "Fire", "Wood", "Aqua", "Elec"};
    const auto color = static_cast<std::size_t>(unit->getColor());
    // Index 0 has no name and must not reach the string below; for it and for unknown colours the
    // plates stay as they are. Colour 2 gives "bgi_UnitNewDetail_Up_Wood_02.png" for the name
    // plate.
    if (color == 0 || color >= kElements.size()) return;
    for (const auto& [node, number, size] :
         {std::tuple("bgi_UnitInfo", "_02", Size(537, 65)), {"cost_stage", "_03", Size(212, 45)}}) {
        auto* plate = layout->GetUIComponent<engine::NineSlice>(node);
        if (!plate) continue;
        plate->setContentSize(size);
        exchangeFrame(plate, std::string("bgi_UnitNewDetail_Up_") + kElements[color] + number + ".png");
    }
}

void Layer::showFamily() {
    auto show = [this](const char* name, UnitModel* shown, ThumbnailViewModel::IndicateStatuses status) {
        auto* thumbnail = layout->GetUIComponent<Thumbnail>(name);
        if (!thumbnail || !shown) return;
        ThumbnailViewModel* model = ThumbnailViewModel::create(shown);
        model->setEnabled(false);
        model->setStatus(status);
        thumbnail->set(model);
    };
    using Status = ThumbnailViewModel::IndicateStatuses;
    // The layout has one thumbnail with the tree button and one without. Just the one that fits is
    // filled, and the nodes of the other are hidden.
    const bool hasForms = !unit->getAwakes().empty() || unit->getAncestor();
    show(hasForms ? "Unit_Thumb_With_Awake" : "Unit_Thumb_No_Awake", unit, Status::Level);
    layout->setShown("Unit_Thumb_Node_No_Awake", !hasForms);
    layout->setShown("Unit_Awake_Tree_Button", hasForms);

    const std::vector<int> forms = transformsOf(unit);
    layout->setShown("unitTransform", isTransforming(unit));
    // Of several forms to change into, the first is pictured.
    if (!forms.empty()) show("transform_thumbnail", UnitModel::createFromId(forms.front()), Status::None);
}

void Layer::showIcons() {
    constexpr float kFirst = 162.8f, kStep = 69.7f, kBefore = 142, kEach = 70;
    layout->GetUIComponent<BugIcon>("bug")->show(unit);
    layout->GetUIComponent<AppleIcon>("apple")->show(unit);
    layout->GetUIComponent<PotentialIcon>("PotentialAbility")->show(unit);
    int count = 0;
    for (const auto& [name, isShown] : {std::pair("bug", true),
                                        {"apple", unit->getPlusLimit() > 99},
                                        {"PotentialAbility", !unit->getValidPotentials().empty()}}) {
        Node* icon = layout->GetUIComponent(name);
        icon->setVisible(isShown);
        // Counts the visible icons alone, so a hidden one leaves no gap: with "bug" and
        // "PotentialAbility" but no "apple" they lie at 162.8 and 232.5.
        if (isShown) icon->setPositionX(kFirst + kStep * static_cast<float>(count++));
    }
    Node* cost = layout->GetUIComponent("cost_node");
    // Grows with the icons: one gives a width of 212, two 282, three 352. This replaces the width
    // that showPlates set for "cost_stage".
    const Size size(kBefore + kEach * static_cast<float>(count), cost->getContentSize().height);
    cost->setContentSize(size);
    layout->GetUIComponent("cost_stage")->setContentSize(size);
}
