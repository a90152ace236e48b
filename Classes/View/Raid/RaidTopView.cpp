#include "Classes/View/Raid/RaidTopView.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Raid/RaidBossListView.h"
#include "Classes/View/Raid/RaidRewardListView.h"
#include "Classes/View/Raid/RaidWays.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Quorvane::Number;

namespace {

enum State { Preview = 1, Open = 2, Calculating = 3 };

// In the largest unit of which there is a whole one, else in minutes: its place in the lists of texts.
struct Remaining {
    int count, unit;
};

Remaining remainingUntil(const Quorvane::DateTime& end) {
    const double days = end.getTimeSpanIn(Quorvane::TimeUnits::Days),
                 hours = end.getTimeSpanIn(Quorvane::TimeUnits::Hours);
    if (days >= 1) return {static_cast<int>(days), 0};
    if (hours >= 1) return {static_cast<int>(hours), 1};
    return {static_cast<int>(end.getTimeSpanIn(Quorvane::TimeUnits::Minutes)), 2};
}

std::string text(const char* key) {
    return Quorvane::Localized::textOf("RaidTopView", key);
}

}  // namespace

bool RaidTopView::init(AreaListKeeper* given) {
    if (!ViewBase::init()) return false;
    const auto areas = RaidAreaModel::getAvailableAreas();
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/RaidQuest_Top.ccbi");
    if (areas.empty() || !layout) return false;
    addChild(layout);
    keeper = given;
    area = areas.front();
    prepare();
    PlayerTransformHelper::takeRaidLimits(*area);
    keepOffEdges(layout, {"header"}, {});
    showBanner();
    raiseButtons();
    addButtons();
    showState();
    updateRaidPoint();
    updateDataChip();
    const auto hear = [this](const char* event, void (RaidTopView::*update)()) {
        auto* listener = engine::CustomEventListener::create(event, [=](auto*) { (this->*update)(); });
        getEventDispatcher()->addListener(listener, this);
    };
    hear("NOTIFY_RAID_DATACHIP_UPDATED", &RaidTopView::updateDataChip);
    hear("NOTIFY_RAID_POINT_UPDATED", &RaidTopView::updateRaidPoint);
    return true;
}

BattleInformationModel* RaidTopView::prepare() {
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    battle->setArea(area);
    return battle;
}

// From edge to edge, also of a wide window.
void RaidTopView::showBanner() {
    auto* banner = layout->getOptionalComponent<Quorvane::QuorSprite>("banner");
    if (!banner) return;
    auto fit = [banner] {
        const float window = engine::Director::getInstance()->getWinSize().width,
                    own = banner->getContentSize().width;
        if (own <= 0 || window <= own) return;
        banner->setScale(window / own);
        banner->setPositionY(banner->getPositionY() - (window - own) * 0.5f);
    };
    banner->setTexture(ImageStore::getImage(area->getRaidTopImageFile()), engine::whileAlive(banner, fit),
                       false);
}

// Above the footer and its tips.
void RaidTopView::raiseButtons() {
    constexpr float kFooter = 170, kGap = 20;
    const Node* edge = layout->GetUIComponent("buttons_bottom_anchor");
    Node* buttons = edge ? edge->getParent() : nullptr;
    if (!buttons) return;
    const float missing = Quorvane::Internal::DeviceWrapper::getMarginBottom() + kFooter + kGap -
                          (buttons->getPositionY() + edge->getPositionY());
    if (missing > 0) buttons->setPositionY(buttons->getPositionY() + missing);
}

void RaidTopView::addButtons() {
    auto on = [this](const char* button, std::function<void()> act) {
        layout->whenTapped(button, [this, act] { whenQuestsAreThere(this, engine::whileAlive(this, act)); });
    };
    auto bosses = [this] {
        return engine::pooled(RefPtr<RaidBossListKeeper>::adopt(new RaidBossListKeeper(prepare())));
    };
    on("open", [bosses] {
        DefaultTransition::pushTo(RaidBossListView::create(bosses(), RaidBossListView::TAB_ACTIVE), true);
    });
    on("recieve", [bosses] {
        DefaultTransition::pushTo(RaidBossListView::create(bosses(), RaidBossListView::TAB_CLOSED), true);
    });
    on("present", [bosses] { DefaultTransition::pushTo(RaidRewardListView::create(bosses()), true); });
    on("dataStore", [] {
        ItemStoreModel* store = ItemStoreModel::create();
        store->setType(ItemStoreModel::Type::RaidChips);
        DefaultTransition::pushTo(ItemStoreView::create(store), true);
    });
    on("encounter", [this] {
        const auto encounters = EventAreaModel::getAvailableRaidEncounterAreas();
        const int code = encounters.empty() ? 0 : keeper->canSelect(encounters.front());
        openRaidEncounters(keeper->getBattleInformationModel());
        if (code) showFailure(code);  // its stages can be looked at
    });
}

void RaidTopView::showState() {
    const int state = area->getState();
    const bool isOpen = state == Open,
               hasEncounters = !EventAreaModel::getAvailableRaidEncounterAreas().empty();
    auto show = [this](const std::string& button, bool on) {
        layout->setShown(button, on);
        layout->setShown(button + "_closed", !on);
    };
    show("open", isOpen);
    show("recieve", isOpen);
    show("encounter", isOpen && hasEncounters);
    layout->setShown("label_remain_letter", isOpen);
    layout->setShown("icon_ready", state == Preview);
    layout->setShown("icon_calculating", state == Calculating);
    layout->setShown("icon_result", !isOpen && state != Preview && state != Calculating);
    if (isOpen) updateRemainTime();
}

void RaidTopView::updateRemainTime() {
    constexpr const char* kUnits[] = {"RAID_REMAIN_UNIT_DAYS", "RAID_REMAIN_UNIT_HOURS",
                                      "RAID_REMAIN_UNIT_MINUTES"};
    const Remaining left = remainingUntil(area->getRaidResultStart());
    layout->setText("label_remain_time", Number::toString(std::max(1, left.count)));
    layout->setText("label_remain_unit", text(kUnits[left.unit]));
    arrangeRemainTimeLayout();
}

std::string RaidTopView::formBMFontTimeString(const Quorvane::DateTime& date) {
    constexpr const char* kFormats[] = {"RAID_BMF_REMAIN_DAYS", "RAID_BMF_REMAIN_HOURS",
                                        "RAID_BMF_REMAIN_MINUTES"};
    const Remaining left = remainingUntil(date);
    return Number::format(left.count, text(kFormats[left.unit]));
}

std::string RaidTopView::getDayOfWeekString(const Quorvane::DateTime& date) {
    constexpr const char* kFormats[] = {
        "EVENT_PERIOD_SUNDAY",   "EVENT_PERIOD_MONDAY", "EVENT_PERIOD_TUESDAY", "EVENT_PERIOD_WEDNESDAY",
        "EVENT_PERIOD_THURSDAY", "EVENT_PERIOD_FRIDAY", "EVENT_PERIOD_SATURDAY"};
    return date.toString(text(kFormats[static_cast<std::size_t>(date.getDayOfWeek())]));
}

// A centred row: its lead, the number and its unit.
void RaidTopView::arrangeRemainTimeLayout() {
    constexpr float kGap = 1;
    std::vector<Node*> row;
    float width = -kGap;
    for (const char* name : {"label_remain_letter", "label_remain_time", "label_remain_unit"}) {
        if (Node* part = layout->GetUIComponent(name)) row.push_back(part);
    }
    for (const Node* part : row) width += part->getContentSize().width + kGap;
    float x = -width / 2;
    for (Node* part : row) {
        part->setPositionX(x + part->getContentSize().width / 2);
        x += part->getContentSize().width + kGap;
    }
}

void RaidTopView::updateRaidPoint() {
    layout->setText("label_point", text("LABEL_RAID_POINT_PRE") +
                                       Number::separate(My::player()->getRaidPoints()) +
                                       text("LABEL_RAID_POINT_SUF"));
}

void RaidTopView::updateDataChip() {
    struct Comet {
        ItemAbilityType type;
        const char *row, *icon, *count;
    };
    static constexpr Comet kComets[] = {
        {ItemAbilityType::GoldComet, "gold_comet", "ico_gold", "tit_gold"},
        {ItemAbilityType::SilverComet, "silver_comet", "ico_silver", "tit_silver"},
        {ItemAbilityType::BronzeComet, "bronze_comet", "ico_bronze", "tit_bronze"}};
    for (const Comet& comet : kComets) {
        auto items = My::itemsOf(comet.type);
        if (items.empty()) items = ItemModel::getItemsOf(comet.type);
        layout->setShown(comet.row, !items.empty());
        if (items.empty()) continue;
        layout->setPicture(comet.icon, ImageStore::getImage(items.front()->getImageFilename()));
        layout->setText(comet.count, Number::separate(items.front()->getCount()));
    }
    layout->setText("tit_datachip", Number::separate(My::player()->getDataChips()));
}

UnlockContentsModel::Function RaidTopView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::Raid;
}

void RaidTopView::onEnter() {
    ViewBase::onEnter();
    auto day = [](const Quorvane::DateTime& date) { return date.toDisplayString(text("RAID_PERIOD")); };
    const std::string period = Quorvane::String::format(
        day(area->getRaidOpen()), day(area->getRaidResultStart()), text("RAID_PERIOD_TITLE"));
    Bars{Footer::Quest, period, text("CAPTION")}.show();
    prepare();
    updateRaidPoint();
    updateDataChip();
}

// After a battle its result lies over this screen at first.
void RaidTopView::nodeActivated(bool returned) {
    if (returned) return;
    if (const int code = keeper->canSelect(area)) showFailure(code);
}

void RaidTopView::transitEnter(Node*, Node*, engine::Action* done) {
    std::vector<std::string> tiles{"header"};
    for (const std::string button : {"open", "encounter", "recieve"}) {
        const Node* open = layout->GetUIComponent(button);
        tiles.push_back(open && open->isVisible() ? button : button + "_closed");
    }
    tiles.insert(tiles.end(), {"dataStore", "present"});
    popInTiles(this, layout, tiles, 0, done);
}
