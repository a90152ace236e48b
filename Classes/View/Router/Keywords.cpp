// Banners, notices, tips and links name their screen by a keyword.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"
#include "Classes/models/Gacha/GachaModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <cstdlib>

using Quorvane::PurchaseModel;
namespace text = Quorvane::text;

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

constexpr int kRankTooLow = 2908, kNotOpen = 2903, kNoRanking = 2917;

void refuse(int code) {
    DialogLayer::showOKDialog(Quorvane::Localized::textOf(code), nullptr);
}

bool startsWith(const std::string& text, const std::string& beginning) {
    return text.compare(0, beginning.size(), beginning) == 0;
}

// Stands for all quests of its kind. A model of its own: others read the player's list.
AreaModel* categoryOf(const AreaModel* area) {
    AreaModel* category = AreaModel::create(area->getAreaId());
    if (category) category->setAreaId(0);
    return category;
}

AreaModel* lockCategory() {
    const auto areas = LockAreaModel::getAvailableAreas();
    if (areas.empty() || areas[0]->getStatus() == QuestStatus::None) return nullptr;
    return categoryOf(areas[0]);
}

AreaModel* weaponCategory() {
    for (QuestType kind : {QuestType::WeeklyAccessor, QuestType::DailyAccessor, QuestType::Accessor}) {
        for (AreaModel* area : My::questsOf(kind)) {
            if (area->isAvailable()) return categoryOf(area);
        }
    }
    return nullptr;
}

AreaModel* ranking() {
    const auto areas = RankingAreaModel::getAvailableAreas();
    return areas.empty() || areas[0]->getStatus() == QuestStatus::None ? nullptr : areas[0];
}

}  // namespace

void DefaultTransition::transitTo(const std::string& keyword, Way way) {
    for (const Keyword& row : kKeywords) {
        if (keyword == row.text) return transitTo(row.screen, way);
    }
    auto openQuest = [=](AreaModel* area, int refusal) {
        if (!area) return refuse(refusal);
        transitTo(area, nullptr, way);
    };
    if (startsWith(keyword, "shop/polygons")) return transitTo(TransitViews::Purchase, way);
    if (startsWith(keyword, "shop/pack")) return transitToPack(keyword, way);
    if (keyword == "quest_lock") return openQuest(lockCategory(), kNotOpen);
    if (keyword == "quest_ranking") return openQuest(ranking(), kNoRanking);
    if (keyword == "quest_weapon") {
        const bool isTooEarly = AreaModel::getTutorialVersion(true) <= 4 && My::player()->getRank() <= 0;
        return isTooEarly ? refuse(kRankTooLow) : openQuest(weaponCategory(), kNotOpen);
    }
    if (keyword == "quest_traversal")
        return transitToTraversal(static_cast<TraversalAreaModel*>(nullptr), way);
    if (startsWith(keyword, "quest")) return transitToQuest(keyword.substr(5), way);
    if (startsWith(keyword, "gacha")) {
        GachaModel* gacha = keyword == "gacha_rare"   ? My::gachaOf(GachaType::Rare)
                            : keyword == "gacha_link" ? My::gachaOf(GachaType::Link)
                                                      : My::gachaOf(std::atoi(keyword.c_str() + 5));
        return transitTo(gacha, way);
    }
    engine::log(engine::LogPriority::info, "DefaultTransition", "no screen has the name \"%s\"",
                keyword.c_str());
}

// "2001-4": the quest and the stage; "2001" alone is the quest.
void DefaultTransition::transitToQuest(const std::string& numbers, Way way) {
    const std::size_t dash = numbers.find('-');
    const int questId = std::atoi(numbers.c_str());
    const int stageId = dash == std::string::npos ? 0 : std::atoi(numbers.c_str() + dash + 1);
    AreaModel* area = AreaModel::create(questId);
    if (auto* board = dynamic_cast<TraversalAreaModel*>(area)) return transitToTraversal(board, way);
    transitTo(area, StageModel::create(questId, stageId, area), way);
}

// "shop/pack/starter" is the product whose id ends in ".STARTER".
void DefaultTransition::transitToPack(const std::string& keyword, Way way) {
    constexpr std::size_t kBeforeName = 10;
    const std::string name = text::toUpper(keyword.substr(std::min(kBeforeName, keyword.size())));
    for (PurchaseModel* product : PurchaseModel::getCampaignedProducts()) {
        if (text::toUpper(text::split(product->getId(), ".").back()) != name) continue;
        return transitTo(product, way);
    }
    transitTo(TransitViews::Shop, way);
}

void DefaultTransition::transitTo(PurchaseModel* product, Way way) {
    if (!product->isAvailable()) return transitTo(TransitViews::Shop, way);
    Node* screen = Quorvane::HierarchicalScene::currentScene()->getCurrentLayer();
    PurchaseDetailDialogLayer::showDialog(product, screen, nullptr);
}
