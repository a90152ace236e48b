/*
 * Edits one line of text held in a TextLine and shows it through three labels and a caret inside a
 * clipping window. Opening makes the box the global text receiver, which then feeds it through
 * insertText and editKey; both change the line, lay the box out again and tell the delegate if the
 * text changed. layOut derives what is visible and where from the current state, so changes to
 * text, font, size or mode end there. Delegate handlers may close the box or drop it, so the order
 * of state changes and calls matters.
 */
#include "platform/engine/widget/EditBox.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/KeyboardDelegate.h"

#include <cmath>
#include <limits>

namespace engine {

namespace {

constexpr float kMargin = 12;
constexpr float kCaretWidth = 2;
constexpr float kFirstFontSize = 24;
const char* const kDot = "\xE2\x97\x8F";

}  // namespace

EditBox* EditBox::create(Size size, NineSlice* background, NineSlice* disabled) {
    auto box = RefPtr<EditBox>::adopt(new EditBox());
    // The RefPtr owns the new box until it is handed over, so a failed init releases it.
    if (!box->initWithSize(size, background, disabled)) return nullptr;
    return pooled(box);
}

EditBox::EditBox() = default;

EditBox::~EditBox() {
    // The receiver is a plain pointer, so it must not outlive the box.
    if (input::getTextReceiver() == this) input::setTextReceiver(nullptr);
}

bool EditBox::initWithSize(Size size, NineSlice* normal, NineSlice* disabled) {
    if (!Control::init()) return false;
    background = normal;
    // One picture given for both states must be added as a child only once; setEnabled then leaves
    // it visible in either state.
    disabledBackground = disabled == normal ? nullptr : disabled;
    for (NineSlice* picture : {background, disabledBackground}) {
        if (picture) addChild(picture, -1);
    }
    window = ClippingRectangleNode::create();
    addChild(window);
    display = Label::create();
    editor = Label::create();
    placeholder = Label::create();
    // The ruler is never added to the scene. It only measures, and is therefore held by a RefPtr
    // instead of by a parent.
    ruler = Label::create();
    for (Label* label : {display, editor, placeholder}) {
        label->setAnchorPoint(Vec2(0, 0.5f));
        window->addChild(label);
    }
    // Made last of the parts, because layOut takes an existing caret as the sign that the labels
    // are there too.
    caret = Sprite::create();
    caret->setAnchorPoint(Vec2(0, 0.5f));
    window->addChild(caret);
    placeholder->setColor(Color3B::grey);
    setFont("", kFirstFontSize);
    setPlaceholderFont("", kFirstFontSize);
    setContentSize(size);
    setEnabled(true);
    return true;
}

void EditBox::setText(const std::string& text) {
    line.setText(text);
    layOut();
}

void EditBox::setPlaceHolder(const std::string& text) {
    placeholder->setString(text);
    layOut();
}

std::string EditBox::getPlaceHolder() const {
    return placeholder->getString();
}

void EditBox::setFont(const std::string& file, float size) {
    // The ruler needs the editor's font, or the caret and touch positions would not match the
    // drawn letters.
    for (Label* label : {display, editor, ruler.get()}) {
        label->setSystemFontName(file);
        label->setSystemFontSize(size);
    }
    layOut();
}

void EditBox::setFontColor(const Color3B& color) {
    display->setColor(color);
    editor->setColor(color);
    caret->setColor(color);
}

void EditBox::setPlaceholderFont(const std::string& file, float size) {
    placeholder->setSystemFontName(file);
    placeholder->setSystemFontSize(size);
    layOut();
}

void EditBox::setPlaceholderFontColor(const Color3B& color) {
    placeholder->setColor(color);
}

void EditBox::setInputFlag(EditBoxInputFlag value) {
    inputFlag = value;
    layOut();
}

void EditBox::setEnabled(bool on) {
    Control::setEnabled(on);
    if (disabledBackground) disabledBackground->setVisible(!on);
    if (background) background->setVisible(on || !disabledBackground);
}

void EditBox::setContentSize(const Size& size) {
    Control::setContentSize(size);
    for (NineSlice* picture : {background, disabledBackground}) {
        if (!picture) continue;
        picture->setPreferredSize(size);
        picture->setAnchorPoint(Vec2(0.5f, 0.5f));
        picture->setPosition(size.width / 2, size.height / 2);
    }
    if (!window) return;
    // A width of 200 leaves a window of 176 starting at 12; a width of 20 would give -4 and is
    // held at 0.
    window->setClippingRegion(Rect(kMargin, 0, std::max(0.0f, size.width - 2 * kMargin), size.height));
    layOut();
}

void EditBox::openKeyboard() {
    if (editing) return;
    RefPtr<EditBox> keep = this;
    // The other box ends first, with its delegate calls, and clears the receiver before this one
    // takes its place.
    if (TextReceiver* other = input::getTextReceiver()) other->endEditing();
    // Set before the delegate is told, so that a handler calling closeKeyboard has something to
    // close.
    editing = true;
    input::setTextReceiver(this);
    if (editDelegate) editDelegate->editBoxEditingDidBegin(this);
    if (!editing) return;  // the handler closed it again
    line.moveToEnd();
    scrolled = 0;
    edited();
    KeyboardDelegate::tellAllOfKeyboard({Rect(0, 0, Director::getInstance()->getWinSize().width, 0)});
}

void EditBox::closeKeyboard() {
    if (editing) finish(EditBoxEndAction::other);
}

void EditBox::finish(EditBoxEndAction action) {
    RefPtr<EditBox> keep = this;
    // Editing is over before any handler runs, so a handler sees isEditing as false and can open
    // the keyboard again.
    stopEditing();
    // A handler may take its owner out as the delegate.
    if (editDelegate) editDelegate->editBoxEditingDidEndWithAction(this, action);
    if (editDelegate) editDelegate->editBoxEditingDidEnd(this);
    if (editDelegate && action == EditBoxEndAction::returnKey) editDelegate->editBoxReturn(this);
}

void EditBox::stopEditing() {
    editing = displayHidden = false;
    if (input::getTextReceiver() == this) input::setTextReceiver(nullptr);
    layOut();
}

// Leaving the scene keeps the text and tells nobody.
void EditBox::onExit() {
    if (editing) stopEditing();
    Control::onExit();
}

void EditBox::moveCaretToEnd() {
    line.moveToEnd();
    layOut();
}

void EditBox::hideDisplayLabel() {
    // Matters only outside editing, since layOut hides this label during editing anyway;
    // stopEditing clears the flag.
    displayHidden = true;
    layOut();
}

void EditBox::insertText(const std::string& utf8) {
    bool numbers = inputMode == EditBoxInputMode::numeric || inputMode == EditBoxInputMode::decimal;
    // Zero or a negative maximum means no limit.
    std::size_t most =
        maxLength > 0 ? static_cast<std::size_t>(maxLength) : std::numeric_limits<std::size_t>::max();
    if (!line.insert(utf8, numbers ? TextLine::Accepts::numbers : TextLine::Accepts::text, most)) return;
    edited();
    if (editDelegate) editDelegate->editBoxTextChanged(this, line.getText());
}

void EditBox::editKey(EditKey key) {
    // Sizes in bytes are enough to tell an erasure from a caret move; moves, and erasing with
    // nothing to erase, stay silent towards the delegate.
    std::size_t length = line.getText().size();
    switch (key) {
        case EditKey::left:
            line.moveLeft();
            break;
        case EditKey::right:
            line.moveRight();
            break;
        case EditKey::home:
            line.moveToStart();
            break;
        case EditKey::end:
            line.moveToEnd();
            break;
        case EditKey::backspace:
            line.eraseBefore();
            break;
        case EditKey::erase:
            line.eraseAfter();
            break;
        case EditKey::enter:
            // Enter and paste return at once, because finish and insertText do their own layout
            // and delegate calls, and after finish the box may be gone.
            return finish(EditBoxEndAction::returnKey);
        case EditKey::paste:
            return insertText(input::clipboardText());
    }
    edited();
    if (editDelegate && line.getText().size() != length)
        editDelegate->editBoxTextChanged(this, line.getText());
}

// Unlike takesTouch, this asks neither whether the box is enabled nor whether a scroll view hides
// the spot.
bool EditBox::keepsEditingFor(Vec2 touch) const {
    return isVisible() && hasVisibleParents() &&
           Rect({}, getContentSize()).containsPoint(convertToNodeSpace(touch));
}

bool EditBox::onTouchBegan(Touch* touch, Event*) {
    // Claims the touch without selecting the control. The end of the touch is checked again, so
    // lifting the finger outside does nothing.
    return takesTouch(touch);
}

void EditBox::onTouchEnded(Touch* touch, Event*) {
    if (!takesTouch(touch)) return;
    if (!editing) return openKeyboard();
    // Turns the touch into a distance from the start of the text: at x 50 with 30 scrolled out, 50
    // - 12 + 30 = 68.
    line.setCaret(positionAt(convertToNodeSpace(touch->getLocation()).x - kMargin + scrolled));
    edited();
}

std::string EditBox::shown(const std::string& text) const {
    if (inputFlag != EditBoxInputFlag::password) return text;
    // A TextLine of its own steps through the text, which may be just a prefix, so that a
    // character of several bytes yields one dot.
    TextLine hidden;
    hidden.setText(text);
    std::string dots;
    for (std::size_t at = 0; at < text.size(); at = hidden.after(at)) dots += kDot;
    return dots;
}

float EditBox::widthBefore(std::size_t position) const {
    if (position == 0) return 0;
    // The position is a byte offset and must lie between characters. Measuring the prefix as shown
    // makes password widths count dots, not letters.
    ruler->setString(shown(line.getText().substr(0, position)));
    return ruler->getContentSize().width;
}

std::size_t EditBox::positionAt(float x) const {
    std::size_t position = 0;
    while (position < line.getText().size()) {
        std::size_t next = line.after(position);
        // The nearer side of a letter wins. With letters ending at 10 and 24, x 4 lies before the
        // middle 5 and gives the start, while x 6 gives the place after the first letter. Beyond
        // the last middle the result is the end of the text.
        if ((widthBefore(position) + widthBefore(next)) / 2 > x) break;
        position = next;
    }
    return position;
}

void EditBox::edited() {
    // Restarts the blinking, so the caret is visible right after a key or touch.
    editedAt = Director::getInstance()->frameClock();
    layOut();
}

void EditBox::layOut() {
    if (!caret) return;  // still being made
    const std::string& text = line.getText();
    Size size = getContentSize();
    float middle = size.height / 2;
    display->setVisible(!editing && !displayHidden && !text.empty());
    editor->setVisible(editing);
    placeholder->setVisible(text.empty());
    display->setString(editing ? "" : shown(text));
    editor->setString(editing ? shown(text) : "");
    display->setPosition(kMargin, middle);
    placeholder->setPosition(kMargin, middle);
    caret->setVisible(editing);
    if (!editing) return;
    // Long text moves so that the caret stays in the box.
    float room = size.width - 2 * kMargin - kCaretWidth, at = widthBefore(line.getCaret());
    // Scrolls only as far as needed. In a box 200 wide the room is 174: a caret at 250 scrolls by
    // 76, going back to 100 keeps 76, and going back to 50 lowers it to 50, with the caret at the
    // left edge.
    scrolled = std::max(0.0f, std::min(scrolled, at));
    if (at - scrolled > room) scrolled = at - room;
    editor->setPosition(kMargin - scrolled, middle);
    caret->setTextureRect(Rect(0, 0, kCaretWidth, editor->getSystemFontSize() * 1.2f));
    caret->setPosition(kMargin + at - scrolled, middle);
}

// Sets the caret anew for each drawing, before the children are visited: 0.3 seconds after an edit
// it is on, at 0.7 off, at 1.2 on again.
void EditBox::visit() {
    // Half a second on, half a second off, and on while typing.
    if (editing) caret->setVisible(std::fmod(Director::getInstance()->frameClock() - editedAt, 1.0) < 0.5);
    Control::visit();
}

}  // namespace engine
