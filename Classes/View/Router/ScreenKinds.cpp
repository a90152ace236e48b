// Who knows every screen. Nobody includes this file, so that a changed screen builds little.
#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Friend/FriendView.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/View/Gacha/GachaListView.h"
#include "Classes/View/Gift/GiftView.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/ItemStore/ItemStoreListView.h"
#include "Classes/View/Menu/JukeBoxView.h"
#include "Classes/View/Menu/MenuView.h"
#include "Classes/View/Mission/GuideMissionView.h"
#include "Classes/View/Mission/MissionCategoryView.h"
#include "Classes/View/Quest/Top/QuestView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Setting/SettingView.h"
#include "Classes/View/Setting/TakeoverView.h"
#include "Classes/View/Shop/PurchaseView.h"
#include "Classes/View/Shop/ShopView.h"
#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/View/Unit/Enhance/ReduceLimitbreaksView.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"
#include "Classes/View/Unit/Folder/FolderView.h"
#include "Classes/View/Unit/Folder/UnitDisposalView.h"
#include "Classes/View/Unit/Folder/UnitView.h"

namespace {

struct Kind {
    TransitViews kind;
    Node* (*make)();
};

// Whoever wants to join others chooses his team first, then a room; that one has the quest.
Node* makeGuestPicker() {
    if (BattleInformationModel::m_bMultiDisabled) {
        DialogLayer::showOKDialog(BattleInformationModel::m_strMultiDisabledMessage, nullptr);
        return nullptr;
    }
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setPlayMode(BattleInformationModel::PlayMode::Guest);
    return TeamPickerView::create(TeamPickerKeeper::create(battle));
}

// Stand-in: some screens get no controllers yet, and those that need fresh quests don't open.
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
    {TransitViews::ReduceLimitbreaks, []() -> Node* { return ReduceLimitbreaksView::create(nullptr); }},
    {TransitViews::Shop, []() -> Node* { return ShopView::create(ShopKeeper::create()); }},
    {TransitViews::Purchase, []() -> Node* { return PurchaseView::create(PurchaseKeeper::create(false)); }},
    {TransitViews::GachaList, []() -> Node* { return GachaListView::create(nullptr); }},
    {TransitViews::Friend, []() -> Node* { return FriendView::create(); }},
    {TransitViews::HelperSelect,
     []() -> Node* { return HelperSelectView::create(HelperSelectKeeper::create(nullptr), UnitColor()); }},
    {TransitViews::CoopGuest, makeGuestPicker},
    {TransitViews::UnitDisposal, []() -> Node* { return UnitDisposalView::create(nullptr); }},
};

}  // namespace

void DefaultTransition::transitTo(TransitViews kind, bool replace, bool clearStack, bool relogin) {
    for (const Kind& row : kKinds) {
        if (row.kind == kind) return open(row.make(), replace, clearStack, relogin);
    }
}

void DefaultTransition::open(Node* screen, bool replace, bool clearStack, bool relogin) {
    if (replace)
        replaceTo(screen, true, clearStack, relogin);
    else
        pushTo(screen, true);
}
