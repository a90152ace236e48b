#include "Classes/Keeper/Answer/FriendRecord.h"

#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Unit/UnitModel.h"

using Quorvane::Fields;

namespace {

constexpr int kNobody = -100;  // owns what is on loan
constexpr std::pair<const char*, UnitColor> kColors[] = {{"free", UnitColor::Colorless},
                                                         {"red", UnitColor::Red},
                                                         {"blue", UnitColor::Blue},
                                                         {"green", UnitColor::Green},
                                                         {"yellow", UnitColor::Yellow}};
constexpr std::pair<const char*, RentalPromotionType> kPromotions[] = {{"gacha", RentalPromotionType::Gacha},
                                                                       {"quest", RentalPromotionType::Quest},
                                                                       {"store", RentalPromotionType::Store}};

}  // namespace

PlayerModel* readOtherPlayer(const Fields& record, const char* rank) {
    PlayerModel* player = PlayerModel::create();
    player->setId(record.number("player_id"));
    player->setName(record.text("player_name"));
    player->setRank(record.number(rank));
    player->setRankingInGroup(record.number("group_ranking"));
    player->setRankingInTotal(record.number("total_ranking"));
    player->setRankingTitleId(record.number("ranking_title_id"));
    player->setAchievedTitles(record.number("achieved_titles"));
    const std::vector<Fields> titles = record.list("titles");
    if (titles.size() > 0) player->setCustomTitle1(CustomTitleModel::create(titles[0].number()));
    if (titles.size() > 1) player->setCustomTitle2(CustomTitleModel::create(titles[1].number()));
    return player;
}

FriendModel* readFriend(const Fields& record, HelperType type, const char* rank, const char* units) {
    FriendModel* helper = FriendModel::create();
    helper->setPlayer(readOtherPlayer(record, rank));
    for (const auto& [name, color] : kColors) {
        const Fields unit = record.part(units).part(name);
        if (unit.number("character_id") != 0) helper->setHelper(color, readOthersUnit(unit));
    }
    helper->setType(type);
    helper->setLastPlay(record.date("last_login_at").value_or(Quorvane::DateTime::max()));
    helper->setLink(record.number("links"));
    return helper;
}

FriendModel* readFriendRequest(const Fields& record) {
    FriendModel* request = readFriend(record, HelperType::Helpmate, "rank", "helper_unit");
    request->setRequestId(record.number("request_id"));
    request->setUnread(record.number("unread_flg") == 1);
    return request;
}

FriendModel* readRental(const Fields& record) {
    UnitModel* unit = readOthersUnit(record);
    if (!unit) return nullptr;
    PlayerModel* nobody = PlayerModel::create();
    nobody->setId(kNobody);
    FriendModel* rental = FriendModel::create();
    rental->setPlayer(nobody);
    rental->setType(HelperType::Rental);
    rental->setRentalId(record.number("unit_rental_id"));
    rental->setRentalCount(record.number("daily_count"));
    rental->setMaxRentalCount(record.number("daily_rentable_count"));
    for (const auto& [name, promotion] : kPromotions) {
        if (record.text("type") == name) rental->setRentalPromotionType(promotion);
    }
    rental->setRentalPromotionId(record.number("jump_to"));
    rental->setRentalPromotionMessage(record.text("message"));
    if (auto date = record.date("end_date")) rental->setRentalEndDate(*date);
    for (const auto& color : kColors) rental->setHelper(color.second, unit);
    return rental;
}
