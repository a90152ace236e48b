#include "Classes/View/Raid/RaidSupplies.h"

#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/ItemTradeDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/PurchaseView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

struct RaidSupplies::Kind {
    GiftType type;
    const char *button, *count, *max;  // in the layout
    const char *title, *price, *noPolygons, *question, *reminder;
    int (PlayerModel::*getMax)() const;
};

const RaidSupplies::Kind RaidSupplies::kTickets{GiftType::RaidTicket,
                                                "button_raid_ticket",
                                                "tit_nowTicket",
                                                "tit_maxTicket",
                                                "RAID_TICKET_COUNT",
                                                "RECHARGE_RAID_TICKETS_COST",
                                                "CONFIRM_PURCHASE_POLYGON",
                                                "CONFIRM_CHARGE_RAID_TICKET",
                                                "CONFIRM_CHARGE_RAID_TICKET_REMIND",
                                                &PlayerModel::getRaidQuestTicketsMax};
const RaidSupplies::Kind RaidSupplies::kBoosters{GiftType::RaidBooster,
                                                 "button_raid_booster",
                                                 "tit_nowBoost",
                                                 "tit_maxBoost",
                                                 "ATTACK_BOOSTER_COUNT",
                                                 "RECHARGE_RAID_BOOSTS_COST",
                                                 "CONFIRM_PURCHASE_POLYGON_BOOSTER",
                                                 "CONFIRM_CHARGE_RAID_BOOSTS",
                                                 "CONFIRM_CHARGE_RAID_BOOSTS_REMIND",
                                                 &PlayerModel::getRaidAttackBoostersMax};

namespace {

constexpr char kRefresh[] = "RaidSupplies";

std::string text(const char* key) {
    return Quorvane::Localized::textOf("RaidStoreView", key);
}

int priceOf(const char* constant) {
    const auto& constants = Quorvane::MyBase::application()->getConstants();
    const auto price = constants.find(constant);
    return price == constants.end() ? 0 : price->second.asInt();
}

}  // namespace

RaidSupplies::RaidSupplies(Node& screen) : screen(screen) {
    tickets->setDelegate(this);
    boosters->setDelegate(this);
}

RaidSupplies::~RaidSupplies() {
    tickets->setDelegate(nullptr);
    boosters->setDelegate(nullptr);
}

// ---- What there is ----

void RaidSupplies::showTickets(UILayer* part) {
    ticketPart = part;
    show(part, kTickets);
}

void RaidSupplies::showBoosters(UILayer* part) {
    boosterPart = part;
    show(part, kBoosters);
}

void RaidSupplies::show(UILayer* part, const Kind& kind) {
    constexpr float kInterval = 0.2f;
    if (!part) return;
    part->whenTapped(kind.button, engine::whileAlive(&screen, [this, &kind] { offer(kind); }));
    part->setText(kind.max, Number::toString((My::player()->*kind.getMax)()));
    refresh();
    screen.schedule([this](float) { refresh(); }, kInterval, kRefresh);
}

void RaidSupplies::refresh() {
    constexpr int kJitter = 3;
    const PlayerModel* player = My::player();
    if (boosterPart) boosterPart->setText(kBoosters.count, Number::toString(player->getRaidAttackBoosters()));
    if (!ticketPart) return;
    ticketPart->setText(kTickets.count, Number::toString(player->getRaidQuestTickets()));
    const int whole = player->getRaidQuestTicketsRecoveryTime();
    const bool isFull = player->getRaidQuestTickets() >= player->getRaidQuestTicketsMax();
    const int left = std::clamp(whole - player->getRaidQuestTicketTimerElapsed(), 0, std::max(0, whole));
    // The server's clock may correct it by a little.
    if (left < shownSeconds || left - shownSeconds > kJitter) shownSeconds = left;
    const int seconds = isFull || whole == 0 ? 0 : shownSeconds;
    ticketPart->setText("tit_ctdMinutes", Number::format(seconds / 60, "%d"));
    ticketPart->setText("tit_ctdSeconds", Number::format(seconds % 60, "%02d"));
}

// ---- More of them ----

void RaidSupplies::offer(const Kind& kind) {
    if (std::exchange(isOffering, true)) return;
    GiftItemModel* item = GiftItemModel::create();
    item->setType(kind.type);
    const std::string message =
        Number::format(priceOf(kind.price), My::player()->getPolygon(), text("BUY_MESSAGE_WITH_POLYGON")) +
        text("LEGAL_NOTICE");
    auto* dialog = ItemTradeDialog::showYesNoDialog(
        &screen, item, Number::format((My::player()->*kind.getMax)(), text(kind.title)), message,
        [this, &kind, alive = engine::WeakPtr<Node>(&screen)](auto*, ItemTradeDialog::BUTTON_STATES answer) {
            if (!alive.get()) return;
            isOffering = false;
            if (answer == ItemTradeDialog::Accepted) recharge(kind, nullptr);
        });
    if (!dialog) isOffering = false;
}

void RaidSupplies::ask(const std::string& question, std::function<void()> confirmed) {
    const std::function<void()> act = engine::whileAlive(&screen, std::move(confirmed));
    DialogLayer::showYesNoDialog(question, [act](auto*, auto button) {
        if (button == DialogLayer::Yes) act();
    });
}

void RaidSupplies::buy(const Kind& kind, std::function<void()> then) {
    const int price = priceOf(kind.price);
    if (My::player()->getPolygon() < price) {
        return ask(Number::format(price, text(kind.noPolygons)), [] {
            DefaultTransition::pushTo(PurchaseView::create(PurchaseKeeper::create(false)), true);
        });
    }
    ask(Number::format(price, text(kind.question)), [this, &kind, then = std::move(then)] {
        ask(Number::format(priceOf(kind.price), text(kind.reminder)) + text("LEGAL_NOTICE"),
            [this, &kind, then] { recharge(kind, then); });
    });
}

void RaidSupplies::recharge(const Kind& kind, std::function<void()> then) {
    if (loading) return;
    done = std::move(then);
    loading = LoadingLayer::hold(&screen);
    kind.type == GiftType::RaidTicket ? tickets->sendRechargeTicket() : boosters->sendRechargeBooster();
}

void RaidSupplies::buyTickets(std::function<void()> then) {
    buy(kTickets, std::move(then));
}

void RaidSupplies::payAttack(RaidModel* boss, StageModel* stage, std::function<void()> then) {
    const PlayerModel* player = My::player();
    if (!boss->isMy()) {
        const bool isFree = player->getRaidQuestTickets() > 0 || boss->getChallenge() < 1;
        return isFree ? then() : buyTickets(std::move(then));
    }
    const int cost = stage->getCost();
    if (player->getEnergy() >= cost) return then();
    showEnergyRecovery(stage, engine::whileAlive(&screen, [then = std::move(then), cost] {
                           if (My::player()->getEnergy() >= cost) then();
                       }));
}

void RaidSupplies::useBooster(RaidModel* boss, std::function<void()> used) {
    auto use = [this, boss = engine::RefPtr<RaidModel>(boss), used = std::move(used)] {
        const std::string question = Quorvane::Localized::textOf("RaidBossView", "USE_BOOSTER");
        ask(Quorvane::String::format(boss->getRaidName(), question), [this, boss, used] {
            if (loading) return;
            done = [boss, used] {
                boss->setBooster(true);
                used();
            };
            loading = LoadingLayer::hold(&screen);
            boosters->sendUseBooster(boss->getRaidDiscoveryId());
        });
    };
    My::player()->getRaidAttackBoosters() > 0 ? use() : buy(kBoosters, use);
}

void RaidSupplies::succeed() {
    loading = nullptr;
    refresh();
    if (const auto act = std::exchange(done, nullptr)) act();
}

void RaidSupplies::fail(int code) {
    done = nullptr;
    giveUp(loading, code);
}
