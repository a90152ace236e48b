#pragma once

#include "Classes/View/Router/TransitViews.h"
#include "platform/engine/Names.h"

#include <functional>
#include <string>

class AreaModel;
class BattleInformationModel;
class GachaModel;
class MissionModel;
class StageModel;
class TraversalAreaModel;
class TraversalModel;
class UnitModel;
enum class QuestChallengeRoute;
namespace Quorvane {
class PurchaseModel;
}

// How a screen comes: in place of the current one, which then goes; with the whole stack; after a login, on a
// new day. None of it: on top.
struct TransitWay {
    bool replace = false, clearStack = false, relogin = false;
};

// Leads the player from screen to screen: all changes of the main scene's screens and overlays go through
// here. One runs at a time. What is asked for meanwhile is dropped with its completion, and the answer is
// false: right for taps. What the game itself wants to show waits in `HierarchicalScene::whenStill`.
class DefaultTransition {
public:
    using Completion = std::function<void()>;
    using Way = TransitWay;
    static constexpr Way kInPlace{true}, kAlone{true, true}, kTab{true, true, true};
    class Authenticator;  // these three: in headers of their own
    class QuestKeeperDelegate;
    class RaidRescueKeeperDelegate;

    // Forgets a change that waits for a login or is kept in reserve. Each new main scene begins with it.
    static void init();

    // ---- One screen to the next ----
    // A screen whose feature is locked doesn't open: a dialog says what unlocks it.
    // `clearStack`: all screens go. `relogin`: on a new day, log in first.
    static bool replaceTo(Node* screen, bool animated, bool clearStack, bool relogin,
                          const Completion& done = nullptr);
    static bool pushTo(Node* screen, bool animated, const Completion& done = nullptr);
    static bool isLocked(Node* screen);
    // From the last screen home, from home to the title, from the title out of the game.
    static bool popToPrevious(bool animated, const Completion& done = nullptr);
    static bool replaceOverlay(Node* overlay, bool animated, bool clearStack,
                               const Completion& done = nullptr);
    static bool pushOverlay(Node* overlay, bool animated, const Completion& done = nullptr);
    static bool popOverlay(bool animated, const Completion& done = nullptr);
    // What back buttons and the back key do: the overlay goes, else the screen.
    static bool goBack();

    // For a node that is on no stack: it pops in, or out.
    static void transitIn(Node* node, const Completion& done);
    static void transitOut(Node* node, const Completion& done);

    // ---- A new day: whoever changes screens then logs in first, and sees today's bonus ----
    static bool shouldRelogin();  // also for new files, or bonuses that wait
    static bool isDateChanged();  // since the last change of screens
    static bool isResourceUpdated();
    // Before a request that belongs to one day: true when the player has to log in first. He is told, and
    // does.
    static bool reloginIfDateChanged();

    // ---- What comes with each change ----
    // The caption bar's help button, and the help that opens by itself.
    static void checkHintButtonVisible(Node* screen, bool animated);
    // The last ten screens, for crash reports.
    static void sendViewInfoToCrashlytics(Node* screen);

    // Somebody waits for the server, whose answer leads to another screen: a new day's login, or a quest's
    // way.
    static bool isFetching();

    // ---- A change in reserve ----
    // It is made in place of the next one that leads to a screen for which `isDue` is true.
    static void reserve(std::function<void(Node* screen)> change, std::function<bool(Node* screen)> isDue);
    // Who makes a new main scene that must not forget it calls the answer afterwards. When the screen that it
    // waits for is there already, it is made at once.
    static std::function<void()> holdReserve();

    // ---- To a screen by its name, or by what it shows ----
    static void transitTo(TransitViews kind, Way way = {});
    // As banners, notices, tips and links name it: Keywords.cpp.
    static void transitTo(const std::string& keyword, Way way = {});
    // Null, or a quest that isn't open: where it would stand. A quest without an id stands for all of its
    // kind. Without energy, folder space or a key the player gets the chance to find some.
    static void transitTo(AreaModel* area, StageModel* stage, Way way = {});
    static void transitTo(AreaModel* area, StageModel* stage, QuestChallengeRoute route, Way way = {});
    // Whether its key is no hindrance; if it is, the player has been told.
    static bool isUnlockable(StageModel* stage);
    static void transitTo(Quorvane::PurchaseModel* product, Way way = {});
    static void transitToShop();  // on top, unless the player is there
    static void transitTo(GachaModel* gacha, Way way = {});
    static void transitTo(MissionModel* mission, Way way = {});
    static void transitTo(UnitModel* unit, Way way = {});
    static void transitTo(TraversalModel* schedule, Way way = {});
    static void transitToRaid(TransitViews kind, Way way = {});
    // A board, or the event; null for what runs now.
    static void transitToTraversal(TraversalAreaModel* area, Way way = {});
    static void transitToTraversal(TraversalModel* schedule, Way way = {});
    static void transitToTotalWar(TransitViews kind, Way way = {});
    static void transitToMultiAsGuest();  // to join others in a common battle

    // ---- Links from outside: they lead somewhere whatever the game is doing ----
    static void transitFromUrl(const std::string& token);          // an invitation to a co-op room
    static void transitFromEventPage(const std::string& keyword);  // a screen's
    static void transitFromRaid(const std::string& hostCode, const std::string& discoveryCode);
    static void transitFromOtherApp(const std::string& type, const std::string& code);

private:
    enum class NewDay { None, Files, Login };
    static bool shouldReloginByDate();
    static void noteNewDay();
    static NewDay takeNewDay();  // once a day
    static void makeAfterLogin(const std::function<void()>& change, NewDay day, Node* target);
    static void open(Node* screen, Way way);  // nothing for null
    // A screen that is made once the quests are fresh.
    static void openFresh(const std::function<Node*(BattleInformationModel* battle)>& make, Way way);
    static void offerFolderSpace(const std::function<void()>& again);
    static void transitToQuest(const std::string& numbers, Way way);
    static void transitFromUrlAfterLogin(const std::string& token);
    static void transitFromEventPageAfterLogin(const std::string& keyword);
    static void transitFromUrlAsHost(const std::string& friendCode);
    static void transitFromUrlAsGuest(const std::string& friendCode);
    static void transitToPack(const std::string& keyword, Way way);
};
