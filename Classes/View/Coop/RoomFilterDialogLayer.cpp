/*
 * Fills the filter dialog from the stored choice and turns taps into changes of check boxes, some
 * of which exclude or grey out others. Setting up reads the stored map, builds the boxes and
 * applies the rules among them once; after that each tap is matched to a box by its button's name
 * and handed to the handler of its group. The structs hold the state, and marks, covers and
 * buttons in the layout are changed along with them. The centre button stores everything, and the
 * dialog goes on only if the password allows it.
 */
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

// The first is the key of the whole entry in the store, the other two are keys inside its map. The
// last is also the name of a box, so it has to match the layout.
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
    // Without its layout there is nothing to choose from: the dialog isn't made, and showDialog()
    // returns null.
    if (!board) return false;
    board->setPosition(contents->getPosition() + Vec2(contents->getContentSize()) * 0.5f - Vec2(0, 45));
    layout->addChild(board);
    passwordEditBox = RoomPasswordDialogLayer::addPasswordBox(board);
    passwordEditBox->setText(Store::getStringForKey("ROOM_PASSWORD", ""));

    // With nothing stored yet, the dialog starts from battle speed and all colours.
    const Store* stored = Store::create(kData);
    ValueMap data = stored ? stored->getValueAsMap() : initFilterData();
    // emplace() leaves an existing value alone, so a player who has switched battle speed off
    // finds it off again.
    data.emplace(kSpeed, true);  // older ones lack it
    otherCheckBoxes = initCheckBoxes(
        {"filter_near_rank", "filter_level", "filter_skill_level", "filter_lobby_chat", kSpeed}, data);
    // The order of names in these two lists matters: the rule between rarities and bugs takes the
    // first box of the one and the last of the other.
    rareCheckBoxes = initCheckBoxes({"filter_rare5", "filter_rare6"}, data);
    bugCheckBoxes = initCheckBoxes({"filter_bug30", "filter_bugmax"}, data);
    // The colours have a map of their own inside the data, "filter_all" included; getFilterData()
    // writes them back in the same shape.
    const ValueMap colors = engine::lookup(data, kColors).asMap();
    colorCheckBoxes = initCheckBoxes({"filter_red", "filter_green", "filter_blue", "filter_yellow"}, colors);
    allColorCheckBox = initCheckBoxes({"filter_all"}, colors).front();
    nearFriendCheckBox = initCheckBoxes({"filter_near_friend"}, data).front();
    // A first opening stores the defaults at once, even if the player then closes the dialog
    // without OK. All boxes must exist by now, since getFilterData() reads every one of them.
    if (!stored) saveFilterData(getFilterData());
    // Comes last because it greys boxes of all groups and sets up the password field.
    onNearFriendCheckChanged();
    return true;
}

// ---- The boxes ----

ValueMap RoomFilterDialogLayer::initFilterData() {
    return {{kSpeed, true}, {kColors, ValueMap{{"filter_all", true}}}};
}

RoomFilterDialogLayer::CheckBoxes RoomFilterDialogLayer::initCheckBoxes(const std::vector<const char*>& names,
                                                                        const ValueMap& data) {
    CheckBoxes boxes;
    for (const char* name : names) boxes.push_back(initCheckBox(name, engine::lookup(data, name).asBool()));
    return boxes;
}

RoomFilterDialogLayer::CheckBoxInfo RoomFilterDialogLayer::initCheckBox(const std::string& name,
                                                                        bool checked) {
    CheckBoxInfo box{checked, true, name};
    // This is what brings taps on the button to OnTouchEnded(), where the box is found again by
    // the same name.
    board->AddInputDelegate(box.buttonName, this);
    board->setShown(box.markName, checked);
    return box;
}

void RoomFilterDialogLayer::onCheckChanged(CheckBoxInfo& box, bool checked) {
    box.checked = checked;
    board->setShown(box.markName, checked);
}

// Only the cover and the button change. A greyed box keeps its mark and is stored with it, so the
// choice is there again when the box becomes free.
void RoomFilterDialogLayer::onValidChanged(CheckBoxInfo& box, bool valid) {
    box.valid = valid;
    board->setShown(box.grayName, !valid);
    if (auto* button = board->GetUIComponent<UIInputComponent>(box.buttonName)) button->SetEnabled(valid);
}

// ---- Taps ----

void RoomFilterDialogLayer::onAllColorCheckTapped() {
    // A tap can't switch "all" off; that happens by choosing a colour. Otherwise there would be
    // neither a colour nor "all".
    if (allColorCheckBox.checked || !allColorCheckBox.valid) return;
    onCheckChanged(allColorCheckBox, true);
    for (CheckBoxInfo& color : colorCheckBoxes) onCheckChanged(color, false);
}

void RoomFilterDialogLayer::onColorCheckTapped(CheckBoxInfo& box) {
    if (!box.valid) return;
    onCheckChanged(box, !box.checked);
    // Colours may be combined, and "all" follows from them. Red and then blue leaves both checked
    // and "all" off; tapping both again leaves no colour, and "all" comes back by itself.
    onCheckChanged(allColorCheckBox, std::none_of(colorCheckBoxes.begin(), colorCheckBoxes.end(),
                                                  [](const CheckBoxInfo& color) { return color.checked; }));
}

void RoomFilterDialogLayer::chooseOne(CheckBoxes& boxes, CheckBoxInfo& box) {
    // Taken before the loop, which clears the tapped box too. Tapping a checked box just unchecks
    // it, so a group may also be left without a choice.
    const bool isChosen = !box.checked;
    if (isChosen) {
        for (CheckBoxInfo& each : boxes) onCheckChanged(each, false);
    }
    onCheckChanged(box, isChosen);
}

void RoomFilterDialogLayer::onRareCheckTapped(CheckBoxInfo& box) {
    if (!box.valid) return;
    chooseOne(rareCheckBoxes, box);
    updateRareButtonValid();
}

void RoomFilterDialogLayer::onBugCheckTapped(CheckBoxInfo& box) {
    if (!box.valid) return;
    chooseOne(bugCheckBoxes, box);
    updateBugButtonValid();
}

// While "filter_rare5" is checked, "filter_bugmax" is unchecked and greyed. Tapping "filter_rare6"
// clears the first through chooseOne(), and this call then frees the second.
void RoomFilterDialogLayer::updateRareButtonValid() {
    CheckBoxInfo &five = rareCheckBoxes.front(), &most = bugCheckBoxes.back();
    if (five.checked) onCheckChanged(most, false);
    onValidChanged(most, !five.checked);
}

// The same rule from the other side: a checked "filter_bugmax" unchecks and greys "filter_rare5".
// A new rule between the two groups has to be put into both methods.
void RoomFilterDialogLayer::updateBugButtonValid() {
    CheckBoxInfo &five = rareCheckBoxes.front(), &most = bugCheckBoxes.back();
    if (most.checked) onCheckChanged(five, false);
    onValidChanged(five, !most.checked);
}

void RoomFilterDialogLayer::onOtherCheckTapped(CheckBoxInfo& box) {
    if (box.valid) onCheckChanged(box, !box.checked);
}

// Friends talk to one another.
void RoomFilterDialogLayer::onNearFriendCheckTapped() {
    onCheckChanged(nearFriendCheckBox, !nearFriendCheckBox.checked);
    for (CheckBoxInfo& box : otherCheckBoxes) {
        if (box.name == "filter_lobby_chat") onCheckChanged(box, true);
    }
    onNearFriendCheckChanged();
}

// Who knows the password may come as he is.
void RoomFilterDialogLayer::onNearFriendCheckChanged() {
    constexpr engine::Color3B kInk(65, 66, 88), kPale(107, 108, 122);
    const bool isForFriends = isNearFriendChecked();
    onValidChanged(allColorCheckBox, !isForFriends);
    // In a room for friends every filter but battle speed is greyed. The loop goes over all
    // groups, so a new group must be added here, in getFilterData() and in OnTouchEnded().
    for (CheckBoxes* boxes : {&colorCheckBoxes, &rareCheckBoxes, &bugCheckBoxes, &otherCheckBoxes}) {
        for (CheckBoxInfo& box : *boxes) onValidChanged(box, !isForFriends || box.name == kSpeed);
    }
    // The loop has just freed all boxes, so the rule between rarities and bugs has to be applied
    // again. The rarity goes first: if both were checked, "filter_rare5" would stay and
    // "filter_bugmax" would go.
    if (!isForFriends) {
        updateRareButtonValid();
        updateBugButtonValid();
    }
    passwordEditBox->setEnabled(isForFriends);
    passwordEditBox->setFontColor(isForFriends ? kInk : kPale);
    passwordEditBox->setPlaceHolder(
        isForFriends ? Quorvane::Localized::textOf("RoomPasswordDialogLayer", "PLACE_HOLDER") : " ");
}

// ---- What is kept ----

bool RoomFilterDialogLayer::isNearFriendChecked() const {
    return nearFriendCheckBox.checked;
}

std::string RoomFilterDialogLayer::getRoomPassword() const {
    return isNearFriendChecked() ? passwordEditBox->getText() : "";
}

bool RoomFilterDialogLayer::isPasswordValid(const std::string& password) {
    return TeamPickerKeeper::isPasswordValid(password);
}

// The keys are the boxes' names, the same that init() looks up. Greyed boxes are written as well,
// with whatever mark they have.
ValueMap RoomFilterDialogLayer::getFilterData() const {
    ValueMap colors{{allColorCheckBox.name, allColorCheckBox.checked}};
    for (const CheckBoxInfo& color : colorCheckBoxes) colors[color.name] = color.checked;
    ValueMap data{{nearFriendCheckBox.name, nearFriendCheckBox.checked}, {kColors, colors}};
    for (const CheckBoxes* boxes : {&rareCheckBoxes, &bugCheckBoxes, &otherCheckBoxes}) {
        for (const CheckBoxInfo& box : *boxes) data[box.name] = box.checked;
    }
    return data;
}

void RoomFilterDialogLayer::saveFilterData(const ValueMap& data) {
    Store* store = Store::create();
    store->setKey(kData);
    store->setValueFromMap(data);
    store->save();
}

// The password is looked at before anything is written, so a refused one leaves the store
// untouched and the dialog open.
bool RoomFilterDialogLayer::keep() {
    const bool isForFriends = isNearFriendChecked();
    if (isForFriends && !isPasswordValid(passwordEditBox->getText())) {
        showOKDialog(text("ROOM_PASSWORD_INVALID"), nullptr);
        return false;
    }
    // Without friends the old password isn't overwritten, and init() offers it again next time.
    // Whether it counts is told by the flag below.
    if (isForFriends) Store::setStringForKey("ROOM_PASSWORD", passwordEditBox->getText());
    Store::setBoolForKey("ROOM_PASSWORD_ENABLED", isForFriends);
    Store::setBoolForKey("ROOM_FILTER_ENABLED", true);
    saveFilterData(getFilterData());
    return true;
}

void RoomFilterDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name.empty()) return;
    passwordEditBox->closeKeyboard();
    if (name == nearFriendCheckBox.buttonName) return onNearFriendCheckTapped();
    if (name == allColorCheckBox.buttonName) return onAllColorCheckTapped();
    using Layer = RoomFilterDialogLayer;
    // Each group is paired with the handler of its taps. A button found here returns at once, so
    // the base dialog doesn't hear of taps on boxes.
    const std::pair<CheckBoxes*, void (Layer::*)(CheckBoxInfo&)> groups[] = {
        {&colorCheckBoxes, &Layer::onColorCheckTapped},
        {&rareCheckBoxes, &Layer::onRareCheckTapped},
        {&bugCheckBoxes, &Layer::onBugCheckTapped},
        {&otherCheckBoxes, &Layer::onOtherCheckTapped}};
    for (const auto& [boxes, tapped] : groups) {
        for (CheckBoxInfo& box : *boxes) {
            if (name == box.buttonName) return (this->*tapped)(box);
        }
    }
    // keep() runs for the centre button only. Other buttons, such as the one that closes, go
    // straight to the base and store nothing.
    if (name != "btnCenter1" || keep()) DialogLayer::OnTouchEnded(touch, node);
}
