#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"

#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Quest/Detail/QuestDetailItems.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Traversal/TraversalTeamFormationView.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;

namespace {

struct Reminder {
    const char* button;
    QuestPushStatus shown, next;
};
constexpr Reminder kReminders[] = {{"notset", QuestPushStatus::NotSet, QuestPushStatus::Next},
                                   {"next", QuestPushStatus::Next, QuestPushStatus::Repeat},
                                   {"repeat", QuestPushStatus::Repeat, QuestPushStatus::NotSet}};

}  // namespace

QuestDetailDialogLayer* QuestDetailDialogLayer::showDialog(AreaModel* area, Node* owner) {
    auto* dialog = engine::make<QuestDetailDialogLayer>();
    if (!dialog) return nullptr;
    dialog->setArea(area);
    dialog->settingLayout();
    dialog->show(nullptr, owner);
    return dialog;
}

QuestDetailDialogLayer* QuestDetailDialogLayer::showDialog(StageModel* stage, Node* owner) {
    auto* dialog = engine::make<QuestDetailDialogLayer>();
    if (!dialog) return nullptr;
    dialog->setStage(stage);
    dialog->settingLayout();
    dialog->show(nullptr, owner);
    return dialog;
}

QuestDetailDialogLayer::QuestDetailDialogLayer() = default;
QuestDetailDialogLayer::~QuestDetailDialogLayer() = default;

bool QuestDetailDialogLayer::init() {
    if (!DialogLayerBase::init(nullptr, nullptr)) return false;
    shownColor = engine::Color4B(255, 255, 255, 204);
    layout = CCBManager::getInstance()->readFile<UILayer>(layoutFile());
    Node* place = layout ? layout->GetUIComponent("scrollViewAnchor") : nullptr;
    if (!place) return false;
    content->addChild(layout);
    layout->AddInputDelegate("btn_close", this);
    layout->setShown("header_quest", true);
    layout->setShown("header_gacha", false);
    container = Node::create();
    container->setContentSize(place->getContentSize());
    scrollView = Quorvane::ScrollView::create(place->getContentSize(), container);
    scrollView->setDirection(engine::ScrollDirection::vertical);
    scrollBar = Quorvane::ScrollBar::create(scrollView);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    scrollBar->setMargin(Vec2(-20, 15));
    scrollBar->setBarScaleY(0.9f);
    place->addChild(scrollBar);
    return true;
}

void QuestDetailDialogLayer::onEnter() {
    DialogLayerBase::onEnter();
    setOpacity(0);
    runAction(engine::FadeTo::create(0.2f, shownColor.a));
    layout->setScale(0.5f);
    layout->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(0.5f, 1), 0.22f));
}

void QuestDetailDialogLayer::onExit() {
    scrollView->cancelScrolling();
    DialogLayerBase::onExit();
}

// ---- The items ----

void QuestDetailDialogLayer::add(QuestDetailItemBase* item) {
    if (!item) return;
    items.pushBack(item);
    container->addChild(item);
}

void QuestDetailDialogLayer::setTitle(const char* key) {
    layout->setText("headerLabel", Localized::textOf("QuestDetailDialogLayer", key));
}

void QuestDetailDialogLayer::setArea(AreaModel* shown) {
    area = shown;
    const bool tellsAll = area->getType() != QuestType::Lock && area->getTileType() != QuestTileType::Story;
    if (tellsAll && !area->getGimmicks().empty()) add(GimmickDetailItem::create(area));
    add(IntroductionDetailItem::create(area));
    setTitle("HEADER_TITLE_QUEST");
    schedules = PushNotificationQuestScheduleModel::getAllQuestSchedules();
    for (auto* schedule : schedules) schedule->updateSchedule();
    updateReservation();
}

void QuestDetailDialogLayer::setStage(StageModel* shown) {
    area = shown->getArea();
    stage = shown;
    addStageItems(stage);
    if (!stage->getFormationBonusUnits().empty()) add(FormationBonusUnitDetailItem::create(stage));
    const QuestType kind = area ? area->getType() : QuestType::Normal;
    if (kind != QuestType::Raid && kind != QuestType::RaidEncount) addRewardItems(stage);
    setTitle("HEADER_TITLE_STAGE");
    schedules = PushNotificationQuestScheduleModel::getAllQuestSchedules();
    for (auto* schedule : schedules) schedule->updateSchedule();
    updateReservation();
    recommendUnits();
}

void QuestDetailDialogLayer::addStageItems(StageModel* shown) {
    if (shown->shouldShowBossInformation()) add(BossDetailItem::create(shown));
    if (!shown->getGimmicks().empty()) add(GimmickDetailItem::create(shown));
    if (!shown->getRules().empty()) add(SpecialRuleDetailItem::create(shown));
}

void QuestDetailDialogLayer::addRewardItems(StageModel* shown) {
    add(TreasureDetailItem::create(shown));
    add(DropDetailItem::create(shown));
    for (BonuseType type :
         {BonuseType::Limit, BonuseType::Clear, BonuseType::Bug, BonuseType::Multi, BonuseType::NoContinue}) {
        if (type == BonuseType::Multi && shown->getTarget() == QuestTarget::SingleOnly) continue;
        add(BonuseDetailItem::create(shown, type));
    }
}

// Last of all, so that nobody waits for it.
void QuestDetailDialogLayer::recommendUnits() {
    auto found = [this](const Vector<UnitModel*>& units) {
        add(RecommendUnitDetailItem::create(units));
        settingLayout();
    };
    RecommendUnitDetailItem::getRecommendedUnit(stage, engine::whileAlive(this, found));
}

void QuestDetailDialogLayer::settingLayout() {
    constexpr float kMargin = 20, kGap = 15;
    const Size view = scrollView->getViewSize();
    const Vec2 fromTop = scrollView->getGLContentOffset();
    float y = kMargin;
    for (std::size_t i = items.size(); i-- > 0;) {
        items[i]->setPosition(view.width / 2, y);
        y += items[i]->getItemSize().height + kGap;
    }
    scrollView->setContentSize(Size(scrollView->getContentSize().width, y + kMargin));
    scrollView->setGLContentOffset(fromTop);
    scrollBar->resetPosition();
}

// ---- Reminders ----

// As they are stored. Without one the way out stands in the middle.
void QuestDetailDialogLayer::updateReservation() {
    const bool canReserve = area && area->canReserve();
    auto status = QuestPushStatus::NotSet;
    for (const auto* schedule : schedules) {
        if (area && schedule->getQuestId() == area->getAreaId()) status = schedule->getQuestPushStatus();
    }
    for (const Reminder& reminder : kReminders) {
        layout->RemoveInputDelegate(reminder.button, this);
        layout->AddInputDelegate(reminder.button, this);
        layout->setShown(reminder.button, canReserve && status == reminder.shown);
    }
    Node* close = layout->GetUIComponent("btn_close");
    if (close && !canReserve) close->setPositionX(0);
}

void QuestDetailDialogLayer::askForReminder(QuestPushStatus current) {
    if (QuestReservationNotifier::isEnabled()) return setQuestPushSchedule(current);
    auto answered = [this, current](DialogLayerBase*, ButtonID button) {
        if (button != Yes) return;
        QuestReservationNotifier::setEnabled(true);
        setQuestPushSchedule(current);
    };
    DialogLayer::showYesNoDialog(Localized::textOf("AreaListView", "PUSH_NOTIFICATION_SCHEDULE_MESSAGE"),
                                 engine::whileAlive(this, answered));
}

// Not yet, the next time, each time, and around again.
void QuestDetailDialogLayer::setQuestPushSchedule(QuestPushStatus current) {
    const int id = area->getAreaId();
    QuestReservationNotifier::unsubscribe(id);
    auto* schedule = PushNotificationQuestScheduleModel::create(id);
    schedule->setQuestName(area->getName());
    schedule->setQuestPushStatus(kReminders[static_cast<int>(current)].next);
    schedule->setUpdateDate(schedule->getRecentStartDate());
    if (schedule->save()) schedules = PushNotificationQuestScheduleModel::getAllQuestSchedules();
    QuestReservationNotifier::subscribe(id);
    updateReservation();
}

void QuestDetailDialogLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_close") return close();
    for (const Reminder& reminder : kReminders) {
        if (name == reminder.button) return askForReminder(reminder.shown);
    }
}

// ---- On a traversal's board ----

TraversalQuestDetailDialogLayer::~TraversalQuestDetailDialogLayer() = default;

TraversalQuestDetailDialogLayer* TraversalQuestDetailDialogLayer::showDialog(BattleInformationModel* battle,
                                                                             TraversalKeeper* keeper,
                                                                             Node* owner) {
    auto* dialog = engine::make<TraversalQuestDetailDialogLayer>();
    if (!dialog) return nullptr;
    dialog->battleInformation = battle;
    dialog->traversalKeeper = keeper;
    dialog->area = battle->getStage()->getArea();
    dialog->addStageItems(battle->getStage());
    dialog->add(DropDetailItem::create(battle->getStage()));
    dialog->setTitle("HEADER_TITLE_STAGE");
    dialog->layout->AddInputDelegate("btn_challenge", dialog);
    dialog->settingLayout();
    dialog->show(nullptr, owner);
    return dialog;
}

void TraversalQuestDetailDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    if (UIInputComponent::nameOf(node) != "btn_challenge")
        return QuestDetailDialogLayer::OnTouchEnded(touch, node);
    const RefPtr<TraversalQuestDetailDialogLayer> alive = this;
    close();
    battleInformation->setPlayMode(BattleInformationModel::PlayMode::Solo);
    DefaultTransition::pushTo(TraversalTeamFormationView::create(battleInformation, traversalKeeper), true);
}
