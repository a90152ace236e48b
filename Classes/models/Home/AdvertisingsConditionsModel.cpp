/*
 * Loads from the master data the conditions under which an advertisement may be shown in the
 * country of the SIM card, and tests the current player against them. The constructor runs
 * getParams, so an object from create already holds its rows. shouldShowAdvertise asks for the
 * player's values at the time of the call and does not touch the database. Within a row all
 * conditions must hold; of several rows one that fits is enough.
 */
#include "Classes/models/Home/AdvertisingsConditionsModel.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Model/VersionModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/String.h"

#include <algorithm>
#include <cstdio>

using Quorvane::ApplicationModel;

namespace {

// Who has bought something (1), everybody (2), or who never has.
bool fitsPurchases(int condition, int purchases) {
    // Condition 1 with 3 purchases compares true with true and fits; with 0 purchases it does not.
    // Values other than 1 and 2 act as "never bought".
    return condition == 2 || (condition == 1) == (purchases > 0);
}

}  // namespace

AdvertisingsConditionsModel* AdvertisingsConditionsModel::create() {
    auto* model = new AdvertisingsConditionsModel;
    model->autorelease();
    return model;
}

// Adds to the list without emptying it, so a second call on one object would hold each row twice.
void AdvertisingsConditionsModel::getParams() {
    for (const auto& row : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT valid_version, purchase, rank, login_day FROM mst.advertisings_conditions "
             "WHERE country_code = ? OR country_code = 'ALL'",
             {Quorvane::String::toLower(Quorvane::Internal::DeviceWrapper::getSimCountry())})) {
        RowReader reader(row);
        int parts[4];
        bool isVersion = std::sscanf(reader.text().c_str(), "%d.%d.%d.%d", &parts[0], &parts[1], &parts[2],
                                     &parts[3]) == 4;
        // "1.2.3" fills three numbers and the row is dropped, so parts is not read before all four
        // are set.
        if (!isVersion) continue;
        // A row for a later version than the running one is left out; an equal version stays.
        if (Quorvane::VersionModel(parts[0], parts[1], parts[2], parts[3]) > *ApplicationModel::version())
            continue;
        int purchase = reader.number(), rank = reader.number();
        conditions.push_back({purchase, rank, reader.number()});
    }
}

bool AdvertisingsConditionsModel::shouldShowAdvertise() const {
    if (Quorvane::MyBase::application()->isForceHideAdvertice()) return false;
    const PlayerModel* player = My::player();
    // Without any row this is false: no condition means no advertisement.
    return std::any_of(conditions.begin(), conditions.end(), [player](const Condition& condition) {
        return fitsPurchases(condition.purchase, player->getPurchaseCount()) &&
               player->getRank() >= condition.rank && player->getLoginCount() >= condition.loginDays;
    });
}
