#include "Classes/View/Shop/PayLoginDialogLayer.h"

#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

PayLoginDialogLayer* PayLoginDialogLayer::showDialog(Ref* target, const Callback& callback,
                                                     const std::string& banner, const std::string& todayBonus,
                                                     const std::string& tomorrowBonus) {
    auto* dialog = engine::make<PayLoginDialogLayer>("", target, nullptr, callback);
    if (!dialog) return nullptr;
    dialog->setImage(banner, todayBonus, tomorrowBonus);
    dialog->setDialogType(DialogType::OneButton, Quorvane::Localized::textOf("DialogLayer", "BUTTON_OK"), "",
                          "");
    dialog->show();
    return dialog;
}

bool PayLoginDialogLayer::init(const std::string& message, Ref* target, Selector selector,
                               const Callback& callback) {
    if (!DialogLayer::init(message, target, selector, callback)) return false;
    reward = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/PayLoginRewardDialog.ccbi");
    if (!reward) return false;
    messageLabel->setVisible(false);
    layout->addChild(reward);
    setDialogSize(Size(614, 870));
    reward->ignoreAnchorPointForPosition(false);
    reward->setAnchorPoint(Vec2(0.5f, 0.5f));
    reward->setPosition(contents->getPosition() + Vec2(contents->getContentSize()) * 0.5f);
    setCloseButtonVisible(true);
    for (const char* counted : {"day", "last"}) reward->setShown(counted, false);
    setPicture("todayLogin", "flat_rate_today.png");
    setPicture("tomorrowLogin", "flat_rate_tomorrow.png");
    return true;
}

void PayLoginDialogLayer::setImage(const std::string& banner, const std::string& todayBonus,
                                   const std::string& tomorrowBonus) {
    setPicture("banner", banner);
    setPicture("todayBonus", todayBonus);
    setPicture("tomorrowBonus", tomorrowBonus.empty() ? "flat_rate_purchase_tomorrow.png" : tomorrowBonus);
}

void PayLoginDialogLayer::setPicture(const char* sprite, const std::string& image) {
    reward->setPicture(sprite, ImageStore::getImage(image));
}
