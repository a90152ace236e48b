// Banners, notices, tips and links name their screen by a keyword.
#include "Classes/View/Router/DefaultTransition.h"
#include "platform/engine/base/Log.h"

namespace {

struct Keyword {
    const char* text;
    TransitViews screen;
};

constexpr Keyword kKeywords[] = {
    {"mypage", TransitViews::MyPage},
    {"gift", TransitViews::Gift},
    {"mission", TransitViews::MissionCategory},
    {"guide_mission", TransitViews::GuideMission},
    {"menu", TransitViews::Menu},
    {"jukebox", TransitViews::JukeBox},
    {"settings", TransitViews::Setting},
    {"quest", TransitViews::Quest},
    {"quest_raid", TransitViews::RaidTop},
    {"quest_raid_bosslist", TransitViews::RaidBossList},
    {"quest_raid_encount", TransitViews::RaidEncountStageList},
    {"unit", TransitViews::Unit},
    {"folder", TransitViews::Folder},
    {"enhance", TransitViews::UnitEnhance},
    {"awakening", TransitViews::UnitAwakening},
    {"ghost_store", TransitViews::ItemStoreList},
    {"item_store", TransitViews::ItemStoreList},
    {"reduce_limitreaks", TransitViews::ReduceLimitbreaks},  // as servers write it
    {"defrag", TransitViews::DefragEventDetail},
    {"shop", TransitViews::Shop},
    {"gacha", TransitViews::GachaList},
    {"friends", TransitViews::Friend},
    {"helper_select", TransitViews::HelperSelect},
    {"information", TransitViews::Information},
};

}  // namespace

// Stand-in: keywords with a name or number behind them open nothing.
void DefaultTransition::transitTo(const std::string& keyword, bool replace, bool clearStack, bool relogin) {
    for (const Keyword& row : kKeywords) {
        if (keyword == row.text) return transitTo(row.screen, replace, clearStack, relogin);
    }
    engine::log(engine::LogPriority::info, "DefaultTransition", "no screen yet for \"%s\"", keyword.c_str());
}

void DefaultTransition::transitTo(AreaModel*, StageModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(Quorvane::PurchaseModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(GachaModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(MissionModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(UnitModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(TraversalModel*, bool, bool, bool) {}
