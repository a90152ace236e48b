/*
 * Gives each rank to a blank player model of its own and writes a line for every limit on which
 * the two disagree, so the rank formulas stay in the player model.
 */
#include "Classes/View/Dialog/RankNews.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"

std::string rankNews(const char* textSection, int before, int now) {
    const RefPtr<PlayerModel> old = PlayerModel::create(), grown = PlayerModel::create();
    old->setRank(before);
    grown->setRank(now);
    // Added on both sides, so it never makes a difference by itself but the totals fit this
    // player: with 5 extra places, 30 and 32 read 35 and 37.
    const int bought = My::player()->getFriendExpandedSize();
    const struct {
        const char* text;
        int before, now;
    } figures[] = {
        {"RANKUP_ENERGY", old->getEnergyMax(), grown->getEnergyMax()},
        {"RANKUP_TEAM_COST", old->getMaxCost(), grown->getMaxCost()},
        {"RANKUP_FRIEND_SIZE", old->getFriendSize() + bought, grown->getFriendSize() + bought},
    };
    std::string news;
    for (const auto& figure : figures) {
        if (figure.before == figure.now) continue;
        if (!news.empty()) news += "\n";
        news += Quorvane::Number::format(figure.before, figure.now,
                                         Quorvane::Localized::textOf(textSection, figure.text));
    }
    return news;
}
