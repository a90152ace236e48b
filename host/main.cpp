// The desktop program: reads the command line, opens a scene, and leaves the rest to the frame loop.
#include "Classes/Keeper/Title/LocalData.h"
#include "Classes/Launch/GameApplication.h"
#include "Classes/debug/DebugTools.h"
#include "Classes/debug/EffectSheet.h"
#include "Classes/debug/LayoutPreview.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "host/BattleRun.h"
#include "host/CommandLine.h"
#include "host/DataFolder.h"
#include "host/Services.h"
#include "host/Store.h"
#include "host/TourRun.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/SampleSignIn.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/kits/support/SupportDesk.h"
#include "server/WorldServer.h"

#include <SDL.h>
#include <malloc.h>
#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <limits>
#include <memory>

using engine::Director;

namespace {

constexpr float kDesignWidth = 640;
constexpr float kDesignHeight = 1136;
constexpr unsigned long kTapFrames = 3;  // from the finger's landing to its lifting
constexpr unsigned long kDragFrames = 10;
constexpr unsigned long kShotFrames = 60;

// The game, or in its place a scene that was asked for.
class DesktopApplication : public GameApplication {
public:
    DesktopApplication(const CommandLine& wanted, BattleRun* battle) : wanted(wanted), battle(battle) {}

    bool onLaunch() override {
        if (!GameApplication::onLaunch()) return false;
        if (wanted.player != 0) signInAs(wanted.player);
        if (battle) {
            Scene* scene = battle->enter();
            if (scene) Director::getInstance()->runWithScene(scene);
            return scene;
        }
        if (wanted.layoutFile.empty() && wanted.scene.empty() && wanted.effect.empty()) return true;
        Scene* scene = !wanted.effect.empty() ? makeEffectSheet(wanted.effect)
                       : wanted.scene.empty() ? makeLayoutPreview(wanted.layoutFile, wanted.timeline)
                                              : ShowcaseScene::find(wanted.scene)->make();
        if (scene) Director::getInstance()->runWithScene(scene);
        return scene;
    }

private:
    // What the folder knows of that player stays; another one's game goes, if somebody named its folder.
    static void signInAs(int player) {
        My::player()->load();
        if (My::player()->getId() == player) return;
        Tables::createUserTables();
        Tables::createCacheTables();
        if (!adoptPlayer(player)) std::fprintf(stderr, "The data folder can't take player %d\n", player);
    }

    const CommandLine& wanted;
    BattleRun* const battle;
};

std::string assetsDirectory() {
    if (const char* named = std::getenv("TESSARUNE_ASSETS")) return named;
    return (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets").string();
}

// The phone's size, smaller where the display is lower than that.
Size fittingFrame() {
    Size frame(kDesignWidth, kDesignHeight);
    SDL_Rect usable;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || SDL_GetDisplayUsableBounds(0, &usable) != 0) return frame;
    constexpr float kTitleBar = 40;
    float scale = std::min(1.0f, (static_cast<float>(usable.h) - kTitleBar) / frame.height);
    return scale > 0 ? Size(std::floor(frame.width * scale), std::floor(frame.height * scale)) : frame;
}

void playTaps(const std::vector<CommandLine::Tap>& taps, unsigned long frame) {
    for (const CommandLine::Tap& tap : taps) {
        const unsigned long last = tap.way == engine::Vec2() ? kTapFrames : kDragFrames;
        if (frame < tap.frame || frame > tap.frame + last) continue;
        const unsigned long passed = frame - tap.frame;
        const engine::Vec2 point =
            tap.point + tap.way * (static_cast<float>(passed) / static_cast<float>(last));
        if (passed == 0) {
            engine::input::touchBegan(0, point);
        } else if (passed < last) {
            engine::input::touchMoved(0, point);
        } else {
            engine::input::touchEnded(0, point);
        }
    }
}

// False when there is nobody to join.
bool settle(Services& services, const CommandLine& wanted, const std::string& worldFolder) {
    if (wanted.join) return services.join(worldFolder);
    const std::string address =
        wanted.server.empty() ? Quorvane::NetworkManager::serverAddress() : wanted.server;
    if (address.empty())
        services.bring(worldFolder, wanted.clock, wanted.trouble);
    else
        services.use(address);
    return true;
}

std::string computersUser() {
    const passwd* user = getpwuid(getuid());
    return user ? user->pw_name : std::to_string(getuid());
}

}  // namespace

int main(int argc, char** argv) {
    // Else each connection's thread gets a heap of its own, and keeps what it once needed.
    mallopt(M_ARENA_MAX, 2);
    CommandLine wanted;
    if (!wanted.parse({argv + 1, argv + argc})) return EXIT_FAILURE;
    if (wanted.help) {
        std::fputs(CommandLine::helpText(), stdout);
        std::fputs(TourRun::helpText(), stdout);
        return EXIT_SUCCESS;
    }
    if (wanted.list) {
        for (const ShowcaseScene* scene : ShowcaseScene::all()) {
            std::printf("%-16s %s\n", scene->name.c_str(), scene->description.c_str());
        }
        return EXIT_SUCCESS;
    }
    if (!wanted.scene.empty() && !ShowcaseScene::find(wanted.scene)) {
        std::fprintf(stderr, "No scene \"%s\"; --list names them\n", wanted.scene.c_str());
        return EXIT_FAILURE;
    }
    if (wanted.debug) installDebugTools();
    std::unique_ptr<BattleRun> battle;
    if (!wanted.battle.empty()) {
        BattleRun::Wishes wishes{wanted.battle,     wanted.seed,       wanted.tapAtRest,
                                 wanted.statesFile, wanted.resultFile, wanted.maxFrames};
        wishes.checksSkills = wanted.checkSkills;
        wishes.seat = wanted.seat;
        wishes.team = wanted.team;
        wishes.isAuto = wanted.autoPlay;
        battle = std::make_unique<BattleRun>(wishes);
        if (!battle->load()) return battle->getExitCode();
    }

    std::unique_ptr<TourRun> tour;
    if (!wanted.tourFile.empty()) {
        tour = std::make_unique<TourRun>(wanted.tourFile);
        if (!tour->load()) return tour->getExitCode();
        if (!wanted.seed.empty())
            RandomGenerator::fixNewSeeds(std::strtoul(wanted.seed.c_str(), nullptr, 10));
    }

    engine::RunOptions options;
    options.headless = wanted.headless || wanted.checkSkills || !wanted.shotFile.empty();
    options.offscreen = options.headless && tour && tour->takesPictures();
    options.title = "Tessarune";
    options.shotFile = wanted.shotFile;
    options.frames = wanted.frames || wanted.shotFile.empty() || tour ? wanted.frames : kShotFrames;
    // Battles and tours without a window run as fast as they can, to their end.
    if ((battle || tour) && options.headless && !wanted.frames)
        options.frames = std::numeric_limits<unsigned long>::max();
    options.assetsDirectory = assetsDirectory();
    const std::string home = wanted.dataDirectory.empty() ? DataFolder::usual() : wanted.dataDirectory;
    const bool isNamed = !wanted.dataDirectory.empty();
    // Who leads a world keeps it in the home folder; another person's device lies beside one's own there.
    const auto worldFolder =
        wanted.join ? std::nullopt : DataFolder::open(home, options.headless && !isNamed);
    const bool isGuest = wanted.join || (worldFolder && wanted.player != 0 && !isNamed);
    const auto folder =
        isGuest ? DataFolder::openBeside(worldFolder ? worldFolder->getPath() : home, wanted.player)
                : worldFolder;
    if (!folder) {
        std::fprintf(
            stderr, "Another program uses %s; %s\n", home.c_str(),
            wanted.join ? "so does one of this player" : "--data names another folder, --join its world");
        return EXIT_FAILURE;
    }
    options.dataDirectory = folder->getPath();
    Quorvane::ErrorReport::listener = [](const std::string& report) {
        engine::log(engine::LogPriority::error, "game", "%s", report.c_str());
    };
    engine::AndroidHost& host = engine::AndroidHost::getInstance();
    host.start();
    host.settings().country = wanted.country;
    host.settings().translate = [](const std::string& english) {
        return Quorvane::Localized::textOf("Device", english);
    };
    Services services;
    if (!settle(services, wanted, worldFolder ? worldFolder->getPath() : home)) {
        std::fprintf(stderr, "No program leads a world in %s: the first one starts without --join\n",
                     home.c_str());
        return EXIT_FAILURE;
    }
    if (wanted.serve) {
        std::printf("%s\n", services.getAddress().c_str());
        std::fflush(stdout);
        // The world is saved before each answer leaves.
        for (const int end : {SIGTERM, SIGINT}) std::signal(end, [](int) { std::_Exit(EXIT_SUCCESS); });
        while (true) pause();
    }
    if (wanted.frameSize.width > 0) {
        options.frameSize = wanted.frameSize;
    } else if (!options.headless) {
        options.frameSize = fittingFrame();
    }
    if (services.getWorld() || wanted.join) openSampleStore(options.dataDirectory, wanted.pay);
    // One account for all folders: it finds the player from another one.
    engine::SampleSignIn{wanted.account.empty() ? computersUser() : wanted.account,
                         DataFolder::usual() + "/sign-in.key"}
        .open(host);
    if (tour) {
        tour->setWays([&host](const std::string& link) { host.openLink(link); },
                      [&services, &host, turn = 0]() mutable {
                          using Fault = GameServer::Fault;
                          constexpr Fault kFaults[] = {Fault::noAnswer, Fault::notArrived, Fault::halfAnswer,
                                                       Fault::wrongSignature};
                          // Where the game doesn't wait, answers come some frames later.
                          host.settings().waitsForAnswers = ++turn % 4 == 0;
                          // Battles send little: what piled up there would spoil one request after another.
                          WorldServer* world = services.getWorld();
                          if (!world || world->isDisturbed()) return;
                          if (turn % 4 == 1) world->disturb(kFaults[turn / 4 % std::size(kFaults)]);
                          // With all that the game sends to ask for it.
                          if (turn % 4 == 3) world->disturb(Fault::noAnswer, 9);
                      });
    }
    host.settings().waitsForAnswers = tour && options.headless;
    engine::SupportDesk::setAddress(Quorvane::NetworkManager::contentAddress() + "help/");
    Quorvane::BrowserWrapper::setOpensUnasked(false);
    options.beforeLaunch = [&] { host.launch(); };
    options.becameActive = [&] { host.becameActive(); };
    options.beforeEnd = [&] {
        if (battle) battle->finish();
        host.end();
    };
    options.beforeFrame = [&](unsigned long frame) {
        // Whoever plays without having signed in can continue a few lost battles, too.
        if (frame == 1 && services.getWorld() && My::player()->getId() == 0) {
            My::player()->setPolygonHandout(
                services.getWorld()->getWorld().players[0].polygons.polygon_handout);
        }
        if (frame == 1 && !wanted.link.empty()) host.openLink(wanted.link);
        playTaps(wanted.taps, frame);
        if (battle) battle->beforeFrame();
        if (tour) tour->beforeFrame();
        host.remind();
    };
    DesktopApplication application(wanted, battle.get());
    int code = engine::runToEnd(application, options);
    if (battle && code == EXIT_SUCCESS) code = battle->getExitCode();
    if (tour && code == EXIT_SUCCESS) code = tour->getExitCode();
    if (worldFolder) worldFolder->removeIfTemporary();
    engine::leave(code);
}
