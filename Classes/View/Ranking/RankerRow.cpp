/*
 * Fills one row of a ranking from its entry: first the frame, card and titles that depend on the
 * player, the rank and the table, then the texts, the leader's thumbnail and the honorary title.
 * Parts that depend on rank or table are set both ways, shown or hidden, so nothing of an earlier
 * rank stays on a row that is filled again. An entry without a player gets empty texts and no
 * frame.
 */
#include "Classes/View/Ranking/RankerRow.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

// Rank 3 among all shows the "Normal" stage and the title for all; in a group it shows
// "RankNormal" and the group's title. Outside of the tables the same "RankNormal" stands before
// the dark, without a title.
void showCard(UILayer* row, int rank, RankerTable table) {
    const std::string shown = rank == 1 ? "1st" : rank == 2 ? "2nd" : "Normal";
    const bool isAll = table == RankerTable::All, isTable = table != RankerTable::None;
    for (const std::string card : {"1st", "2nd", "Normal"}) {
        row->setShown("bgi_AllRankingCellStage_" + card, isAll && card == shown);
        row->setShown("Rank" + card, !isAll && card == shown);
    }
    row->setShown("BlackOutBack", !isTable);
    row->setShown("tit_ViewRanking_1st", isTable && rank == 1);
    row->setShown("tit_ViewRanking_2nd", isTable && rank == 2);
    row->setShown("tit_ViewRanking_Normal", table == RankerTable::Group && rank > 2);
    row->setShown("tit_ViewAllRanking_Normal", isAll && rank > 2);
}

}  // namespace

void fillRanker(UILayer* row, const RankingModel& ranker, RankerTable table) {
    const PlayerModel* player = ranker.getPlayer();
    const bool isOwn = player && player->getId() == My::player()->getId();
    row->setShown("YourRankFrame", isOwn);
    if (isOwn) row->playTimeline("Default Timeline");
    const int rank = ranker.getRank();
    showCard(row, rank, table);
    const char* kPlaces[] = {"Label_1st", "Label_2nd", "Label_3rd"};
    for (int place = 1; place <= 3; ++place) row->setShown(kPlaces[place - 1], rank == place);
    // Ranks 1 to 3 have labels of their own, and a rank of 0 shows neither label nor number.
    row->setShown("RankPosition", rank > 3);
    row->setText("RankPosition",
                 Quorvane::String::format(Number::separate(rank),
                                          Quorvane::Localized::textOf("RankingTableView", "RANK")));
    row->setText("GetTotalPoint", Number::separate(ranker.getScore()));
    row->setText("PlayerName", player ? player->getName() : "");
    row->setText("CustomTitle", player ? player->getCustomTitle() : "");
    UnitModel* leader = ranker.getTeam() ? ranker.getTeam()->getLeader() : nullptr;
    if (leader) row->GetUIComponent<Thumbnail>("Thumbnail")->set(ThumbnailViewModel::create(leader));
    auto* honour = row->GetChildLayer("RankerTitle");
    const bool isHonoured = player && !player->getRankingTitle().empty();
    row->setShown("RankerTitle", isHonoured);
    // The row's layout may lack the title's layer, and a player without a title has it hidden
    // above.
    if (!honour || !isHonoured) return;
    honour->setText("title", player->getRankingTitle());
    if (!player->getRankingTitleImage().empty())
        honour->setPicture("rank", "13_RankerTitle/" + player->getRankingTitleImage());
}
