#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/Control.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

class ToggleButton;
namespace engine {
class EditBox;
class Label;
class Menu;
}  // namespace engine

namespace Battle {

class SkillNodeBase;

// Base of the panels that edit one skill of a running battle: white, with "OK" and "Cancel". It lets no touch
// through. What it makes isn't on it yet; places are those of the left end's middle.
class SkillSettingLayerBase : public engine::ColorLayer {
public:
    virtual bool init(SkillNodeBase* skill);
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }

    // Right before the panel goes.
    void setCloseCallBack(std::function<void()> function) { closeCallBack = std::move(function); }

protected:
    virtual void ok() { close(); }
    virtual void cancel() { close(); }
    void close();

    // Null once it has left the battle: a turn may have ended meanwhile.
    SkillNodeBase* getSkill() const;

    static engine::Label* makeLabel(const std::string& text, Vec2 place, float fontSize);
    static engine::EditBox* makeEditBox(const std::string& text, Vec2 place, Size size);
    static engine::Menu* makeLabelMenu(engine::Label* label, Vec2 place, std::function<void()> tapped);
    // The handler, of this panel, hears of changes only.
    ToggleButton* makeToggleButton(bool on, Vec2 place, engine::ControlHandler handler, int tag, float scale);

    // A skill's text as rows to edit, above the buttons. None for a text of another form.
    void showSkillText(const std::string& text, float viewHeight);
    std::string getEditedText() const;  // of these rows; "" without any

    static constexpr float kWidth = 550, kHeight = 900;
    static constexpr int kAbove = 200;  // for what is tapped

private:
    SkillNodeBase* skillNode = nullptr;
    Node* paramScrollView = nullptr;
    std::vector<std::pair<std::string, engine::EditBox*>> paramRows;
    std::function<void()> closeCallBack;
};

}  // namespace Battle
