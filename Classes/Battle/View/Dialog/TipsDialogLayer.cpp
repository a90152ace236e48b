#include "Classes/Battle/View/Dialog/TipsDialogLayer.h"

#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Widget/Button/PressFeedback.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/Dialog/ModalHost.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::Director;

namespace {

constexpr int kZ = 99999998;
constexpr int kShield = -10;
constexpr const char* kButton = "btn_TutorialOK";

}  // namespace

TipsDialogLayer* TipsDialogLayer::create(const std::string& text, const std::string& title,
                                         const std::string& image, int unitId, std::function<void()> closed,
                                         bool withBackground, bool autoLoop, bool stopLoop) {
    auto dialog = RefPtr<TipsDialogLayer>::adopt(new TipsDialogLayer);
    dialog->isForLoop = stopLoop && text.empty() && title.empty();
    if (!dialog->init(text, title, image, unitId, std::move(closed), withBackground)) return nullptr;
    const bool isLast = stopLoop && AutoPlayModel::getLoopCount() >= AutoPlayModel::getLoopTotalCount();
    if (autoLoop && AutoPlayModel::getAutomaticallyLoop() && !isLast) dialog->showStopLoopButton(stopLoop);
    return engine::pooled(dialog);
}

TipsDialogLayer* TipsDialogLayer::showDialog(const std::string& text, const std::string& title,
                                             const std::string& image, int unitId,
                                             std::function<void()> closed, bool withBackground, bool autoLoop,
                                             bool stopLoop) {
    auto* dialog = create(text, title, image, unitId, std::move(closed), withBackground, autoLoop, stopLoop);
    if (dialog) dialog->show();
    return dialog;
}

std::string TipsDialogLayer::getCcbiName(bool hasImage, bool hasUnit, bool onlyForLoop) const {
    return hasUnit       ? "View/Tips_TextOnly_98.ccbi"
           : hasImage    ? "View/Tips_WithImage.ccbi"
           : onlyForLoop ? "View/Tips_Only_StopLoopButton.ccbi"
                         : "View/Tips_TextOnly.ccbi";
}

void TipsDialogLayer::showStopLoopButton(bool stopLoop) {
    auto* layer = CCBManager::getInstance()->readFile<UILayer>("View/Auto_Gring_count_down.ccbi");
    if (!layer) return;
    addChild(layer, 1);
    // Beside the button that ends the loop during the battle.
    const auto* battle = Battle::BattleSceneBase::getInstance();
    if (const auto* footer = battle ? battle->getFooterLayer() : nullptr)
        layer->setPosition(convertToNodeSpace(footer->getAutoStopButtonPos()));
    countdown.init(layer);
    countdown.setFixedPriority(kShield - 1);
    auto stopped = [this] {
        if (isForLoop) close();
    };
    countdown.start([this] { close(); }, stopped, AutoPlayModel::getLoopCount() - (stopLoop ? 0 : 1));
}

bool TipsDialogLayer::init(const std::string& text, const std::string& title, const std::string& image,
                           int unitId, std::function<void()> closed, bool withBackground) {
    if (!initWithColor(engine::Color4B(255, 255, 255, 0))) return false;
    if (withBackground) addBackground();
    card = CCBManager::getInstance()->readFile<UILayer>(getCcbiName(!image.empty(), unitId != 0, isForLoop));
    if (!card) return false;
    addChild(card);
    card->AddInputDelegate(kButton, this);
    setButtonPriority(kShield - 1);
    shield.set(this, kShield, true, Quorvane::FixedPriorityListener::replaces);
    if (!isForLoop) showText(text);
    if (auto* label = card->GetUIComponentAtAll<engine::Label>("title")) label->setString(title);
    auto* picture = card->getOptionalComponent<engine::Sprite>("ImageLoader");
    if (picture && !image.empty()) picture->setTexture(ImageStore::getImage(image));
    if (auto* unit = card->getOptionalComponent<Thumbnail>("thumbnail"); unit && unitId != 0) {
        auto* model = ThumbnailViewModel::create(UnitModel::createFromId(unitId));
        model->setStatus(ThumbnailViewModel::IndicateStatuses::None);
        unit->set(model);
    }
    onClose = std::move(closed);
    return true;
}

void TipsDialogLayer::addBackground() {
    constexpr float kWidth = 720, kHeight = 1136;
    auto* back = CCBManager::getInstance()->readFile<UILayer>(getBackCcbiName());
    if (!back) return;
    addChild(back);
    Node* picture = back->GetUIComponent("background");
    const Size window = Director::getInstance()->getWinSize();
    if (picture) picture->setScale(std::max({1.0f, window.width / kWidth, window.height / kHeight}));
}

// "NaviText" tells how the text looks; it can't show markup itself.
void TipsDialogLayer::showText(const std::string& text) {
    auto* look = card->GetUIComponentAtAll<engine::Label>("NaviText");
    Node* place = card->GetUIComponentAtAll("NaviTextAnchor");
    if (!look || !place) return;
    auto* label = Quorvane::MultiColorLabel::createLike(look);
    label->setDefaultColor({65, 66, 88});
    label->setPreferredSize(look->getContentSize());
    label->setString(text);
    place->addChild(label);
    look->setVisible(false);
}

// ---- Touches ----

void TipsDialogLayer::setButtonPriority(int priority) {
    using Drelm::Framework::UI::Component::UISpriteButton;
    if (auto* button = card->GetUIComponentAtAll<UISpriteButton>(kButton)) button->setFixedPriority(priority);
}

void TipsDialogLayer::setFixedPriority(int priority) {
    ahead.set(this, priority, true, Quorvane::FixedPriorityListener::replaces);
    setButtonPriority(priority ? priority - 1 : 0);
    countdown.setFixedPriority(priority ? priority - 1 : 0);
}

void TipsDialogLayer::onKeyReleased(engine::KeyCode code, Event*) {
    if (code == engine::KeyCode::back && My::player()->isTutorialBattleCompleted()) close();
}

// ---- Coming and going ----

void TipsDialogLayer::show() {
    engine::Scene* scene = Director::getInstance()->getRunningScene();
    if (auto* host = dynamic_cast<Quorvane::ModalHost*>(scene)) return host->showModal(this);
    if (scene) scene->addChild(this, kZ);
}

void TipsDialogLayer::close() {
    if (std::exchange(isLeaving, true)) return;
    countdown.cancel();
    using Drelm::Framework::UI::Component::UISpriteButton;
    if (auto* button = card->GetUIComponentAtAll<UISpriteButton>(kButton)) button->SetEnabled(false);
    if (auto* button = card->GetUIComponentAtAll<PressFeedback>(kButton)) button->cancelAction();
    Quorvane::AudioManager::getInstance()->playEffect("sse_036");
    Drelm::Framework::UI::playTimelineThen(card, "Exit", [self = engine::WeakPtr<TipsDialogLayer>(this)] {
        if (self.get()) self->leave();
    });
}

void TipsDialogLayer::leave() {
    const RefPtr<TipsDialogLayer> held = this;
    if (const auto closed = std::exchange(onClose, nullptr)) closed();
    setButtonPriority(0);
    shield.remove();
    engine::Scene* scene = Director::getInstance()->getRunningScene();
    auto* host = dynamic_cast<Quorvane::ModalHost*>(scene);
    host&& getParent() == scene ? host->closeModal(this) : removeFromParent();
}
