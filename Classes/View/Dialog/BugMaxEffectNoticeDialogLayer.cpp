#include "Classes/View/Dialog/BugMaxEffectNoticeDialogLayer.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Folder/BugmaxEffectView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"

#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::Localized;
using Quorvane::Number;
using AnimationView = BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView;

// ---- The list ----

BugMaxEffectNoticeDialogLayer* BugMaxEffectNoticeDialogLayer::showDialog(
    const Vector<BugmaxEffectModel*>& effects, std::function<void()> detail, std::function<void()> closed,
    Node* owner) {
    auto* dialog = engine::make<BugMaxEffectNoticeDialogLayer>(effects);
    if (!dialog) return nullptr;
    dialog->detail = std::move(detail);
    dialog->closed = std::move(closed);
    dialog->show(nullptr, owner);
    return dialog;
}

BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeDialogLayer() = default;
BugMaxEffectNoticeDialogLayer::~BugMaxEffectNoticeDialogLayer() = default;

bool BugMaxEffectNoticeDialogLayer::init(const Vector<BugmaxEffectModel*>& list) {
    constexpr float kMargin = 12;
    if (!DialogLayerBase::init(nullptr, nullptr)) return false;
    effects = Vector<BugmaxEffectModel*>(list);
    shownColor = engine::Color4B(255, 255, 255, 204);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_BugMaxEF_announce_dialog.ccbi");
    Node* place = layout ? layout->GetUIComponent("scrollViewAnchor") : nullptr;
    if (!place) return false;
    content->addChild(layout);
    layout->playTimeline("Open");
    for (const char* button : {"btnLeft2", "btnRight2"}) layout->AddInputDelegate(button, this);
    table = ResponsiveTableView::create(this, place->getContentSize(), nullptr, kMargin, kMargin);
    table->setDelegate(this);
    scrollBar = Quorvane::ScrollBar::create(table);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setMargin(Vec2(-10, 0));
    place->addChild(scrollBar);
    layout->setText("caption", Number::format(My::player()->getBugmaxUnitsCount(),
                                              Localized::textOf("BugmaxEffectNoticeDialogLayer", "CAPTION")));
    return true;
}

long BugMaxEffectNoticeDialogLayer::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(effects.size());
}

engine::TableViewCell* BugMaxEffectNoticeDialogLayer::tableCellAtIndex(engine::TableView* list, long index) {
    const BugmaxEffectModel* effect = effects[static_cast<std::size_t>(index)];
    auto row = listRow(list, index, "View/Unit_BugEF_item1.ccbi");
    row.root->setEnabled(false);
    row.content->setText("name", effect->getName());
    row.content->setText("description", effect->getDescription());
    row.content->setPicture("icon", ImageStore::getImage(effect->getImageFilename()));
    row.content->setText("level",
                         Number::format(effect->getLevel(), Localized::textOf("BugmaxEffectView", "LEVEL")));
    row.content->setShown("unacquired", false);
    return row.cell;
}

void BugMaxEffectNoticeDialogLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btnLeft2") {
        DefaultTransition::pushTo(BugmaxEffectView::create(), true);
        leave(detail);
    } else if (name == "btnRight2") {
        leave(closed);
    }
}

void BugMaxEffectNoticeDialogLayer::onKeyReleased(engine::KeyCode code, Event*) {
    if (code == engine::KeyCode::back) leave(closed);
}

// Once: a tap and the back key may come in one frame.
void BugMaxEffectNoticeDialogLayer::leave(const std::function<void()>& then) {
    const RefPtr<BugMaxEffectNoticeDialogLayer> alive = this;
    const std::function<void()> function = then;
    detail = closed = nullptr;
    close();
    if (function) function();
}

// ---- The announcement ----

AnimationView* AnimationView::create(std::function<void()> finished) {
    auto* view = engine::make<AnimationView>();
    if (view) view->finished = std::move(finished);
    return view;
}

// The effect that took most units is the newest.
bool AnimationView::init() {
    if (!ViewBase::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_BugMaxEF_announce.ccbi");
    if (!layout) return false;
    addChild(layout);
    auto* shine = CCBManager::getInstance()->readFile<UILayer>("View/Unit_BugMaxEF_announce_item.ccbi");
    if (Node* place = layout->GetUIComponent("shine_anchor"); place && shine) place->addChild(shine);
    const BugmaxEffectModel* newest = nullptr;
    for (BugmaxEffectModel* effect :
         BugmaxEffectModel::getAvailableEffects(My::player()->getBugmaxUnitsCount())) {
        if (!newest || effect->getRequiredBugmaxUnits() > newest->getRequiredBugmaxUnits()) newest = effect;
    }
    layout->setShown("icon", newest != nullptr);
    if (newest) layout->setPicture("icon", ImageStore::getImage(newest->getImageFilename()));
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    playTimelineThen(layout, "Open", [this] { isOpen = true; });
    return true;
}

void AnimationView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
}

void AnimationView::onTouchEnded(Touch*, Event*) {
    if (!std::exchange(isOpen, false)) return;
    playTimelineThen(layout, "Close", [this] { leave(); });
}

void AnimationView::leave() {
    Quorvane::HierarchicalScene::whenStill(this,
                                           [this] { DefaultTransition::popToPrevious(true, finished); });
}
