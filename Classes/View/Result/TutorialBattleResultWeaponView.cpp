#include "Classes/View/Result/TutorialBattleResultWeaponView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/TutorialCustomDialogLayer.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::UI::Component::UIInputComponent;
using engine::whileAlive;

namespace {

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("BattleResultWeaponView", key);
}

Node* tell(const char* key, std::function<void()> then) {
    constexpr engine::Color4B kVeil(255, 255, 255, 204);
    return TutorialDialogLayer::showDialog(textOf(key), std::move(then), kVeil);
}

}  // namespace

// Whose leader can't take it is only led through.
void TutorialBattleResultWeaponView::onEnter() {
    BattleResultWeaponView::onEnter();
    UnitModel* leader = My::currentTeam() ? My::currentTeam()->getLeader() : nullptr;
    const bool hasRoom = leader && !leader->getWeaponSlots().empty() &&
                         leader->getWeaponSlots().front()->getType() == UnitModel::WeaponSlotType::Free &&
                         leader->getWeapons().empty();
    Quorvane::HierarchicalScene::whenStill(this, [this, hasRoom] {
        // A link may have led away from a dialog, which is there again and goes on.
        if (std::exchange(hasBegun, true) && MainScene::currentScene()->topDialog()) return;
        if (!hasRoom) return void(GuidedTap::button(this, layoutLayer, "btn_close"));
        tell("TUTORIAL_1", whileAlive(this, [this] { GuidedTap::row(this, weaponTable, 0); }));
    });
}

void TutorialBattleResultWeaponView::tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) {
    if (cell->getIndex() != 0 || !selectedInfos.empty()) return;
    BattleResultWeaponView::tableCellTouched(table, cell);
    tell("TUTORIAL_2", whileAlive(this, [this] { GuidedTap::button(this, layoutLayer, "btn_ok"); }));
}

void TutorialBattleResultWeaponView::OnTouchEnded(Touch* touch, Node* node) {
    if (UIInputComponent::nameOf(node) != "btn_detail") BattleResultWeaponView::OnTouchEnded(touch, node);
}

void TutorialBattleResultWeaponView::askToSettle(const std::string& question,
                                                 const DialogLayer::Callback& answered) {
    auto* dialog = DialogLayer::showYesNoDialog(question, answered, this);
    if (auto* lesson = dynamic_cast<TutorialCustomDialogLayer*>(dialog)) lesson->showTutorial();
}

void TutorialBattleResultWeaponView::gotoNextView() {
    restartDialog = RestartDialog::show(whileAlive(this,
                                                   [this](const std::string& button) {
                                                       if (button == "NextButton") complete();
                                                   }),
                                        this);
}

void TutorialBattleResultWeaponView::complete() {
    if (auto* dialog = std::exchange(restartDialog, nullptr)) dialog->close();
    loading = LoadingLayer::hold(this);
    tutorialKeeper = TutorialKeeper::create();
    tutorialKeeper->setDelegate(this);
    tutorialKeeper->complete(TutorialModel::Function::Accessor);
}

void TutorialBattleResultWeaponView::failComplete(int code) {
    loading = nullptr;
    showFailure(code, whileAlive(this, [this] { gotoNextView(); }));
}

void TutorialBattleResultWeaponView::successComplete() {
    constexpr float kMargin = 50;
    loading = nullptr;
    TutorialModel::complete(TutorialModel::Function::Accessor);
    auto* picture = Quorvane::QuorSprite::create("10_tutorial/Forced_tutorial/bgi_accessor.png");
    auto* label = Quorvane::LabelFactory::create(textOf("TUTORIAL_5"), 24);
    label->setTextColor(engine::Color4B(8, 154, 255, 255));
    const Size drawn = picture->getContentSize(), text = label->getContentSize() + Size(kMargin, kMargin);
    label->setDimensions(text.width, text.height);
    label->setAlignment(engine::HAlign::center, engine::VAlign::center);
    Node* content = Node::create();
    content->setContentSize(Size(std::max(drawn.width, text.width), drawn.height + text.height));
    picture->setPosition(content->getContentSize().width / 2, drawn.height / 2);
    label->setPosition(content->getContentSize().width / 2, drawn.height + text.height / 2);
    content->addChild(label);
    content->addChild(picture);
    auto* dialog = DialogLayer::showOneButtonDialog(
        "", Quorvane::Localized::textOf("MissionView", "DETAIL_CLOSE"),
        [](auto*, auto) { DefaultTransition::transitTo(TransitViews::Quest, DefaultTransition::kAlone); });
    if (dialog) dialog->setContent(content);
}

// ---- The last question ----

void TutorialBattleResultWeaponView::TutorialRestartDialog::onEnter() {
    constexpr float kUntilItStands = 0.5f;
    RestartDialog::onEnter();
    const auto begin = [this](float) {
        if (!card) showRetry();  // else a link has led away from it, and it is there again
    };
    scheduleOnce(begin, kUntilItStands, "lesson");
}

void TutorialBattleResultWeaponView::TutorialRestartDialog::showRetry() {
    card = tell("TUTORIAL_3", whileAlive(this, [this] {
                    tutorialStep = Retry;
                    Node* button = layout->GetUIComponent("RetryNoChange");
                    TutorialGrayoutLayer::showTarget(button, button->getContentSize(),
                                                     TutorialGrayoutLayer::Direction::Above,
                                                     button->getContentSize().height / 2);
                }));
}

void TutorialBattleResultWeaponView::TutorialRestartDialog::showNext() {
    card = tell("TUTORIAL_4", whileAlive(this, [this] {
                    tutorialStep = Next;
                    GuidedTap::button(this, layout, "NextButton");
                }));
}

// Any tap has the second button explained. Then only that one is left.
void TutorialBattleResultWeaponView::TutorialRestartDialog::tapped(const std::string& button) {
    if (tutorialStep == Retry) {
        tutorialStep = Waiting;
        TutorialGrayoutLayer::hide();
        showNext();
    } else if (tutorialStep == Next && button == "NextButton") {
        callback(button);
    }
}
