#pragma once

#include "libs/framework/CCBI/CCBILayer.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {

class IUIInputDelegate;
class IUILayerDelegate;

// What every layout file gives: its named nodes, its buttons' touches, its timelines and their events.
//
//     layout = CCBManager::getInstance()->readFile<UILayer>("View/Title.ccbi");
//     layout->setText("title", text);
//     layout->whenTapped("btn_ok", [this] { buy(); });
//     layout->playTimeline("open");
//
// Named nodes are held: they may leave the layout. Delegates aren't: they live longer than the layout, or
// remove themselves.
class UILayer : public CCBI::CCBILayer {
public:
    using EventFunction = std::function<void(Node* layer, const std::string& name)>;
    struct Selectors {
        engine::CallHandler menuItem = nullptr;
        engine::CallHandler call = nullptr;
        engine::ControlHandler control = nullptr;
    };

    static UILayer* create();
    void setSource(const std::string& file) { source = file; }  // for complaints

    // The first node of the name; else null, and the log tells which layout lacks it. `AtChildren` looks into
    // the named layouts inside this one, but not into theirs; `AtAll` here first, then there.
    virtual Node* GetUIComponent(const std::string& name) const;
    virtual std::vector<Node*> GetUIComponentArray(const std::string& name) const;  // in file order
    virtual Node* GetUIComponentAtChildren(const std::string& name) const;
    virtual std::vector<Node*> GetUIComponentAtChildrenArray(const std::string& name) const;
    virtual Node* GetUIComponentAtAll(const std::string& name) const;
    virtual std::vector<Node*> GetUIComponentAtAllArray(const std::string& name) const;
    // As `AtAll`, for a node that not every layout has: nobody complains.
    Node* getOptionalComponent(const std::string& name) const;
    // The same as a node of this class; null when it's another.
    template <class T>
    T* GetUIComponent(const std::string& name) const {
        return dynamic_cast<T*>(GetUIComponent(name));
    }
    template <class T>
    T* GetUIComponentAtAll(const std::string& name) const {
        return dynamic_cast<T*>(GetUIComponentAtAll(name));
    }
    template <class T>
    T* getOptionalComponent(const std::string& name) const {
        return dynamic_cast<T*>(getOptionalComponent(name));
    }

    // For the node that `GetUIComponentAtAll` finds.
    void setText(const std::string& name, const std::string& text);
    void setShown(const std::string& name, bool on);
    // A file, or a frame of a sheet that is loaded.
    void setPicture(const std::string& name, const std::string& file);

    // A layout inside this one. Without timelines of its own it plays this one's.
    virtual UILayer* GetChildLayer(const std::string& name);
    virtual void AddUIComponent(const std::string& name, Node* node);

    // For the button that `GetUIComponentAtAll` finds. The log tells of one that isn't there. The function
    // stays as long as the button, which may outlive its screen: `whileAlive`.
    void whenTapped(const std::string& button, std::function<void()> act);
    // The same with delegates, who also hear of other touches; where it finds no button, nothing happens.
    virtual void AddInputDelegate(const std::string& name, IUIInputDelegate* delegate);
    virtual void RemoveInputDelegate(const std::string& name, IUIInputDelegate* delegate);
    virtual void ClearInputDelegate(const std::string& name);

    engine::CallHandler resolveCall(Ref* target, const char* name) override;
    // For layouts that bind menu items and controls to functions of their class.
    virtual Selectors OnResolveSelector(Ref* target, const std::string& name) { return {}; }

    // Who hears the events of the timelines.
    virtual void AddDelegate(IUILayerDelegate* delegate);
    virtual void AddDelegate(EventFunction function);  // for good
    virtual void RemoveDelegate(IUILayerDelegate* delegate);
    void OnEventCallback(Ref* sender);

    bool assignMember(Ref* target, const char* name, Node* node) override;
    engine::CallHandler resolveMenuItem(Ref* target, const char* name) override;
    engine::ControlHandler resolveControl(Ref* target, const char* name) override;

private:
    Node* find(const std::string& name) const;
    Node* findAtChildren(const std::string& name) const;
    void complain(const char* kind, const std::string& name) const;

    std::string source;
    std::vector<IUILayerDelegate*> delegates;
    std::vector<EventFunction> eventFunctions;
    std::multimap<std::string, RefPtr<Node>> components;
    std::map<std::string, RefPtr<UILayer>> childLayers;
};

}  // namespace Drelm::Framework::UI
