#include "Classes/View/TotalWar/Enemy/TotalWarTopView.h"

#include "Classes/Keeper/TotalWar/TotalWarListKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Mission/MissionCategoryView.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsFormView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarHelp.h"
#include "Classes/View/TotalWar/Enemy/TotalWarListView.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::DateTime;
using Quorvane::Number;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TotalWar", key);
}

bool runsNow(MissionModel::Category* category) {
    const DateTime now = DateTime::now(true);
    return category && category->getStart() <= now && now <= category->getEnd();
}

}  // namespace

bool TotalWarTopView::init(AreaListKeeper* given) {
    if (!ViewBase::init() || !given) return false;
    keeper = given;
    keeper->setDelegate(this);
    keeper->init();
    return layout != nullptr;
}

void TotalWarTopView::showOnInit() {
    const auto wars = TotalWarAreaModel::getAvailableAreas();
    if (!wars.empty()) {
        area = wars.front();
        keeper->select(area);
    }
    layout = CCBManager::getInstance()->readFile<UILayer>("View/TotalWar/TotalWar_Top.ccbi");
    if (!layout) return;
    addChild(layout);
    keepOffEdges(layout, {"header"}, {});
    showBanner();
    addButtons();
    layout->setText("label_max_damage", Number::separate(My::player()->getTotalWarMaxDamage()));
    updateTotalWarPoint();
    updateDataChip();
    const auto listen = [this](const char* event, void (TotalWarTopView::*refresh)()) {
        auto* listener =
            engine::CustomEventListener::create(event, [this, refresh](auto*) { (this->*refresh)(); });
        getEventDispatcher()->addListener(listener, this);
    };
    listen("NOTIFY_TOTALWAR_DATACHIP_UPDATED", &TotalWarTopView::updateDataChip);
    listen("NOTIFY_TOTALWAR_POINT_UPDATED", &TotalWarTopView::updateTotalWarPoint);
    if (Node* place = layout->getOptionalComponent("badge_Mission")) {
        missionBadge = Badge::create();
        place->addChild(missionBadge);
    }
    setupShowUI();
}

// It fills the window's width and hangs from its upper edge.
void TotalWarTopView::showBanner() {
    UILayer* parts = layout->GetChildLayer("bannerParts");
    auto* banner = parts ? parts->GetUIComponent<Quorvane::QuorSprite>("banner") : nullptr;
    if (!banner) return;
    const auto fit = [banner] {
        const float width = banner->getContentSize().width;
        const float window = engine::Director::getInstance()->getWinSize().width;
        if (width <= 0 || window <= width) return;
        banner->setScale(window / width);
        banner->setPositionY(banner->getPositionY() - (window - width) / 2);
    };
    if (!area) return fit();  // once it is over, the layout's own
    banner->setTexture(ImageStore::getImage(area->m_imageFilename), engine::whileAlive(banner, fit), false);
}

void TotalWarTopView::addButtons() {
    const auto on = [this](const char* button, std::function<void()> act) {
        layout->whenTapped(button, [this, act] { whenQuestsAreThere(this, engine::whileAlive(this, act)); });
    };
    on("encounter_button", [this] { transitionEncounterList(); });
    on("team_edit", [this] { transitionTeamEdit(); });
    on("dataStore", [] {
        ItemStoreModel* store = ItemStoreModel::create();
        store->setType(ItemStoreModel::Type::TotalWarChips);
        DefaultTransition::pushTo(ItemStoreView::create(store), true);
    });
    on("mission",
       [] { DefaultTransition::pushTo(MissionCategoryView::create(MissionCategoryType::TotalWar), true); });
}

void TotalWarTopView::setupShowUI() {
    const bool isOpen = area && area->getState() == TotalWarAreaModel::Open;
    layout->setShown("encounter_button", isOpen);
    layout->setShown("encounter_disabled", !isOpen);
    layout->setShown("team_edit", isOpen);
    layout->setShown("team_edit_disabled", !isOpen);
    updateRemainTime();
}

UnlockContentsModel::Function TotalWarTopView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::TotalWar;
}

void TotalWarTopView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "TOTALWAR_TOP", text("CAPTION")}.show();
    auto* help = CCBManager::getInstance()->readFile<UILayer>("View/Quest_Help_item.ccbi");
    if (CaptionBar* bar = help ? CaptionBar::getInstance() : nullptr) {
        help->whenTapped("manual", [] { showTotalWarHelp(); });
        help->setPosition(-10, 0);
        bar->setCustomView(help);
    }
    // Other screens share the choice.
    if (area) keeper->getBattleInformationModel()->setArea(area);
    updateBadge();
    updateTotalWarPoint();
    updateDataChip();
    scheduleUpdate();
    layout->playTimeline("Default Timeline");
}

void TotalWarTopView::onExit() {
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->removeCustomView();
    unscheduleUpdate();
    ViewBase::onExit();
}

// After a battle other screens lie over this one at first.
void TotalWarTopView::nodeActivated(bool returned) {
    const int code = std::exchange(refusal, 0);
    if (code != 0 && !returned && isRunning()) showFailure(code);
}

void TotalWarTopView::transitEnter(Node*, Node*, engine::Action* done) {
    popInTiles(this, layout, {"header", "encounter", "team", "damage", "dataStore", "mission"}, 0, done);
}

// ---- What it shows ----

void TotalWarTopView::updateRemainTime() {
    const int state = area ? area->getState() : TotalWarAreaModel::Hidden;
    if (state == TotalWarAreaModel::Hidden)
        return layout->setText("label_preview_timer", text("TOTALWAR_CLOSE"));
    const char* key = "TOTALWAR_STORE_TIME";
    DateTime end = area->m_storeClose;
    if (state == TotalWarAreaModel::Preview) {
        key = "TOTALWAR_START_TIME";
        end = area->m_open;
    } else if (state == TotalWarAreaModel::Open) {
        key = "TOTALWAR_REMAINING_TIME";
        end = area->m_resultStart;
    }
    const auto seconds = static_cast<long long>(end.getTimeSpanIn(Quorvane::TimeUnits::Seconds));
    layout->setText("label_preview_timer",
                    Number::format(seconds / 3600, seconds / 60 % 60, seconds % 60, text(key)));
}

void TotalWarTopView::updateTotalWarPoint() {
    layout->setText("label_point", Number::separate(My::player()->getTotalWarPoints()));
    engine::TextureCache::getInstance()->removeUnusedTextures();
}

void TotalWarTopView::updateDataChip() {
    struct Comet {
        ItemAbilityType type;
        const char *icon, *count;
    };
    static constexpr Comet kComets[] = {{ItemAbilityType::TotalwarGoldComet, "ico_gold", "tit_gold"},
                                        {ItemAbilityType::TotalwarSilverComet, "ico_silver", "tit_silver"},
                                        {ItemAbilityType::TotalwarBronzeComet, "ico_bronze", "tit_bronze"}};
    for (const Comet& comet : kComets) {
        auto items = My::itemsOf(comet.type);
        if (items.empty()) items = ItemModel::getItemsOf(comet.type);
        const ItemModel* item = items.empty() ? nullptr : items.front();
        layout->setPicture(comet.icon, ImageStore::getImage(item ? item->getImageFilename() : ""));
        layout->setText(comet.count, Number::separate(item ? item->getCount() : 0LL));
    }
    layout->setText("tit_datachip", Number::separate(My::player()->getTotalWarDataChips()));
}

void TotalWarTopView::updateBadge() {
    if (!missionBadge) return;
    const auto done = My::missions().of(MissionCategoryType::TotalWar, MissionState::Completed);
    missionBadge->showExclamation();
    missionBadge->setVisible(std::any_of(
        done.begin(), done.end(), [](MissionModel* mission) { return runsNow(mission->getCategory()); }));
}

// ---- Where it leads ----

void TotalWarTopView::transitionEncounterList() {
    if (!area || area->getState() != TotalWarAreaModel::Open) {
        DialogLayer::showOKDialog(text("TOTALWAR_ENCOUNTER_CLOSED"), nullptr);
        return;
    }
    auto* enemies = TotalWarListKeeper::create(keeper->getBattleInformationModel());
    DefaultTransition::pushTo(TotalWarListView::create(enemies, false), true);
}

void TotalWarTopView::transitionTeamEdit() {
    DefaultTransition::pushTo(TotalWarCorpsFormView::create(keeper->getBattleInformationModel(), 0), true);
}
