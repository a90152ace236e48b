#include "Classes/Keeper/Login/LoginNews.h"

#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/Keeper/Shop/PurchaseWrapper.h"
#include "Classes/models/Gacha/GachaBadgeModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/SortByKey.h"

#include <cstdlib>
#include <utility>

using Quorvane::DateTime;
using Quorvane::Fields;
using Quorvane::PurchaseModel;

namespace {

int numberOf(const std::string& key) {
    return std::atoi(key.c_str());
}

LoginBonusModel* readDay(const Fields& record) {
    LoginBonusModel* bonus = LoginBonusModel::create();
    bonus->setDay(record.number("day"));
    bonus->setItem(record.text("bonus_type"), record.number("bonus_value"), record.number("bonus_count"), 0,
                   0, 0, 0, 0, 0, 1, 1, 0, 0);
    bonus->setTitle(record.text("title"));
    bonus->setDetail(record.text("detail"));
    bonus->setMessage(record.text("message"));
    return bonus;
}

LoginBonusModel* readGift(const Fields& gift) {
    LoginBonusModel* bonus = LoginBonusModel::create();
    bonus->setItem(gift.text("type"), gift.number("value"), gift.number("count"), gift.number("level"),
                   gift.number("hp_plus"), gift.number("attack_plus"), gift.number("defense_plus"),
                   gift.number("heal_plus"), 0, gift.number("skill_level"), gift.number("bug"),
                   gift.number("potential_points"), gift.number("potential_bug"));
    return bonus;
}

}  // namespace

LoginNews::LoginNews(const Fields& answer, bool withTitles) : gachas(answer.part("gacha")) {
    readBonuses(answer);
    if (answer.isMap("daily_calendar_bonuses"))
        readCalendars(answer.part("daily_calendar_bonuses"), withTitles);
    readHelpResults(answer);
    readProducts(answer);
    readEvents(answer);
}

void LoginNews::readBonuses(const Fields& answer) {
    for (const Fields& record : answer.list("daily_bonuses")) daily.pushBack(readDay(record));
    if (const int day = answer.number("daily_limited_bonus_day"); day > 0) {
        LoginBonusModel* bonus = LoginBonusModel::create();
        bonus->setDay(day);
        special.pushBack(bonus);
    }
    const Value& hasRainbow = answer.raw("daily_rainbow_bonuses");
    if (hasRainbow.getType() == Value::Type::boolean && hasRainbow.asBool()) {
        rainbow.pushBack(LoginBonusModel::create());
    }
}

void LoginNews::readCalendars(const Fields& records, bool withTitles) {
    hasCalendars = true;
    for (const auto& [id, record] : records.members()) {
        LoginBonusCalenderModel* calendar = LoginBonusCalenderModel::create();
        calendar->setCalenderId(numberOf(id));
        if (withTitles) calendar->setTitle(record.text("title"));
        calendar->setStart(DateTime::fromString(record.text("start_date")));
        calendar->setEnd(DateTime::fromString(record.text("end_date")));
        calendar->setBanner(record.text("image_filename"));
        for (const auto& [day, info] : record.members("bonus_info")) {
            for (const auto& [gift, reward] : info.members("bonuses")) {
                LoginBonusModel* bonus = readGift(reward);
                bonus->setDay(numberOf(day));
                bonus->setGiftId(numberOf(gift));
                bonus->setImageFilename(info.text("icon_filename"));
                bonus->setSmallGoal(info.flag("small_goal"));
                calendar->getBonuses().pushBack(bonus);
                if (bonus->getDay() == record.number("received_day")) calendar->setCurrent(bonus);
            }
        }
        engine::sortByKey(calendar->getBonuses(), [](LoginBonusModel* bonus) {
            return std::pair(bonus->getDay(), bonus->getGiftId());
        });
        calendars.pushBack(calendar);
    }
}

void LoginNews::readHelpResults(const Fields& answer) {
    for (const Fields& record : answer.list("helper_list")) {
        UnitModel* unit = readOthersUnit(record.part("current_deck_status"));
        if (!unit) continue;
        FriendModel* helped = FriendModel::create();
        helped->setPlayer(readOtherPlayer(record, "rank"));
        helped->setHelper(unit);
        helped->setType(record.flag("as_friends") ? HelperType::Friend : HelperType::Helpmate);
        if (auto date = record.date("last_login")) helped->setLastPlay(*date);
        helped->setLink(record.number("links"));
        helpResults.pushBack(helped);
    }
}

void LoginNews::readProducts(const Fields& answer) {
    hasProducts = answer.isMap("campaign_products");
    for (const auto& group : answer.members("campaign_products")) {
        for (const Fields& record : group.second.list()) {
            PurchaseModel* product = Quorvane::Internal::PurchaseWrapper::toPurchaseModel(record);
            const bool isPayLogin = product->getLimitType() == PurchaseModel::LimitType::PurchaseBonus;
            (isPayLogin ? payLogin : campaigned).pushBack(product);
        }
    }
}

void LoginNews::readEvents(const Fields& answer) {
    for (const Fields& record : answer.list("event_informations")) {
        auto event =
            RefPtr<MyPageKeeper::EventInformationDate>::adopt(new MyPageKeeper::EventInformationDate);
        event->id = record.text("event_information_id");
        event->imageFile = record.text("image_filename");
        event->url = record.text("url");
        event->browserType = record.text("browser_type");
        event->start = record.date("start_date").value_or(event->start);
        event->end = DateTime::fromString(record.text("end_date"));  // without one it stays
        events.pushBack(event);
    }
}

void LoginNews::show() {
    My::loginBonuses().pushBack(daily);
    My::specialLoginBonuses().pushBack(special);
    My::rainbowLoginBonuses().pushBack(rainbow);
    My::helpResults().pushBack(helpResults);
    if (hasCalendars) {
        auto& waiting = My::calenderLoginBonuses();
        waiting.pushBack(calendars);
        engine::sortByKey(waiting,
                          [](LoginBonusCalenderModel* calendar) { return calendar->getCalenderId(); });
    }
    PurchaseModel::getCampaignedProducts() = campaigned;
    if (hasProducts) {
        PurchaseModel::getPayLoginProducts() = payLogin;
        PurchaseModel::sortProductsInPriority();
        Quorvane::KeeperBase::dispatchCustomEvent("NOTIFY_SHOP_UPDATED");
    }
    *MyPageKeeper::getEventInformationDates() = events;
    GachaKeeper::parseGachaList(gachas);
    My::gachaBadges() = GachaBadgeModel::getAvailableGachaBadges();
}
