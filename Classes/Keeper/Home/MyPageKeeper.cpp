#include "Classes/Keeper/Home/MyPageKeeper.h"

#include "Classes/Keeper/Quest/DirectBattle.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <tuple>

using Quorvane::DateTime;

namespace {

constexpr double kFreshSeconds = 60;

// The quest that a target like "quest12-1" names; "" for what leads elsewhere.
std::string questIdOf(const std::string& jumpTo) {
    constexpr std::size_t kStart = 5;
    if (jumpTo.find("quest") == std::string::npos || jumpTo.size() <= kStart) return "";
    const std::size_t end = jumpTo.find('-');
    return jumpTo.substr(kStart, end == std::string::npos || end < kStart ? std::string::npos : end - kStart);
}

bool isHourly(const MyPageKeeper::TipsData& tip) {
    const std::string id = questIdOf(tip.jumpTo);
    return !id.empty() && dynamic_cast<GuerillaAreaModel*>(AreaModel::create(std::atoi(id.c_str())));
}

// As many as the badge counts: the real ones come when their screen is opened.
template <class Model>
void fillWith(Vector<Model*>& list, int count, void (*prepare)(Model*)) {
    constexpr int kMost = 999;
    list.clear();
    for (int i = 0; i < std::min(count, kMost); ++i) {
        Model* blank = Model::create();
        prepare(blank);
        list.pushBack(blank);
    }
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

// The most important first, of these the latest.
Vector<EventInformationModel*> readNotices(const std::vector<Quorvane::Fields>& records) {
    Vector<EventInformationModel*> notices;
    for (const Quorvane::Fields& record : records) {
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
    return notices;
}

// Where the answer has no list, the last one stays.
struct Informations {
    std::vector<MyPageKeeper::TipsData> tips;
    std::vector<MyPageKeeper::BannerData> banners;
    std::optional<std::vector<MyPageKeeper::PayloginData>> packs;
    std::optional<Vector<EventInformationModel*>> notices;
};

Informations readInformations(const Quorvane::Fields& answer) {
    Informations read;
    for (const Quorvane::Fields& tip : answer.list("tips")) {
        if (MyPageKeeper::isValid(tip.text("jump_to")))
            read.tips.push_back({tip.text("message"), tip.text("jump_to")});
    }
    // Quests that open for an hour come first.
    std::stable_partition(read.tips.begin(), read.tips.end(), isHourly);
    for (const Quorvane::Fields& banner : answer.list("banners")) {
        if (MyPageKeeper::isValid(banner.text("jump_to")))
            read.banners.push_back({banner.text("banner_url"), banner.text("jump_to")});
    }
    if (answer.isList("purchase_bonuses")) {
        read.packs.emplace();
        for (const Quorvane::Fields& pack : answer.list("purchase_bonuses")) {
            if (!pack.text("product_id").empty()) read.packs->push_back(readPack(pack));
        }
    }
    if (answer.isList("informations")) read.notices = readNotices(answer.list("informations"));
    return read;
}

}  // namespace

MyPageKeeper::MyPageKeeper() = default;
MyPageKeeper::~MyPageKeeper() = default;

bool MyPageKeeper::init() {
    information = BattleInformationModel::create();
    return true;
}

void MyPageKeeper::load() {
    My::teams() = TeamModel::getAllTeams();
    if (delegate) delegate->successLoad();
}

void MyPageKeeper::inquireBadgeCounts() {
    auto done = [this, request = ++badgeRequests](const Fields& answer) {
        if (request != badgeRequests) return;
        auto markUnread = [](FriendModel* player) { player->setUnread(true); };
        fillWith<GiftModel>(My::gifts(), answer.number("gift_num"), [](GiftModel*) {});
        fillWith<FriendModel>(My::friends(), answer.number("new_friend_num"), markUnread);
        fillWith<FriendModel>(My::friendsApplied(), answer.number("friend_request_num"), markUnread);
        raidRescueCount = answer.number("raid_invite_num");
        dispatchCustomEvent("NOTIFY_FRIENDS_UPDATED");
        if (delegate) delegate->successInquireBadgeCounts();
    };
    ask("mypage/get_badge_list", {}, done, [this](int code) {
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
        Quorvane::computeThen(
            "MyPageKeeper::successInquireInformations", [answer] { return readInformations(answer); },
            [self = RefPtr<MyPageKeeper>(this)](Informations read) {
                tips = std::move(read.tips);
                banners = std::move(read.banners);
                if (read.packs) paylogindatas = std::move(*read.packs);
                if (read.notices) EventInformationModel::getInformations() = std::move(*read.notices);
                if (self->delegate) self->delegate->successInquireInformations();
            });
    };
    ask("mypage/get_banners_and_tips", {}, done, [this](int code) {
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
    const std::string id = questIdOf(jumpTo);
    if (id.empty()) return true;
    AreaModel* area = AreaModel::create(std::atoi(id.c_str()));
    if (!area) return false;
    if (auto* hourly = dynamic_cast<GuerillaAreaModel*>(area); hourly && !hourly->isVisible()) return false;
    if (auto* ranking = dynamic_cast<RankingAreaModel*>(area); ranking && ranking->isVisible()) return true;
    return area->isAvailable();
}

void MyPageKeeper::goBattleDirect(int questId, int stageId) {
    DirectBattle::request(
        information, {questId, stageId},
        [self = RefPtr<MyPageKeeper>(this)] {
            if (self->delegate) self->delegate->successGoBattleDirect();
        },
        [self = RefPtr<MyPageKeeper>(this)](int code) {
            if (self->delegate) self->delegate->failGoBattleDirect(code);
        });
}
