#pragma once

#include "platform/engine/node/Node.h"

#include <functional>

namespace engine {

class Label;

// What a menu offers. A plain item needs only a content size to be tapped.
class MenuItem : public Node {
public:
    using Callback = std::function<void(Ref* sender)>;

    static MenuItem* create(Callback callback = nullptr);
    MenuItem();
    virtual bool initWithCallback(Callback callback);

    void setCallback(Callback value) { callback = std::move(value); }
    // Calls back with the item, which the callback may remove, with its whole page.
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

// As large as its label, whose text may change at any time.
class MenuItemLabel : public MenuItem {
public:
    static MenuItemLabel* create(Label* label, Callback callback = nullptr);
    void setString(const std::string& text);
    Label* getLabel() const { return label; }
    Size getContentSize() const override;
    void selected() override;
    void unselected() override;
    void setEnabled(bool on) override;
    void visit() override;

private:
    Label* label = nullptr;
};

class MenuItemImage : public MenuItem {
public:
    static MenuItemImage* create();
    static MenuItemImage* create(const std::string& normal, const std::string& selected,
                                 const std::string& disabled = "", Callback callback = nullptr);
    // The item takes the normal picture's size. Without a selected or disabled one it stays on show.
    void setNormalImage(Node* node);
    void setSelectedImage(Node* node);
    void setDisabledImage(Node* node);
    void selected() override;
    void unselected() override;
    void setEnabled(bool on) override;

private:
    void replace(Node*& image, Node* node);
    void showCurrent();

    Node *normalImage = nullptr, *selectedImage = nullptr, *disabledImage = nullptr;
};

}  // namespace engine
