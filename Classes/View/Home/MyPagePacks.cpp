// Packs that give something each day: what it is today, and what to do when the last day was yesterday.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cctype>
#include <string_view>

using Quorvane::DateTime;

namespace {

constexpr const char *kRunning = "REMIND_MONTHLY_PACK", *kNextShow = "PAY_LOGIN_DIALOG_NEXT_SHOW_TIME",
                     *kShownDay = "PAY_LOGIN_DIALOG_COUNT_DAY";

// "com.morrowick.tessarune.MONTHLY_1" -> "flat_rate_banner_monthly_1.png"
std::string bannerOf(std::string productId) {
    constexpr std::string_view kPrefix = "com.morrowick.tessarune.";
    std::transform(productId.begin(), productId.end(), productId.begin(),
                   [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    const std::size_t start = productId.size() > kPrefix.size() ? kPrefix.size() : 0;
    return "flat_rate_banner_" + productId.substr(start) + ".png";
}

}  // namespace

void MyPageView::showPayLoginDialog(Next next) {
    const auto& packs = MyPageKeeper::getPaylogindatas();
    const bool wasRunning = TemporaryStoreModel::getBoolForKey(kRunning, false);
    if (packs.empty() || packs.front().remainingDays < 0)
        return wasRunning ? remindOfPack(std::move(next)) : next();
    const MyPageKeeper::PayloginData& pack = packs.front();
    if (!wasRunning) TemporaryStoreModel::setBoolForKey(kRunning, true);
    const int shownDay = TemporaryStoreModel::getIntegerForKey(kShownDay, 0);
    const DateTime nextShow =
        DateTime::fromString(TemporaryStoreModel::getStringForKey(kNextShow, "1970-01-01 09:00:00"));
    const bool isDue = shownDay == 0 || DateTime::now(true) >= nextShow;
    if (isDue && shownDay < pack.day)
        showPack(pack, std::move(next));
    else
        next();
}

void MyPageView::showPack(const MyPageKeeper::PayloginData& pack, Next next) {
    constexpr float kSlant = 5;
    TemporaryStoreModel::setStringForKey(kNextShow,
                                         DateTime::now(true).addDays(1).toString("%Y-%m-%d 00:00:00"));
    TemporaryStoreModel::setIntegerForKey(kShownDay, pack.day);
    auto* content = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/PayLoginRewardDialog.ccbi");
    if (!content) return next();
    content->setPicture("banner", ImageStore::getImage(bannerOf(pack.productId)));
    content->setPicture("ico_today", ImageStore::getImage(pack.todayImage));
    content->setText("count_today", std::to_string(pack.todayValue));
    content->setText("count_day", std::to_string(pack.day));
    for (const char* slanted : {"count_today", "count_day"}) {
        content->GetUIComponent(slanted)->setRotationSkewX(kSlant);
        content->GetUIComponent(slanted)->setSkewX(0);
    }
    const bool isLast = pack.tomorrowImage.empty();
    if (!isLast) content->setPicture("ico_next", ImageStore::getImage(pack.tomorrowImage));
    content->setText("count_next", std::to_string(pack.tomorrowValue));
    content->setShown("last", isLast);
    for (const char* tomorrow : {"ico_next", "count_next", "unit_next"}) content->setShown(tomorrow, !isLast);
    DialogLayer* dialog = DialogLayer::showOKDialog("", [next](auto*, auto) { next(); });
    if (!dialog) return next();
    dialog->setContent(content);
}

// Once, and the next pack begins with its first day. Who leaves for the shop hears the other news when he is
// back, and who stays after all, at once.
void MyPageView::remindOfPack(Next next) {
    TemporaryStoreModel::setBoolForKey(kRunning, false);
    TemporaryStoreModel::setIntegerForKey(kShownDay, 0);
    auto answered = [home = engine::WeakPtr<MyPageView>(this), next](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Button1) return next();
        if (!home) return;
        home->afterOffer = next;
        home->loading = LoadingLayer::hold(home.get());
        home->purchaseKeeper->initForRestore();
        NotificationChecker::check(NotificationChecker::PayLoginBonus, "");
        home->getScheduler()->post([dispatcher = home->getEventDispatcher()] {
            dispatcher->dispatchCustomEvent("NOTIFY_SHOP_UPDATED");
        });
    };
    auto text = [](const char* key) { return Quorvane::Localized::textOf("MyPageView", key); };
    if (!DialogLayer::showTwoButtonDialog(text("REMIND_PAY_LOGIN"), text("PURCHASE"), text("CANCEL"),
                                          answered))
        next();
}
