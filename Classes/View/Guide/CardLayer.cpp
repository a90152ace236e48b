#include "Classes/View/Guide/CardLayer.h"

#include "Classes/View/Widget/Button/PressFeedback.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/Dialog/ModalHost.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UISpriteButton;

namespace {

constexpr int kShield = -10;
constexpr const char* kButton = "btn_TutorialOK";

}  // namespace

bool CardLayer::initCard(const engine::Color4B& veil, const std::string& layout,
                         std::function<void()> closed) {
    if (!initWithColor(veil)) return false;
    card = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(layout);
    if (!card) return false;
    addChild(card);
    card->AddInputDelegate(kButton, this);
    setFixedPriority(kShield);
    onClose = std::move(closed);
    return true;
}

// "NaviText" tells how the text looks; it can't show markup itself.
void CardLayer::showText(const std::string& text) {
    auto* look = card->GetUIComponentAtAll<engine::Label>("NaviText");
    Node* place = card->GetUIComponentAtAll("NaviTextAnchor");
    if (!look || !place) return;
    auto* label = Quorvane::MultiColorLabel::createLike(look);
    label->setDefaultColor({65, 66, 88});
    label->alignRows();
    label->setPreferredSize(look->getContentSize());
    label->setString(text);
    place->addChild(label);
    look->setVisible(false);
}

// ---- Touches ----

void CardLayer::setButtonPriority(int priority) {
    if (auto* button = card->GetUIComponentAtAll<UISpriteButton>(kButton)) button->setFixedPriority(priority);
}

void CardLayer::setFixedPriority(int priority) {
    const int taken = priority ? priority : kShield;
    shield.set(this, taken, true, Quorvane::FixedPriorityListener::replaces);
    setButtonPriority(taken - 1);
}

// ---- Coming and going ----

void CardLayer::show() {
    engine::Scene* scene = engine::Director::getInstance()->getRunningScene();
    if (auto* host = dynamic_cast<Quorvane::ModalHost*>(scene)) return host->showModal(this);
    if (scene) scene->addChild(this, getZ());
}

void CardLayer::close() {
    if (std::exchange(isLeaving, true)) return;
    willClose();
    if (auto* button = card->GetUIComponentAtAll<UISpriteButton>(kButton)) button->SetEnabled(false);
    if (auto* button = card->GetUIComponentAtAll<PressFeedback>(kButton)) button->cancelAction();
    Quorvane::AudioManager::getInstance()->playEffect("sse_036");
    Drelm::Framework::UI::playTimelineThen(card, "Exit", engine::whileAlive(this, [this] { leave(); }));
}

void CardLayer::leave() {
    const RefPtr<CardLayer> held = this;
    if (const auto closed = std::exchange(onClose, nullptr)) closed();
    setButtonPriority(0);
    shield.remove();
    engine::Scene* scene = engine::Director::getInstance()->getRunningScene();
    auto* host = dynamic_cast<Quorvane::ModalHost*>(scene);
    // Also while its screen is covered, or it would come back with it.
    const bool isModal = host && (!getParent() || getParent() == scene);
    isModal ? host->closeModal(this) : removeFromParent();
}
