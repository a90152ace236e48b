#include "Classes/Battle/View/Dialog/TipsDialogLayer.h"

#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::Director;

namespace {

constexpr int kAheadOfShield = -11;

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
    countdown.setFixedPriority(kAheadOfShield);
    auto stopped = [this] {
        if (isForLoop) close();
    };
    countdown.start([this] { close(); }, stopped, AutoPlayModel::getLoopCount() - (stopLoop ? 0 : 1));
}

bool TipsDialogLayer::init(const std::string& text, const std::string& title, const std::string& image,
                           int unitId, std::function<void()> closed, bool withBackground) {
    const std::string layout = getCcbiName(!image.empty(), unitId != 0, isForLoop);
    if (!initCard(engine::Color4B(255, 255, 255, 0), layout, std::move(closed))) return false;
    if (withBackground) addBackground();
    if (!isForLoop) showText(text);
    if (auto* label = card->GetUIComponentAtAll<engine::Label>("title")) label->setString(title);
    auto* picture = card->getOptionalComponent<engine::Sprite>("ImageLoader");
    if (picture && !image.empty()) picture->setTexture(ImageStore::getImage(image));
    if (auto* unit = card->getOptionalComponent<Thumbnail>("thumbnail"); unit && unitId != 0) {
        auto* model = ThumbnailViewModel::create(UnitModel::createFromId(unitId));
        model->setStatus(ThumbnailViewModel::IndicateStatuses::None);
        unit->set(model);
    }
    return true;
}

void TipsDialogLayer::addBackground() {
    constexpr float kWidth = 720, kHeight = 1136;
    auto* back = CCBManager::getInstance()->readFile<UILayer>(getBackCcbiName());
    if (!back) return;
    addChild(back, -1);
    Node* picture = back->GetUIComponent("background");
    const Size window = Director::getInstance()->getWinSize();
    if (picture) picture->setScale(std::max({1.0f, window.width / kWidth, window.height / kHeight}));
}

// ---- Touches ----

void TipsDialogLayer::setButtonPriority(int priority) {
    CardLayer::setButtonPriority(priority);
    countdown.setFixedPriority(priority);
}

void TipsDialogLayer::onKeyReleased(engine::KeyCode code, Event*) {
    if (code == engine::KeyCode::back && My::player()->isTutorialBattleCompleted()) close();
}
