#include "Classes/View/Main/Bars.h"
#include "Classes/View/Ranking/RankingTableView.h"
#include "Classes/View/Team/Picker/LeaderPortrait.h"
#include "Classes/View/Team/Picker/PartyMemberItem.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::CCBI::CCBManager;

// The team picker's parts without its buttons.
bool RankingTableView::TeamView::init(RankingModel* entry, BattleInformationModel* battle) {
    constexpr int kPlaces = 4;
    if (!Layer::init()) return false;
    auto* base = CCBManager::getInstance()->readFile<UILayer>("View/Quest_PartySelect_Base.ccbi");
    auto* party = CCBManager::getInstance()->readFile<UILayer>("View/Quest_PartySelect_Traversal.ccbi");
    if (!base || !party) return false;
    for (const char* button :
         {"btn_Start", "btn_ChangeMember", "btn_AutomaticallyLoop", "CarouselBack", "CarouselNext"})
        base->setShown(button, false);
    party->setShown("btn_RecommendedMember", false);
    addChild(base);
    base->GetUIComponent("party_anchor")->addChild(party);
    long long health = 0;
    for (int place = 0; place < kPlaces; ++place) {
        FriendModel* helper = entry->getHelper();
        UnitModel* unit = place < kPlaces - 1
                              ? (entry->getTeam() ? entry->getTeam()->getUnit(place) : nullptr)
                          : helper ? helper->getHelper()
                                   : nullptr;
        const std::string slot = "Slot_" + std::to_string(place + 1);
        if (auto* button = party->GetUIComponent<Drelm::Framework::UI::Component::UIInputComponent>(slot))
            button->setTouchEnabled(false);  // only to look at
        if (!unit) continue;
        auto* member = TeamPickerView::PartyMemberItem::create();
        member->setUnit(unit, place, battle, false);
        party->GetUIComponent(slot)->addChild(member);
        health += unit->getHpTotal();
    }
    party->setText("lab_SumHP", std::to_string(health));
    showLeaderPortrait(base->GetChildLayer("stage_unit"),
                       entry->getTeam() ? entry->getTeam()->getLeader() : nullptr);
    return true;
}

void RankingTableView::TeamView::onEnter() {
    Layer::onEnter();
    Bars{Footer::Quest, "RANKING_TABLE_TEAM", Quorvane::Localized::textOf("RankingTableView", "CAPTION_TEAM")}
        .show();
}
