#include "Classes/View/Coop/RoomFilterDialogLayer.h"

#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Coop/RoomPasswordDialogLayer.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/EditBox.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::ValueMap;
using Store = TemporaryStoreModel;

namespace {

constexpr const char *kData = "ROOM_FILTER_DATA", *kColors = "filter_color", *kSpeed = "filter_battle_speed";

std::string text(const char* key) {
    return Quorvane::Localized::textOf("RoomFilterDialogLayer", key);
}

}  // namespace

RoomFilterDialogLayer* RoomFilterDialogLayer::showDialog(const Receiver& receiver,
                                                         const engine::Color4B& veil) {
    auto* dialog = engine::make<RoomFilterDialogLayer>(receiver, veil);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OK, text("OK"), "", "");
    dialog->show();
    return dialog;
}

bool RoomFilterDialogLayer::init(const Receiver& receiver, const engine::Color4B& veil) {
    const Size kSize(600, 916);
    if (!DialogLayer::init("", receiver.target, receiver.selector, receiver.callback)) return false;
    setDialogSize(kSize);
    setBackgroundColor(veil);
    setHeaderVisible(true);
    setHeaderTitle(text("HEADER_TITLE"));
    setCloseButtonVisible(true);
    board = CCBManager::getInstance()->readFile<UILayer>("View/Quest_MultiFilterDialog.ccbi");
    if (!board) return false;
    board->setPosition(contents->getPosition() + Vec2(contents->getContentSize()) * 0.5f - Vec2(0, 45));
    layout->addChild(board);
    passwordBox = RoomPasswordDialogLayer::addPasswordBox(board);
    passwordBox->setText(Store::getStringForKey("ROOM_PASSWORD", ""));

    const Store* stored = Store::create(kData);
    ValueMap data = stored ? stored->getValueAsMap() : initFilterData();
    data.emplace(kSpeed, true);  // older ones lack it
    initCheckBoxes(data);
    if (!stored) saveFilterData(getFilterData());
    updateValid();
    return true;
}

// ---- The boxes ----

ValueMap RoomFilterDialogLayer::initFilterData() {
    return {{kSpeed, true}, {kColors, ValueMap{{"filter_all", true}}}};
}

void RoomFilterDialogLayer::initCheckBoxes(const ValueMap& data) {
    const ValueMap colors = engine::lookup(data, kColors).asMap();
    boxes = {{"filter_near_friend", Group::Password},
             {"filter_all", Group::AllColors},
             {"filter_red", Group::Color},
             {"filter_green", Group::Color},
             {"filter_blue", Group::Color},
             {"filter_yellow", Group::Color},
             {"filter_rare5", Group::OneRarity},
             {"filter_rare6", Group::OneRarity},
             {"filter_bug30", Group::OneBug},
             {"filter_bugmax", Group::OneBug},
             {"filter_near_rank", Group::Free},
             {"filter_level", Group::Free},
             {"filter_skill_level", Group::Free},
             {"filter_lobby_chat", Group::Free},
             {kSpeed, Group::Free}};
    for (CheckBoxInfo& box : boxes) {
        const bool isColor = box.group == Group::Color || box.group == Group::AllColors;
        onCheckChanged(box, engine::lookup(isColor ? colors : data, box.name).asBool());
        board->AddInputDelegate(std::string(box.name) + "_button", this);
    }
}

RoomFilterDialogLayer::CheckBoxInfo& RoomFilterDialogLayer::boxOf(const std::string& name) {
    return *std::find_if(boxes.begin(), boxes.end(),
                         [&](const CheckBoxInfo& box) { return name == box.name; });
}

void RoomFilterDialogLayer::onCheckChanged(CheckBoxInfo& box, bool checked) {
    box.checked = checked;
    board->setShown(std::string(box.name) + "_mark", checked);
}

void RoomFilterDialogLayer::onValidChanged(CheckBoxInfo& box, bool valid) {
    box.valid = valid;
    board->setShown(std::string(box.name) + "_gray", !valid);
    if (auto* button = board->GetUIComponent<UIInputComponent>(std::string(box.name) + "_button"))
        button->SetEnabled(valid);
}

void RoomFilterDialogLayer::onCheckTapped(CheckBoxInfo& box) {
    if (!box.valid || (box.group == Group::AllColors && box.checked)) return;
    onCheckChanged(box, !box.checked);
    auto clear = [&](Group group) {
        for (CheckBoxInfo& other : boxes) {
            if (other.group == group && &other != &box) onCheckChanged(other, false);
        }
    };
    switch (box.group) {
        case Group::Password:  // friends talk to one another
            onCheckChanged(boxOf("filter_lobby_chat"), true);
            break;
        case Group::AllColors:
            clear(Group::Color);
            break;
        case Group::Color:
            onCheckChanged(boxOf("filter_all"), std::none_of(boxes.begin(), boxes.end(), [](auto& other) {
                               return other.group == Group::Color && other.checked;
                           }));
            break;
        case Group::OneRarity:
        case Group::OneBug:
            if (box.checked) clear(box.group);
            break;
        case Group::Free:
            break;
    }
    updateValid();
}

// Who knows the password may come as he is.
void RoomFilterDialogLayer::updateValid() {
    constexpr engine::Color3B kInk(65, 66, 88), kPale(107, 108, 122);
    const bool isForFriends = isNearFriendChecked();
    for (CheckBoxInfo& box : boxes)
        onValidChanged(box, !isForFriends || box.group == Group::Password || box.name == kSpeed);
    if (!isForFriends) {
        exclude("filter_rare5", "filter_bugmax");
        exclude("filter_bugmax", "filter_rare5");
    }
    passwordBox->setEnabled(isForFriends);
    passwordBox->setFontColor(isForFriends ? kInk : kPale);
    passwordBox->setPlaceHolder(
        isForFriends ? Quorvane::Localized::textOf("RoomPasswordDialogLayer", "PLACE_HOLDER") : " ");
}

// Five stars can't have as many bugs.
void RoomFilterDialogLayer::exclude(const char* chosen, const char* other) {
    if (!boxOf(chosen).checked) return;
    onCheckChanged(boxOf(other), false);
    onValidChanged(boxOf(other), false);
}

// ---- What is kept ----

bool RoomFilterDialogLayer::isNearFriendChecked() const {
    return boxes.front().checked;
}

std::string RoomFilterDialogLayer::getRoomPassword() const {
    return isNearFriendChecked() ? passwordBox->getText() : "";
}

bool RoomFilterDialogLayer::isPasswordValid(const std::string& password) {
    return TeamPickerKeeper::isPasswordValid(password);
}

ValueMap RoomFilterDialogLayer::getFilterData() const {
    ValueMap data, colors;
    for (const CheckBoxInfo& box : boxes) {
        const bool isColor = box.group == Group::Color || box.group == Group::AllColors;
        (isColor ? colors : data)[box.name] = box.checked;
    }
    data[kColors] = colors;
    return data;
}

void RoomFilterDialogLayer::saveFilterData(const ValueMap& data) {
    Store* store = Store::create();
    store->setKey(kData);
    store->setValueFromMap(data);
    store->save();
}

bool RoomFilterDialogLayer::keep() {
    const bool isForFriends = isNearFriendChecked();
    if (isForFriends && !isPasswordValid(passwordBox->getText())) {
        showOKDialog(text("ROOM_PASSWORD_INVALID"), nullptr);
        return false;
    }
    if (isForFriends) Store::setStringForKey("ROOM_PASSWORD", passwordBox->getText());
    Store::setBoolForKey("ROOM_PASSWORD_ENABLED", isForFriends);
    Store::setBoolForKey("ROOM_FILTER_ENABLED", true);
    saveFilterData(getFilterData());
    return true;
}

void RoomFilterDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name.empty()) return;
    passwordBox->closeKeyboard();
    for (CheckBoxInfo& box : boxes) {
        if (name == std::string(box.name) + "_button") return onCheckTapped(box);
    }
    if (name != "btnCenter1" || keep()) DialogLayer::OnTouchEnded(touch, node);
}
