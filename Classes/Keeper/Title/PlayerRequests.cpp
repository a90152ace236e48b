// The title controller's requests for the player: made, logged in, led through the first battle.
#include "Classes/Analytics/AnalyticsAdapter.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/ScanRecord.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Login/LoginAnswer.h"
#include "Classes/Keeper/Login/LoginNews.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Thread/Compute.h"

using Quorvane::MyBase;
using Quorvane::Internal::DeviceWrapper;

namespace {

constexpr int kNoValue = -3, kError = -9999;

ValueMap deviceParameters() {
    return {{"ad_id", DeviceWrapper::getAdvertisingId()},
            {"device_token", DeviceWrapper::getDeviceToken()},
            {"os_version", DeviceWrapper::getOsVersion()},
            {"country_code", DeviceWrapper::getSimCountry()}};
}

ValueMap questParameters(BattleInformationModel* information) {
    return {{"quest_id", information->getArea()->getAreaId()},
            {"stage_id", information->getStage()->getStageId()}};
}

}  // namespace

// A server must not make players whom a full device forgets.
void TitleKeeper::createPlayer() {
    if (!MyBase::account()->save()) return tell(&Delegate::failCreatePlayer, kError);
    auto created = [this](const Fields& answer) {
        const int id = answer.number("player_id");
        if (id < 1) return tell(&Delegate::failCreatePlayer, kNoValue);
        MyBase::account()->setAccountId(id);
        My::player()->setId(id);
        Quorvane::Transaction writes;
        const bool isStored = MyBase::account()->save() && My::player()->save();
        if (!isStored || !writes.commit()) return tell(&Delegate::failCreatePlayer, kError);
        Quorvane::CrashlyticsWrapper::setPlayerId(id);
        Quorvane::AnalyticsAdapter::login();
        tell(&Delegate::successCreatePlayer);
    };
    sendWithoutPlayer("player/create_player", {{"ad_id", DeviceWrapper::getAdvertisingId()}}, created,
                      to(&Delegate::failCreatePlayer));
}

// ---- Login ----

void TitleKeeper::login() {
    ask(
        "auth/login", deviceParameters(), [this](const Fields& answer) { successLogin(answer); },
        to(&Delegate::failLogin));
}

void TitleKeeper::successLogin(const Fields& answer) {
    if (!answer.isMap("player_status")) return tell(&Delegate::failLogin, kNoValue);
    RefPtr<PlayerModel> known = PlayerModel::create();
    known->take(*My::player());
    Quorvane::computeThen(
        "TitleKeeper::successLogin",
        [answer, known] { return std::make_shared<LoginAnswer>(answer, *known); },
        [this, self = RefPtr<TitleKeeper>(this)](const std::shared_ptr<LoginAnswer>& login) {
            login->show();
            TemporaryStoreModel::setBoolForKey("SHOW_RECOMMEND_QUEST", true);
            getUnitList(1);
        });
}

void TitleKeeper::loginLight() {
    auto answered = [this](const Fields& answer) {
        PlayerModel* player = My::player();
        PlayerTransformHelper::transformEnergy(answer, *player);
        player->setLastLoginDate(Quorvane::DateTime::now(true));
        player->setPurchaseCount(answer.number("purchase_time"));
        LoginNews(answer, false).show();
        TemporaryStoreModel::setBoolForKey("SHOW_RECOMMEND_QUEST", true);
        tell(&Delegate::successLogin);
    };
    ask("auth/login", deviceParameters(), answered, to(&Delegate::failLogin));
}

// ---- All units, page by page ----

void TitleKeeper::getUnitList(int page) {
    ask(
        "unit/list", {{"page", page}},
        [this, page](const Fields& answer) { successGetUnitList(answer, page); }, to(&Delegate::failLogin));
}

void TitleKeeper::successGetUnitList(const Fields& answer, int page) {
    if (!delegate) return;
    // An empty answer would empty the folder.
    if (!answer.has("units")) return tell(&Delegate::failLogin, kNoValue);
    const Fields pagination = answer.part("pagination");
    const int current = pagination.number("current_page"), count = pagination.number("total_page_count");
    const bool isFirst = current < 2;
    auto work = [answer, isFirst] {
        engine::Vector<UnitModel*> units;
        Quorvane::Transaction writes;
        if (isFirst) UnitModel::deleteAllInFolder();
        for (UnitModel* unit : readUnits(answer.list("units"))) {
            unit->save();
            units.pushBack(unit);
        }
        writes.commit();
        return units;
    };
    auto then = [=, self = RefPtr<TitleKeeper>(this)](const engine::Vector<UnitModel*>& units) {
        if (isFirst) My::folder().clear();
        My::folder().pushBack(units);
        // A page that comes again would be fetched for ever.
        if (count > current && current >= page) return getUnitList(current + 1);
        tell(&Delegate::successLogin);
    };
    Quorvane::computeThen("TitleKeeper::successGetUnitList", work, then);
}

// ---- The first steps ----

void TitleKeeper::reportTutorialProgress() {
    ask(
        "player/update_tutorial_progress", {{"tutorial_progress", My::player()->getTutorialProgress()}},
        [this](const Fields&) { tell(&Delegate::successReportTutorialProgress); },
        to(&Delegate::failReportTutorialProgress));
}

void TitleKeeper::scanForTutorial(BattleInformationModel* information) {
    battleInformation = information;
    ValueMap parameters = questParameters(information);
    parameters["current_stamina"] = My::player()->getEnergy();
    auto scanned = [this](const Fields& answer) {
        readScan(answer, battleInformation);
        tell(&Delegate::successScan);
    };
    ask("quest/solo/scan", parameters, scanned, to(&Delegate::failScan));
}

void TitleKeeper::crackForTutorial(BattleInformationModel* information) {
    constexpr int kMembers = 2;
    battleInformation = information;
    ValueVector party;
    if (!My::teams().empty()) {
        for (int place = 0; place < kMembers; ++place) {
            UnitModel* unit = My::teams().front()->getUnit(place);
            if (!unit) continue;
            ValueMap member = writeUnit(unit);
            member["player_id"] = My::player()->getId();
            member["index"] = place + 1;
            party.emplace_back(std::move(member));
        }
    }
    if (party.size() < kMembers) return tell(&Delegate::failCrack, kError);
    ValueMap parameters = questParameters(information);
    parameters["stamina"] = information->getStage()->getCost();
    parameters["deck_no"] = My::player()->getCurrentTeamSeq();
    parameters["helpers"] = ValueVector();
    parameters["party"] = std::move(party);
    ask(
        "quest/solo/crack", parameters, [this](const Fields&) { tell(&Delegate::successCrack); },
        to(&Delegate::failCrack));
}

void TitleKeeper::completeForTutorial(BattleInformationModel* information) {
    ValueMap parameters = questParameters(information);
    parameters["helpers"] = ValueVector();
    ask(
        "quest/solo/complete", parameters, [this](const Fields&) { tell(&Delegate::successComplete); },
        to(&Delegate::failComplete));
}
