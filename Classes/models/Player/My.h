#pragma once

#include "platform/engine/base/Vector.h"

#include <string>

class AdvertisingsConditionsModel;
class AreaModel;
class ConfigModel;
class DefragEventReward;
class FriendModel;
class GachaBadgeModel;
class GachaModel;
class GiftModel;
class ItemModel;
class ItemStoreModel;
class LoginBonusCalenderModel;
class LoginBonusModel;
class MissionModel;
class Missions;
class PlayerModel;
class TeamModel;
class TotalWarCorpsListModel;
class UnitModel;
enum class ConfigType;
enum class GachaType;
enum class ItemAbilityType;
enum class QuestTileType;
enum class QuestType;

// What the server last told about the signed-in player. Each answer is the one object itself, to be read and
// changed in place, on the main thread: who fills a list on a worker fills a new one and swaps it in. Lookups
// give null for what there is not.
class My {
public:
    static PlayerModel* player();
    // Empties all lists, for another player.
    static void forget();

    // ---- Units and teams ----

    static engine::Vector<UnitModel*>& folder();
    static engine::Vector<UnitModel*>& materialFolder();  // stacks, known by their unit's id
    static UnitModel* materialFolderOf(int unitId);
    static engine::Vector<TeamModel*>& teams();
    static TeamModel* currentTeam();
    // The units of the latest receipt: lists mark them as new, also after the next start.
    static engine::Vector<UnitModel*>& latestCaptures();
    static void saveLatestCaptures();
    static void loadLatestCaptures();

    // ---- Items, gifts, stores, draws ----

    static engine::Vector<ItemModel*>& items();
    static ItemModel* itemOf(const std::string& code);
    // Those that the player has, and the others of the type with a count of 0, the smallest effect first.
    static engine::Vector<ItemModel*> itemsOf(ItemAbilityType type);
    static engine::Vector<GiftModel*>& gifts();
    static engine::Vector<ItemStoreModel*>& stores();
    static engine::Vector<GachaModel*>& gachas();
    static GachaModel* gachaOf(int id);
    static GachaModel* gachaOf(GachaType type);
    static engine::Vector<GachaBadgeModel*>& gachaBadges();

    // ---- Other players ----

    static engine::Vector<FriendModel*>& friends();
    static engine::Vector<FriendModel*>& friendsApplying();  // asked by the player
    static engine::Vector<FriendModel*>& friendsApplied();   // who ask the player
    static engine::Vector<FriendModel*>& helpers();          // to choose from
    static engine::Vector<FriendModel*>& helpResults();      // who used the player's own helper

    // ---- Quests ----

    static engine::Vector<AreaModel*>& quests();
    static engine::Vector<AreaModel*>& previewQuests();  // shown before they open
    static engine::Vector<AreaModel*> questsOf(QuestType type);
    static engine::Vector<AreaModel*> questsOf(QuestTileType tile);
    // The lowest rank that opens a quest with a lock; the highest number when there is none.
    static int lockQuestRank();
    static bool isLockQuestRankAvailable();
    static bool isLockQuestFreeUnlockable();

    // ---- Missions, login bonuses, events ----

    static Missions& missions();
    static MissionModel* challengingGuideMission();
    static engine::Vector<LoginBonusModel*>& loginBonuses();
    static engine::Vector<LoginBonusModel*>& specialLoginBonuses();
    static engine::Vector<LoginBonusModel*>& rainbowLoginBonuses();
    static engine::Vector<LoginBonusCalenderModel*>& calenderLoginBonuses();
    static engine::Vector<DefragEventReward*>& defragEventReward();
    static TotalWarCorpsListModel* TotalWarCorpsList();
    static AdvertisingsConditionsModel* adModel();  // nobody calls it yet

    // What the calendar sets now, read anew when one of them has ended.
    static engine::Vector<ConfigModel*>& configs();
    static ConfigModel* configOf(ConfigType type);
};
