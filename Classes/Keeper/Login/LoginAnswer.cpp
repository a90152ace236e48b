#include "Classes/Keeper/Login/LoginAnswer.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/kits/support/SupportDesk.h"

#include <algorithm>

using Quorvane::DateTime;
using Quorvane::Fields;

LoginAnswer::LoginAnswer(const Fields& answer, const PlayerModel& known)
    : player(PlayerModel::create()), news(answer, true) {
    player->take(known);
    Quorvane::Transaction writes;
    AreaModel::clearCache();
    readPlayer(answer);
    player->save();
    readUnits(answer);
    readMaterials(answer);
    TraversalModel::replaceTraversals(answer.part("quests").values("traversals"));
    readWeapons(answer.part("accessors"));
    readItems(answer);
    readFeatures(answer);
    readSettings(answer);
    readNotices(answer);
    writes.commit();
}

void LoginAnswer::readPlayer(const Fields& answer) {
    player->setName(answer.text("player_name"));
    player->setInquiryCode(answer.text("inquiry_code"));
    player->setAlreadyInvited(answer.flag("is_already_invited"));
    const Fields status = answer.part("player_status");
    player->setGhosts(status.number("ghosts"));
    player->setInvitationCode(status.text("invitation_code"));
    player->setInviteCount(status.number("invite_count"));
    player->setFriendCode(status.text("friend_code"));
    if (status.isMap("polygons")) {
        const Fields polygons = status.part("polygons");
        player->setPolygonPurchased(polygons.number("polygon"));
        player->setPolygonAddition(polygons.number("polygon_addition"));
        player->setPolygonHandout(polygons.number("polygon_handout"));
        player->setPolygonReward(polygons.number("polygon_reward"));
    }
    readStatus(status.part("status"));
    PlayerTransformHelper::transformEnergy(answer, *player);
    nextUpdate = answer.raw("next_update_schedule");
}

void LoginAnswer::readStatus(const Fields& status) {
    player->setRank(status.number("rank"));
    player->setRankExperience(status.number("experience"));
    player->setBit(status.number("bits"));
    player->setLink(status.number("links"));
    player->setFolderSize(status.number("folder_size"));
    player->setFriendExpandedSize(status.number("friend_size") - player->getFriendSize());
    player->setCurrentTeamSeq(status.number("current_deck_no"));
    player->setLoginCount(status.number("daily_login_count"));
    player->setLastLoginDate(DateTime::now(true));
    player->setTutorialProgress(status.number("tutorial_progress"));
    player->setRankingInGroup(status.number("group_ranking"));
    player->setRankingInTotal(status.number("total_ranking"));
    player->setRankingTitleId(status.number("ranking_title_id"));
    player->setBugmaxUnitsCount(status.number("bugmax_units_count"));
    player->setCreatedDate(DateTime::fromString(status.text("created_at")));
    player->setCurrentGuideMissionCategoryId(status.number("guide_mission_category_id"));
    if (status.isMap("helpers_folder_unit_no")) {
        static constexpr std::pair<const char*, UnitColor> kColors[] = {{"free", UnitColor::Colorless},
                                                                        {"red", UnitColor::Red},
                                                                        {"blue", UnitColor::Blue},
                                                                        {"green", UnitColor::Green},
                                                                        {"yellow", UnitColor::Yellow}};
        for (const auto& [name, color] : kColors) {
            player->getHelperUnitSeqs()[color] = status.part("helpers_folder_unit_no").number(name);
        }
    }
    const std::vector<Fields> titles = status.list("titles");
    if (!titles.empty()) player->setCustomTitle1(CustomTitleModel::create(titles[0].number()));
    if (titles.size() > 1) player->setCustomTitle2(CustomTitleModel::create(titles[1].number()));
    player->setRaidAttackBoosters(status.number("boosts"));
    player->setRaidQuestTickets(status.number("tickets"));
    player->getNextRewardAvailableTimes()[RewardAvailableType::Scratch] =
        status.has("scratch_next_receive_time")
            ? DateTime::fromString(status.text("scratch_next_receive_time"))
            : DateTime::min();
}

void LoginAnswer::readUnits(const Fields& answer) {
    const Fields units = answer.part("units");
    UnitModel::deleteAllInFolder();
    UnitModel::deleteAllWeaponSlotsFromDB();
    folder = ::readUnits(units.list("folder"));
    for (UnitModel* unit : folder) unit->save();
    readTeams(units);
    UnitModel::deleteAllInDictionary();
    UnitModel::insertDictionary(units.values("pictorial_book"));
    UnitModel::insertBugMaxUnits(units.values("bugmax_units"));
}

void LoginAnswer::readTeams(const Fields& units) {
    TeamModel::deleteAll();
    std::vector<Fields> records = units.list("deck");
    // A team's place in the list counts as its number.
    std::stable_sort(records.begin(), records.end(), [](const Fields& a, const Fields& b) {
        return a.number("deck_no") < b.number("deck_no");
    });
    for (const Fields& record : records) {
        TeamModel* team = TeamModel::create();
        team->setSeq(record.number("deck_no"));
        team->setName(record.text("name"));
        for (int place = 0; place < 3; ++place) {
            const std::string name = "folder_unit_no_" + std::to_string(place + 1);
            if (record.has(name)) team->setUnit(place, UnitModel::createFromSeq(record.number(name)));
        }
        team->save();
        teams.pushBack(team);
    }
}

void LoginAnswer::readMaterials(const Fields& answer) {
    if (!answer.has("reinforced_material")) return;
    // What the player used up on another device is not in the answer.
    UnitModel::deleteAllInMaterialFolder();
    for (const auto& [id, count] : answer.members("reinforced_material")) {
        UnitModel* material = UnitModel::createFromId(std::atoi(id.c_str()));
        if (!material) continue;
        material->setCount(count.number());
        material->save();
        materials.pushBack(material);
    }
}

void LoginAnswer::readWeapons(const Fields& accessors) {
    WeaponModel::deleteFromDB();
    if (!accessors.isMap()) return;
    for (const Fields& record : accessors.list("accessor_list")) {
        const int id = record.number("accessor_id");
        WeaponModel* weapon = WeaponModel::createFromId(id);
        if (!weapon) {
            Quorvane::CrashlyticsWrapper::setCustomKey("データ不正",
                                                       ("アクセサID[" + std::to_string(id) + "]").c_str());
            continue;
        }
        weapon->setUnitWeaponId(record.number("unit_accessor_id"));
        if (record.has("folder_unit_no")) weapon->setFolderUnitNo(record.number("folder_unit_no"));
        weapon->setSlot(record.number("slot"));
        weapon->setExperience(record.number("experience"));
        weapon->setProbability(record.real("probability_in_percent"));
        weapon->save();
    }
    for (const Fields& slot : accessors.list("unlocks")) {
        UnitModel::saveSlotInfo(slot.number("folder_unit_no"), slot.number("slot"));
    }
    WeaponModel::deleteAllInDictionary();
    WeaponModel::insertDictionary(accessors.values("collections"));
}

void LoginAnswer::readItems(const Fields& answer) {
    for (const auto& [code, count] : answer.members("items")) {
        ItemModel* item = ItemModel::createFromCode(code, false);
        if (!item) continue;
        item->setCount(count.bigNumber());
        items.pushBack(item);
    }
}

void LoginAnswer::readFeatures(const Fields& answer) {
    std::vector<int> contents;
    for (const Fields& content : answer.list("unlock_contents")) {
        contents.push_back(content.number("unlock_content_id"));
    }
    UnlockContentsModel::clearUnlock();
    UnlockContentsModel::makeUnlock(contents);
    engine::ValueMap tutorials;
    for (const auto& [function, isCompleted] : answer.members("force_tutorials")) {
        tutorials[function] = isCompleted.flag();
    }
    TutorialModel::deleteStatus();
    TutorialModel::updateStatus(tutorials);

    UnitSkinModel::deleteSkinReleases();
    UnitSkinModel::deleteCurrentSkins();
    const Fields skins = answer.part("unit_skins");
    for (const Fields& release : skins.list("unit_skin_releases")) {
        UnitSkinModel::saveSkinReleases(release.number("base_character_id"), release.number("unit_skin_id"));
    }
    std::map<int, int> worn;
    for (const Fields& skin : skins.list("unit_current_skins")) {
        worn[skin.number("folder_unit_no")] = skin.number("unit_skin_id");
    }
    if (!worn.empty()) UnitSkinModel::insertCurrentSkins(worn);
}

void LoginAnswer::readSettings(const Fields& answer) {
    isLowSpec = answer.number("is_low_spec") == 1;
    for (const Fields& setting : answer.list("auto_favorite_settings")) {
        const int cost = setting.number("cost");
        if (cost != 60 && cost != 65) continue;
        engine::SettingsStore::setBool("AUTO_" + std::to_string(cost) + "_FAVORITE",
                                       setting.flag("is_auto_favorite"));
        engine::SettingsStore::flush();
    }
}

// What opens by itself at home, once for each login.
void LoginAnswer::readNotices(const Fields& answer) {
    player->setPurchaseCount(answer.number("purchase_time"));
    player->setShouldShowInformation(true);
    player->setShouldShowGuideMissionChallenge(true);
    player->setShouldShowRemindItemStore(true);
    player->getShowedEventInformationIds().clear();
    auto& banners = player->getInformationBanners();
    banners.clear();
    if (answer.isMap("comeback_campaign")) {
        banners.push_back({answer.part("comeback_campaign").text("image_filename"), true});
    }
    static bool mayGreetBeginner = true;  // once while the game runs
    const int rank = Quorvane::MyBase::application()->getConstantAsInt("BEGINNERS_BONUS_RANK_MAX", 0);
    if (!mayGreetBeginner || !player->isTutorialCompleted() || player->getRank() >= rank) return;
    banners.push_back({"BeginnerBoost.png", false});
    mayGreetBeginner = false;
}

void LoginAnswer::show() {
    My::player()->take(*player);
    My::player()->announceAll();
    My::folder() = folder;
    My::teams() = teams;
    My::materialFolder() = materials;
    My::items() = items;
    news.show();
    My::loadLatestCaptures();
    if (nextUpdate.getType() == engine::Value::Type::string) {
        Quorvane::MyBase::application()->setResourceUpdateSchedule(
            DateTime::fromString(nextUpdate.asString()));
    }
    Quorvane::MyBase::application()->setIsLowSpec(isLowSpec);
    Quorvane::MyBase::account()->setAccountId(player->getId());
    Quorvane::MyBase::account()->save();
    engine::SupportDesk::setUserIdentifier(player->getFriendCode());
    Quorvane::AppsFlyerWrapper::setCustomerUserId(std::to_string(player->getId()));
    Quorvane::AppsFlyerWrapper::sendTrackingWithName("af_launch");
}
