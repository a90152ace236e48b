// What the chat's windows offer, and how they are put together.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/View/Chat/BattleChat.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Chat/ChatStampModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Pager/TabView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/text/Label.h"

#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::Component::UINodeButton;
using Drelm::Framework::UI::Component::UISpriteButton;

namespace Battle {
namespace {

constexpr int kMessageCells = 11, kStampCells = 12;
constexpr float kFooterHeight = 70, kAboveFooter = 17.5f;
constexpr float kDotSpacing = 25, kDotsMiddle = 309, kDotsY = 70;
constexpr float kLongestTapWay = 45;
constexpr const char* kDot = "asset/images/ui/bgi_PageControl.png";
constexpr const char* kActiveDot = "asset/images/ui/bgi_PageControl_active.png";

std::string numbered(const char* pattern, int number) {
    return Quorvane::Number::format(number, pattern);
}

// A cell's place, with `count` messages on the page: three rows, each centred.
std::vector<Vec2> messagePlaces(int count) {
    std::vector<Vec2> places;
    int columns = (count + 2) / 3, second = (count - 3) / 2;
    if (columns == 0) return places;
    const int rows[] = {3, second, count - 3 - second};
    auto wide = static_cast<float>(columns);
    float spacing = (600 - (4 - wide) * 60) / wide;
    for (int row = 0; row < 3; ++row) {
        for (int i = 0; i < rows[row]; ++i) {
            float middle = static_cast<float>(rows[row] - 1) / 2;
            places.emplace_back(300 + (static_cast<float>(i) - middle) * spacing,
                                static_cast<float>(5 - 2 * row) * 53);
        }
    }
    return places;
}

// Layers stand on their lower left corner otherwise.
void standOnMiddle(Node* layer) {
    layer->ignoreAnchorPointForPosition(false);
    layer->setAnchorPoint({0.5f, 0.5f});
}

}  // namespace

// ---- Texts ----

void BattleChat::setChatTabs() {
    messages.tabs.clear();
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    if (!area) return;
    bool isCollaboration =
        area->hasOption("brennik") || area->hasOption("nirra") || area->hasOption("nirra2018");
    std::vector<int> series;
    switch (area->GetModel()->GetValue<int>("chat_type")) {
        case 0:
            series = {1, 2};
            break;
        case 1:
            series = {1, 2, 3, 4};
            break;
        default:
            return;
    }
    if (isCollaboration) series.push_back(5);
    int count = static_cast<int>(series.size());
    for (int i = 0; i < count; ++i) {
        ChatTabData tab;
        tab.index = i;
        tab.type = static_cast<ChatTabType>(series[static_cast<std::size_t>(i)]);
        tab.tabName = Quorvane::Number::format(count, i + 1, "tab%d_%d");
        tab.buttonName = Quorvane::Number::format(count, i + 1, "btn_tab_%d_%d");
        for (int number = 1; number <= kMessageCells; ++number) {
            auto message = static_cast<BattleChatMessages>(static_cast<int>(tab.type) * 100 + number);
            if (!GameUtility::isDefinedChatMessage(message)) message = BattleChatMessages::None;
            tab.cells.push_back({number, message, "", ""});
        }
        messages.tabs.push_back(std::move(tab));
    }
}

void BattleChat::setChatItems() {
    setChatTabs();
    if (!readWindow(messages, "asset/interface/ui/duv_MessageChat%d.ccbi")) return;
    // The stamps' window has the one in use.
    if (UILayer* copy = messages.layer->GetChildLayer("chatmode")) copy->removeFromParent();
    for (ChatTabData& tab : messages.tabs) tab.page = createChatMessagePage(tab);
    finishWindow(messages);
}

BattleChat::UILayer* BattleChat::createChatMessagePage(const ChatTabData& tab) {
    auto* page = CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_MessageChatData.ccbi");
    if (!page) return UILayer::create();
    if (Node* sample = page->GetUIComponentAtAll("Window")) sample->removeAllChildren();
    int defined = 0;
    for (const ChatCellData& cell : tab.cells) {
        bool isDefined = cell.message != BattleChatMessages::None;
        if (isDefined) ++defined;
        auto* button = page->GetUIComponentAtAll<UINodeButton>(numbered("Msg_Btn_%d", cell.number));
        if (!button) continue;
        if (isDefined) button->AddDelegate(this);
        button->SetEnabled(isDefined);
        button->setSwallowsTouches(false);
        UILayer* content = page->GetChildLayer(numbered("Msg_%d", cell.number));
        auto* balloon = content ? content->GetUIComponent<engine::Sprite>("balloon") : nullptr;
        auto* label = content ? content->GetUIComponent<engine::Label>("message") : nullptr;
        if (!balloon || !label) continue;
        balloon->setVisible(isDefined);
        label->setVisible(isDefined);
        if (!isDefined) continue;
        balloon->setTexture(GameUtility::getBalloonImagePath(cell.message));
        GameUtility::scaleBalloonSize(label, cell.message);
        label->setAlignment(engine::HAlign::center, label->getVerticalAlignment());
    }
    std::vector<Vec2> places = messagePlaces(defined);
    for (std::size_t i = 0; i < places.size() && i < tab.cells.size(); ++i) {
        Node* button = page->GetUIComponentAtAll(numbered("Msg_Btn_%d", tab.cells[i].number));
        if (button) button->setPosition(places[i]);
    }
    return page;
}

// ---- Stamps ----

void BattleChat::setStampChatTabs() {
    stamps.tabs.clear();
    auto keys = ChatStampModel::getTabs(ChatStampModel::StampType::Battle);
    int count = static_cast<int>(keys.size());
    for (int i = 0; i < count; ++i) {
        ChatTabData tab;
        tab.index = i;
        tab.type = static_cast<ChatTabType>(static_cast<int>(ChatTabType::FirstStamps) + i);
        tab.tabName = Quorvane::Number::format(count, i + 1, "tab%d_%d");
        tab.buttonName = Quorvane::Number::format(count, i + 1, "btn_tab_%d_%d");
        tab.tabKey = keys[static_cast<std::size_t>(i)];
        int number = 0;
        for (ChatStampModel* stamp :
             ChatStampModel::getAvailableStamps(tab.tabKey, ChatStampModel::StampType::Battle)) {
            if (++number > kStampCells) break;  // there is no place for more
            std::string picture = ImageStore::getImage(stamp->getFilename());
            // What has to be fetched first is offered in the next battle.
            if (picture == Quorvane::DownloadedFiles::noImage || !engine::Files::exists(picture)) continue;
            auto message = static_cast<BattleChatMessages>(static_cast<int>(tab.type) * 100 + number);
            tab.cells.push_back({number, message, picture, stamp->getVoice()});
            stampPictures[message] = picture;
            if (!stamp->getVoice().empty()) stampVoices[picture] = stamp->getVoice();
        }
        stamps.tabs.push_back(std::move(tab));
    }
}

void BattleChat::setStampChatItems() {
    setStampChatTabs();
    if (!readWindow(stamps, "asset/interface/ui/duv_StampChat%d.ccbi")) return;
    int count = static_cast<int>(stamps.tabs.size());
    for (const ChatTabData& tab : stamps.tabs) {
        std::string caption = Quorvane::Number::format(count, tab.index + 1, "txt_tab_%d_%d");
        for (Node* node : stamps.layer->GetUIComponentAtAllArray(caption)) {
            if (auto* label = dynamic_cast<engine::Label*>(node)) label->setString(tab.tabKey);
        }
    }
    modeSwitch = stamps.layer->GetChildLayer("chatmode");
    if (modeSwitch) {
        modeSwitch->AddInputDelegate("btn_stamp", this);
        modeSwitch->AddInputDelegate("btn_format", this);
        modeSwitch->playTimeline("stanp");
    }
    for (ChatTabData& tab : stamps.tabs) tab.page = createStampChatPage(tab);
    finishWindow(stamps);
    // Half a dot further left than the other window's.
    for (const ChatTabData& tab : stamps.tabs)
        tab.dot->setPositionX(tab.dot->getPositionX() - kDotSpacing / 2);
}

BattleChat::UILayer* BattleChat::createStampChatPage(const ChatTabData& tab) {
    auto* page = CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_StampChatData.ccbi");
    if (!page) return UILayer::create();
    if (Node* sample = page->GetUIComponentAtAll("Window")) sample->removeAllChildren();
    for (int number = 1; number <= kStampCells; ++number) {
        auto* button = page->GetUIComponentAtAll<UINodeButton>(numbered("Msg_Btn_%d", number));
        if (!button) continue;
        button->setVisible(false);
        button->setTouchEnabled(false);
    }
    for (const ChatCellData& cell : tab.cells) {
        auto* button = page->GetUIComponentAtAll<UINodeButton>(numbered("Msg_Btn_%d", cell.number));
        auto* sprite = page->GetUIComponentAtAll<engine::Sprite>(numbered("stamp_%d", cell.number));
        if (!button || !sprite) continue;
        sprite->setTexture(cell.picturePath);
        button->AddDelegate(this);
        button->SetEnabled(true);
        button->setVisible(true);
        button->setSwallowsTouches(false);
        if (cell.voice.empty()) continue;
        auto* mark = engine::Sprite::create("00_common/ico_voice.png");
        mark->setScale(0.7f);
        mark->setPosition(button->getContentSize().width - 10, 10);
        button->addChild(mark);
    }
    return page;
}

// ---- Both ----

bool BattleChat::readWindow(Window& window, const std::string& file) {
    int count = static_cast<int>(window.tabs.size());
    if (count == 0) return false;
    window.layer = CCBManager::getInstance()->readFile<UILayer>(numbered(file.c_str(), count));
    if (!window.layer) return false;  // logged
    window.frame = window.layer->GetUIComponentAtAll(numbered("Window_%dtab", count));
    if (!window.frame) window.frame = window.layer;
    window.frame->setVisible(true);
    window.frame->setLocalZOrder(1);
    if (Node* sample = window.layer->GetUIComponent("MessageBaloon")) sample->removeAllChildren();
    return true;
}

void BattleChat::finishWindow(Window& window) {
    UILayer* layer = window.layer;
    layer->AddDelegate(this);
    layer->setTimelineEndCallback([this](const std::string& timeline) { onChatTimelineEnd(timeline); });
    layer->AddInputDelegate("btn_close", this);

    engine::Vector<Node*> pages;
    float middle = static_cast<float>(window.tabs.size() - 1) / 2;
    for (ChatTabData& tab : window.tabs) {
        for (Node* node : layer->GetUIComponentAtAllArray(tab.buttonName)) {
            auto* button = dynamic_cast<UINodeButton*>(node);
            if (!button) continue;
            button->AddDelegate(this);
            button->setSwallowsTouches(true);
        }
        tab.dot = engine::Sprite::create(kActiveDot);
        tab.dot->setPosition(kDotsMiddle + kDotSpacing * (static_cast<float>(tab.index) - middle), kDotsY);
        window.frame->addChild(tab.dot);
        standOnMiddle(tab.page);
        pages.pushBack(tab.page);
    }
    selectChatTab(window, window.tabs.front().type);

    standOnMiddle(layer);
    window.tabView = Quorvane::TabView::create(layer, pages, true);
    if (Node* area = layer->GetUIComponent("MessageBaloon"))
        window.tabView->setContentsArea(area->getBoundingBox());
    window.tabView->setIndexChanged([this, &window](int index) {
        selectChatTab(window, window.tabs[static_cast<std::size_t>(index)].type);
    });
    window.tabView->setVisible(false);
    window.container = Node::create();
    window.container->setContentSize(layer->getContentSize());
    window.container->setPosition(scene.getContentSize().width / 2,
                                  layer->getContentSize().height / 2 + kFooterHeight + kAboveFooter);
    window.container->addChild(window.tabView);
    scene.addChild(window.container, 800);
    addTouches(window);
    setChatWindowEnabled(window, false);
    bringToFront(Messages);
}

// A tap beside the window closes it.
void BattleChat::addTouches(Window& window) {
    auto* listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this, &window](Touch* touch, Event*) {
        window.touchStart = touch->getLocation();
        return opened && !(&window == &messages && isOnModeSwitch(touch));
    };
    listener->onTouchEnded = [this, &window](Touch* touch, Event*) {
        Vec2 end = touch->getLocation();
        Vec2 inside = window.frame->getParent()->convertToNodeSpace(end);
        bool isTap = (end - window.touchStart).length() <= kLongestTapWay;
        if (isTap && !window.frame->getBoundingBox().containsPoint(inside)) scene.chatWindowClose();
    };
    scene.getEventDispatcher()->addListener(listener, window.container);
}

bool BattleChat::isOnModeSwitch(Touch* touch) const {
    if (!modeSwitch) return false;
    Vec2 point = modeSwitch->getParent()->convertToNodeSpace(touch->getLocation());
    return modeSwitch->getBoundingBox().containsPoint(point);
}

void BattleChat::selectChatTab(Window& window, ChatTabType type) {
    if (window.selected == type) return;
    for (const ChatTabData& tab : window.tabs) {
        Node* highlight = window.layer->GetUIComponentAtAll(tab.tabName);
        if (!highlight) continue;
        bool isSelected = tab.type == type;
        highlight->setVisible(isSelected);
        for (Node* child : highlight->getChildren()) {
            if (auto* button = dynamic_cast<UINodeButton*>(child)) {
                button->SetEnabled(isSelected);
                button->setSwallowsTouches(isSelected);
            } else if (auto* picture = dynamic_cast<UISpriteButton*>(child)) {
                picture->SetEnabled(isSelected);
                picture->setSwallowsTouches(isSelected);
            }
        }
        tab.dot->setTexture(isSelected ? kActiveDot : kDot);
    }
    window.selected = type;
}

}  // namespace Battle
