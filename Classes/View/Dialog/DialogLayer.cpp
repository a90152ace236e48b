/*
 * Shows a framed message or custom content with up to three buttons and reports one answer. init
 * reads the layout and finds its nodes, which the other methods then use unchecked; setDialogType
 * picks a row of a table that says which button group shows and which ButtonID each button
 * carries. Sizes start from `askedSize` and grow with the message. Button taps, the close button,
 * the back key and the automatic end meet in deliver, which closes the dialog and tells the
 * receiver and the callback.
 */
#include "Classes/View/Dialog/DialogLayer.h"

#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Drelm::Framework::UI::Component::UISpriteButton;
using engine::Color3B;
using engine::Color4B;
using engine::Label;
using engine::Sprite;
using Quorvane::Localized;
using Quorvane::MultiColorLabel;

namespace {

const Color3B kInk(65, 66, 88);
const Color4B kVeil(255, 255, 255, 204);
constexpr float kFadeSeconds = 0.2f, kGrowSeconds = 0.5f, kGrowPeriod = 0.22f, kReadSeconds = 0.6f;
// Lets a running fade be found again, to replace it or to restart it with another colour.
constexpr int kFadeTag = 31101;

const Size kUsualSize(528, 370), kLargestSize(590, 650);
constexpr float kSides = 88;  // beside the message
// Above and below the message, with and without buttons, and where it begins without them.
constexpr float kBands = 258, kBandsWithoutButtons = 140, kFootWithoutButtons = 60;
constexpr float kTopRow = 39;  // from the frame's top to the middle of the close button and the header

struct ButtonPlace {
    const char *button, *caption;
};
constexpr ButtonPlace kCenter1{"btnCenter1", "labCenterBtn1"};
constexpr ButtonPlace kLeft2{"btnLeft2", "labLeftBtn2"}, kRight2{"btnRight2", "labRightBtn2"};
constexpr ButtonPlace kLeft3{"btnLeft3", "labLeftBtn3"}, kCenter3{"btnCenter3", "labCenterBtn3"},
    kRight3{"btnRight3", "labRightBtn3"};
constexpr ButtonPlace kAllButtons[] = {kCenter1, kLeft2, kRight2, kLeft3, kCenter3, kRight3};

struct Answer {
    ButtonPlace place;
    DialogLayer::ButtonID button;
};
// `dismissal` is what the receiver hears when the close button or the back key ends the dialog.
// Rows with one or two numbered buttons use the next number for it, so a dismissal can be told
// from a tap; the OK and Yes rows with a second button mostly give that button's answer.
struct TypeRow {
    int groupSize;  // -1: the groups stay as they are
    DialogLayer::ButtonID dismissal;
    std::vector<Answer> answers;  // from the left, in the order of the captions
};

// A row's position has to equal the value of its type, so a new type needs its row at the matching
// place. A value beyond the table gets the row of Untouched.
const TypeRow& rowOf(DialogLayer::DialogType type) {
    using D = DialogLayer;
    static const TypeRow rows[] = {
        {0, D::NoButton, {}},
        {1, D::Button2, {{kCenter1, D::Button1}}},
        {2, D::Button3, {{kLeft2, D::Button1}, {kRight2, D::Button2}}},
        {3, D::NoButton, {{kLeft3, D::Button1}, {kCenter3, D::Button2}, {kRight3, D::Button3}}},
        {1, D::Cancel, {{kCenter1, D::OK}}},
        {2, D::Cancel, {{kLeft2, D::OK}, {kRight2, D::Cancel}}},
        {2, D::No, {{kLeft2, D::Yes}, {kRight2, D::No}}},
        {-1, D::NoButton, {}},
        {2, D::NoButton, {{kLeft2, D::OK}, {kRight2, D::Cancel}}},
    };
    const auto index = static_cast<std::size_t>(type);
    return rows[index < std::size(rows) ? index : static_cast<std::size_t>(D::DialogType::Untouched)];
}

// The buttons by the index that callers use.
const std::vector<ButtonPlace>& placesOf(DialogLayer::DialogType type) {
    // With two buttons, index 0 is the right one and 1 the left one. That is the reverse of
    // `buttons`, which setDialogType fills from the left, so an index for setButtonEnabled doesn't
    // suit setButtonType.
    static const std::vector<ButtonPlace> none, one{kCenter1}, two{kRight2, kLeft2},
        three{kLeft3, kCenter3, kRight3};
    switch (type) {
        case DialogLayer::DialogType::OneButton:
        case DialogLayer::DialogType::OK:
        case DialogLayer::DialogType::Untouched:
            return one;
        case DialogLayer::DialogType::TwoButton:
        case DialogLayer::DialogType::OKCancel:
        case DialogLayer::DialogType::YesNo:
            return two;
        case DialogLayer::DialogType::ThreeButton:
            return three;
        // For these types setButtonEnabled does nothing and setSpriteButton returns false.
        default:
            return none;
    }
}

}  // namespace

DialogLayer::DialogLayer() {
    shownColor = kVeil;
}

DialogLayer::~DialogLayer() = default;

// Ends the program: a dialog has to be set up through the overload that takes a message.
bool DialogLayer::init(Ref*, Selector) {
    std::abort();
}

bool DialogLayer::init(const std::string& message, Ref* receiver, Selector member, const Callback& function) {
    if (!DialogLayerBase::init(receiver, member)) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Common_UI_Dialog.ccbi");
    if (!layout) return false;
    layout->ignoreAnchorPointForPosition(false);
    // Anchored in its middle, the layout stays centred when placeFrame resizes it and grows from
    // the centre in onEnter.
    layout->setAnchorPoint(Vec2(0.5f, 0.5f));
    layout->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(layout);
    if (!findNodes()) return false;
    makeMessageView();
    closeButton->AddDelegate(this);
    if (auto* responsive = dynamic_cast<ResponsiveUISpriteButton*>(closeButton))
        responsive->setType(ButtonType::Cancel);
    hintButton->AddDelegate(this);

    setTitle("ORVETH SYSTEM");
    setCloseButtonVisible(false);
    // Has to be set before the message, because setMessage fits the frame starting from this size.
    askedSize = kUsualSize;
    setMessage(message);
    setBackgroundColor(kVeil);
    setHeaderVisible(false);
    callback = function;
    return true;
}

bool DialogLayer::findNodes() {
    // Looks a node up as the type its member points to, so a new member needs just one more find
    // in the chain below. The chain stops at the first missing node, and that one alone is logged.
    auto find = [this](const char* name, auto*& member) {
        member =
            layout->GetUIComponent<std::remove_pointer_t<std::remove_reference_t<decltype(member)>>>(name);
        if (!member) engine::log(engine::LogPriority::error, "DialogLayer", "no %s in the layout", name);
        return member != nullptr;
    };
    return find("frame", frame) && find("dialogName", titleLabel) && find("dialogClose", closeButton) &&
           find("hint", hintButton) && find("groupColumn1", groups[0]) && find("groupColumn2", groups[1]) &&
           find("groupColumn3", groups[2]) && find("header", header) && find("headerLabel", headerLabel) &&
           find("contents", contents);
}

void DialogLayer::makeMessageView() {
    messageLabel = engine::make<MultiColorLabel>();
    messageLabel->setDefaultColor(kInk);
    messageLabel->setDefaultSize(22);
    messageLabel->alignRows();
    messageLabel->setAnchorPoint(Vec2());
    // The room that the largest frame leaves for text: 590 - 88 = 502 wide and 650 - 258 = 392
    // high.
    messageLabel->setDimensions(kLargestSize.width - kSides, kLargestSize.height - kBands);
    // The label sits in the scroll view and the view in the bar, so the bar is the node that goes
    // into the layout.
    scrollView = Quorvane::ScrollView::create(contents->getContentSize(), messageLabel);
    scrollView->setDirection(engine::ScrollDirection::vertical);
    scrollBar = Quorvane::ScrollBar::create(scrollView);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    contents->addChild(scrollBar);
}

// ---- What it shows ----

void DialogLayer::setMessage(const std::string& text) {
    messageLabel->setString(text);
    // Fits again from the asked size and not from the grown one, so a short message after a long
    // one lets the frame shrink back.
    setDialogSize(askedSize);
}

void DialogLayer::setTitle(const std::string& text) {
    titleLabel->setString(text);
}

void DialogLayer::setHeaderTitle(const std::string& text) {
    headerLabel->setString(text);
    // The plate keeps its height and is 105 wider than the text: a text of 200 gives 305, with the
    // label's position at 152.5.
    header->setPreferredSize(
        Size(headerLabel->getContentSize().width + 105, header->getPreferredSize().height));
    headerLabel->setPositionX(header->getPreferredSize().width / 2);
}

void DialogLayer::setHeaderVisible(bool visible) {
    header->setVisible(visible);
    headerLabel->setVisible(visible);
}

void DialogLayer::setCloseButtonVisible(bool visible) {
    closeButton->setVisible(visible);
    closeButton->SetEnabled(visible);
}

void DialogLayer::setBackgroundColor(const Color4B& color) {
    shownColor = color;
    dialogWillShow();
    // A fade under way still aims at the old opacity, so it starts over with the new one.
    if (getActionByTag(kFadeTag)) fadeIn();
}

void DialogLayer::setContent(Node* content) {
    content->setAnchorPoint(Vec2());
    // Leaves 25 at the left and 180 below for the buttons. The frame adds 25 at the right and 25
    // above, so content of 500 by 400 gets a frame of 550 by 605. The largest size doesn't apply
    // here.
    content->setPosition(25, 180);
    layout->addChild(content);
    const Size size = content->getContentSize();
    placeFrame(askedSize = Size(size.width + 50, size.height + 205));
}

// ---- Sizes ----

void DialogLayer::setDialogSize(const Size& size) {
    askedSize = size;
    const float bands = type == DialogType::ZeroButton ? kBandsWithoutButtons : kBands;
    const Size text = messageLabel->getContentSize();
    Size grown = size;
    if (const float excess = text.width - (kUsualSize.width - kSides); excess > 0)
        grown.width = std::min(size.width + excess, kLargestSize.width);
    if (const float excess = text.height - (kUsualSize.height - bands); excess > 0)
        grown.height = std::min(size.height + excess, kLargestSize.height);
    placeFrame(grown);
    contents->setContentSize(Size(grown.width - kSides, grown.height - bands));
    placeMessage();
}

// Moves what depends on the frame's right or top edge or its middle. The button groups keep their
// height, since they stand near the lower edge, which doesn't move within the layout.
void DialogLayer::placeFrame(const Size& size) {
    const float middle = size.width / 2, top = size.height - kTopRow;
    layout->setContentSize(size);
    frame->setPreferredSize(size);
    titleLabel->setPositionX(middle);
    closeButton->setPosition(size.width - kTopRow, top);
    hintButton->setPositionY(size.height + 28);
    for (Node* group : groups) group->setPositionX(middle);
    header->setPositionY(top);
    headerLabel->setPositionY(top);
}

// In the middle, or with its beginning in sight.
void DialogLayer::placeMessage() {
    const Size room = contents->getContentSize(), text = messageLabel->getContentSize();
    scrollView->setViewSize(room);
    scrollBar->resetPosition();
    // Offsets count from the bottom. A text of 392 in a room of 300 gives -92, which brings its
    // top into view; one of 60 in a room of 112 gives 26, half of what is left over.
    const float rest = room.height - text.height;
    scrollView->setContentOffset(Vec2((room.width - text.width) / 2, rest < 0 ? rest : rest / 2));
}

// ---- Buttons ----

void DialogLayer::setDialogType(DialogType value, const std::string& caption1, const std::string& caption2,
                                const std::string& caption3) {
    // Stored before anything else, because setDialogSize, called at the end for a dialog without
    // buttons, reads it to choose its bands.
    type = value;
    // Switches off the buttons of every group, so that just those of the new row take touches
    // afterwards.
    disableButtons();
    const TypeRow& row = rowOf(type);
    // A row for two buttons shows the second group and hides the other two; a size of -1 skips the
    // loop.
    for (int i = 0; i < 3 && row.groupSize >= 0; ++i) groups[i]->setVisible(i + 1 == row.groupSize);
    const std::string* captions[] = {&caption1, &caption2, &caption3};
    const std::string** caption = captions;
    for (const Answer& answer : row.answers) {
        // The caption is used up even if its button is missing, so the later buttons still get
        // their own.
        const std::string& text = **caption++;
        if (auto* label = layout->GetUIComponent<Label>(answer.place.caption)) label->setString(text);
        auto* button = layout->GetUIComponent<UINodeButton>(answer.place.button);
        if (!button) continue;
        button->setTouchEnabled(true);
        button->AddDelegate(this);
        // OnTouchEnded reads the answer from this tag, not from the button's name.
        button->setTag(answer.button);
        buttons.push_back(button);
    }
    // Index 1 counts from the left here, so it is the right button that gets the cancelling style.
    if (row.groupSize == 2 && buttons.size() == 2) setButtonType(1, ButtonType::Cancel);
    if (type == DialogType::CancelOK && buttons.size() == 2) {
        // The OK button changes places with the Cancel button, and their pictures are turned to
        // suit the new sides. From then on the nodes named left stand at the right, while names,
        // tags and indexes stay with their buttons.
        const float left = buttons[0]->getPositionX();
        buttons[0]->setPositionX(buttons[1]->getPositionX());
        buttons[1]->setPositionX(left);
        if (Node* picture = layout->GetUIComponent("btnLeft2Sprite")) picture->setScaleX(1);
        if (Node* picture = layout->GetUIComponent("btnRight2Sprite")) picture->setScaleX(-1);
    }
    if (type == DialogType::ZeroButton) {
        // Without buttons the message may begin lower, and fitting again gives it the smaller
        // bands: 370 - 140 = 230 high in a usual frame instead of 112.
        contents->setPositionY(kFootWithoutButtons);
        setDialogSize(askedSize);
    }
}

void DialogLayer::disableButtons() {
    for (const ButtonPlace& place : kAllButtons) {
        if (auto* button = layout->GetUIComponent<UINodeButton>(place.button)) button->setTouchEnabled(false);
    }
}

// Counts in `buttons`, from the left; an index outside it changes nothing.
void DialogLayer::setButtonType(int index, ButtonType style) {
    if (index < 0 || index >= static_cast<int>(buttons.size())) return;
    if (auto* button = dynamic_cast<ResponsiveUINodeButton*>(buttons[index])) button->setType(style);
}

void DialogLayer::setButtonEnabled(DialogType family, int index, bool enabled) {
    const std::vector<ButtonPlace>& places = placesOf(family);
    if (places.empty()) return;
    // An unknown index falls back to the family's first button, which for two buttons is the right
    // one.
    const bool known = index >= 0 && index < static_cast<int>(places.size());
    auto* button = layout->GetUIComponent<UINodeButton>(places[known ? index : 0].button);
    if (!button) return;
    button->setTouchEnabled(enabled);
    // The tint goes to the button's children, as they carry what is seen on it.
    for (Node* child : button->getChildren()) child->setColor(enabled ? Color3B::white : Color3B::grey);
}

bool DialogLayer::setSpriteButton(DialogType family, int index, Sprite* sprite) {
    // The number of buttons decides, so OKCancel and YesNo are treated like TwoButton.
    switch (placesOf(family).size()) {
        case 1:
            return setSpriteButtonToOneDialog(index, sprite);
        case 2:
            return setSpriteButtonToTwoDialog(index, sprite);
        case 3:
            return setSpriteButtonToThreeDialog(index, sprite);
        default:
            return false;
    }
}

bool DialogLayer::setSpriteButtonToOneDialog(int index, Sprite* sprite) {
    return setPicture(DialogType::OneButton, index, sprite);
}

bool DialogLayer::setSpriteButtonToTwoDialog(int index, Sprite* sprite) {
    return setPicture(DialogType::TwoButton, index, sprite);
}

bool DialogLayer::setSpriteButtonToThreeDialog(int index, Sprite* sprite) {
    return setPicture(DialogType::ThreeButton, index, sprite);
}

bool DialogLayer::setPicture(DialogType family, int index, Sprite* sprite) {
    const std::vector<ButtonPlace>& places = placesOf(family);
    if (index < 0 || index >= static_cast<int>(places.size())) return false;
    Node* button = layout->GetUIComponent(places[index].button);
    if (button) {
        // The button's former children are hidden and not removed. The caption is looked up by its
        // own name below and hidden separately, even if the button itself is missing.
        for (Node* child : button->getChildren()) child->setVisible(false);
        sprite->setPosition(Vec2(button->getContentSize()) * 0.5f);
        button->addChild(sprite);
    }
    if (Node* caption = layout->GetUIComponent(places[index].caption)) caption->setVisible(false);
    return button != nullptr;
}

// ---- Touches ----

void DialogLayer::setModal(bool value) {
    // Setting the same value again changes nothing, which keeps the listener from being registered
    // twice.
    if (std::exchange(modal, value) == value) return;
    if (modal)
        registerTouchListener();
    else
        getEventDispatcher()->removeListenersFor(this);
}

void DialogLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name.empty()) return;
    // Help leaves the dialog open, so this comes before the buttons are switched off.
    if (name == "hint") {
        const Vector<GuidanceModel*> help = guidances();
        if (!help.empty()) GuidanceDialogLayer::show(help, false, 0, nullptr);
        return;
    }
    // From here on the dialog is on its way out, and a second button must not take a touch
    // meanwhile.
    disableButtons();
    if (name == "dialogClose") return cancelDialog();
    // The tag as it is now: callers may have changed it.
    for (const ButtonPlace& place : kAllButtons) {
        if (name == place.button) return deliver(static_cast<ButtonID>(node->getTag()));
    }
}

void DialogLayer::onKeyReleased(engine::KeyCode code, Event*) {
    if (code != engine::KeyCode::back) return;
    // Where the back key is off, the player gets a message and the dialog stays open.
    if (backKeyEnabled) return cancelDialog();
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

// ---- The answer ----

void DialogLayer::setTarget(Ref* receiver, Selector member) {
    target = receiver;
    selector = member;
}

void DialogLayer::cancelDialog() {
    // A cancel that comes after an answer leaves the flag as it was. It is set before deliver, so
    // that the receiver and the callback already find it true.
    canceled = canceled || !answered;
    deliver(rowOf(type).dismissal);
}

void DialogLayer::pushButtonToClose(ButtonID button) {
    deliver(button);
}

// Once: a tap, the back key and the dialog's own end may come in one frame.
void DialogLayer::deliver(ButtonID button) {
    if (std::exchange(answered, true)) return;
    // close() may drop the last other reference, and the report and the callback still need the
    // dialog.
    RefPtr<DialogLayer> alive = this;
    close();
    report(button);
    // Works on a copy, so the callback may replace or clear the member while it runs. The dialog
    // is closed by then, and the callback can open the next one.
    if (Callback function = callback) function(this, button);
}

// ---- The entrance ----

void DialogLayer::onEnter() {
    DialogLayerBase::onEnter();
    // The hint button shows just when there is help for this view, and that help also opens by
    // itself on entering.
    const Vector<GuidanceModel*> help = guidances();
    hintButton->setVisible(!help.empty());
    hintButton->SetEnabled(!help.empty());
    if (!help.empty()) GuidanceDialogLayer::show(help, true, 0, nullptr);
    if (!animated) return;
    fadeIn();
    layout->setScale(0.5f);
    Vector<engine::Action*> steps{
        engine::EaseElasticOut::create(engine::ScaleTo::create(kGrowSeconds, 1), kGrowPeriod)};
    // The steps run one after another: 0.5 seconds of growing, 0.6 for reading, and then the
    // dialog ends with NoButton, about 1.1 seconds after it entered. If the player answered before
    // that, deliver ignores this end.
    if (getAutoClose()) {
        steps.pushBack(engine::DelayTime::create(kReadSeconds));
        steps.pushBack(engine::CallFunc::create([this] { pushButtonToClose(NoButton); }));
    }
    layout->runAction(engine::Sequence::create(steps));
}

void DialogLayer::fadeIn() {
    // The earlier fade has to stop first, or two would set the opacity against each other. The new
    // one climbs from 0 to the colour's alpha, 204 with the usual veil, in 0.2 seconds.
    stopActionByTag(kFadeTag);
    setOpacity(0);
    auto* fade = engine::FadeTo::create(kFadeSeconds, shownColor.a);
    fade->setTag(kFadeTag);
    runAction(fade);
}

Vector<GuidanceModel*> DialogLayer::guidances() const {
    const std::string place = getViewId();
    // A dialog without a view id has no help; otherwise the choice depends on the player's rank at
    // the time of the call.
    if (place.empty()) return {};
    return GuidanceModel::createFromDisplayPlace(place, My::player()->getRank());
}
