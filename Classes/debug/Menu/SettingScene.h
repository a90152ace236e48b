#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class EditBox;
class KeyListener;
class Label;
class MenuItemLabel;
class ScrollView;
}  // namespace engine

// A list of the numbers that the board is tuned with. OK keeps them and fights the battle from its beginning
// again; the back key fights it without keeping anything.
class SettingScene : public engine::Layer {
public:
    // A caption with a field beside it.
    class LabelTextField : public engine::Node {
    public:
        template <class T>
        static LabelTextField* createLoadSetting(const std::string& label, const std::string& key, T usual);
        virtual bool init(const std::string& label, const std::string& text);
        virtual void save();
        engine::EditBox* getEditBox() const { return editBox; }

    protected:
        using Node::init;
        enum Kind { None, Int, Float, String };

        engine::Label* labelNode = nullptr;
        engine::EditBox* editBox = nullptr;
        std::string key;  // of Settings
        Kind kind = None;
    };

    // A field of a number that lies elsewhere.
    class LabelTextFieldExternal : public LabelTextField {
    public:
        using Getter = std::function<std::string()>;
        using Setter = std::function<void(const std::string& text)>;
        static LabelTextFieldExternal* createLoadSetting(const std::string& label, const Getter& getter,
                                                         const Setter& setter);
        void save() override;

    private:
        Getter getter;
        Setter setter;
    };

    static engine::Scene* scene();
    ~SettingScene() override;
    bool init() override;
    virtual void settingLabels();
    void OnOKBtnTapped(Ref* sender);

private:
    void InitOKBtn();
    void initScroll();
    void addTitle(const std::string& title);
    template <class T>
    void addSettingLabelBox(const std::string& label, const std::string& key, T usual);
    void addSettingLabelBox(const std::string& label, const LabelTextFieldExternal::Getter& getter,
                            const LabelTextFieldExternal::Setter& setter);
    void addItem(Node* item);
    void setContenar();
    void restartBattle(bool withChanges);

    std::vector<Node*> items;  // from the top
    engine::ScrollView* scrollView = nullptr;
    engine::Layer* container = nullptr;
    engine::MenuItemLabel* okButton = nullptr;
    RefPtr<engine::KeyListener> keyListener;
};
