#include "Classes/View/Ranking/RankerRow.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"

using Quorvane::Number;

void fillRanker(Drelm::Framework::UI::UILayer* row, const RankingModel& ranker) {
    const PlayerModel* player = ranker.getPlayer();
    row->setShown("YourRankFrame", player && player->getId() == My::player()->getId());
    const int rank = ranker.getRank();
    const char* kPlaces[] = {"Label_1st", "Label_2nd", "Label_3rd"};
    for (int place = 1; place <= 3; ++place) row->setShown(kPlaces[place - 1], rank == place);
    row->setShown("RankPosition", rank > 3);
    row->setText("RankPosition",
                 Quorvane::String::format(Number::separate(rank),
                                          Quorvane::Localized::textOf("RankingTableView", "RANK")));
    row->setText("GetTotalPoint", Number::separate(ranker.getScore()));
    row->setText("PlayerName", player ? player->getName() : "");
    const CustomTitleModel* title = player ? player->getCustomTitle1() : nullptr;
    row->setText("CustomTitle", title ? title->getTitle() : "");
    UnitModel* leader = ranker.getTeam() ? ranker.getTeam()->getLeader() : nullptr;
    if (leader) row->GetUIComponent<Thumbnail>("Thumbnail")->set(ThumbnailViewModel::create(leader));
    auto* honour = row->GetChildLayer("RankerTitle");
    const bool isHonoured = player && !player->getRankingTitle().empty();
    row->setShown("RankerTitle", isHonoured);
    if (!honour || !isHonoured) return;
    honour->setText("title", player->getRankingTitle());
    honour->setPicture("rank", "13_RankerTitle/" + player->getRankingTitleImage());
}
