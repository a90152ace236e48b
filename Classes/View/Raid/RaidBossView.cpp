#include "Classes/View/Raid/RaidBossView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Quest/Helper/SoloScreen.h"
#include "Classes/View/Raid/RaidBossCard.h"
#include "Classes/View/Raid/RaidWays.h"
#include "Classes/View/Raid/RescueRequestDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Quorvane::Number;

namespace {

constexpr const char* kTexts = "RaidBossView";

std::string text(const char* key) {
    return Quorvane::Localized::textOf(kTexts, key);
}

}  // namespace

RaidModel* RaidBossView::getBoss() const {
    auto* stage = dynamic_cast<RaidStageModel*>(keeper->getBattleInformationModel()->getStage());
    return stage ? stage->getRaidModel() : nullptr;
}

bool RaidBossView::init(RaidBossKeeper* given) {
    constexpr float kAbove = 65, kBelow = 40;  // there lies what a booster does
    if (!ViewBase::init()) return false;
    keeper = given;
    RaidModel* boss = getBoss();
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/RaidQuest_Preparation.ccbi");
    if (!boss || !layout) return false;
    keeper->setDelegate(this);
    addChild(layout);
    UILayer* card = layout->GetChildLayer("raid_bossitem_ccb");
    showRaidBoss(card, *boss, kTexts);
    showRaidChallenge(card, *boss, kTexts);
    card->setShown("ico_join", false);
    supplies.boosterIndicator.setUILayer(layout->GetChildLayer("raid_booster_ccb"));
    supplies.ticketIndicator.setUILayer(layout->GetChildLayer("raid_ticket_ccb"));
    auto later = [this](std::function<void()> act) {
        return [this, act] { whenQuestsAreThere(this, engine::whileAlive(this, act)); };
    };
    layout->whenTapped("button_attack", later([this] { attack(); }));
    layout->whenTapped("button_booster",
                       later([this] { supplies.useBooster(getBoss(), [this] { updateBoosterEnabled(); }); }));
    layout->whenTapped("button_cooperation", later([this] { callForHelp(); }));
    updateRescue();
    updateBoosterEnabled();

    keepOffEdges(layout, {"header"}, {"footer"});
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kAbove, kBelow);
    table->setDelegate(this);
    placeList(place, table);
    keeper->bossShow(boss->getRaidDiscoveryId(), boss->getHostId());
    return true;
}

void RaidBossView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "RAID_BOSS_LIST", text("CAPTION")}.show();
    layout->GetChildLayer("use_booster_ccb")->playTimeline("start");
}

void RaidBossView::transitEnter(Node*, Node*, engine::Action* done) {
    isShown = true;
    updateView();
    setScale(1);
    popInTiles(this, layout, {"header", "footer"}, 0, done);
}

// ---- How it goes ----

void RaidBossView::successBossShow() {
    if (isShown)
        ResponsiveTableViewTransitions::transitOut(table, engine::whileAlive(this, [this] { updateView(); }));
    updateBoosterEnabled();
    updateRescue();
}

void RaidBossView::failBossShow(int code) {
    constexpr int kBossIsGone = 3805;
    if (code != kBossIsGone) return showFailure(code);
    DialogLayer::showOKDialog(Quorvane::Localized::textOf(code),
                              [](auto*, auto) { DefaultTransition::popToPrevious(true); });
}

void RaidBossView::updateView() {
    fighters = keeper->getParticipationsList();
    table->updateContents();
    table->setGLContentOffset(Vec2());
    if (!isShown) return;
    UILayer* card = layout->GetChildLayer("raid_bossitem_ccb");
    card->setText("participation_num",
                  Number::format(keeper->participantCount, text("LABEL_PARTICIPATION_NUM")));
    showRaidBossHp(card, *getBoss());
    ResponsiveTableViewTransitions::transit(table, nullptr);
}

// Only who has fought his own boss can call others to it.
void RaidBossView::updateRescue() {
    const bool isAllowed = getBoss()->isMy() && getBoss()->getChallenge() > 0;
    auto* button =
        layout->GetUIComponent<Drelm::Framework::UI::Component::UIInputComponent>("button_cooperation");
    if (button) button->SetEnabled(isAllowed);
    for (const char* part : {"cooperation_base", "cooperation_label"}) {
        if (Node* node = layout->GetUIComponent(part))
            node->setColor(isAllowed ? engine::Color3B::white : engine::Color3B(166, 166, 166));
    }
}

void RaidBossView::updateBoosterEnabled() {
    const bool isOn = getBoss()->isBooster();
    layout->setShown("button_booster_on", isOn);
    layout->setShown("button_booster", !isOn);
    layout->setShown("booster_detail_ccb", isOn);
    const auto* area = dynamic_cast<RaidAreaModel*>(keeper->getBattleInformationModel()->getArea());
    UILayer* detail = layout->GetChildLayer("booster_detail_ccb");
    if (!isOn || !area || !detail) return;
    detail->setText("damage_label", Number::format(area->getBoostDamageMultiplier(), "%.1f"));
    detail->setText("data_chip_label", Number::format(area->getBoostChipsMultiplier(), "%.1f"));
    detail->setText("raid_point_label", Number::format(area->getBoostPointsMultiplier(), "%.1f"));
    detail->playTimeline("start");
    layout->GetChildLayer("use_booster_ccb")->playTimeline("start");
}

// ---- What can be done ----

void RaidBossView::attack() {
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    supplies.payAttack(getBoss(), battle->getStage(),
                       [battle] { DefaultTransition::pushTo(makeSoloScreen(battle), true); });
}

void RaidBossView::callForHelp() {
    RaidModel* boss = getBoss();
    const auto now = Quorvane::DateTime::now(true);
    auto* dialog = RescueRequestDialogLayer::showDialog(boss, nullptr);
    if (!dialog) return;
    dialog->setEnabledAllButton(boss->getNextHelpAll() <= now);
    dialog->setEnabledFriendButton(boss->getNextHelpFriend() <= now);
}

// ---- Who fights it ----

engine::TableViewCell* RaidBossView::createRankingCell(engine::TableView* of, long index) {
    const ListRow made = listRow(of, index, "View/RaidQuest_Ranking_ListItem.ccbi");
    made.root->setEnabled(false);
    UILayer* row = made.content;
    const RaidParticipationsModel& fighter = *fighters[static_cast<std::size_t>(index)];
    const PlayerModel* player = fighter.getPlayer();
    row->setShown("my_position", index == 0 && player && player->getId() == My::player()->getId());
    row->setText("player_name", player ? player->getName() : "");
    row->setText("custom_title", player ? player->getCustomTitle() : "");
    const std::string honour = player ? player->getRankingTitle() : "";
    row->setShown("ranking_title_ccb", !honour.empty());
    if (UILayer* title = honour.empty() ? nullptr : row->GetChildLayer("ranking_title_ccb")) {
        title->setText("title", honour);
        if (!player->getRankingTitleImage().empty())
            title->setPicture("rank", "13_RankerTitle/" + player->getRankingTitleImage());
    }
    fillRank(row, fighter.getRank());
    row->setText("total_damage", Number::separate(fighter.getScore()));
    row->setText("total_damage_label", text("LABEL_TOTAL_DAMEGE"));
    row->setText("total_attacks", Number::separate(fighter.getAttacks()) + text("LABEL_ATTACK_NUMBER"));
    row->setText("total_attacks_label", text("LABEL_ATTACKS"));
    fillParty(row, fighter);
    return made.cell;
}

void RaidBossView::fillRank(UILayer* row, int rank) const {
    const char* kMarks[] = {"rank_1st", "rank_2nd", "rank_3rd", "rank_other"};
    for (int mark = 1; mark <= 4; ++mark) {
        for (const char* part : {"_frame", "_icon"})
            row->setShown(kMarks[mark - 1] + std::string(part), mark == std::min(rank, 4));
    }
    if (rank > 3) row->setPicture("rank_other_icon", Number::format(rank, "tit_Ranking_%dth.png"));
}

void RaidBossView::fillParty(UILayer* row, const RaidParticipationsModel& fighter) {
    TeamModel* team = fighter.getTeam();
    UnitModel* const units[] = {team ? team->getLeader() : nullptr, team ? team->getSecond() : nullptr,
                                team ? team->getThird() : nullptr,
                                team && fighter.getHelper() ? fighter.getHelper()->getHelper() : nullptr};
    const char* kSlots[] = {"thumb_1st", "thumb_2nd", "thumb_3rd", "thumb_4th"};
    for (std::size_t i = 0; i < std::size(units); ++i) {
        auto* slot = row->GetUIComponent<Thumbnail>(kSlots[i]);
        if (!slot || !units[i]) continue;
        slot->set(ThumbnailViewModel::create(units[i]));
        slot->setTarget(nullptr, [this, unit = RefPtr<UnitModel>(units[i])](auto*) {
            DefaultTransition::pushTo(UnitDetailView::create(unit, false), true);
            table->cancelScrolling();
        });
    }
}
