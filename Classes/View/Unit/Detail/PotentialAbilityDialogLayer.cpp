/*
 * Lists the steps at which a unit's potentials open and lets the player spend points on the next
 * ones. showSteps is the centre: it works out the steps, rebuilds the rows and refreshes the
 * buttons, and it runs at the start, on each entry and after an opening. The buttons change
 * `chosen` through choose, while askToOpen and open send the cost to the keeper. Its answer comes
 * back through successSetPotentialPoint, which plays the animation, and opened, which reports the
 * gain. `steps`, `openCount`, `rowEnds` and `lockedRows` belong together and are valid until the
 * next showSteps.
 */
#include "Classes/View/Unit/Detail/PotentialAbilityDialogLayer.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Unit/Detail/DeepLogDialogLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::Number;
using Dialog = UnitDetailView::PotentialAbilityDialogLayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitDetailView", key);
}

// Several potentials may open together.
void growWithWords(UILayer* row) {
    constexpr float kAround = 18;
    // Must run after the words are set, since it measures them. With words 70 high and a card of
    // 60, 88 are needed, so the row and its three grounds each grow by 28. Short words leave the
    // row as it is.
    const float needed = row->GetUIComponent("txt_Description")->getContentSize().height + kAround;
    const float more = std::max(0.0f, needed - row->GetUIComponent("card")->getContentSize().height);
    row->setContentSize(row->getContentSize() + Size(0, more));
    for (const char* ground : {"card", "chosen", "veil"}) {
        Node* node = row->GetUIComponent(ground);
        node->setContentSize(node->getContentSize() + Size(0, more));
    }
}

}  // namespace

Dialog* Dialog::show(UnitDetailView* view, UnitModel* unit) {
    auto* dialog = engine::make<PotentialAbilityDialogLayer>(view, unit);
    if (dialog) dialog->DialogLayerBase::show(nullptr, view);
    return dialog;
}

bool Dialog::init(UnitDetailView* screen, UnitModel* shown) {
    if (!HintedDialog::open("View/Unit_Detail_PotentialAbility.ccbi")) return false;
    view = screen;
    unit = shown;
    // The keeper answers through this dialog's success and fail methods, so it is bound before any
    // button can send something.
    keeper = UnitDetailKeeper::create(unit);
    keeper->setDelegate(this);
    layout->setShown("Open_Animation", false);
    layout->setText("Deep-Log_name", Number::format(unit->getBaseUnitId(), "Deep-Log[%05d]"));
    for (const char* name : {"btn_left", "btn_right", "btn_increase", "btn_decrease", "DeepLogUnit_button"})
        layout->AddInputDelegate(name, this);
    for (const char* name : {"btn_increase", "btn_decrease"}) {
        if (auto* button = layout->GetUIComponentAtAll<UINodeButton>(name))
            button->setPressedRepeatedly(true);
    }
    Node* place = layout->GetUIComponent("scrollAnchor");
    scrollView = Quorvane::ScrollView::create(place->getContentSize());
    scrollView->setDirection(engine::ScrollDirection::vertical);
    scrollBar = Quorvane::ScrollBar::create(scrollView);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    scrollBar->setMargin(Vec2(10, 0));
    place->addChild(scrollBar);
    // Needs the scroll view and its bar, which it fills and resets. It also moves the list to the
    // last open step, hence the offset is put back to the top afterwards.
    showSteps();
    scrollView->setGLContentOffset({});
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("deep_log_dialog_close_event", [this](auto*) { leave(); }), this);
    return true;
}

// Another unit of the line may have taken points meanwhile, or this one, on a screen above.
void Dialog::onEnter() {
    HintedDialog::onEnter();
    unit->load(unit->getSeq());
    unit->setPotentialPoint(unit->getPotentialPoint());  // its figures are worked out anew
    showSteps();
}

// ---- The steps ----

void Dialog::computeUnlockPointMap() {
    // Only neighbours are compared, so potentials must come in ascending order of their points;
    // countOpen and costOf rely on that too. Values 10, 10 and 30 make two steps, the first with
    // two lines of words.
    steps.clear();
    for (const PotentialAbilityModel* potential : unit->getPotentials()) {
        if (!steps.empty() && steps.back().points == potential->getUnlockValue())
            steps.back().words += "\n" + potential->getDescription();
        else
            steps.push_back({potential->getUnlockValue(), potential->getDescription()});
    }
    // Has to be known before the loop below, because costOf counts from it.
    openCount = countOpen();
    const int available = UnitModel::getAvailablePotentialPoint(unit->getBaseUnitId());
    // The size is tested before the cost, which keeps costOf within the list. With steps at 10,
    // 30, 60 and 100, 10 points spent and 55 available, one step is open; two more cost 50 and
    // three cost 90, so `most` becomes 2.
    chosen = most = 0;
    while (openCount + static_cast<std::size_t>(most) < steps.size() && costOf(most + 1) <= available) ++most;
}

std::size_t Dialog::countOpen() const {
    // A step whose points equal those spent is open. This reads the unit's present points, whereas
    // `openCount` keeps the number from the last computeUnlockPointMap.
    const int spent = unit->getPotentialPoint();
    return static_cast<std::size_t>(
        std::find_if(steps.begin(), steps.end(), [spent](const Step& step) { return step.points > spent; }) -
        steps.begin());
}

// Of so many further steps together.
int Dialog::costOf(int count) const {
    // A step's points are a total from the first, so the last of the chosen steps already contains
    // those before it. With 10 spent and the next steps at 30 and 60, two cost 60 - 10 = 50.
    // `count` may not go beyond the locked steps.
    return count < 1
               ? 0
               : steps[openCount + static_cast<std::size_t>(count) - 1].points - unit->getPotentialPoint();
}

// The list stays where it was.
void Dialog::showSteps() {
    // First the steps, as the rows are built from them; updatePoints comes last, as it needs the
    // new locked rows. The choice falls back to 0 here.
    computeUnlockPointMap();
    const Vec2 offset = scrollView->getGLContentOffset();
    scrollView->setContainer(createContents(layout->GetUIComponent("scrollAnchor")->getContentSize()));
    scrollView->setGLContentOffset(offset);
    scrollBar->resetPosition();
    updatePoints();
}

Node* Dialog::createContents(Size size) {
    constexpr float kAbove = 5;
    Node* rows = Node::create();
    // The rows held here belong to the container that is about to be replaced.
    lockedRows.clear();
    float y = -kAbove;
    // One entry more than there are steps: rowEnds[i] is the upper and rowEnds[i + 1] the lower
    // edge of row i. Row heights of 60.5 and 60 give 0, 65 and 125, with the margin of 5 counted
    // to the first row.
    rowEnds = {0};
    int before = 0;
    for (std::size_t i = 0; i < steps.size(); ++i) {
        auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/Unit_Detail_PotentialAbility_Content.ccbi");
        row->setText("txt_Description", steps[i].words);
        growWithWords(row);
        const float height = row->getContentSize().height;
        row->setPosition(size.width / 2, y - height / 2);
        rows->addChild(row);
        for (const char* label : {"txt_OpenDeepLog", "txt_OpenDeepLog2"})
            row->setText(label, std::to_string(steps[i].points - before));
        // Shows what this step takes beyond the one before: steps at 10 and 30 read "10" and "20".
        before = steps[i].points;
        UILayer* icon = row->GetChildLayer("icon");
        icon->setText("value_normal", std::to_string(i + 1));
        icon->setShown("shine", false);
        row->playTimeline(i < openCount ? "potentialAbility" : "PotentialAbility_Lock");
        // Kept in the order of the steps, so lockedRows[i] is the row of steps[openCount + i].
        if (i >= openCount) lockedRows.pushBack(row);
        y = std::trunc(y - height);
        rowEnds.push_back(-y);
    }
    Node* container = Node::create();
    container->setContentSize(Size(size.width, -y));
    // The rows were laid downwards from 0; lifting them by the full height brings them into the
    // container, whose origin is below.
    rows->setPosition(0, -y);
    container->addChild(rows);
    return container;
}

// ---- Choosing how many ----

void Dialog::choose(int further) {
    // A fast step past the end lands on the limit: 7 chosen of at most 12, plus 10, gives 12.
    chosen = std::clamp(chosen + further, 0, most);
    updatePoints();
}

void Dialog::updatePoints() {
    const bool isLocked = !lockedRows.empty();
    // Exactly one of these three is shown: something can be chosen, the points are too few, or
    // nothing is locked. A unit without potentials falls under the last.
    layout->setShown("node_count_select", most > 0);
    layout->setShown("node_shortage", most < 1 && isLocked);
    layout->setShown("node_complete", most < 1 && !isLocked);
    if (steps.empty())
        layout->setText(
            "label_no_potentials",
            text(UnitModel::isPotentialActivated() ? "MESSAGE_NO_POTENTIALS" : "MESSAGE_WAITING_POTENTIALS"));
    showPoints(UnitModel::getAvailablePotentialPoint(unit->getBaseUnitId()));
    const bool canMore = chosen < most;
    const bool canLess = chosen > 0;
    // btn_left opens the chosen steps, so like btn_decrease it needs at least one.
    for (const auto& [name, on] :
         {std::pair("btn_increase", canMore), {"btn_decrease", canLess}, {"btn_left", canLess}}) {
        if (auto* button = dynamic_cast<UIInputComponent*>(layout->GetUIComponentAtAll(name)))
            button->SetEnabled(on);
        layout->setShown(name + std::string("_disabled"), !on);
    }
    for (std::size_t i = 0; i < lockedRows.size(); ++i)
        lockedRows[i]->playTimeline(i < static_cast<std::size_t>(chosen) ? "PotentialAbility_select"
                                                                         : "PotentialAbility_Lock");
    scrollToChosen();
}

void Dialog::showPoints(int available) {
    // The shortage branch may ask for costOf(1), because a locked row means that there is a next
    // step. When all are open, neither set of labels is touched.
    if (most > 0) {
        layout->setText("label_quantity", std::to_string(chosen));
        layout->setText("before_Deep-Log_label", std::to_string(available));
        layout->setText("after_Deep-Log_label", std::to_string(available - costOf(chosen)));
    } else if (!lockedRows.empty()) {
        layout->setText("label_point_shortage",
                        Number::format(unit->getBaseUnitId(), text("CAPTION_DEEP_LOG_SHORTAGE")));
        layout->setText("label_point_required", std::to_string(costOf(1)));
        layout->setText("label_point_possession", std::to_string(available));
    }
}

void Dialog::scrollToChosen() {
    if (lockedRows.empty()) return;
    // Index of the lower edge of the last chosen row, or of the last open one while nothing is
    // chosen. It stays within `rowEnds`, as `chosen` never exceeds `most`.
    const std::size_t last = openCount + static_cast<std::size_t>(chosen);
    const float end = rowEnds[last], begin = last > 0 ? rowEnds[last - 1] : 0;
    const float room = scrollView->getViewSize().height;
    Vec2 offset = scrollView->getGLContentOffset();
    // Moves the list no further than needed. With a row from 125 to 185, a view 100 high and an
    // offset of 0, the new offset is 85; a row that is wholly in view changes nothing.
    if (end - room > offset.y)
        offset.y = end - room;
    else if (begin < offset.y)
        offset.y = begin;
    else
        return;
    scrollView->setGLContentOffset(offset);
}

// ---- The buttons ----

// A held button goes on by itself, faster after a while.
void Dialog::OnPressed(Touch*, Node* node, int repeat) {
    constexpr int kSlowSteps = 9, kFast = 10;
    const std::string name = UIInputComponent::nameOf(node);
    // The first nine repeats count 1 each, from the tenth on 10 each.
    const int step = repeat > kSlowSteps ? kFast : 1;
    if (name == "btn_increase") choose(step);
    if (name == "btn_decrease") choose(-step);
}

void Dialog::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_left") {
        askToOpen();
    } else if (name == "btn_right") {
        leave();
    } else if (name == "btn_increase") {
        choose(1);
    } else if (name == "btn_decrease") {
        choose(-1);
    } else if (name == "DeepLogUnit_button") {
        DeepLogDialogLayer::show(view, unit);
    }
}

void Dialog::askToOpen() {
    if (chosen < 1) return;
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        // Any other button leaves the choice as it was.
        if (button == DialogLayer::OK) open();
    };
    DialogLayer::showOKCancelDialog(
        Number::format(unit->getBaseUnitId(), costOf(chosen), chosen, text("CONFIRM_UNLOCK_POTENTIALS")),
        engine::whileAlive(this, answered));
}

void Dialog::open() {
    // Must be taken before the request, since the report in opened compares these figures with the
    // later ones.
    before = figures();
    loading = LoadingLayer::hold(this);
    // Sends the points to be added, not the new total.
    keeper->setPotentialPoint(costOf(chosen));
}

Dialog::Figures Dialog::figures() const {
    // The order must match kLines in opened, which pairs figures and texts by index.
    return {unit->getHpTotal(), unit->getAttackTotal(), unit->getHealTotal(), unit->getDefenseTotal(),
            unit->getPotentialBug()};
}

// ---- The answer ----

void Dialog::failSetPotentialPoint(int code) {
    giveUp(loading, code);
}

void Dialog::successSetPotentialPoint() {
    loading = nullptr;
    // Captured by the callback below, so touches stay held back until the animation has ended.
    const auto touches = TouchInterceptor::hold(this);
    // The unit already has its new points while `openCount` is still the old number; the rows
    // between the two are those just opened. That is why showSteps has to wait until opened.
    const std::size_t now = countOpen();
    for (std::size_t i = 0; i < lockedRows.size() && openCount + i < now; ++i)
        lockedRows[i]->playTimeline("PotentialAbility_Open");
    // Brings the lower edge of the last opened row to the lower edge of the view.
    scrollView->setGLContentOffset(
        Vec2(scrollView->getGLContentOffset().x, rowEnds[now] - scrollView->getViewSize().height));
    UILayer* change = layout->GetChildLayer("Open_Animation");
    // From two open steps to four it reads 2 and 4. If none was open there is no earlier number to
    // show: both labels get the new one, and the "first" timeline plays.
    change->setText("value_before", std::to_string(openCount > 0 ? openCount : now));
    change->setText("value_after", std::to_string(now));
    change->setVisible(true);
    Drelm::Framework::UI::playTimelineThen(change, openCount > 0 ? "second" : "first",
                                           engine::whileAlive(this, [this, touches] { opened(); }));
}

void Dialog::opened() {
    layout->setShown("Open_Animation", false);
    showSteps();
    // Sent after the steps are renewed, for listeners that show the unit's figures.
    getEventDispatcher()->dispatchCustomEvent("status_changed_event");
    constexpr const char* kLines[] = {"MESSAGE_UNLOCKED_HP", "MESSAGE_UNLOCKED_ATTACK",
                                      "MESSAGE_UNLOCKED_HEAL", "MESSAGE_UNLOCKED_DEFENSE",
                                      "MESSAGE_UNLOCKED_POTENTIAL_BUG"};
    const Figures now = figures();
    std::string report = text("MESSAGE_POTENTIAL_UNLOCKED") + "\n";
    for (std::size_t i = 0; i < now.size(); ++i)
        report += "\n" + Number::format(before[i], now[i], text(kLines[i]));
    DialogLayer::showOKDialog(report, nullptr);
}
