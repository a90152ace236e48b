/*
 * Starts the game and follows the host's events. The launch first gives the Quorvane library its
 * hooks into the game, then sets the time zone and the display, registers the layout classes, and
 * only then makes the first scene; resources, shaders and reporting come after it. Going to the
 * background pauses the director and the sound before listeners are told, and coming back resumes
 * both first, so listeners find them running again.
 */
#include "Classes/Launch/GameApplication.h"

#include "Classes/Analytics/AnalyticsAdapter.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/View/Resource/BattleResourceLoader.h"
#include "Classes/Keeper/Battle/PerformanceKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/Launch/CustomShaders.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/LostAnswer.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/SplashScene.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/AssetScheduleModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Network/NetworkCache.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/runtime/View.h"

#include <cmath>
#include <cstdlib>
#include <ctime>

using engine::Director;
using Quorvane::AudioManager;
using Quorvane::Directory;

namespace {

constexpr float kDesignWidth = 640;
constexpr float kDesignHeight = 1136;

void loadBattleResources() {
    BattleResourceLoader::getInstance().startSyncLoad();
    BattleResourceLoader::getInstance().startAsyncLoad();
}

// The notice may come while touches are blocked, or before any scene that hands keys on.
void showNotice(const std::string& text, const std::function<void()>& onOK) {
    DialogLayer* notice = DialogLayer::showOKDialog(text, [onOK](auto*, auto) { onOK(); });
    // When no dialog can be shown, the answer is taken as given, so that whoever waits for onOK
    // goes on.
    if (!notice) return onOK();
    // A lower number is asked first, so the notice gets touches ahead of the interceptor that
    // blocks the rest.
    notice->setFixedPriority(TouchInterceptor::getPriority() - 1);
    auto* keys = engine::KeyListener::create();
    keys->onKeyReleased = [notice](engine::KeyCode code, Event* event) {
        notice->onKeyReleased(code, event);
    };
    notice->getEventDispatcher()->addListener(keys, notice);
}

bool hasStageOption(const std::string& option) {
    Battle::BattleNode* battle = Battle::BattleNode::getInstance();
    // Outside a battle there is no node, and every option counts as not set.
    return battle && battle->hasOption(option);
}

std::string scheduledMusic() {
    AssetScheduleModel* music = AssetScheduleModel::getCurrentAsset(AssetScheduleModel::Type::Bgm);
    // No scheduled track gives an empty name.
    return music ? music->getFilename() : "";
}

void announce(const char* event) {
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event);
}

}  // namespace

// No scene runs before the first frame: whatever is started here must not ask for it.
bool GameApplication::onLaunch() {
    // The library reaches the game's own classes through these functions, so they are set before
    // anything below can need them.
    Quorvane::GameHooks& hooks = Quorvane::GameHooks::shared();
    // The player is looked up at each call, not once here, so the id follows a later change of
    // player.
    hooks.playerId = [] { return My::player()->getId(); };
    hooks.createTitleScene = createTitleScene;
    hooks.showNotice = showNotice;
    hooks.askAgain = askForLostAnswer;
    hooks.reloadBattleResources = [] {
        // Reloading means forgetting first, then the same two loads as at launch.
        BattleResourceLoader::getInstance().forget();
        loadBattleResources();
    };
    hooks.hasStageOption = hasStageOption;
    hooks.scheduledMusic = scheduledMusic;
    Quorvane::Internal::DeviceWrapper::disableMultiTouch();
    // Dates of the server and the master data are Japanese time, wherever the player is.
    setenv("TZ", "JST-9", 1);
    // The POSIX sign counts westward, so JST-9 is nine hours ahead of UTC. tzset makes the C
    // library take up the new value for its local-time functions.
    tzset();
    // The design size must stand before the splash scene is made, since scenes are laid out in it.
    setUpDisplay();

    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    Director::getInstance()->runWithScene(SplashScene::createScene());

    NotificationPopup::hearNotices();
    makeCachesDirectory();
    Quorvane::ResourceManager::getInstance()->run();
    // The texture key goes in, in four parts, before the battle resources are loaded below.
    for (int i = 0; i < 4; ++i) {
        engine::TextureCache::setTextureKeyPart(i, Quorvane::BuildSettings::textureKey[i]);
    }
    loadBattleResources();
    PerformanceKeeper::registerNumberOfParticlesForPlists();
    PerformanceKeeper::registerNumberOfParticlesForPlistsForLowSpec();
    CustomShaders::entryShaderCache();
    Quorvane::CrashlyticsWrapper::initialize();
    Quorvane::AnalyticsAdapter::init();
    Quorvane::Localized::currentLanguage();  // reads the texts: the title's first label would stutter
    return true;
}

void GameApplication::setUpDisplay() {
    Director* director = Director::getInstance();
    // A view is made only if the director has none yet.
    if (!director->getView()) director->setView(engine::View::create("My Game"));
    Size design = designSizeFor(director->getView()->getFrameSize());
    director->getView()->setDesignSize(design.width, design.height);
    director->setDisplayStats(false);
    director->setAnimationInterval(1.0 / 60);
}

// In single precision, as screens were laid out for: 1080 x 2400 gives 640 x 1423.
Size GameApplication::designSizeFor(Size frame) {
    float across = kDesignWidth / frame.width, down = kDesignHeight / frame.height;
    // The larger ratio wins, so neither side falls below the design. A frame of 1536 x 2048 gives
    // about 0.417 across and 0.555 down, so the height stays 1136 and the width becomes 1536 x
    // 0.5546875 = 852.
    if (across >= down) return Size(kDesignWidth, std::ceil(across * frame.height));
    return Size(std::ceil(frame.width * down), kDesignHeight);
}

void GameApplication::makeCachesDirectory() {
    std::string caches = engine::Files::cachesPath();
    // The backup mark is set only on a directory made here; an existing one keeps what it has.
    if (Directory::exists(caches)) return;
    Directory::create(caches);
    Directory::setDoNotBackupAttr(caches);
}

Scene* GameApplication::createTitleScene() {
    Director::getInstance()->getScheduler()->setTimeScale(1);  // a battle may have been left at its speed
    return MainScene::scene(engine::make<TitleView>(), true);
}

void GameApplication::onEnterBackground() {
    Director::getInstance()->pause();
    AudioManager::getInstance()->pauseBackgroundMusicAndAllEffects();
    announce("NOTICE_APP_DID_ENTER_BACKGROUND");
    // What screens save now leaves now: no frame comes before the return, and there may be none.
    Quorvane::NetworkCache::shared()->executeQueue(0);
}

void GameApplication::onEnterForeground() {
    Director::getInstance()->resume();
    AudioManager::getInstance()->resumeBackgroundMusicAndAllEffects();
    announce("NOTICE_APP_WILL_ENTER_FOREGROUND");
}

void GameApplication::onBecomeActive() {
    announce("NOTICE_APP_DID_BECOME_ACTIVE");
}
