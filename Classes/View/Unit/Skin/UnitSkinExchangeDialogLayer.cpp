#include "Classes/View/Unit/Skin/UnitSkinExchangeDialogLayer.h"

#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/Touch.h"

using Quorvane::Number;
using Quorvane::String;
using Dialog = UnitSkinView::UnitSkinExchangeDialogLayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitSkinView", key);
}

bool isOn(const Node* node, const Touch* touch) {
    return node->getBoundingBox().containsPoint(node->getParent()->convertToNodeSpace(touch->getLocation()));
}

}  // namespace

Dialog* Dialog::show(Node* screen, UnitSkinKeeper* keeper, UILayer* skins, std::function<void()> agreed) {
    auto* dialog = engine::make<UnitSkinExchangeDialogLayer>(keeper, skins, std::move(agreed));
    if (dialog) dialog->DialogLayerBase::show(nullptr, screen);
    return dialog;
}

bool Dialog::init(UnitSkinKeeper* keeper, UILayer* skins, std::function<void()> agreed) {
    if (!open("View/Unit_Detail_UnitSkin_Exchange.ccbi")) return false;
    shownColor.a = 0;  // the skin stays in sight
    list = skins->GetUIComponent("scrollViewAnchor");
    layout->setPosition(skins->GetUIComponent("center_object")->convertToWorldSpace(Vec2()) -
                        Vec2(layout->getContentSize()) * 0.5f);
    const ItemModel* item = ItemModel::createFromId(keeper->getItemId(), false);
    const ItemModel* own = item ? My::itemOf(item->getCode()) : nullptr;
    const UnitSkinModel* skin = UnitSkinModel::createFromId(keeper->getSkinId(), 0);
    const int cost = skin ? skin->getReleaseCost() : 0;
    const long long held = own ? own->getCount() : 0;
    const bool canPay = keeper->canSkinRelease();
    layout->setShown("Dialog_1", canPay);
    layout->setShown("Dialog_2", !canPay);
    canPay ? ask(item, cost, held, agreed) : tellShortage(item, cost, held);
    return true;
}

void Dialog::ask(const ItemModel* item, int cost, long long held, const std::function<void()>& agreed) {
    layout->setText("txt_btn_yes", text("UNIT_SKIN_EXCHANGE_YES"));
    layout->setText("txt_btn_no", text("UNIT_SKIN_EXCHANGE_NO"));
    layout->setText("txt_attention_label", text("UNIT_SKIN_EXCHANGE_ATTENTION"));
    write("txt_item_name_label",
          String::format(item->getName(), std::to_string(cost), text("UNIT_SKIN_EXCHANGE_ITEM")));
    write("txt_item_change_label", Number::format(held, held - cost, text("UNIT_SKIN_EXCHANGE_ITEM_CHANGE")));
    layout->setPicture("item", ImageStore::getImage(item->getImageFilename()));
    layout->whenTapped("btn_yes", [this, agreed] { leave(agreed); });
    layout->whenTapped("btn_no", [this] { leave(); });
}

void Dialog::tellShortage(const ItemModel* item, int cost, long long held) {
    write("txt_item_label_shortage",
          String::format(item ? item->getName() : "", text("UNIT_SKIN_EXCHANGE_ATTENTION_SHORTAGE")));
    write("txt_item_cost_label", Number::format(cost, text("UNIT_SKIN_EXCHANGE_ITEM_COST")));
    write("txt_item_number_label", Number::format(held, text("UNIT_SKIN_EXCHANGE_ITEM_NUMBER")));
    if (item) layout->setPicture("item_shortage", ImageStore::getImage(item->getImageFilename()));
    layout->whenTapped("btn_ok", [this] { leave(); });
}

void Dialog::write(const char* label, const std::string& words) {
    constexpr float kSize = 22;
    auto* shown = layout->GetUIComponentAtAll<Quorvane::MultiColorLabel>(label);
    if (!shown) return;
    shown->setDefaultColor(engine::Color3B(65, 66, 88));
    shown->setHorizontalAlignment(engine::HAlign::center);
    shown->setDefaultSize(kSize);
    shown->setString(words);
}

void Dialog::onTouchEnded(Touch* touch, Event*) {
    if (isOn(layout, touch) || isOn(list, touch)) return;
    Quorvane::AudioManager::getInstance()->playEffect("sse_035");
    leave();
}
