#include "Classes/Keeper/Title/GlobalUserImportKeeper.h"

#include "Classes/Keeper/Title/LocalData.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/TextRules.h"

namespace {

constexpr int kNoSuchCode = 4000, kNoValue = -3, kCantStore = -9999;

}  // namespace

bool GlobalUserImportKeeper::isPlayerIdValid(const std::string& code) {
    return (code.size() == 9 || code.size() == 12) && Quorvane::text::isAllDigits(code);
}

void GlobalUserImportKeeper::GlobalUserImport(const std::string& code) {
    if (!isPlayerIdValid(code)) return failUserImport(kNoSuchCode);
    auto imported = [this](const Fields& answer) {
        const int id = answer.number("player_id");
        if (id < 1) return failUserImport(kNoValue);
        if (!adoptPlayer(id)) return failUserImport(kCantStore);
        Quorvane::AccountModel::setImported();
        if (delegate) delegate->successUserImport();
    };
    sendWithoutPlayer(
        "auth/import_account",
        {{"friend_code", code}, {"ad_id", Quorvane::Internal::DeviceWrapper::getAdvertisingId()}}, imported,
        [this](int why) { failUserImport(why); });
}

void GlobalUserImportKeeper::failUserImport(int code) {
    if (delegate) delegate->failUserImport(code);
}
