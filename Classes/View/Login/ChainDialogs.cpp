/*
 * Makes the picture dialogs that open one after another, all built on ImageDialog. Its init stays
 * invisible until the picture has loaded, then sets it as content and appears. EffectDialog adds
 * particles and a sound, and AdvertiseDialog shows a product's poster and can lead on to its
 * details. The static show methods make a dialog and pass it to present, which sets the buttons
 * and shows it; the caller's callback runs when a button is pressed.
 */
#include "Classes/View/Login/ChainDialogs.h"

#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/runtime/Director.h"

using Communicator = BackgroundCommunicator;

namespace {

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("MyPageView", key);
}

template <class Dialog, class... Captions>
Dialog* present(Dialog* dialog, DialogLayer::DialogType type, const Captions&... captions) {
    // A dialog whose making failed ends here, without any callback; the caller sees it from the
    // null.
    if (!dialog) return nullptr;
    dialog->setDialogType(type, captions...);
    dialog->show();
    return dialog;
}

engine::ParticleSystem* makeParticles(const std::string& name) {
    auto* particles = engine::ParticleSystem::create("asset/images/effect/" + name + ".plist");
    particles->setPosition(Vec2(engine::Director::getInstance()->getWinSize() / 2));
    return particles;
}

}  // namespace

// ---- A picture ----

Communicator::ImageDialog::Pressed Communicator::ImageDialog::whichever(const Next& next) {
    // Adapts a callback that doesn't care which button it was. `next` is copied, as the press
    // comes after the caller has returned, and may be empty.
    return [next](ButtonID) {
        if (next) next();
    };
}

bool Communicator::ImageDialog::init(const std::string& imageName, const Pressed& pressed) {
    auto answered = [pressed](Quorvane::DialogLayerBase*, ButtonID button) {
        if (pressed) pressed(button);
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    setVisible(false);
    // The callback's copy of this RefPtr keeps the picture alive while it loads, since it has no
    // parent before setContent.
    RefPtr<Quorvane::QuorSprite> picture = Quorvane::QuorSprite::create();
    // The player may close the dialog before the picture arrives; whileAlive then keeps the
    // callback from touching it.
    const std::function<void()> loaded = engine::whileAlive(this, [this, picture] {
        setContent(picture);
        setVisible(true);
    });
    picture->setTexture(ImageStore::getImage(imageName), loaded, false);
    return true;
}

Communicator::ImageDialog* Communicator::ImageDialog::showDialog(const std::string& imageName,
                                                                 const Next& next) {
    return present(engine::make<ImageDialog>(imageName, whichever(next)), DialogType::OK);
}

Communicator::ImageDialog* Communicator::ImageDialog::showTwoButtonDialog(const std::string& imageName,
                                                                          const std::string& leftCaption,
                                                                          const std::string& rightCaption,
                                                                          const Pressed& pressed) {
    return present(engine::make<ImageDialog>(imageName, pressed), DialogType::TwoButton, leftCaption,
                   rightCaption, "");
}

// ---- With effects ----

bool Communicator::EffectDialog::init(const std::string& imageName, const Next& next) {
    // Drawing order: the shine at 10 lies behind the panel at 20, the splash at 30 in front of it.
    constexpr int kBehind = 10, kPanel = 20, kBefore = 30;
    constexpr float kPause = 0.5f;
    // This comes first because `layout`, used below, belongs to the base dialog.
    if (!ImageDialog::init(imageName, whichever(next))) return false;
    setBackgroundColor(engine::Color4B(0, 0, 0, 204));
    layout->setLocalZOrder(kPanel);
    addChild(makeParticles("pfx_DialogSplash"), kBefore);
    auto shine = [this] {
        addChild(makeParticles("pfx_DialogBack"), kBehind);
        Quorvane::AudioManager::getInstance()->playEffect("sse_046");
    };
    // The splash is there from the start, the shine and the sound follow half a second later. The
    // action runs on the dialog itself and goes with it, so `shine` can hold a plain `this`.
    runAction(engine::Sequence::create(engine::DelayTime::create(kPause), engine::CallFunc::create(shine)));
    return true;
}

Communicator::EffectDialog* Communicator::EffectDialog::showDialog(const std::string& imageName,
                                                                   const Next& next) {
    return present(engine::make<EffectDialog>(imageName, next), DialogType::OK);
}

// ---- An offer ----

bool Communicator::AdvertiseDialog::init(Quorvane::PurchaseModel* product, const Next& next) {
    // The dialog holds the product by RefPtr, so that it is still there when the button is
    // pressed.
    auto pressed = [product = RefPtr<Quorvane::PurchaseModel>(product), next](ButtonID button) {
        // The detail dialog takes over `next`, hence the return: calling it here as well would go
        // on twice. If that dialog can't be made, or another button was pressed, `next` is called
        // below.
        if (button == Button1 && PurchaseDetailDialogLayer::showDialog(product, nullptr, next)) return;
        if (next) next();
    };
    return ImageDialog::init(product->getPoster(), pressed);
}

Communicator::AdvertiseDialog* Communicator::AdvertiseDialog::showDialog(Quorvane::PurchaseModel* product,
                                                                         const Next& next) {
    return present(engine::make<AdvertiseDialog>(product, next), DialogType::TwoButton,
                   textOf("DIALOG_DETAIL"), textOf("DIALOG_CLOSE"), "");
}
