/*
 * Keeps the signed-in player's data for the whole process, as objects that are made at first use
 * and then stay at one address. Lists are handed out by reference, so whoever fills one and
 * whoever reads it share the same vector; lookups run over these lists from the front and give the
 * first match. forget() empties them between players, while configs() renews itself by the clock.
 * Only the latest captures are stored from here, as seqs that loading turns back into units.
 */
#include "Classes/models/Player/My.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gacha/GachaBadgeModel.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Home/AdvertisingsConditionsModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/LoginBonus/LoginBonusCalenderModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/ConfigModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Ranking/DefragEventReward.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/Unit/UnitModel.h"

#include <algorithm>
#include <set>

// They live on when the process ends: else they would outlive what they use.
#define LIST(Model, name)                                 \
    engine::Vector<Model*>& My::name() {                  \
        static auto* models = new engine::Vector<Model*>; \
        return *models;                                   \
    }
// Each vector is made at the first call of its accessor, so the order in which files initialise
// their statics doesn't matter.
LIST(UnitModel, folder)
LIST(UnitModel, materialFolder)
LIST(UnitModel, latestCaptures)
LIST(TeamModel, teams)
LIST(ItemModel, items)
LIST(GiftModel, gifts)
LIST(ItemStoreModel, stores)
LIST(GachaModel, gachas)
LIST(GachaBadgeModel, gachaBadges)
LIST(FriendModel, friends)
LIST(FriendModel, friendsApplying)
LIST(FriendModel, friendsApplied)
LIST(FriendModel, helpers)
LIST(FriendModel, helpResults)
LIST(AreaModel, quests)
LIST(AreaModel, previewQuests)
LIST(LoginBonusModel, loginBonuses)
LIST(LoginBonusModel, specialLoginBonuses)
LIST(LoginBonusModel, rainbowLoginBonuses)
LIST(LoginBonusCalenderModel, calenderLoginBonuses)
LIST(DefragEventReward, defragEventReward)
#undef LIST

namespace {

// Names the stored entry and also the one field inside its map, so saving and loading must agree
// on it.
constexpr const char* kLatestCaptures = "LATEST_CAPTURES";

engine::RefPtr<TotalWarCorpsListModel> corpsList;  // made at the first question

template <class Model, class Test>
Model* findIn(const engine::Vector<Model*>& list, Test isWanted) {
    auto found = std::find_if(list.begin(), list.end(), isWanted);
    return found == list.end() ? nullptr : *found;
}

// Builds a new list in the order of the old one. Adding or removing there leaves the source as it
// is, but the models are shared.
template <class Model, class Test>
engine::Vector<Model*> filter(const engine::Vector<Model*>& list, Test isWanted) {
    engine::Vector<Model*> found;
    for (Model* model : list) {
        if (isWanted(model)) found.pushBack(model);
    }
    return found;
}

}  // namespace

// PlayerModel::announce() compares addresses with this object, so it is never replaced: new
// figures go into it through take().
PlayerModel* My::player() {
    static auto* player = new PlayerModel;
    return player;
}

// player() and configs() are not touched here. The vectors are cleared, not replaced, so
// references that callers hold stay valid.
void My::forget() {
    // Addresses, since a braced list can't hold references and would copy the vectors.
    for (auto* units : {&folder(), &materialFolder(), &latestCaptures()}) units->clear();
    teams().clear();
    items().clear();
    gifts().clear();
    stores().clear();
    gachas().clear();
    gachaBadges().clear();
    for (auto* players : {&friends(), &friendsApplying(), &friendsApplied(), &helpers(), &helpResults()})
        players->clear();
    for (auto* areas : {&quests(), &previewQuests()}) areas->clear();
    missions().all().clear();
    missions().clearCache();
    for (auto* bonuses : {&loginBonuses(), &specialLoginBonuses(), &rainbowLoginBonuses()}) bonuses->clear();
    calenderLoginBonuses().clear();
    defragEventReward().clear();
    // Making one here would read its settings, perhaps before there are any.
    if (corpsList) {
        corpsList->isCorpsReceived = false;
        corpsList->currentCorpsIndex = 0;
    }
}

Missions& My::missions() {
    static auto* missions = new Missions;
    return *missions;
}

// The RefPtr holds on to what create() made, so the plain pointer stays valid after the call.
MissionModel* My::challengingGuideMission() {
    static const engine::RefPtr<MissionModel> mission = MissionModel::create();
    return mission;
}

// The RefPtr lies at file level and not in here, so that forget() can see whether there is one
// yet.
TotalWarCorpsListModel* My::TotalWarCorpsList() {
    if (!corpsList) corpsList = TotalWarCorpsListModel::create();
    return corpsList;
}

AdvertisingsConditionsModel* My::adModel() {
    static const engine::RefPtr<AdvertisingsConditionsModel> conditions =
        AdvertisingsConditionsModel::create();
    return conditions;
}

engine::Vector<ConfigModel*>& My::configs() {
    static auto* configs = new engine::Vector<ConfigModel*>;
    const auto now = Quorvane::DateTime::now(true);
    // all_of is true for an empty list, so emptiness is asked apart. An end equal to now still
    // counts: a config that ends at 12:00 is kept at 12:00 and makes the whole list be read anew
    // after it.
    bool isCurrent = std::all_of(configs->begin(), configs->end(),
                                 [now](ConfigModel* config) { return config->getEndDate() >= now; });
    // Replaces the content, not the list: the reference stays good, but pointers to former configs
    // should not be kept.
    if (configs->empty() || !isCurrent) *configs = ConfigModel::getConfigs();
    return *configs;
}

// Goes through configs(), so asking may read the list anew first. Callers need a value of their
// own for null.
ConfigModel* My::configOf(ConfigType type) {
    return findIn(configs(), [type](ConfigModel* config) { return config->getType() == type; });
}

UnitModel* My::materialFolderOf(int unitId) {
    return findIn(materialFolder(), [unitId](UnitModel* unit) { return unit->getId() == unitId; });
}

// The record only knows the team's seq, so the team is looked up at each call and follows a change
// of the seq or of the list at once.
TeamModel* My::currentTeam() {
    int seq = player()->getCurrentTeamSeq();
    return findIn(teams(), [seq](TeamModel* team) { return team->getSeq() == seq; });
}

void My::saveLatestCaptures() {
    ValueVector seqs;
    for (UnitModel* unit : latestCaptures()) seqs.emplace_back(unit->getSeq());
    TemporaryStoreModel* entry = TemporaryStoreModel::create();
    entry->setKey(kLatestCaptures);
    entry->setValueFromMap({{kLatestCaptures, seqs}});
    entry->save();
}

void My::loadLatestCaptures() {
    // Cleared before the entry is asked for, so that a missing entry leaves an empty list and not
    // the former one.
    latestCaptures().clear();
    TemporaryStoreModel* entry = TemporaryStoreModel::create(kLatestCaptures);
    if (!entry) return;
    const ValueMap map = entry->getValueAsMap();
    for (const Value& seq : engine::lookup(map, kLatestCaptures).asVector()) {
        // A unit that can't be made from its seq is left out: with 5, 7 and 9 stored and 7 gone,
        // the list holds 5 and 9.
        if (UnitModel* unit = UnitModel::createFromSeq(seq.asInt())) latestCaptures().pushBack(unit);
    }
}

ItemModel* My::itemOf(const std::string& code) {
    return findIn(items(), [&code](ItemModel* item) { return item->getCode() == code; });
}

// Owned items go in first and their ids are noted, so the second pass adds only what the player
// lacks. Owning id 3 of the ids 2, 3 and 4 gives 3, 2, 4 before the sorting.
engine::Vector<ItemModel*> My::itemsOf(ItemAbilityType type) {
    engine::Vector<ItemModel*> found;
    std::set<int> ids;
    for (ItemModel* item : items()) {
        if (item->getAbilityType() != type) continue;
        found.pushBack(item);
        ids.insert(item->getId());
    }
    for (ItemModel* item : ItemModel::getItemsOf(type)) {
        if (!ids.count(item->getId())) found.pushBack(item);
    }
    // Stable, so among equal effects the owned items stay ahead.
    std::stable_sort(found.begin(), found.end(),
                     [](ItemModel* a, ItemModel* b) { return a->getAbilityCount() < b->getAbilityCount(); });
    return found;
}

GachaModel* My::gachaOf(int id) {
    return findIn(gachas(), [id](GachaModel* gacha) { return gacha->getId() == id; });
}

// Judges a list by its first element and lets an empty one pass. A draw with paid elements only is
// found by their type; one whose two lists start with different types never fits.
GachaModel* My::gachaOf(GachaType type) {
    auto fits = [type](const engine::Vector<GachaModel::Element*>& elements) {
        return elements.empty() || elements.front()->getType() == type;
    };
    return findIn(gachas(), [&](GachaModel* gacha) {
        return fits(gacha->getPaidElements()) && fits(gacha->getElements());
    });
}

engine::Vector<AreaModel*> My::questsOf(QuestType type) {
    return filter(quests(), [type](AreaModel* quest) { return quest->getType() == type; });
}

engine::Vector<AreaModel*> My::questsOf(QuestTileType tile) {
    return filter(quests(), [tile](AreaModel* quest) { return quest->getTileType() == tile; });
}

// Looks at the stages of visible quests only. Needed ranks of 12, 8 and 20 give 8.
int My::lockQuestRank() {
    int lowest = std::numeric_limits<int>::max();
    for (AreaModel* quest : questsOf(QuestType::Lock)) {
        if (!quest->isVisible()) continue;
        for (StageModel* stage : quest->getStages()) {
            lowest = std::min(lowest, stage->getNeedRank());
            // Ends the search early: no rank from 1 up is shut out by this, so a lower one would
            // change nothing.
            if (lowest <= 1) return lowest;
        }
    }
    return lowest;
}

// With no visible lock quest the needed rank is the highest int, so this is false for any real
// rank.
bool My::isLockQuestRankAvailable() {
    return player()->getRank() >= lockQuestRank();
}

bool My::isLockQuestFreeUnlockable() {
    return isLockQuestRankAvailable() && player()->getCountOfFreeUnlockable() > 0;
}
