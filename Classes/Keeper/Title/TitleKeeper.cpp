#include "Classes/Keeper/Title/TitleKeeper.h"

#include "Classes/Analytics/AnalyticsAdapter.h"
#include "Classes/Keeper/Shop/PurchaseWrapper.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Application/AccountAppleModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/RTC/PhotonConstants.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "platform/engine/base/Log.h"

#include <sqlcipher/sqlite3.h>

#include <cstdio>
#include <cstdlib>

using Quorvane::AccountModel;
using Quorvane::ApplicationModel;
using Quorvane::DateTime;
using Quorvane::MyBase;
using Quorvane::Path;

namespace {

constexpr int kNoPlayer = 9901, kUnusableData = -9000, kCantStore = -9999, kTooOld = 9903;
constexpr char kHighResolutionDate[] = "HIGH_RESOLUTION_LAST_MODIFIED";

}  // namespace

TitleKeeper::TitleKeeper() = default;
TitleKeeper::~TitleKeeper() = default;

TitleKeeper* TitleKeeper::create() {
    auto* keeper = new TitleKeeper;
    keeper->autorelease();
    return keeper;
}

TitleKeeper* TitleKeeper::setDelegate(Delegate* value) {
    delegate = value;
    return this;
}

TitleKeeper::Failed TitleKeeper::to(void (Delegate::*report)(int)) {
    return [this, report](int code) { tell(report, code); };
}

void TitleKeeper::initApplication() {
    Quorvane::AnalyticsAdapter::initHost();
    Quorvane::Internal::PurchaseWrapper::forgetWaiting();
    if (!AccountModel::exists() || !PlayerModel::exists()) {
        // Without a row or its table there is nobody. A file that can't be read may well hold an account,
        // which a new player must not replace.
        auto* db = Quorvane::SQLiteManager::getInstance();
        int code = db->getLastErrorCode();
        if (code != SQLITE_OK && code != SQLITE_ERROR) {
            engine::log(engine::LogPriority::error, "title", "The player's data can't be read: %s",
                        db->getLastErrMsg().c_str());
            return tell(&Delegate::failInitApplication, kUnusableData);
        }
        const bool isStored = Tables::createUserTables() && Tables::createCacheTables();
        return tell(&Delegate::failInitApplication, isStored ? kNoPlayer : kCantStore);
    }
    // What fails here is tried again at the next start.
    Tables::migrateTables();
    Tables::upgradeCacheSchemaIfNecessary();
    Tables::fillupUserTablesIfNecessary();
    const bool isUsable = Tables::isConsistent() || (Tables::repairUserTables() && Tables::isConsistent());
    if (!isUsable) return tell(&Delegate::failInitApplication, kUnusableData);

    MyBase::application()->load();
    MyBase::account()->load();
    MyBase::accountApple()->load();
    My::player()->load();
    Quorvane::CrashlyticsWrapper::setPlayerId(My::player()->getId());
    Quorvane::AnalyticsAdapter::login();
    tell(&Delegate::successInitApplication);
}

// ---- Versions and lists ----

// First, a damaged main file is mended: the title or a loading overlay shows meanwhile, and at the start
// nobody has looked for a stored battle yet. The list of files may have lost some, which the server names
// again.
void TitleKeeper::updateResources() {
    Quorvane::computeThen("TitleKeeper::updateResources", Tables::repairUserTables,
                          [this, self = RefPtr<TitleKeeper>(this)](bool isRepaired) {
                              isRepaired ? recoverDownloadSize() : checkVersions(true);
                          });
}

void TitleKeeper::checkVersions(bool mayRecover) {
    if (mayRecover && DownloadResourceModel::needRecover()) return recoverDownloadSize();
    ApplicationModel* application = MyBase::application();
    ValueVector notices;
    for (const auto& version : application->getInfoVersions()) notices.emplace_back(version.versionNo);
    ask(
        "auth/ver",
        {{"foreground_dl_file_version", application->getForegroundDLFileVersion()},
         {"background_dl_file_version", application->getBackgroundDLFileVersion()},
         {"master_data_version", application->getMasterDataVersion()},
         {"tutorial_dl_file_version", application->getTutorialDLFileVersion()},
         {"font_dl_file_version", application->getFontDLFileVersion()},
         {"plist_dl_file_version", application->getPlistDLFileVersion()},
         {"info_vers", notices}},
        [this](const Fields& answer) { successUpdateResources(answer); }, to(&Delegate::failUpdateResources));
}

void TitleKeeper::successUpdateResources(const Fields& answer) {
    ApplicationModel* application = MyBase::application();
    application->setInvitationEnabled(answer.flag("invitation_flg"));
    application->setPromotionEnabled(answer.flag("promotion"));
    application->setCustomerReviewEnabled(answer.flag("customer_review"));
    application->setForceUpdateRequired(answer.flag("force_update"));
    application->setRewardEnabled(answer.flag("reward"));
    application->setPurchaseAllowed(answer.flag("allow_purchase_polygon"));
    application->setMasterDataSettingId(answer.number("setting_id"));
    application->setForceHideAdvertice(!answer.flag("advertisings_conditions"));
    application->loadMasters();
    dispatchCustomEvent("NOTIFY_APPLICATION_SETTINGS_UPDATED");
    highResolutionLastModified = DateTime::fromString(answer.text("high_resolution_last_modified"));

    using namespace Quorvane::Constants;
    if (answer.has("matching_radius")) {
        PhotonConstants::MULTI_PLAY_DISTANCE_TO_HOST =
            static_cast<int>(std::strtoul(answer.text("matching_radius").c_str(), nullptr, 10));
    }
    if (answer.has("photon_client_timeout")) {
        const int milliseconds = answer.number("photon_client_timeout");
        PhotonConstantsBase::ClientDisconnectTimeout =
            milliseconds < 1 ? PhotonConstantsBase::DEFAULT_DISCONNECT_TIMEOUT : milliseconds;
    }
    if (application->isForceUpdateRequired()) return tell(&Delegate::failUpdateResources, kTooOld);
    successUpdateResourcesInternal(answer);
}

void TitleKeeper::successUpdateResourcesInternal(const Fields& answer) {
    Quorvane::computeThen(
        "TitleKeeper::successUpdateResourcesInternal",
        [answer, bundle = needsBundleDownload] { return DownloadLists::build(answer, bundle); },
        [this, self = RefPtr<TitleKeeper>(this)](DownloadLists lists) {
            masterDownloadList = std::move(lists.master);
            masterDiffDownloadList = std::move(lists.masterDiff);
            foregroundDownloadList = std::move(lists.foreground);
            backgroundDownloadList = std::move(lists.background);
            tell(&Delegate::successUpdateResources);
        });
}

// A list without sizes could not tell the player how much comes.
void TitleKeeper::recoverDownloadSize() {
    ask(
        "auth/ver",
        {{"foreground_dl_file_version", 0}, {"background_dl_file_version", 0}, {"master_data_version", 0}},
        [this](const Fields& answer) { successRecoverDownloadSize(answer); },
        to(&Delegate::failUpdateResources));
}

void TitleKeeper::successRecoverDownloadSize(const Fields& answer) {
    engine::Vector<DownloadResourceModel*> records;
    for (const auto& [key, folder] :
         {std::pair("fg", "images/foreground/"), std::pair("bg", "images/background/")}) {
        for (const Fields& entry : answer.list(key)) {
            const std::string name = entry.text("url");
            const std::string path =
                Quorvane::DownloadedFiles::pathOf(Path::getFilenameWithParentDirectory(name, 1));
            DownloadResourceModel* record = DownloadResourceModel::create();
            record->setPath(Path::getFilenameWithParentDirectory(path, 1));
            record->setUrl(Quorvane::NetworkManager::contentAddress() + folder + name);
            record->setSize(entry.number("size_byte"));
            if (DownloadLists::staysInside(record->getPath())) records.pushBack(record);
        }
    }
    DownloadResourceModel::insert(records);
    checkVersions(false);
}

void TitleKeeper::inquireHighResolutionList() {
    const DateTime known = DateTime::fromString(
        TemporaryStoreModel::getStringForKey(kHighResolutionDate, "1970-01-01 09:00:00"));
    if (highResolutionLastModified <= known) return tell(&Delegate::successInquireHighResolutionList);
    ask(
        "image/high_resolution_list", {{"last_modified", known.toString()}},
        [this](const Fields& answer) { successInquireHighResolutionList(answer); },
        to(&Delegate::failInquireHighResolutionList));
}

void TitleKeeper::successInquireHighResolutionList(const Fields& answer) {
    engine::Vector<DownloadResourceModel*> records;
    for (const Fields& entry : answer.list("images_high_resolution")) {
        const std::string name = entry.text("url");
        DownloadResourceModel* record = DownloadResourceModel::create();
        record->setPath(Path::getFilenameWithParentDirectory(name, 1));
        record->setUrl(
            Path::combine(Quorvane::NetworkManager::contentAddress(), "images_high_resolution/", name));
        record->setSize(entry.number("size_byte"));
        if (DownloadLists::staysInside(record->getPath())) records.pushBack(record);
    }
    {
        Quorvane::Transaction writes;
        DownloadResourceModel::insertForHighResolution(records);
        for (const DownloadResourceModel* listed : records) {
            DownloadResourceModel* known = DownloadResourceModel::create(listed->getPath());
            if (!known || !known->shouldUseHighResolution()) continue;
            known->setDownloaded(false);
            known->save();
            DownloadLists::put(
                listForHighResolution(),
                Quorvane::DownloadFileModel::create(known->getUrl(), known->getPath(), "", known->getSize()));
            std::remove(known->getPath().c_str());
        }
        TemporaryStoreModel::setStringForKey(kHighResolutionDate, highResolutionLastModified.toString());
        writes.commit();
    }
    tell(&Delegate::successInquireHighResolutionList);
}
