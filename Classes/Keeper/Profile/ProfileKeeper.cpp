/*
 * Fetches the profile into `ProfileInfo` and sends back the favourite unit, its skin and the
 * comment from there. Which parts others may see is only fetched here, and goes into the settings
 * store.
 */
#include "Classes/Keeper/Profile/ProfileKeeper.h"

#include "Classes/Keeper/Profile/ProfileRecords.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

// They come as a text within the text.
void storeDisplaySettings(const Value& text) {
    // Without a text the stored switches stay as they were.
    if (text.getType() != Value::Type::string) return;
    const Quorvane::Fields shown(CCJSONConverter::dictionaryFrom(text.asString()));
    // Goes by the known records, so other names in the text are ignored.
    for (const ProfileRecord& record : profileRecords::kAll)
        SettingsStore::setBool(record.setting, shown.flag(record.request));
    SettingsStore::flush();
}

}  // namespace

ProfileKeeper* ProfileKeeper::create(Delegate* screen) {
    auto* keeper = engine::make<ProfileKeeper>();
    keeper->setDelegate(screen);
    return keeper;
}

void ProfileKeeper::inquireProfileInfo() {
    auto done = [this](const Fields& answer) {
        readProfile(answer);
        // Stored before the delegate is told, so a screen that reads the settings in its callback
        // finds the new ones.
        storeDisplaySettings(answer.raw("display_settings"));
        if (delegate) delegate->successInquireProfileInfo();
    };
    ask("profile/get", {}, done, [this](int code) {
        if (delegate) delegate->failInquireProfileInfo(code);
    });
}

void ProfileKeeper::saveProfileInfo() {
    auto done = [this](const Fields&) {
        if (delegate) delegate->successSaveProfileInfo();
    };
    // A skin id of 5 is sent as 5, but 0 or less as an empty value.
    ask("profile/update_profile",
        {{"favorite_character_id", getFavoriteUnitID()},
         {"favorite_character_skin_id", getFavoriteSkinID() > 0 ? Value(getFavoriteSkinID()) : Value()},
         {"comment", getComment()}},
        done, [this](int code) {
            if (delegate) delegate->failSaveProfileInfo(code);
        });
}
