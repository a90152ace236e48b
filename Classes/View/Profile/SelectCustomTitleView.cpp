/*
 * Lets the player choose the two parts of a title from a list that depends on the tab and the
 * slot. `init` takes the present parts from the player's model and asks the keeper for the titles,
 * whose arrival fills the list. A tap on the layout changes `category` or `slot` and rebuilds the
 * list, while a tap in the list changes only `parts[slot]`. The choice goes to the keeper in
 * `removeFromStack`, and the keeper's answer ends the wait through `saving`.
 */
#include "Classes/View/Profile/SelectCustomTitleView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Profile/CustomTitleButton.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

// Indexed by slot, like `parts`: 0 is left, 1 is right.
constexpr const char *kSlotButtons[] = {"left_button", "right_button"},
                     *kSlotTexts[] = {"left_text", "right_text"};
constexpr Size kCell(271.2f, 71.1f);

// An empty part counts as -1, so it can be compared with a title's id without asking for null each
// time.
int idOf(const CustomTitleModel* title) {
    return title ? title->getId() : -1;
}

}  // namespace

bool SelectCustomTitleView::init() {
    if (!ViewBase::init()) return false;
    keeper = SelectCustomTitleKeeper::create();
    keeper->setDelegate(this);
    parts[0] = My::player()->getCustomTitle1();
    parts[1] = My::player()->getCustomTitle2();
    layout = CCBManager::getInstance()->readFile<UILayer>("View/custumtitle.ccbi");
    if (!layout) return false;
    for (const char* button : {"tuujou", "gentei", kSlotButtons[0], kSlotButtons[1]})
        layout->AddInputDelegate(button, this);
    addChild(layout);
    for (int part : {0, 1}) showPart(part);
    loading = LoadingLayer::hold(this);
    keeper->inquireTitles();
    return true;
}

void SelectCustomTitleView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "SELECT_CUSTOM_TITLE", Quorvane::Localized::textOf("SelectCustomTitleView", "CAPTION")}
        .show();
}

void SelectCustomTitleView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "tuujou") category = Type::Normal;
    if (name == "gentei") category = Type::Limited;
    // A tab leaves `slot` as it was and a slot leaves `category`, so the list is rebuilt for the
    // pair of them.
    for (int part : {0, 1}) {
        if (name == kSlotButtons[part]) slot = part;
    }
    if (!name.empty()) updateView();
}

void SelectCustomTitleView::showPart(int part) {
    layout->setText(kSlotTexts[part], parts[part] ? parts[part]->getTitle() : "");
}

// ---- The list ----

void SelectCustomTitleView::updateView() {
    auto show = [this](const char* name, bool on) { layout->GetUIComponent(name)->setVisible(on); };
    show("tab_left", category == Type::Normal);
    show("tab_right", category == Type::Limited);
    for (const auto& [side, isChosen] : {std::pair("left", slot == 0), {"right", slot == 1}}) {
        for (const char* mark : {"_blue", "_arrow"}) show((std::string(side) + mark).c_str(), isChosen);
        show((std::string(side) + "_black").c_str(), !isChosen);
    }
    // Each slot has its own source of titles. This must come before `createPanel`, which builds
    // its buttons from `titles`.
    titles =
        slot == 0 ? CustomTitleModel::getFirstTitles(category) : CustomTitleModel::getSecondTitles(category);
    Node* place = layout->GetUIComponent("scroll_anchor");
    // Every update adds a new bar and view here, so the former ones have to go or they would pile
    // up.
    place->removeAllChildren();
    auto* view = Quorvane::ScrollView::create(place->getContentSize(), createPanel(place->getContentSize()));
    view->setDirection(engine::ScrollDirection::vertical);
    view->setGLContentOffset(Vec2(), false);
    auto* bar = Quorvane::ScrollBar::create(view);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(-15, 0));
    place->addChild(bar);
}

// Two columns, from the top.
Node* SelectCustomTitleView::createPanel(const Size& size) {
    // Rounded up so that an odd title still gets a row: 5 titles make 3 rows, 213.3 high.
    const float rows = std::ceil(static_cast<float>(titles.size()) / 2);
    Node* panel = Node::create();
    // Never lower than the view. Rows are counted down from the panel's top, so a short list would
    // otherwise not start at the top of the view.
    panel->setContentSize(Size(size.width, std::max(size.height, rows * kCell.height)));
    buttons.clear();
    for (std::size_t i = 0; i < titles.size(); ++i) {
        Button* button = Button::create(titles[i]);
        if (!button) continue;
        const auto column = static_cast<float>(i % 2), row = static_cast<float>(i / 2);
        // The columns lie on either side of the middle. Index 3 is column 1, row 1: 135.6 right of
        // the middle and 106.65 below the panel's top.
        button->setPosition(size.width / 2 + (column - 0.5f) * kCell.width,
                            panel->getContentSize().height - (row + 0.5f) * kCell.height);
        button->setCallback([this](Button* tapped) { select(tapped->getTitle()); });
        button->setOn(titles[i]->getId() == idOf(parts[0]) || titles[i]->getId() == idOf(parts[1]));
        panel->addChild(button);
        buttons[titles[i]->getId()] = button;
    }
    return panel;
}

// The chosen one, tapped again, is taken off.
void SelectCustomTitleView::select(CustomTitleModel* title) {
    // A title not yet earned only shows its detail; the choice stays as it was.
    if (!title->isAchieved()) {
        DialogLayer::showOKDialog(title->getDetail(), nullptr);
        return;
    }
    // A reference, so the assignment changes the member itself. With title 12 in the slot, a tap
    // on 12 empties it and a tap on 15 replaces it.
    RefPtr<CustomTitleModel>& part = parts[slot];
    part = title->getId() == idOf(part) ? nullptr : title;
    showPart(slot);
    for (const auto& [id, button] : buttons) button->setOn(id == idOf(part));
    for (const char* name : kSlotButtons) {
        if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(name))
            button->clearHighlightCache();
    }
}

void SelectCustomTitleView::successInquireTitles() {
    loading = nullptr;
    updateView();
}

// What the device knows of them serves, too.
void SelectCustomTitleView::failInquireTitles(int code) {
    giveUp(loading, code);
}

// ---- Leaving ----

void SelectCustomTitleView::removeFromStack(Node*, Node*, engine::Action* go, engine::Action* stay) {
    // Comes before the request, because `saved` and `failed` need the two actions that are stored
    // here.
    saving.begin(this, go, stay);
    keeper->updateTitle(parts[0], parts[1]);
}

void SelectCustomTitleView::successUpdateTitle() {
    saving.saved();
}

void SelectCustomTitleView::failUpdateTitle(int code) {
    saving.failed(this, code);
}
