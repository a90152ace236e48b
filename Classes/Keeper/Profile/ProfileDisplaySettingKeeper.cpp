/*
 * Sends the chosen switches to the server as one JSON text, after filling in the parts that the
 * caller left out.
 */
#include "Classes/Keeper/Profile/ProfileDisplaySettingKeeper.h"

#include "libs/Quorvane/Network/CCJSONConverter.h"

void ProfileDisplaySettingKeeper::setProfileDisplay(std::map<std::string, bool> display) {
    // `emplace` leaves a name that is already there as it is, so only absent ones become false.
    for (const ProfileRecord& record : profileRecords::kAll) display.emplace(record.request, false);
    shown = display;
    ValueMap switches;
    for (const auto& [name, on] : display) switches[name] = on;
    auto done = [this](const Fields&) {
        if (delegate) delegate->successProfileDisplay();
    };
    ask("profile/update_display_settings",
        {{"display_settings", CCJSONConverter::strUnformattedFrom(switches)}}, done, [this](int code) {
            if (delegate) delegate->failProfileDisplay(code);
        });
}
