#include "Classes/Keeper/Quest/HelperListKeeper.h"

#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"

using Quorvane::Fields;

namespace {

constexpr int kNobody = -100;  // owns what is on loan
constexpr std::pair<const char*, UnitColor> kColors[] = {{"free", UnitColor::Colorless},
                                                         {"red", UnitColor::Red},
                                                         {"blue", UnitColor::Blue},
                                                         {"green", UnitColor::Green},
                                                         {"yellow", UnitColor::Yellow}};

FriendModel* createFriendFrom(const Fields& record, HelperType type) {
    PlayerModel* player = PlayerModel::create();
    player->setId(record.number("player_id"));
    player->setName(record.text("player_name"));
    player->setRank(record.number("player_rank"));
    player->setRankingInGroup(record.number("group_ranking"));
    player->setRankingInTotal(record.number("total_ranking"));
    player->setRankingTitleId(record.number("ranking_title_id"));
    const std::vector<Fields> titles = record.list("titles");
    if (titles.size() > 0) player->setCustomTitle1(CustomTitleModel::create(titles[0].number()));
    if (titles.size() > 1) player->setCustomTitle2(CustomTitleModel::create(titles[1].number()));

    FriendModel* helper = FriendModel::create();
    helper->setPlayer(player);
    for (const auto& [name, color] : kColors) {
        const Fields unit = record.part("helper_units").part(name);
        if (unit.number("character_id") != 0) helper->setHelper(color, readUnit(unit));
    }
    helper->setType(type);
    if (auto date = record.date("last_login_at")) helper->setLastPlay(*date);
    helper->setLink(record.number("links"));
    return helper;
}

FriendModel* createRentalFriendFrom(const Fields& record) {
    UnitModel* unit = readUnit(record);
    if (!unit) return nullptr;
    PlayerModel* nobody = PlayerModel::create();
    nobody->setId(kNobody);
    FriendModel* rental = FriendModel::create();
    rental->setPlayer(nobody);
    rental->setType(HelperType::Rental);
    rental->setRentalId(record.number("unit_rental_id"));
    rental->setRentalCount(record.number("daily_count"));
    rental->setMaxRentalCount(record.number("daily_rentable_count"));
    if (auto date = record.date("end_date")) rental->setRentalEndDate(*date);
    for (const auto& color : kColors) rental->setHelper(color.second, unit);
    return rental;
}

}  // namespace

void HelperListKeeper::init() {
    if (delegate) delegate->showOnInit();
}

void HelperListKeeper::requestHelperCandidates() {
    setStatus(Quorvane::KeeperState::Requesting);
    send(
        "quest/solo/list_helper_candidates",
        {{"quest_id", information->getArea()->getAreaId()},
         {"stage_id", information->getStage()->getStageId()}},
        [this](const Fields& answer) { requestHelperCandidatesSucceed(answer); },
        [this](int code) { requestHelperCandidatesFailed(code); });
}

void HelperListKeeper::requestHelperCandidatesSucceed(const Fields& answer) {
    setStatus(Quorvane::KeeperState::Idle);
    Vector<FriendModel*> offered;
    for (const Fields& record : answer.list("rentals")) {
        if (FriendModel* rental = createRentalFriendFrom(record)) offered.pushBack(rental);
    }
    for (const Fields& record : answer.list("helpmates"))
        offered.pushBack(createFriendFrom(record, HelperType::Helpmate));
    for (const Fields& record : answer.list("friends"))
        offered.pushBack(createFriendFrom(record, HelperType::Friend));
    My::helpers() = offered;

    helperCandidates.clear();
    const AreaModel::HelperType who = information->getArea()->getHelperType();
    if (who != AreaModel::HelperType::Candidates) {
        FriendModel* own = FriendModel::create();
        own->setPlayer(My::player());
        setOwnHelpers(own);
        helperCandidates.pushBack(own);
    }
    if (who != AreaModel::HelperType::Own) helperCandidates.pushBack(offered);
    if (delegate) delegate->helperCandidatesUpdated();
}

void HelperListKeeper::requestHelperCandidatesFailed(int code) {
    setStatus(Quorvane::KeeperState::Idle);
    if (delegate) delegate->failRetrieveHelperCandidates(code);
}

// A colour for which the player lends nobody has no unit.
void HelperListKeeper::setOwnHelpers(FriendModel* entry) const {
    const auto& units = My::player()->getHelperUnitSeqs();
    for (const auto& color : kColors) {
        auto found = units.find(color.second);
        if (found != units.end()) entry->setHelper(color.second, UnitModel::createFromSeq(found->second));
    }
}

void HelperListKeeper::updateHelperOfMyself() {
    for (FriendModel* entry : helperCandidates) {
        if (entry->getPlayer() && entry->getPlayer()->getId() == My::player()->getId()) setOwnHelpers(entry);
    }
    if (delegate) delegate->successUpdateHelperOfMyself();
}
