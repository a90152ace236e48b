#pragma once

#include "platform/engine/node/Layer.h"

#include <functional>

namespace engine {

class Label;
class Sprite;

class MenuItem : public Node {
public:
    using Callback = std::function<void(Ref* sender)>;

    static MenuItem* create(Callback callback = nullptr);
    MenuItem();
    virtual bool initWithCallback(Callback callback);

    void setCallback(Callback value) { callback = std::move(value); }
    virtual void activate();
    virtual void selected() { isSelectedNow = true; }
    virtual void unselected() { isSelectedNow = false; }
    bool isSelected() const { return isSelectedNow; }
    virtual void setEnabled(bool on) { enabled = on; }
    bool isEnabled() const { return enabled; }

protected:
    bool enabled = true, isSelectedNow = false;
    Callback callback;
};

class MenuItemLabel : public MenuItem {
public:
    static MenuItemLabel* create(Label* label, Callback callback = nullptr);
    void setString(const std::string& text);
    Label* getLabel() const { return label; }

private:
    Label* label = nullptr;
};

class MenuItemImage : public MenuItem {
public:
    static MenuItemImage* create();
    static MenuItemImage* create(const std::string& normal, const std::string& selected,
                                 const std::string& disabled = "", Callback callback = nullptr);
    void setNormalImage(Node* node);
    void setSelectedImage(Node* node);
    void setDisabledImage(Node* node);
    void selected() override;
    void unselected() override;
    void setEnabled(bool on) override;

private:
    void showCurrent();

    Node *normalImage = nullptr, *selectedImage = nullptr, *disabledImage = nullptr;
};

// Stands where it is put. Claims and swallows a touch on an enabled, visible item, later items first.
class Menu : public Layer {
public:
    static Menu* create();
    static Menu* create(const Vector<MenuItem*>& items);
    bool init() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

private:
    MenuItem* itemAt(Touch* touch) const;

    RefPtr<MenuItem> selectedItem;
};

}  // namespace engine
