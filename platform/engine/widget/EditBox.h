#pragma once

#include "platform/engine/event/Input.h"
#include "platform/engine/widget/Control.h"
#include "platform/engine/widget/TextLine.h"

namespace engine {

class ClippingRectangleNode;
class EditBox;
class Label;
class NineSlice;
class Sprite;

enum class EditBoxEndAction { returnKey, other };
enum class EditBoxInputMode { any = 0, email = 1, numeric = 2, url = 4, decimal = 5, singleLine = 6 };
enum class EditBoxInputFlag { none, password };
enum class EditBoxReturnType { standard = 0, done = 1, send = 2 };

struct EditBoxDelegate {
    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox* box) {}
    virtual void editBoxEditingDidEndWithAction(EditBox* box, EditBoxEndAction action) {}
    virtual void editBoxEditingDidEnd(EditBox* box) {}
    virtual void editBoxTextChanged(EditBox* box, const std::string& text) {}
    virtual void editBoxReturn(EditBox* box) {}
};

// A field for one line of text. At most one box is edited at a time; it gets what is typed, until the return
// key, `closeKeyboard`, the back key or a touch elsewhere ends that. All calls to the delegate happen inside
// the call that begins or ends the editing.
class EditBox : public Control, private TextReceiver {
public:
    static EditBox* create(Size size, NineSlice* background, NineSlice* disabled = nullptr);
    EditBox();
    ~EditBox() override;
    virtual bool initWithSize(Size size, NineSlice* background, NineSlice* disabled);

    // Never calls back and is not cut to the maximum. While editing, the text typed so far.
    void setText(const std::string& text);
    std::string getText() const { return line.getText(); }
    void setPlaceHolder(const std::string& text);
    std::string getPlaceHolder() const;
    void setFont(const std::string& file, float size);
    void setFontColor(const Color3B& color);
    void setPlaceholderFont(const std::string& file, float size);
    void setPlaceholderFontColor(const Color3B& color);

    // Characters that can be typed or pasted; 0: any number.
    void setMaxLength(int characters) { maxLength = characters; }
    int getMaxLength() const { return maxLength; }
    void setInputMode(EditBoxInputMode value) { inputMode = value; }
    void setInputFlag(EditBoxInputFlag value);
    void setReturnType(EditBoxReturnType value) { returnType = value; }
    EditBoxReturnType getReturnType() const { return returnType; }
    void setDelegate(EditBoxDelegate* value) { editDelegate = value; }  // not held
    EditBoxDelegate* getDelegate() const { return editDelegate; }

    void openKeyboard();
    void closeKeyboard();
    bool isEditing() const { return editing; }
    void moveCaretToEnd();
    // Until the editing ends.
    void hideDisplayLabel();

    void setEnabled(bool on) override;
    void setContentSize(const Size& size) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onExit() override;
    void visit() override;

private:
    void insertText(const std::string& utf8) override;
    void editKey(EditKey key) override;
    void endEditing() override { closeKeyboard(); }
    bool keepsEditingFor(Vec2 touch) const override;

    void finish(EditBoxEndAction action);
    void stopEditing();
    void edited();
    std::string shown(const std::string& text) const;
    float widthBefore(std::size_t position) const;
    std::size_t positionAt(float x) const;
    void layOut();

    TextLine line;
    EditBoxDelegate* editDelegate = nullptr;
    int maxLength = 0;
    EditBoxInputMode inputMode = EditBoxInputMode::any;
    EditBoxInputFlag inputFlag = EditBoxInputFlag::none;
    EditBoxReturnType returnType = EditBoxReturnType::standard;
    bool editing = false, displayHidden = false;

    NineSlice *background = nullptr, *disabledBackground = nullptr;
    ClippingRectangleNode* window = nullptr;
    Label *display = nullptr, *editor = nullptr, *placeholder = nullptr;
    RefPtr<Label> ruler;
    Sprite* caret = nullptr;
    float scrolled = 0;  // how far a long text is pushed out at the left
    double editedAt = 0;
};

}  // namespace engine
