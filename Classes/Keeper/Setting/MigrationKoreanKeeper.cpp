/*
 * Checks a password and sends it with the SIM's country to enter the account for the move. Either
 * way the result reaches the delegate.
 */
#include "Classes/Keeper/Setting/MigrationKoreanKeeper.h"

#include "libs/Quorvane/Internal/DeviceWrapper.h"

#include <algorithm>

bool MigrationKoreanKeeper::isPasswordValid(const std::string& password) const {
    // Compares plain ranges, so accented letters, spaces and signs are refused whatever the
    // locale.
    auto isAllowed = [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    };
    return password.size() >= 8 && password.size() <= 16 &&
           std::all_of(password.begin(), password.end(), isAllowed);
}

void MigrationKoreanKeeper::migrationKorean(const std::string& password) {
    constexpr int kInvalid = 10001;
    auto failed = [this](int code) {
        if (delegate) delegate->failMigration(code);
    };
    // Fails at once, before migrationKorean returns, unlike a refusal by the server.
    if (!isPasswordValid(password)) return failed(kInvalid);
    auto done = [this](const Fields&) {
        if (delegate) delegate->successMigration();
    };
    ask("auth/set_prisoner_for_moving_ko_user",
        {{"country_code", Quorvane::Internal::DeviceWrapper::getSimCountry()}, {"password", password}}, done,
        failed);
}
