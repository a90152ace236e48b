#pragma once

#include "Classes/Battle/View/Chat/BattleChatMessages.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"

#include <map>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}
namespace Quorvane {
class TabView;
}

namespace Battle {

class BattleSceneBase;

// The panel on which a player chooses what to tell the others: one window of texts, one of stamps, each with
// tabs. It opens, closes and sends through the scene, whose kinds differ in that. A window whose layout or
// data are missing isn't there.
class BattleChat : public Drelm::Framework::UI::IUIInputDelegate,
                   public Drelm::Framework::UI::IUILayerDelegate {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    // The hundreds of its messages' numbers; stamps from 7 on.
    enum class ChatTabType : int { None = 0, FirstStamps = 7 };
    struct ChatCellData {
        int number = 0;  // on the page, from 1
        BattleChatMessages message = BattleChatMessages::None;
        std::string picturePath, voice;  // of a stamp
    };
    struct ChatTabData {
        int index = 0;
        ChatTabType type = ChatTabType::None;
        std::string tabName, buttonName;  // in the layout
        std::string tabKey;               // the caption of stamps
        std::vector<ChatCellData> cells;
        UILayer* page = nullptr;
        engine::Sprite* dot = nullptr;
    };
    enum Mode { Messages = 1, Stamps = 2 };

    explicit BattleChat(BattleSceneBase& scene) : scene(scene) {}

    void setChatItems();
    void setStampChatItems();

    bool isOpen() const { return opened; }
    void open();
    void close();
    void setChatMode(int mode);
    int getChatMode() const { return chatMode; }

    // What a stamp's number stands for: "" when it is none, or not on this device.
    std::string getStampPicture(BattleChatMessages message) const;
    std::string getStampVoice(const std::string& picturePath) const;

    const std::vector<ChatTabData>& getTabs(Mode mode) const { return windowOf(mode).tabs; }
    ChatTabType getSelectedTab(Mode mode) const { return windowOf(mode).selected; }

    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnEventCallback(Node* layer, const std::string& name) override;

private:
    struct Window {
        UILayer* layer = nullptr;  // null: there is no such window
        Node* container = nullptr;
        Node* frame = nullptr;
        Quorvane::TabView* tabView = nullptr;
        std::vector<ChatTabData> tabs;
        ChatTabType selected = ChatTabType::None;
        Vec2 touchStart;
    };

    Window& windowOf(Mode mode) { return mode == Messages ? messages : stamps; }
    const Window& windowOf(Mode mode) const { return mode == Messages ? messages : stamps; }

    void setChatTabs();
    void setStampChatTabs();
    bool readWindow(Window& window, const std::string& file);
    void finishWindow(Window& window);
    UILayer* createChatMessagePage(const ChatTabData& tab);
    UILayer* createStampChatPage(const ChatTabData& tab);
    void addTouches(Window& window);
    bool isOnModeSwitch(Touch* touch) const;
    void selectChatTab(Window& window, ChatTabType type);
    void bringToFront(Mode mode);
    void setChatWindowEnabled(Window& window, bool on);
    void setChatInputEnabled(Window& window, bool on);
    void onChatTimelineEnd(const std::string& timeline);
    void playBalloons(const char* timeline);
    bool goToTab(Window& window, const std::string& buttonName);

    BattleSceneBase& scene;
    Window messages, stamps;
    UILayer* modeSwitch = nullptr;  // on the stamps' window
    std::map<BattleChatMessages, std::string> stampPictures;
    std::map<std::string, std::string> stampVoices;  // by picture
    int chatMode = Messages;
    bool opened = false;
};

}  // namespace Battle
