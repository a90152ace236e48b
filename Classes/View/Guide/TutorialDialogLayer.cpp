/*
 * Shows one step of a tutorial as a card with text and perhaps a picture. `showDialog` decides
 * whether there is anything to show, makes the dialog and opens it; `init` loads the picture
 * first, because its size chooses the layout, and then fills in the text. When no dialog comes
 * about, `closed` still gets its turn, so that the tutorial can go on.
 */
#include "Classes/View/Guide/TutorialDialogLayer.h"

#include "Classes/models/Resource/ImageStore.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace {

const Size kSmallPicture(574, 235);
constexpr float kFadeSeconds = 0.2f;

const char* layoutFor(const engine::Sprite* picture) {
    if (!picture) return "View/Tutorial_TextOnly.ccbi";
    const Size size = picture->getContentSize();
    // Both sides must fit: 574 x 235 is still small, 575 x 100 is not.
    const bool isSmall = size.width <= kSmallPicture.width && size.height <= kSmallPicture.height;
    return isSmall ? "View/Tutorial_WithImage2.ccbi" : "View/Tutorial_WithImage.ccbi";
}

}  // namespace

TutorialDialogLayer* TutorialDialogLayer::showDialog(const std::string& text, const std::string& image,
                                                     std::function<void()> closed,
                                                     const engine::Color4B& color) {
    // Only spaces count as blank; a line break makes the text count as words. A picture alone is
    // enough for a dialog.
    const bool isSilent = text.find_first_not_of(' ') == std::string::npos && image.empty();
    if (isSilent) {
        // Handed to the scheduler instead of being called from here.
        if (closed) engine::Director::getInstance()->getScheduler()->post(std::move(closed));
        return nullptr;
    }
    // `closed` is copied, not moved, because the branch for a failed dialog below still needs it.
    auto* dialog = engine::make<TutorialDialogLayer>(text, image, closed, color);
    if (dialog) {
        dialog->show();
    } else if (closed) {
        closed();
    }
    return dialog;
}

bool TutorialDialogLayer::init(const std::string& text, const std::string& image,
                               std::function<void()> closed, const engine::Color4B& color) {
    const std::string file = image.empty() ? "" : ImageStore::getFilePathWithCheckDownloaded(image);
    // This sprite serves to measure the picture and to show that it can be loaded; the card's own
    // sprite gets the file below. If it fails, the layout for text alone is taken.
    const engine::Sprite* picture = file.empty() ? nullptr : engine::Sprite::create(file);
    if (!initCard(color, layoutFor(picture), std::move(closed))) return false;
    showText(text);
    auto* place = card->getOptionalComponent<engine::Sprite>("ImageLoader");
    if (picture && place) place->setTexture(file);
    return true;
}

TutorialDialogLayer* TutorialDialogLayer::setFixedPriority(int priority) {
    CardLayer::setFixedPriority(priority);
    return this;
}

TutorialDialogLayer* TutorialDialogLayer::setDisplayFrame(bool visible) {
    // A layout may have no frame, and then this changes nothing.
    if (Node* frame = card->getOptionalComponent("ImageFrame")) frame->setVisible(visible);
    return this;
}

void TutorialDialogLayer::onEnter() {
    CardLayer::onEnter();
    // The opacity that the layer has on entering is the one it fades back to, so it must be read
    // before it is set to 0.
    const auto veil = getOpacity();
    setOpacity(0);
    runAction(engine::FadeTo::create(kFadeSeconds, veil));
}

void TutorialDialogLayer::onKeyReleased(engine::KeyCode code, Event*) {
    if (code == engine::KeyCode::back) close();
}
