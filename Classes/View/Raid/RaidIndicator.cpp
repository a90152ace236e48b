#include "Classes/View/Raid/RaidIndicator.h"

#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/ItemTradeDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/PurchaseView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

struct RaidIndicator::Kind {
    GiftType type;
    const char *button, *count, *max;  // in the layout
    const char *title, *price, *noPolygons, *question, *reminder;
    int (PlayerModel::*getMax)() const;
};

const RaidIndicator::Kind RaidIndicator::kTickets{GiftType::RaidTicket,
                                                  "button_raid_ticket",
                                                  "tit_nowTicket",
                                                  "tit_maxTicket",
                                                  "RAID_TICKET_COUNT",
                                                  "RECHARGE_RAID_TICKETS_COST",
                                                  "CONFIRM_PURCHASE_POLYGON",
                                                  "CONFIRM_CHARGE_RAID_TICKET",
                                                  "CONFIRM_CHARGE_RAID_TICKET_REMIND",
                                                  &PlayerModel::getRaidQuestTicketsMax};
const RaidIndicator::Kind RaidIndicator::kBoosters{GiftType::RaidBooster,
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

std::string text(const char* key) {
    return Quorvane::Localized::textOf("RaidStoreView", key);
}

int priceOf(const char* constant) {
    const auto& constants = Quorvane::MyBase::application()->getConstants();
    const auto price = constants.find(constant);
    return price == constants.end() ? 0 : price->second.asInt();
}

}  // namespace

void askOn(Node& screen, const std::string& question, std::function<void()> confirmed) {
    const std::function<void()> act = engine::whileAlive(&screen, std::move(confirmed));
    DialogLayer::showYesNoDialog(question, [act](auto*, auto button) {
        if (button == DialogLayer::Yes) act();
    });
}

void RaidIndicator::setUILayer(UILayer* layer) {
    constexpr float kInterval = 0.2f;
    if (!layer) return;
    hostLayer = layer;
    layer->whenTapped(kind.button, engine::whileAlive(&screen, [this] { offer(); }));
    layer->setText(kind.max, Number::toString((My::player()->*kind.getMax)()));
    update();
    screen.schedule([this](float) { update(); }, kInterval, kind.button);
}

// ---- More of them ----

void RaidIndicator::offer() {
    if (offered.get()) return;
    GiftItemModel* item = GiftItemModel::create();
    item->setType(kind.type);
    const std::string message =
        Number::format(priceOf(kind.price), My::player()->getPolygon(), text("BUY_MESSAGE_WITH_POLYGON")) +
        text("LEGAL_NOTICE");
    offered = ItemTradeDialog::showYesNoDialog(
        &screen, item, Number::format((My::player()->*kind.getMax)(), text(kind.title)), message,
        [this, alive = engine::WeakPtr<Node>(&screen)](auto*, ItemTradeDialog::BUTTON_STATES answer) {
            if (!alive.get()) return;
            offered = nullptr;
            if (answer == ItemTradeDialog::Accepted) recharge(nullptr);
        });
}

void RaidIndicator::buy(std::function<void()> then) {
    const int price = priceOf(kind.price);
    if (My::player()->getPolygon() < price) {
        return askOn(screen, Number::format(price, text(kind.noPolygons)), [] {
            DefaultTransition::pushTo(PurchaseView::create(PurchaseKeeper::create(false)), true);
        });
    }
    askOn(screen, Number::format(price, text(kind.question)), [this, then = std::move(then)] {
        askOn(screen, Number::format(priceOf(kind.price), text(kind.reminder)) + text("LEGAL_NOTICE"),
              [this, then] { recharge(then); });
    });
}

void RaidIndicator::recharge(std::function<void()> then) {
    request([this] { sendRecharge(); }, std::move(then));
}

void RaidIndicator::request(const std::function<void()>& send, std::function<void()> then) {
    if (loading) return;
    done = std::move(then);
    loading = LoadingLayer::hold(&screen);
    send();
}

void RaidIndicator::succeed() {
    loading = nullptr;
    update();
    if (const auto act = std::exchange(done, nullptr)) act();
}

void RaidIndicator::fail(int code) {
    done = nullptr;
    giveUp(loading, code);
}

// ---- Tickets ----

RaidTicketIndicator::RaidTicketIndicator(Node& screen) : RaidIndicator(screen, kTickets) {
    keeper->setDelegate(this);
}

void RaidTicketIndicator::update() {
    if (!hostLayer) return;
    updateTicket();
    updateTicketTime();
}

void RaidTicketIndicator::updateTicket() {
    hostLayer->setText(kind.count, Number::toString(My::player()->getRaidQuestTickets()));
}

void RaidTicketIndicator::updateTicketTime() {
    constexpr int kJitter = 3;
    const PlayerModel* player = My::player();
    const int whole = player->getRaidQuestTicketsRecoveryTime();
    const bool isFull = player->getRaidQuestTickets() >= player->getRaidQuestTicketsMax();
    const int left = std::clamp(whole - player->getRaidQuestTicketTimerElapsed(), 0, std::max(0, whole));
    // The server's clock may correct it by a little.
    if (left < shownSeconds || left - shownSeconds > kJitter) shownSeconds = left;
    const int seconds = isFull || whole == 0 ? 0 : shownSeconds;
    hostLayer->setText("tit_ctdMinutes", Number::format(seconds / 60, "%d"));
    hostLayer->setText("tit_ctdSeconds", Number::format(seconds % 60, "%02d"));
}

// ---- Boosters ----

RaidBoosterIndicator::RaidBoosterIndicator(Node& screen) : RaidIndicator(screen, kBoosters) {
    keeper->setDelegate(this);
}

void RaidBoosterIndicator::updateBooster() {
    if (hostLayer) hostLayer->setText(kind.count, Number::toString(My::player()->getRaidAttackBoosters()));
}

void RaidBoosterIndicator::use(RaidModel* boss, std::function<void()> used) {
    const auto marked = [boss = engine::RefPtr<RaidModel>(boss), used = std::move(used)] {
        boss->setBooster(true);
        used();
    };
    request([this, boss] { keeper->sendUseBooster(boss->getRaidDiscoveryId()); }, marked);
}
