// What opens by itself at home: each step shows what is due, and calls the next one when that is closed.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Login/BeginnerLoginBonusDialogLayer.h"
#include "Classes/View/Login/ChainDialogs.h"
#include "Classes/View/Login/EventNotice.h"
#include "Classes/View/Login/HelpResultDialogLayer.h"
#include "Classes/View/Login/LoginBonusCalenderDialogLayer.h"
#include "Classes/View/Login/SpecialLoginBonusDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/LoginBonus/LoginBonusCalenderModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/kits/support/SupportDesk.h"

#include <algorithm>
#include <utility>

using Quorvane::Localized;
using Next = BackgroundCommunicator::Success;

namespace {

constexpr char kRainbowPicture[] = "rainbowdailyloginbonus.png",
               kRainbowShown[] = "BANNER_DISPLAYED_RAINBOW_BONUS";

// A step has to end here or hand next to its dialog, or the steps behind it don't run. An empty
// next simply ends the chain.
void go(const Next& next) {
    if (next) next();
}

// Once the page that is being opened has been closed. Each listener goes with its own event.
void whenBrowserCloses(const Next& next) {
    auto* dispatcher = engine::Director::getInstance()->getEventDispatcher();
    // The callback has to remove its own listener, which doesn't exist yet when the callback is
    // made; the shared holder is filled in afterwards.
    auto listener = std::make_shared<RefPtr<engine::CustomEventListener>>();
    *listener = engine::CustomEventListener::create(
        Quorvane::BrowserWrapper::BROWSER_CLOSE_EVENT, [dispatcher, listener, next](engine::CustomEvent*) {
            // Listener, callback and holder keep one another alive; emptying the holder breaks
            // that ring. self holds the listener until it has been removed.
            if (const auto self = std::exchange(*listener, nullptr)) dispatcher->removeListener(self);
            go(next);
        });
    dispatcher->addListener(*listener, -1);
}

bool isOffered(Quorvane::PurchaseModel* product) {
    // A needed rank of 0 or less is no offer by rank. With 20 needed, a player of rank 20
    // qualifies; one of rank 19 doesn't, unless the campaign type lets everybody in.
    const bool isForRank = product->getNeedRank() > 0 && My::player()->getRank() >= product->getNeedRank();
    const bool isForAll = product->getCampaignType() == Quorvane::PurchaseModel::CampaignType::DelayedDisplay;
    return product->isAvailable() && !product->getPoster().empty() && (isForRank || isForAll) &&
           !TemporaryStoreModel::getBoolForKey("BANNER_DISPLAYED_" + product->getId(), false);
}

}  // namespace

void BackgroundCommunicator::showSpecialLoginBonusIfNecessary(const Next& next) {
    constexpr int kBeginnersDays = 7;
    if (My::specialLoginBonuses().empty()) return go(next);
    const auto campaign = LoginBonusModel::getLimitedBonuses();
    // The last bonus tells the campaign's length, so the list has to be in order of days: a last
    // day of 7 still gets the beginner's dialog, 8 the special one. An empty list counts as short.
    const bool isLong = !campaign.empty() && campaign.back()->getDay() > kBeginnersDays;
    const engine::Layer* dialog = isLong
                                      ? static_cast<engine::Layer*>(SpecialLoginBonusDialogLayer::show(next))
                                      : BeginnerLoginBonusDialogLayer::show(next);
    My::specialLoginBonuses().clear();
    if (!dialog) go(next);
}

// One after another. A banner that says nothing isn't worth a dialog; what waits behind it comes at the next
// visit.
void BackgroundCommunicator::showLoginBonusCalenderIfNecessary(const Next& next) {
    constexpr float kIcon = 100, kOldWidth = 600, kOldHeight = 200;
    auto& waiting = My::calenderLoginBonuses();
    if (waiting.empty()) return go(next);
    // Keeps the calendar alive, as erase drops the list's own reference to it.
    const RefPtr<LoginBonusCalenderModel> calendar = waiting.front();
    waiting.erase(0);
    const auto* banner = engine::Sprite::create(ImageStore::getImage(calendar->getBanner()));
    const Size size = banner ? banner->getContentSize() : Size();
    // Both sides have to be within the limit: 100 by 100 ends this step, 101 by 50 doesn't. A
    // banner without a sprite counts as 0 by 0 and ends it too.
    if (size.width <= kIcon && size.height <= kIcon) return go(next);
    const Next again = [this, next] { showLoginBonusCalenderIfNecessary(next); };
    // The size chooses the form: 599 by 199 gets the sheet that grows with its days, while 600 by
    // 150 or 300 by 200 gets the three rows.
    const bool isSmall = size.width < kOldWidth && size.height < kOldHeight;
    const engine::Layer* dialog =
        isSmall ? static_cast<engine::Layer*>(LoginBonusCalenderDialogLayer::show(calendar, again))
                : LoginBonusCalenderDialogLayer_old::show(calendar, again);
    // The front entry is gone already, so this call moves on to the following calendar, and the
    // round ends when the list is empty.
    if (!dialog) again();
}

void BackgroundCommunicator::showInformationIfNecessary(const Next& next) {
    if (!My::player()->shouldShowInformation()) return go(next);
    // Lowered before the browser is asked, so a refusal uses up the showing as well.
    My::player()->setShouldShowInformation(false);
    if (!Quorvane::BrowserWrapper::opensUnasked()) return go(next);
    // Listening starts before the page opens, so that its closing can't be missed.
    whenBrowserCloses(next);
    DefaultTransition::transitTo(TransitViews::Information);
}

void BackgroundCommunicator::showHelpResultIfNecessary(const Next& next) {
    if (My::helpResults().empty()) return go(next);
    const engine::Layer* dialog = HelpResultDialogLayer::showDialog(My::helpResults(), next);
    // The dialog has its own copy of the list by now, so its rows stay.
    My::helpResults().clear();
    if (!dialog) go(next);
}

void BackgroundCommunicator::showBonusDialogsIfNecessary(const Next& next) {
    auto& waiting = My::player()->getInformationBanners();
    if (waiting.empty()) return go(next);
    // A copy, since erase destroys the entry that a reference would point to.
    const PlayerModel::BannerOptions banner = waiting.front();
    waiting.erase(waiting.begin());
    const Next again = [this, next] { showBonusDialogsIfNecessary(next); };
    const ImageDialog* dialog = banner.hasEffect ? EffectDialog::showDialog(banner.filename, again)
                                                 : ImageDialog::showDialog(banner.filename, again);
    if (!dialog) again();
}

// To who has never bought anything, each offer once.
void BackgroundCommunicator::showAdvertiseIfNecessary(const Next& next) {
    if (My::player()->getPurchaseCount() > 0) return go(next);
    for (Quorvane::PurchaseModel* product : Quorvane::PurchaseModel::getCampaignedProducts()) {
        if (!isOffered(product)) continue;
        // Noted before the dialog is made, so a product whose dialog fails isn't offered again
        // either. The loop ends with this one; further products wait for a later call.
        TemporaryStoreModel::setBoolForKey("BANNER_DISPLAYED_" + product->getId(), true);
        if (!AdvertiseDialog::showDialog(product, next)) go(next);
        return;
    }
    go(next);
}

void BackgroundCommunicator::showRainbowBonusIfNecessary(const Next& next) {
    if (My::rainbowLoginBonuses().empty() || TemporaryStoreModel::getBoolForKey(kRainbowShown, false))
        return go(next);
    TemporaryStoreModel::setBoolForKey(kRainbowShown, true);
    My::rainbowLoginBonuses().clear();
    // Button1 leads to a help page, and next waits until that is closed; otherwise next runs at
    // once.
    auto pressed = [next](DialogLayer::ButtonID button) {
        if (button != DialogLayer::Button1) return go(next);
        whenBrowserCloses(next);
        engine::SupportDesk::showSingleFAQ("92");  // what the rainbow is
    };
    if (!ImageDialog::showTwoButtonDialog(kRainbowPicture, Localized::textOf("MyPageView", "DIALOG_DETAIL"),
                                          Localized::textOf("MyPageView", "DIALOG_CLOSE"), pressed))
        go(next);
}

void BackgroundCommunicator::showEventInformationIfNecessary(const Next& next) {
    // Comes back here after a notice is closed, until none is due; then next runs.
    if (!showNextEventNotice([this, next] { showEventInformationIfNecessary(next); })) go(next);
}

// Who hasn't finished the second level of guide missions is reminded once a login.
void BackgroundCommunicator::showGuideMissionChallengeIfNecessary(const Next& next) {
    constexpr int kLevel = 2;
    if (!My::player()->shouldShowIGuideMissionChallenge()) return go(next);
    // Lowered before the checks below, so a player with nothing to be reminded of isn't checked
    // again until it is raised.
    My::player()->setShouldShowGuideMissionChallenge(false);
    const auto levels = My::missions().ofGuideMissionsSortedByLevel();
    const auto level = levels.find(kLevel);
    if (level == levels.end() || level->second.empty()) return go(next);
    const MissionModel* exam = level->second.back();
    const MissionState state = exam->getStatus();
    // The level's last mission decides for the whole level. An expired one counts as done if it
    // has a completion date, that is, one that isn't unlimited.
    const bool isDone = state == MissionState::Completed || state == MissionState::Received ||
                        (state == MissionState::Expired && !exam->getCompletedDate().isUnlimited());
    if (isDone) return go(next);
    auto pressed = [next](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Button1) return go(next);
        // next isn't called here: going to the missions ends the chain.
        DefaultTransition::transitTo(TransitViews::GuideMission);
    };
    DialogLayer* dialog = DialogLayer::showTwoButtonDialog(
        "", Localized::textOf("GuideMissionView", "GUIDE_MISSION_REMIND_DIALOG_CHALLENGE"),
        Localized::textOf("GuideMissionView", "GUIDE_MISSION_REMIND_DIALOG_CLOSE"), pressed);
    if (!dialog) return go(next);
    dialog->setContent(engine::Sprite::create(
        Quorvane::localizedPicture("03_mypage/guide_mission/bgi_guidemission_logindialog.png")));
}
