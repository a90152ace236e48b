#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class UnitNode;

// What a unit's skill does, and whether to use it now. With several skills the player chooses one; a skill
// that grows is shown as far as it has come. The dialog only writes which one is meant.
class SkillDialogLayer : public engine::ColorLayer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    enum DialogState { Ready = 0, NotReady = 1, Hungup = 2, Sleep = 3, Hacking = 4, TooExpensive = 5 };

    // Null when its layout is missing. The tutorial's own until its battle is completed.
    static SkillDialogLayer* create(UnitNode* unit);
    // What keeps the unit from using its skill, of several the chosen one.
    static DialogState stateOf(UnitNode& unit);

    virtual bool init(UnitNode* unit);
    void OnTouchEnded(Touch* touch, Node* button) override;
    virtual void close();
    virtual void updateDialog();  // each frame

    void setInvokeCallBack(std::function<void(UnitNode*)> callback) { invokeCallBack = std::move(callback); }
    void setCloseCallBack(std::function<void()> callback) { closeCallBack = std::move(callback); }
    int getDialogState() const { return stateOf(*unitNode); }

    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    void update(float seconds) override { updateDialog(); }

protected:
    Drelm::Framework::UI::UILayer* dialogLayer = nullptr;  // a child

private:
    using Layer::init;

    bool readLayout(const char* file);
    void setSingleSkill(const std::string& name, const std::string& comment);
    void setChargeGrowthSkill();
    void setMultipleSkill();
    void setPlayerImage(UnitNode* unit);
    void frameSkill(int chosen);
    void open();
    void setText(const std::string& name, const std::string& text);
    void setSkillName(const std::string& name, const std::string& text);
    void show(const std::string& name, bool on);
    void addButton(const std::string& name, int tag);
    void enableButton(const std::string& name, bool on);
    int getMissingCharge() const;

    UnitNode* unitNode = nullptr;
    std::vector<std::string> colourNames;
    std::function<void(UnitNode*)> invokeCallBack;
    std::function<void()> closeCallBack;
    bool closing = false;
};

}  // namespace Battle
