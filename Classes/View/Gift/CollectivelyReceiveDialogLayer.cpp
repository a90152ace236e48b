#include "Classes/View/Gift/CollectivelyReceiveDialogLayer.h"

#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/NineSlice.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::SettingsStore;
using Dialog = GiftView::CollectivelyReceiveDialogLayer;

namespace {

struct KindRow {
    GiftKeeper::GiftKind kind;
    const char *box, *mark, *setting, *name;
};
constexpr KindRow kKinds[] = {
    {GiftKeeper::GiftKind::Item, "checkBox_item", "checkMark_item", "GIFT_COLLECTIVELY_RECEIVE_ITEM",
     "LABEL_GIFT_TYPE_ITEM"},
    {GiftKeeper::GiftKind::Unit, "checkBox_unit", "checkMark_unit", "GIFT_COLLECTIVELY_RECEIVE_UNIT",
     "LABEL_GIFT_TYPE_UNIT"},
    {GiftKeeper::GiftKind::EnhanceAndCell, "checkBox_enhance_sell", "checkMark_enhance_sell",
     "GIFT_COLLECTIVELY_RECEIVE_ENHANCE_SELL", "LABEL_GIFT_TYPE_ENHANCE_CELL"},
    {GiftKeeper::GiftKind::Awake, "checkBox_awake", "checkMark_awake", "GIFT_COLLECTIVELY_RECEIVE_AWAKE",
     "LABEL_GIFT_TYPE_AWAKE"},
};

std::string text(const char* key) {
    return Quorvane::Localized::textOf("GiftView", key);
}

int mostGifts() {
    const ValueMap& constants = Quorvane::MyBase::application()->getConstants();
    const auto found = constants.find("RECEIVE_GIFTS_COLLECTIVELY_MAX");
    return found == constants.end() ? 50 : found->second.asInt();
}

}  // namespace

Dialog* Dialog::showDialog(std::function<void(const FilterInfo&)> callback, Node* parent) {
    auto* dialog = engine::make<CollectivelyReceiveDialogLayer>(std::move(callback));
    if (dialog) dialog->show(parent);
    return dialog;
}

bool Dialog::init(std::function<void(const FilterInfo&)> function) {
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    setDialogSize(Size(500, 580));
    setDialogType(DialogType::TwoButton, text("DIALOG_RECEIVE"), text("DIALOG_CLOSE"), "");
    content = CCBManager::getInstance()->readFile<UILayer>("View/Gift_CollectivelyReceiveDialog.ccbi");
    if (!content) return false;
    const Size panel = frame->getContentSize();
    content->setPosition(panel.width * 0.5f, panel.height * 0.6f);
    frame->addChild(content);
    content->setText("caption", Quorvane::Number::format(mostGifts(), text("DIALOG_RECEIVE_COLLECTIVELY")));
    for (const KindRow& row : kKinds) {
        content->AddInputDelegate(row.box, this);
        if (auto* box = content->GetUIComponent<ResponsiveUINodeButton>(row.box))
            box->setAlwaysUpdateHighlight(true);
    }
    loadReceiveSetting();
    callback = std::move(function);
    return true;
}

void Dialog::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    for (const KindRow& row : kKinds) {
        if (name != row.box) continue;
        Node* mark = content->GetUIComponent(row.mark);
        return mark->setVisible(!mark->isVisible());
    }
    if (name == "btnLeft2") {
        saveReceiveSetting();
        const bool isAny = std::any_of(filter.receiveGiftTypes.begin(), filter.receiveGiftTypes.end(),
                                       [](const auto& kind) { return kind.second; });
        if (!isAny) {
            DialogLayer::showOKDialog(text("DIALOG_REQUIRE_SELECT"), nullptr);
            return;
        }
        RefPtr<Node> kept = this;
        close();
        if (auto chosen = std::exchange(callback, nullptr)) chosen(filter);
        return;
    }
    DialogLayer::OnTouchEnded(touch, node);
}

void Dialog::loadReceiveSetting() {
    for (const KindRow& row : kKinds)
        content->GetUIComponent(row.mark)->setVisible(SettingsStore::getBool(row.setting, true));
}

void Dialog::saveReceiveSetting() {
    for (const KindRow& row : kKinds) {
        const bool isChosen = content->GetUIComponent(row.mark)->isVisible();
        filter.receiveGiftTypes[row.kind] = isChosen;
        SettingsStore::setBool(row.setting, isChosen);
    }
    SettingsStore::flush();
}

Dialog::FilterInfo Dialog::getLastChoice() {
    FilterInfo last;
    for (const KindRow& row : kKinds)
        last.receiveGiftTypes[row.kind] = SettingsStore::getBool(row.setting, true);
    return last;
}

std::string Dialog::getName(GiftKind kind) {
    for (const KindRow& row : kKinds) {
        if (row.kind == kind) return text(row.name);
    }
    return "";
}
