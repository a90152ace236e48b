#include "Classes/View/Widget/List/BasicMenuList.h"

#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/BonusBalloon.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"

using Drelm::Framework::UI::UILayer;
using State = UnlockContentsModel::State;

namespace {

constexpr int kBalloonTag = 101;
constexpr float kBalloonDelay = 0.1f;

const char* layoutOf(int kind) {
    switch (kind) {
        case BasicMenuList::Red:
            return "View/BasicMenuListItem_Red.ccbi";
        case BasicMenuList::BlueSmall:
            return "View/BasicMenuListItem_Blue_Small.ccbi";
        case BasicMenuList::BlueNoIcon:
            return "View/BasicMenuListItem_Blue_NoIcon.ccbi";
        default:
            return "View/BasicMenuListItem_Blue.ccbi";
    }
}

void showIfThere(UILayer* entry, const char* name, bool on) {
    if (Node* node = entry->getOptionalComponent(name)) node->setVisible(on);
}

}  // namespace

BasicMenuList* BasicMenuList::create(const Items& items, Size view, float topMargin, float bottomMargin) {
    return engine::make<BasicMenuList>(items, view, topMargin, bottomMargin);
}

bool BasicMenuList::init(const Items& items, Size view, float top, float bottom) {
    source = RefPtr<BasicMenuListDataSource>::adopt(new BasicMenuListDataSource(items));
    if (!ResponsiveMultiColumnTableView::init(source, view, nullptr, top, bottom)) return false;
    setDelegate(source);
    return true;
}

void BasicMenuList::onEnter() {
    ResponsiveMultiColumnTableView::onEnter();
    if (std::exchange(refreshOnReturn, false)) updateAllUsedCells();
}

void BasicMenuList::onExit() {
    refreshOnReturn = true;
    ResponsiveMultiColumnTableView::onExit();
}

BonusBalloon* BasicMenuList::balloonOf(long index) const {
    engine::TableViewCell* cell = cellAtIndex(index);
    ResponsiveRootNode* root = cell ? rootOf(cell) : nullptr;
    auto* entry = root ? dynamic_cast<UILayer*>(root->getChildByTag(ResponsiveRootNode::kTag)) : nullptr;
    Node* anchor = entry ? entry->getOptionalComponent("bonusAnchor") : nullptr;
    return anchor ? dynamic_cast<BonusBalloon*>(anchor->getChildByTag(kBalloonTag)) : nullptr;
}

void BasicMenuList::transit(std::function<void()> done) {
    Vector<BonusBalloon*> balloons;
    for (long index = 0; index < source->numberOfCellsInTableView(this); ++index) {
        if (BonusBalloon* balloon = balloonOf(index)) {
            balloon->hide();
            balloons.pushBack(balloon);
        }
    }
    ResponsiveTableViewTransitions::transit(this, [balloons, done = std::move(done)] {
        float delay = 0;
        for (BonusBalloon* balloon : balloons) {
            balloon->runAction(
                engine::Sequence::create(engine::DelayTime::create(delay),
                                         engine::CallFunc::create([balloon] { balloon->showAppear(); })));
            delay += kBalloonDelay;
        }
        if (done) done();
    });
}

// ---- Rows ----

Size BasicMenuList::BasicMenuListDataSource::tableCellSizeForIndex(engine::TableView*, long index) {
    const BasicMenuListItem& item = *items.at(static_cast<std::size_t>(index));
    if (item.createNode) return item.nodeSize;
    return Size(item.kind == BlueSmall ? 270 : 540, 130);
}

engine::TableViewCell* BasicMenuList::BasicMenuListDataSource::tableCellAtIndex(engine::TableView* table,
                                                                                long index) {
    const BasicMenuListItem& item = *items.at(static_cast<std::size_t>(index));
    if (item.kind == Custom && item.createNode) {
        ListRow row = emptyRow(table, index);
        Node* node = item.createNode();
        node->setPosition(Vec2(row.root->getContentSize()) * 0.5f);
        row.root->addChild(node, 0, ResponsiveRootNode::kTag);
        return row.cell;
    }
    ListRow row = listRow(table, index, layoutOf(item.kind));
    row.content->playTimeline("Default Timeline");
    fill(row.content, item);
    return row.cell;
}

void BasicMenuList::BasicMenuListDataSource::fill(UILayer* entry, const BasicMenuListItem& item) {
    if (!item.iconFile.empty()) entry->setPicture("ico_FriendList", item.iconFile);
    entry->setText("lab_MenuText", item.title);
    entry->setText("lab_Description", item.description);
    if (item.bonusRate > 0) {
        BonusBalloon::Bonus bonus;
        bonus.rate = item.bonusRate;
        BonusBalloon* balloon = BonusBalloon::create(bonus);
        entry->GetUIComponent("bonusAnchor")->addChild(balloon, 0, kBalloonTag);
        balloon->show();
    }
    showIfThere(entry, "gray", !item.enabled);
    showLock(entry, item.unlockFunction);
    if (item.badgeCount > 0) {
        Badge* badge = BalloonBadge::create();
        badge->showCount(item.badgeCount);
        entry->GetUIComponent("badge_anchor")->addChild(badge);
    }
    entry->GetUIComponent("bergen_badge")->setVisible(item.bergenBadge);
    entry->GetUIComponent("new")->setVisible(item.isNew);
    showIfThere(entry, "attention", item.attention);
    showIfThere(entry, "GhostPoint", item.ghostPointVisible);
    if (auto* points = entry->getOptionalComponent<engine::Label>("txt_GhostPoint"))
        points->setString(Quorvane::Number::separate(item.ghostPoint));
}

void BasicMenuList::BasicMenuListDataSource::showLock(UILayer* entry,
                                                      UnlockContentsModel::Function function) {
    const State state = UnlockContentsModel::getState(function);
    showIfThere(entry, "unlock_animation", false);
    showIfThere(entry, "unlock_contents", state != State::Unlocked);
    if (state == State::Unlocked) return;
    showIfThere(entry, "bonusAnchor", false);
    auto* criteria = entry->getOptionalComponent<engine::Label>("unlock_text");
    auto* feature = UnlockContentsModel::createFrom(function);
    if (criteria && feature) {
        outlineCaption(criteria, 28, {136, 127, 3, 255}, 0);
        criteria->setString(feature->getUnlockCriteriaText());
    }
    if (state != State::Pending) return;
    entry->runAction(engine::CallFunc::create([entry, function] { open(entry, function); }));
}

// The feature counts as open also when the player leaves in the middle of it.
void BasicMenuList::BasicMenuListDataSource::open(UILayer* entry, UnlockContentsModel::Function function) {
    auto opened = [function, shown = engine::WeakPtr<UILayer>(entry), hold = TouchInterceptor::hold(entry)] {
        if (auto* feature = UnlockContentsModel::createFrom(function)) {
            feature->setState(State::Unlocked);
            feature->save();
        }
        Node* anchor = shown ? shown->getOptionalComponent("bonusAnchor") : nullptr;
        if (!anchor) return;
        anchor->setVisible(true);
        if (auto* balloon = dynamic_cast<BonusBalloon*>(anchor->getChildByTag(kBalloonTag)))
            balloon->showAppear();
    };
    if (UILayer* shine = entry->getOptionalComponent<UILayer>("unlock_animation")) {
        shine->setVisible(true);
        shine->playTimeline("Default Timeline");
    }
    Drelm::Framework::UI::playTimelineThen(entry, "Open Lock", opened);
}

void BasicMenuList::BasicMenuListDataSource::tableCellTouched(engine::TableView*,
                                                              engine::TableViewCell* cell) {
    // What it leads to may replace the list.
    const RefPtr<BasicMenuListItem> item = items.at(static_cast<std::size_t>(cell->getTag()));
    if (!item->enabled) return;
    auto* feature = UnlockContentsModel::createFrom(item->unlockFunction);
    if (feature && feature->getState() == State::Locked) {
        UnlockCriteriaDialogLayer::showDialog(feature, nullptr, false);
        if (item->onLockedTap) item->onLockedTap();
        return;
    }
    if (item->target && item->selector) (item->target->*item->selector)(cell);
    if (item->onTap) item->onTap();
}
