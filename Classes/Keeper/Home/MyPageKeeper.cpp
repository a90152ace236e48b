#include "Classes/Keeper/Home/MyPageKeeper.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

using Quorvane::DateTime;

namespace {

constexpr double kFreshSeconds = 60;

// "quest12-1" leads to quest 12; null for what leads elsewhere.
AreaModel* questOf(const std::string& jumpTo) {
    constexpr std::size_t kStart = 5;
    if (jumpTo.find("quest") == std::string::npos || jumpTo.size() <= kStart) return nullptr;
    const std::size_t end = jumpTo.find('-');
    const std::string id =
        jumpTo.substr(kStart, end == std::string::npos || end < kStart ? end : end - kStart);
    return id.empty() ? nullptr : AreaModel::create(std::atoi(id.c_str()));
}

bool namesQuest(const std::string& jumpTo) {
    constexpr std::size_t kStart = 5;
    return jumpTo.find("quest") != std::string::npos && jumpTo.size() > kStart && jumpTo[kStart] != '-';
}

// As many as the badge counts: the real ones come when their screen is opened.
template <class Model>
void fillWith(Vector<Model*>& list, int count, void (*prepare)(Model*)) {
    list.clear();
    for (int i = 0; i < count; ++i) {
        Model* blank = Model::create();
        prepare(blank);
        list.pushBack(blank);
    }
}

// The most important first, of these the latest. Without a list the old one stays.
void readNotices(const Quorvane::Fields& answer) {
    if (answer.raw("informations").getType() != Value::Type::vector) return;
    auto& notices = EventInformationModel::getInformations();
    notices.clear();
    for (const Quorvane::Fields& record : answer.list("informations")) {
        EventInformationModel* notice = EventInformationModel::create();
        notice->setId(record.number("information_id"));
        notice->setStart(DateTime::fromString(record.text("start_date")));
        notice->setEnd(DateTime::fromString(record.text("end_date")));
        notice->setPriority(record.number("priority"));
        notice->setDisplayType(record.text("display_type"));
        notice->setFilename(record.text("image_filename"));
        notice->setUrl(record.text("url"));
        notice->setMessage(record.text("message"));
        notices.pushBack(notice);
    }
    engine::sortByKey(notices, [](const EventInformationModel* notice) {
        return std::tuple(-notice->getPriority(), -notice->getStart().toStandardTime(), -notice->getId());
    });
}

MyPageKeeper::PayloginData readPack(const Quorvane::Fields& pack) {
    MyPageKeeper::PayloginData read;
    read.productId = pack.text("product_id");
    read.remainingDays = pack.number("remaining_days");
    if (const auto today = pack.list("today"); !today.empty()) {
        read.todayImage = today.front().text("image_filename");
        read.day = today.front().number("day");
        read.todayValue = today.front().number("gift_value");
    }
    if (const auto tomorrow = pack.list("tomorrow"); !tomorrow.empty()) {
        read.tomorrowImage = tomorrow.front().text("image_filename");
        read.tomorrowValue = tomorrow.front().number("gift_value");
    }
    return read;
}

// The most important first, of equals the newest.
void readNotices(const std::vector<Quorvane::Fields>& answers) {
    auto& notices = EventInformationModel::getInformations();
    notices.clear();
    for (const Quorvane::Fields& answer : answers) {
        auto* notice = EventInformationModel::create();
        notice->setId(answer.number("information_id"));
        notice->setStart(DateTime::fromString(answer.text("start_date")));
        notice->setEnd(DateTime::fromString(answer.text("end_date")));
        notice->setPriority(answer.number("priority"));
        notice->setDisplayType(answer.text("display_type"));
        notice->setFilename(answer.text("image_filename"));
        notice->setUrl(answer.text("url"));
        notice->setMessage(answer.text("message"));
        notices.pushBack(notice);
    }
    std::stable_sort(notices.begin(), notices.end(), [](EventInformationModel* a, EventInformationModel* b) {
        if (a->getPriority() != b->getPriority()) return a->getPriority() > b->getPriority();
        if (a->getStart() != b->getStart()) return a->getStart() > b->getStart();
        return a->getId() > b->getId();
    });
}

}  // namespace

bool MyPageKeeper::init() {
    information = BattleInformationModel::create();
    return true;
}

void MyPageKeeper::load() {
    My::teams() = TeamModel::getAllTeams();
    if (delegate) delegate->successLoad();
}

void MyPageKeeper::inquireBadgeCounts() {
    auto done = [this](const Fields& answer) {
        auto markUnread = [](FriendModel* player) { player->setUnread(true); };
        fillWith<GiftModel>(My::gifts(), answer.number("gift_num"), [](GiftModel*) {});
        fillWith<FriendModel>(My::friends(), answer.number("new_friend_num"), markUnread);
        fillWith<FriendModel>(My::friendsApplied(), answer.number("friend_request_num"), markUnread);
        raidRescueCount = answer.number("raid_invite_num");
        dispatchCustomEvent("NOTIFY_FRIENDS_UPDATED");
        if (delegate) delegate->successInquireBadgeCounts();
    };
    send("mypage/get_badge_list", {}, done, [this](int code) {
        if (delegate) delegate->failInquireBadgeCounts(code);
    });
}

void MyPageKeeper::inquireInformations() {
    if (!shouldUpdate()) {
        if (delegate) delegate->successInquireInformations();
        return;
    }
    auto done = [this](const Fields& answer) {
        lastUpdated = DateTime::now(true);
        tips.clear();
        for (const Fields& tip : answer.list("tips")) {
            if (isValid(tip.text("jump_to"))) tips.push_back({tip.text("message"), tip.text("jump_to")});
        }
        // Quests that open for an hour come first.
        std::stable_partition(tips.begin(), tips.end(), [](const TipsData& tip) {
            return dynamic_cast<GuerillaAreaModel*>(questOf(tip.jumpTo)) != nullptr;
        });
        banners.clear();
        for (const Fields& banner : answer.list("banners")) {
            if (isValid(banner.text("jump_to")))
                banners.push_back({banner.text("banner_url"), banner.text("jump_to")});
        }
        readNotices(answer);
        // Without the list the last one stays.
        if (answer.raw("purchase_bonuses").getType() == Value::Type::vector) {
            paylogindatas.clear();
            for (const Fields& pack : answer.list("purchase_bonuses")) {
                if (!pack.text("product_id").empty()) paylogindatas.push_back(readPack(pack));
            }
        }
        if (answer.raw("informations").getType() == Value::Type::vector) readNotices(answer.list("informations"));
        if (delegate) delegate->successInquireInformations();
    };
    send("mypage/get_banners_and_tips", {}, done, [this](int code) {
        if (delegate) delegate->failInquireInformations(code);
    });
}

bool MyPageKeeper::shouldUpdate() {
    const DateTime now = DateTime::now(true);
    return std::abs(DateTime::getTimeSpanIn(Quorvane::TimeUnits::Seconds, &lastUpdated, &now)) >
           kFreshSeconds;
}

void MyPageKeeper::clearCache() {
    lastUpdated = DateTime::min();
}

MyPageKeeper::EventInformationDate* MyPageKeeper::getValidEventInformationDate() {
    const DateTime now = DateTime::now(true);
    for (EventInformationDate* notice : eventInformationDates) {
        if (notice->start <= now && notice->end >= now) return notice;
    }
    return nullptr;
}

bool MyPageKeeper::isValid(const std::string& jumpTo) {
    if (!namesQuest(jumpTo)) return true;
    AreaModel* area = questOf(jumpTo);
    if (!area) return false;
    if (auto* hourly = dynamic_cast<GuerillaAreaModel*>(area); hourly && !hourly->isVisible()) return false;
    if (auto* ranking = dynamic_cast<RankingAreaModel*>(area); ranking && ranking->isVisible()) return true;
    return area->isAvailable();
}
