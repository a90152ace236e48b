/*
 * Sends one gift of each reward kind from the simulated server to the player and follows it all
 * the way: parsing, title, picture, receipt and balance. The kinds come from RewardKind::all(), so
 * a kind added there is tested here without further work. At the end the player's balances are
 * compared with those the server holds.
 */
#include "Classes/Keeper/Gift/GiftKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/models/Gift/RewardKinds.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "tests/support/WorldBox.h"

namespace {

constexpr int kAmount = 3;  // there is a unit, an item, a title and a weapon of this number, too

// Replaces the player's gifts on the server with one per kind, filed under the kind's number. None
// is left out, as it is no reward.
void giveOneOfEach(world::World& world) {
    auto& gifts = world.players[99].gifts;
    gifts.clear();
    for (const RewardKind& kind : RewardKind::all()) {
        if (kind.type == GiftType::None) continue;
        world::Reward& reward = gifts[static_cast<int>(kind.type)].reward;
        reward.type = kind.word;
        // Some kinds take their amount from the value, others use the value as an id and the count
        // as the amount. With 3 in both fields the expected amount is 3 either way.
        reward.value = reward.count = kAmount;
    }
}

// As the gift box does it.
bool hasPicture(const GiftItemModel& reward) {
    auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Gift_BonusListItem.ccbi");
    showReward(row, reward);
    for (const char* name : {"poly", "bit", "link", "ghost", "customtitle", "raid_chip", "item", "thumb"}) {
        if (row->GetUIComponent(name)->isVisible()) return true;
    }
    return false;
}

}  // namespace

TEST(RewardKindsTest, EachComesFromTheServerWithNameAmountAndPicture) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    WorldBox app;
    app.signIn(99);
    app.server.change(giveOneOfEach);
    const RefPtr<GiftKeeper> keeper = GiftKeeper::create();
    keeper->getGifts();
    ASSERT_TRUE(app.waitUntil([] { return My::gifts().size() == RewardKind::kCount - 1; }));
    // Goes through a copy, because receiving runs frames in which My::gifts() itself may change.
    for (GiftModel* gift : Vector<GiftModel*>(My::gifts())) {
        const GiftItemModel& reward = *gift->getItem();
        SCOPED_TRACE(RewardKind::of(reward.getType()).word);
        const std::string name = Formatter::getGiftTitleFrom(&reward);
        // A title is named in quotation marks and has no amount, while the others carry " x3". The
        // name must also be longer than that mark, so a text made of the amount alone fails.
        const std::string amount = reward.getType() == GiftType::Title ? "\"" : " x3";
        EXPECT_GT(name.size(), amount.size());
        EXPECT_NE(name.find(amount), std::string::npos) << name;
        EXPECT_TRUE(hasPicture(reward));
        keeper->receive(gift);
        EXPECT_TRUE(app.waitUntil([gift] { return gift->isReceived(); }));
    }
    const PlayerModel* told = My::player();
    // Copied after the last receipt, so that it holds the final balances.
    const world::Player real = app.server.getWorld().players.at(99);
    EXPECT_EQ(told->getBit(), real.bits);
    EXPECT_EQ(told->getLink(), real.links);
    EXPECT_EQ(told->getGhosts(), real.ghosts);
    EXPECT_EQ(told->getDataChips(), real.raid_chips);
    EXPECT_EQ(told->getRaidAttackBoosters(), real.boosts);
    EXPECT_EQ(told->getRaidQuestTickets(), real.tickets);
    // Compared with the 3 just given, not with a value from the server.
    EXPECT_EQ(told->getTotalWarDataChips(), kAmount);
    EXPECT_FALSE(AppBox::logged("ico_")) << "each picture is there";
}
