/*
 * Sends a request as a signed envelope and brings its answer to one of two handlers.
 * asyncConnection puts the request into the queue of NetworkCache, which later calls
 * executeConnection; the HTTP wrapper then reports to onHttpRequestCompleted or
 * onHttpRequestFailed. From there the request either tries again, keeping its place in the queue
 * and its token, or ends in releaseData, which lets the next one out. When a try is lost, the
 * server is first asked for the answer by token, and the work is sent again only if it says that
 * the request never arrived.
 */
#include "libs/Quorvane/Network/NetworkManager.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Internal/NWWrapper.h"
#include "libs/Quorvane/Model/VersionModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Network/NetworkCache.h"
#include "libs/Quorvane/Network/NetworkManagerFactory.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "libs/Quorvane/Network/Signature.h"
#include "libs/Quorvane/Network/TransferDataModel.h"
#include "libs/Quorvane/Resource/DownloadedDataModel.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/Time/LocalTime.h"
#include "libs/Quorvane/View/LoadingLayerBase.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using engine::Director;
using engine::SettingsStore;

namespace Quorvane {
namespace {

constexpr int kMostRetries = 8;
constexpr float kRetrySeconds = 5;

// What the server says about the whole application, or about the way, not about the request.
enum AnswerCode { ComeBackLater = -4000, Maintenance = -2000, NeverArrived = -1, LanguageChanged = 9902 };

// A copy of the setting, since setServerAddress changes it and resetForTest brings the built-in
// one back.
std::string& address() {
    static std::string address = BuildSettings::serverAddress;
    return address;
}

// Built anew for every sending, so a retry carries the language and resource versions of that
// moment.
ValueMap makeHeader() {
    using Internal::DeviceWrapper;
    const ApplicationModel* application = MyBase::application();
    return {{"language", DeviceWrapper::getLanguage()},
            {"country", DeviceWrapper::getCountry()},
            {"version", ApplicationModel::version()->description()},
            {"user_agent", DeviceWrapper::getUserAgent()},
            {"device_type", DeviceWrapper::getDeviceTypeString()},
            {"timezone", DeviceWrapper::getTimeDifference()},
            {"resource_versions",
             ValueMap{{"master_data_version", application->getMasterDataVersion()},
                      {"localized_text_version", application->getLocalizedTextVersion()},
                      {"foreground_dl_file_version", application->getForegroundDLFileVersion()},
                      {"background_dl_file_version", application->getBackgroundDLFileVersion()},
                      {"tutorial_dl_file_version", application->getTutorialDLFileVersion()},
                      {"font_dl_file_version", application->getFontDLFileVersion()},
                      {"plist_dl_file_version", application->getPlistDLFileVersion()}}}};
}

bool validateHash(TransferDataModel* answer) {
    std::string key = NetworkManagerKeyHelper::getKey(answer->getIndex());
    // An index without a key makes the answer invalid, instead of hashing with an empty key.
    if (key.empty()) return false;
    constexpr std::size_t kLength = 64;
    std::string expected = computeHash(key, answer->getValue());
    // Only the first 64 characters of the answer's key count; a shorter key never matches.
    return expected.size() == kLength && answer->getKey().compare(0, kLength, expected) == 0;
}

// Models of the transfer stay with the thread that makes them.
struct AutoreleasePause {
    AutoreleasePause() { ModelBase::pauseAutoRelease(); }
    ~AutoreleasePause() { ModelBase::resumeAutorelease(); }
};

}  // namespace

INetworkManager* NetworkManager::create() {
    return NetworkManagerFactory::getInstance()->createManager();
}

const std::string& NetworkManager::serverAddress() {
    return address();
}

void NetworkManager::setServerAddress(const std::string& newAddress) {
    address() = newAddress;
}

const std::string& NetworkManager::contentAddress() {
    static const std::string content = BuildSettings::contentAddress;
    // Falls back to the server address as it is at the time of the call, so it follows
    // setServerAddress.
    return content.empty() ? address() : content;
}

std::string NetworkManager::pageAddress(const std::string& page) {
    // A colon before any slash, question mark or hash sign means that the page brings its own
    // scheme. In "help?at=12:00" the question mark comes first, so the content address is put in
    // front. An empty page stays empty.
    const std::size_t end = page.find_first_of(":/?#");
    const bool isWhole = page.empty() || (end != std::string::npos && page[end] == ':');
    return isWhole ? page : contentAddress() + page;
}

void NetworkManager::resetForTest() {
    address() = BuildSettings::serverAddress;
    NetworkManagerFactory::setInstance(nullptr);
    NetworkCache::shared()->resetForTest();
    Internal::NWWrapper::resetForTest();
}

void NetworkManager::setTarget(Ref* newTarget, SuccessHandler newSuccess, FailureHandler newFailure) {
    target = newTarget;
    success = newSuccess;
    failure = newFailure;
}

void NetworkManager::asyncConnection(const std::string& newPath, const ValueMap& newParameters) {
    path = newPath;
    parameters = newParameters;
    // One budget for the whole request: lost tries, waits and sending the work again all draw on
    // it.
    retryBudget = kMostRetries;
    // Fixes the token before the request waits in the queue, so its time is that of the call and
    // not of the sending.
    getToken();
    NetworkCache::shared()->addManager(this, isAskingForAnswer);
}

const std::string& NetworkManager::getToken() {
    if (token.empty()) token = createToken();
    return token;
}

void NetworkManager::setToken(const std::string& earlier) {
    token = earlier;
    // An empty token asks for nothing, and getToken then makes a new one.
    isAskingForAnswer = !token.empty();
}

std::string NetworkManager::createToken() {
    std::int64_t moment = NetworkCache::shared()->uniqueMoment(engine::systemTime());
    // Adding 1000000 and cutting off the first digit keeps the leading zeros: 42 becomes 1000042
    // and then "000042". So every token has the same length and no two moments give the same
    // digits.
    std::string microseconds = std::to_string(1000000 + moment % 1000000).substr(1);
    return formatLocal(moment / 1000000, "%Y%m%d%H%M%S") + microseconds;
}

void NetworkManager::executeConnection() {
    if (isAskingForAnswer) return askForAnswer();
    // Set only when the work itself goes out, not when its answer is asked for;
    // onHttpRequestCompleted tells by it whose answer has come.
    isSent = true;
    executeConnection(path, parameters, token);
}

// The server knows the first try by its token and doesn't do the work twice.
void NetworkManager::askForAnswer() {
    // Has to be set before the answer comes, because NeverArrived leads to a new sending only
    // while this is true.
    isAskingForAnswer = true;
    // The question goes out under a token of its own, while request_token names the request it is
    // about. The path gets its slash here: "giftbox/unreceived_list" is asked for as
    // "/giftbox/unreceived_list".
    executeConnection("common/retry",
                      {{"api", "/" + path},
                       {"player_id", engine::lookup(parameters, "player_id")},
                       {"request_token", token}},
                      createToken());
}

void NetworkManager::executeConnection(const std::string& sentPath, ValueMap sent,
                                       const std::string& sentToken) {
    // The header goes in before the key is computed, so the signature covers it. `sent` is a copy,
    // so the parameters stay without a header for the next try.
    sent["header"] = makeHeader();
    std::string index = NetworkManagerKeyHelper::getIndex();
    ValueMap envelope{{"index", index},
                      {"key", computeHash(NetworkManagerKeyHelper::getKey(index), sent)},
                      {"token", sentToken},
                      {"access_token", MyBase::application()->getAccessToken()}};
    // Moved only now, since computeHash above still needed the content.
    envelope["value"] = std::move(sent);

    Internal::NWWrapper* wrapper = Internal::NWWrapper::create();
    wrapper->setTarget(this, &NetworkManager::onHttpRequestCompleted, &NetworkManager::onHttpRequestFailed);
    wrapper->asyncConnection(address() + sentPath, CCJSONConverter::strUnformattedFrom(envelope));
}

void NetworkManager::onHttpRequestCompleted(const std::string& text) {
    TransferDataModel* answer = TransferDataModel::create(text);
    if (answer->getValue().isNull()) {
        // Not the text itself: it may hold the access token.
        ErrorReport::sendError({{"json", std::to_string(text.size()) + " bytes"}}, "wrong json format.");
        return fail(-3);
    }
    // Comes before the code is looked at, so an answer with a wrong hash can't change the
    // language, the time or the access token, nor lead to the title.
    if (!validateHash(answer)) {
        ErrorReport::sendError("hash invalid.");
        return fail(-4);
    }
    switch (answer->getCode()) {
        case ComeBackLater:
            // Only looks at the budget; onHttpRequestFailed takes one off after the wait. With 8
            // tries and 5 seconds each, a request waits 40 seconds at most.
            return retryBudget > 0 ? waitAndRetry() : fail(ComeBackLater);
        case Maintenance:
            Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("NOTICE_IN_MAINTENANCE");
            return leadHome(answer->getValueAsMap());
        case NeverArrived:
            if (!isAskingForAnswer) break;  // a refusal like any other
            if (retryBudget-- <= 0) return fail(NeverArrived);
            isAskingForAnswer = false;
            // Sends the work under its first token. Should this try get lost too,
            // onHttpRequestFailed asks for the answer again.
            return executeConnection();
        case LanguageChanged:
            changeLanguage(answer->getValueAsMap()["change_language"].asString());
            return leadHome(answer->getValueAsMap());
        default:
            break;
    }
    // True only if this object never sent the work itself, as after setToken when the server still
    // had the answer.
    answer->setOfEarlierRequest(!isSent);
    DateTime::setServerTime(answer->getDate());
    ApplicationModel* application = MyBase::application();
    application->setResourceUpdateRequired(answer->isResourceUpdateRequired());
    // Time, update flag and access token are set before the handler runs, so a request it makes
    // already uses them. Without a new token the old one stays.
    if (!answer->getAccessToken().empty()) application->setAccessToken(answer->getAccessToken());
    if (target && success) (target->*success)(answer);
    releaseData();
}

void NetworkManager::onHttpRequestFailed(const std::string& reason) {
    // The question needs the player's id, so a request without one fails at the first loss.
    if (retryBudget-- > 0 && !engine::lookup(parameters, "player_id").isNull()) return askForAnswer();
    ErrorReport::sendError({{"description", reason}}, "Network Error.");
    fail(-1);
}

void NetworkManager::waitAndRetry() {
    Director::getInstance()->getScheduler()->schedule(
        this, "NetworkManager::retry",
        [self = RefPtr<NetworkManager>(this)](float) { self->onHttpRequestFailed("retry failed"); },
        kRetrySeconds, 0, 0);
}

// Files and sprite frames are dropped even if the code isn't a known language; the current and the
// stored language then stay as they were.
void NetworkManager::changeLanguage(const std::string& language) {
    DownloadedFiles::drop();
    engine::SpriteFrameCache::getInstance()->removeSpriteFrames();

    if (Localized::isLanguageCode(language)) {
        Localized::setCurrentLanguage(language);
        SettingsStore::setString("CurrentLanguage", language);
    }
    GameHooks::shared().reloadBattleResources();
}

void NetworkManager::leadHome(const ValueMap& value) {
    // Shared with the callback, so the suspension lasts until the notice calls back and is ended
    // before the title is made.
    const auto noLoading = std::make_shared<LoadingLayerBase::Suspension>();
    GameHooks::shared().showNotice(engine::lookup(value, "note").asString(), [noLoading] {
        noLoading->end();
        Scene* title = GameHooks::shared().createTitleScene();
        if (title) Director::getInstance()->replaceScene(engine::FadeTransition::create(0.5f, title));
    });
    // Doesn't wait for the notice: the queue moves on at once, and neither handler is called.
    releaseData();
}

void NetworkManager::downloadImage(const std::string& url, const std::string& path) {
    Internal::NWWrapper::downloadImage(url, path);
}

bool NetworkManager::downloadFile(const std::string& url, const std::string& path, bool checkMd5) {
    using Internal::NWWrapper;
    using Data = RefPtr<DownloadedDataModel>;
    // Resumes autorelease on each of the returns below. While it is paused, the downloaded models
    // are held by the RefPtr that adopts them.
    AutoreleasePause pause;
    Data data = Data::adopt(NWWrapper::getContentsFromURL(url));
    if (!data) return false;
    auto* bytes = reinterpret_cast<const unsigned char*>(data->getData());
    if (checkMd5) {
        Data digest = Data::adopt(NWWrapper::getContentsFromURL(url + ".md5"));
        if (!digest) return false;
        // Both hashes are put in upper case, so "ab12" matches "AB12". If they differ, nothing is
        // written to the path.
        std::string expected = String::toUpper(digest->getData());
        if (expected != String::toUpper(NWWrapper::md5hash(bytes, data->getSize()))) return false;
    }
    NWWrapper::saveContentsAs(bytes, data->getSize(), path);
    // Success is judged by what lies on the disk, so a file cut short while writing counts as a
    // failure.
    return File::isExist(path) && File::sizeOf(path) == data->getSize();
}

void NetworkManager::fail(int code) {
    // The handler comes before releaseData, which lets go of the target.
    if (target && failure) (target->*failure)(code);
    releaseData();
}

void NetworkManager::releaseData() {
    target.reset();
    // May drop the last reference to this request, so it has to be the last step here, and callers
    // must not touch a member afterwards.
    NetworkCache::shared()->popQueue();
}

}  // namespace Quorvane
