#pragma once

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/LoginBonus/LoginBonusCalenderModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Network/Fields.h"

// What is new with each login, also with those during play: bonuses, who has borrowed the player's unit,
// products, draws and notices. Reading may happen on a worker; `show` then adds it to what waits to be shown.
class LoginNews {
public:
    // The first login tells the calendars' titles, too.
    LoginNews(const Quorvane::Fields& answer, bool withTitles);

    void show();

private:
    using Fields = Quorvane::Fields;

    void readBonuses(const Fields& answer);
    void readCalendars(const Fields& calendars, bool withTitles);
    void readHelpResults(const Fields& answer);
    void readProducts(const Fields& answer);
    void readEvents(const Fields& answer);

    engine::Vector<LoginBonusModel*> daily, special, rainbow;
    bool hasCalendars = false;
    engine::Vector<LoginBonusCalenderModel*> calendars;
    engine::Vector<FriendModel*> helpResults;
    bool hasProducts = false;
    Quorvane::PurchaseModel::List campaigned, payLogin;
    Fields gachas;  // read when they are shown: what the player can pay decides which are listed
    engine::Vector<MyPageKeeper::EventInformationDate*> events;
};
