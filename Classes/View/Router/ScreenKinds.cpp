// Who knows every screen. Nobody includes this file, so that a changed screen builds little.
#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Quest/KeeperFor.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Keeper/Ranking/DefragEventKeeper.h"
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/Keeper/Unit/ReduceLimitbreaksKeeper.h"
#include "Classes/Keeper/Unit/UnitDisposalKeeper.h"
#include "Classes/View/Friend/FriendView.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/View/Gacha/GachaListView.h"
#include "Classes/View/Gacha/GachaView.h"
#include "Classes/View/Gacha/NominateGachaView.h"
#include "Classes/View/Gacha/PickupSelectGachaView.h"
#include "Classes/View/Gift/GiftView.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/ItemStore/ItemStoreListView.h"
#include "Classes/View/Menu/JukeBoxView.h"
#include "Classes/View/Menu/MenuView.h"
#include "Classes/View/Mission/GuideMissionView.h"
#include "Classes/View/Mission/MissionCategoryView.h"
#include "Classes/View/Mission/MissionView.h"
#include "Classes/View/Mission/PanelMissionView.h"
#include "Classes/View/Quest/Top/QuestView.h"
#include "Classes/View/Ranking/DefragEventDetailView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Setting/SettingView.h"
#include "Classes/View/Setting/TakeoverView.h"
#include "Classes/View/Shop/PurchaseView.h"
#include "Classes/View/Shop/ShopView.h"
#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Enhance/ReduceLimitbreaksView.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"
#include "Classes/View/Unit/Folder/FolderView.h"
#include "Classes/View/Unit/Folder/UnitDisposalView.h"
#include "Classes/View/Unit/Folder/UnitView.h"
#include "Classes/models/Gacha/GachaModel.h"
#include "Classes/models/Mission/MissionCategory.h"
#include "Classes/models/Mission/PanelMissionModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

using Quorvane::HierarchicalScene;

namespace {

// A screen that can be made without being told anything more. make may return null, which open
// takes as nothing to show.
struct Kind {
    TransitViews kind;
    Node* (*make)();
};

// The one that runs, if there is one.
Node* makeDefragEvent() {
    DefragEventModel* event = DefragEventModel::getAvailableDefragEvent();
    // With no event running the result is null, and the player stays on the present screen.
    return event ? DefragEventDetailView::create(keeperFor<DefragEventKeeper>(event)) : nullptr;
}

// Looked up by transitTo from top to bottom, so the first row of a kind counts. The lambdas
// capture nothing, as only then do they convert to the plain function pointer in Kind. Each spells
// out Node* as its return type, because a lambda that returned a pointer to its own view class
// would not fit that pointer. A new screen needs a row here, or a case in transitTo if it needs
// arguments or a path of its own.
const Kind kKinds[] = {
    {TransitViews::MyPage, []() -> Node* { return MyPageView::create(MyPageKeeper::create()); }},
    {TransitViews::Gift, []() -> Node* { return GiftView::create(nullptr); }},
    {TransitViews::MissionCategory, []() -> Node* { return MissionCategoryView::create(); }},
    {TransitViews::GuideMission, []() -> Node* { return GuideMissionView::create(); }},
    {TransitViews::Menu, []() -> Node* { return MenuView::create(); }},
    {TransitViews::JukeBox, []() -> Node* { return JukeBoxView::create(); }},
    {TransitViews::Setting, []() -> Node* { return SettingView::create(); }},
    {TransitViews::Takeover, []() -> Node* { return TakeoverView::create(); }},
    {TransitViews::Quest, []() -> Node* { return QuestView::create(engine::make<QuestKeeper>()); }},
    {TransitViews::Unit, []() -> Node* { return UnitView::create(); }},
    {TransitViews::TeamFormation, []() -> Node* { return TeamFormationView::create(nullptr); }},
    {TransitViews::Folder, []() -> Node* { return FolderView::create(); }},
    {TransitViews::UnitEnhance, []() -> Node* { return UnitEnhanceView::create(); }},
    {TransitViews::UnitAwakening, []() -> Node* { return UnitAwakeningView::create(); }},
    {TransitViews::ItemStoreList, []() -> Node* { return ItemStoreListView::create(); }},
    {TransitViews::ReduceLimitbreaks,
     []() -> Node* { return ReduceLimitbreaksView::create(ReduceLimitbreaksKeeper::create()); }},
    {TransitViews::Shop, []() -> Node* { return ShopView::create(ShopKeeper::create()); }},
    {TransitViews::Purchase, []() -> Node* { return PurchaseView::create(PurchaseKeeper::create(false)); }},
    {TransitViews::GachaList, []() -> Node* { return GachaListView::create(nullptr); }},
    {TransitViews::Friend, []() -> Node* { return FriendView::create(); }},
    {TransitViews::HelperSelect,
     []() -> Node* { return HelperSelectView::create(HelperSelectKeeper::create(nullptr), UnitColor()); }},
    {TransitViews::DefragEventDetail, makeDefragEvent},
    {TransitViews::UnitDisposal,
     []() -> Node* { return UnitDisposalView::create(UnitDisposalKeeper::create()); }},
};

void showInformation() {
    constexpr int kSecondsAnHour = 3600;
    // Opens a web view instead of making a Node, so neither open nor the way asked for plays a
    // part. The page is told the language and the time difference in hours: 32400 seconds become
    // 9.
    Quorvane::BrowserWrapper::showWebView(
        std::string(Quorvane::BuildSettings::informationPage) +
        "?l=" + Quorvane::Localized::currentLanguage() + "&timezone=" +
        std::to_string(Quorvane::Internal::DeviceWrapper::getTimeDifference() / kSecondsAnHour));
}

}  // namespace

// Kinds with a path of their own are settled in the switch, and the rest are looked up in kKinds.
// The guest, information and daily list cases do not pass the way on, so a wish to replace the
// screen or clear the stack has no effect there.
void DefaultTransition::transitTo(TransitViews kind, Way way) {
    switch (kind) {
        case TransitViews::RaidTop:
        case TransitViews::RaidBossList:
        case TransitViews::RaidEncountStageList:
            return transitToRaid(kind, way);
        case TransitViews::TraversalDifficultySelect:
            // The typed null says which kind of area is meant while giving none.
            return transitToTraversal(static_cast<TraversalAreaModel*>(nullptr), way);
        case TransitViews::TotalWarTop:
        case TransitViews::TotalWarCorpsForm:
            return transitToTotalWar(kind, way);
        case TransitViews::CoopGuest:
            return transitToMultiAsGuest();
        case TransitViews::Information:
            return showInformation();
        case TransitViews::DailyAreaList: {
            // The daily list is reached through an area made on the spot, of which only the tile
            // type is set here.
            AreaModel* all = AreaModel::create();
            all->setTileType(QuestTileType::Daily);
            return transitTo(all, nullptr);
        }
        default:
            break;
    }
    for (const Kind& row : kKinds) {
        // A matching row ends the search even if its maker returns null. If no row matches, the
        // loop runs out and the present screen stays.
        if (row.kind == kind) return open(row.make(), way);
    }
}

void DefaultTransition::transitToShop() {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    // Does nothing if the shop is already the current layer, so that repeated calls do not pile up
    // shops. The scene is tested before its layer is asked for; without a scene the change is
    // still requested.
    if (!scene || !dynamic_cast<ShopView*>(scene->getCurrentLayer())) transitTo(TransitViews::Shop);
}

void DefaultTransition::transitTo(GachaModel* gacha, Way way) {
    // No gacha means the list of them.
    if (!gacha) return transitTo(TransitViews::GachaList, way);
    Node* screen = nullptr;
    // The order decides: a gacha that is both nominate and pickup select gets the nominate screen.
    // A pickup select gacha leads to the selection only until its pickup is fixed, and from then
    // on to the usual screen.
    if (gacha->isNominateGacha())
        screen = NominateGachaView::create(gacha, nullptr);
    else if (gacha->isPickupSelectGacha() && !gacha->isPickupFixed())
        screen = PickupSelectGachaView::create(gacha, nullptr);
    else
        screen = GachaView::create(gacha, nullptr);
    open(screen, way);
}

void DefaultTransition::transitTo(MissionModel* mission, Way way) {
    MissionModel::Category* category = mission->getCategory();
    // The mission must not be null, but its category may be: that counts as None and leads to the
    // choice of categories. The default case can therefore rely on a category that exists.
    switch (category ? category->getType() : MissionCategoryType::None) {
        case MissionCategoryType::None:
            return open(MissionCategoryView::create(), way);
        case MissionCategoryType::Guide:
            return open(GuideMissionView::create(), way);
        case MissionCategoryType::Panel: {
            // The panel shown is the one available now, not one looked up from the mission. If
            // there is none, open gets null and nothing changes.
            PanelMissionModel* panel = PanelMissionModel::getAvailablePanelMission();
            return open(panel ? PanelMissionView::create(panel) : nullptr, way);
        }
        default:
            open(MissionView::create(category), way);
    }
}

void DefaultTransition::transitTo(UnitModel* unit, Way way) {
    open(UnitDetailView::create(unit), way);
}

// What an answer has brought may come while another change runs: it waits.
void DefaultTransition::open(Node* screen, Way way) {
    // Makers hand over null when they have nothing to show, so callers need not test for it.
    if (!screen) return;
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    // While the scene is changing, the whole call is put off and later starts again from the top,
    // with the scene fetched and tested anew. The RefPtr keeps the screen alive while it waits, as
    // nothing else here holds it.
    if (scene && scene->isChanging())
        return HierarchicalScene::whenStill(scene,
                                            [screen = RefPtr<Node>(screen), way] { open(screen, way); });
    // clearStack and relogin count only together with replace; a pushed screen ignores both.
    if (way.replace)
        replaceTo(screen, true, way.clearStack, way.relogin);
    else
        pushTo(screen, true);
}
