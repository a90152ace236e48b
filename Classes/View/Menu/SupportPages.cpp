/*
 * Gathers facts about the player, the app and the device in one map and opens the support desk's
 * answers with it. `supportMetadata` builds the map afresh at each call, and `showHelpPages` adds
 * a tag to its own copy before passing it on.
 */
#include "Classes/View/Menu/SupportPages.h"

#include "Classes/Keeper/Coop/RegionSelector.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Model/VersionModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/kits/support/SupportDesk.h"

ValueMap supportMetadata() {
    constexpr int kSecondsPerHour = 3600;
    const PlayerModel* player = My::player();
    const std::string language = Quorvane::Localized::currentLanguage();
    // One purchase is enough for "paid", and "push" is "yes" as long as no setting was stored. The
    // time difference goes from seconds to hours: 32400 becomes 9.
    return {
        {"fid", player->getFriendCode()},
        {"player_id", player->getId()},
        {"rank", player->getRank()},
        {"paid", player->getPurchaseCount() > 0 ? "paid" : "unpaid"},
        {"polygon", player->getPolygon()},
        {"bits", player->getBit()},
        {"install", player->getCreatedAt()},
        {"app_ver", Quorvane::ApplicationModel::version()->description()},
        {"lang", language},
        {"local", Quorvane::Internal::DeviceWrapper::getTimeDifference() / kSecondsPerHour},
        {"region", RegionSelector::getInstance()->getBestRegionToken()},
        {"backup", player->getExistsGooglePlusId()},
        {"push", engine::SettingsStore::getBool("PUSH_ENABLED", true) ? "yes" : "no"},
        {"rated", player->getIsCompletedReviewMission()},
        {"hs-tags", ValueVector{language, Quorvane::BuildSettings::packageName}},
    };
}

void showHelpPages() {
    ValueMap metadata = supportMetadata();
    // A reference into `metadata`, so the insertion changes the map that is passed on below. The
    // tags then read: paid state, language, package name.
    ValueVector& tags = metadata["hs-tags"].asVector();
    tags.insert(tags.begin(), metadata["paid"]);
    engine::SupportDesk::showFAQs(
        {{"enableContactUs", "after_marking_answer_unhelpful"}, {"hs-custom-metadata", metadata}});
}
