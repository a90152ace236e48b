#include "Classes/View/Coop/StampWindow.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/models/Chat/ChatStampModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Pager/TabView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::AudioManager;
using Quorvane::Number;
using Type = ChatStampModel::StampType;

namespace {

constexpr const char* kLayout = "asset/interface/ui/duv_MultilobbyMessageChat.ccbi";
constexpr int kStamps = 12;

UILayer* readLayout() {
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(kLayout);
    if (!layout) return nullptr;
    layout->ignoreAnchorPointForPosition(false);
    layout->setAnchorPoint(Vec2(0.5f, 0.5f));
    return layout;
}

}  // namespace

StampWindow* StampWindow::create(Chosen chosen) {
    return engine::make<StampWindow>(std::move(chosen));
}

bool StampWindow::init(Chosen function) {
    constexpr float kAboveEdge = 30;
    const Size window = engine::Director::getInstance()->getWinSize();
    if (!ColorLayer::initWithColor(engine::Color4B(0, 0, 0, 128), window.width, window.height)) return false;
    chosen = std::move(function);
    layout = readLayout();
    if (!layout) return false;
    layout->GetUIComponent("MessageBaloon")->removeAllChildren();
    const std::vector<std::string> tabs = ChatStampModel::getTabs(Type::Lobby);
    engine::Vector<Node*> row;
    for (const std::string& tab : tabs) {
        pages.push_back(readPage(tab));
        row.pushBack(pages.back());
    }
    if (!stampVoices.empty()) loadVoices();
    showTabs(tabs);
    stampTabView = Quorvane::TabView::create(layout, row, true);
    stampTabView->setPosition(window.width / 2, layout->getContentSize().height / 2 + kAboveEdge);
    stampTabView->setIndexChanged([this](int index) {
        for (std::size_t i = 0; i < markers.size(); ++i) markers[i]->setVisible(static_cast<int>(i) == index);
    });
    addChild(stampTabView);

    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    touches->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

UILayer* StampWindow::readPage(const std::string& tab) {
    UILayer* page = readLayout();
    page->GetUIComponent("Window")->removeAllChildren();
    const auto stamps = ChatStampModel::getAvailableStamps(tab, Type::Lobby);
    for (int i = 0; i < kStamps; ++i) {
        const std::string name = Number::format(i + 1, "Msg_Btn_%d");
        const bool isUsed = i < static_cast<int>(stamps.size());
        page->setShown(name, isUsed);
        if (!isUsed) continue;
        const ChatStampModel* stamp = stamps[static_cast<std::size_t>(i)];
        const std::string file = stamp->getFilename();
        page->setPicture(Number::format(i + 1, "stamp_%d"), ImageStore::getImage(file));
        page->whenTapped(name, [this, file] { chosen(file); });
        auto* button = page->GetUIComponent<UINodeButton>(name);
        button->setSwallowsTouches(false);  // a swipe may begin there
        if (stamp->getVoice().empty()) continue;
        stampVoices[file] = stamp->getVoice();
        auto* mark = engine::Sprite::create("00_common/ico_voice.png");
        mark->setScale(0.7f);
        mark->setPosition(button->getContentSize().width - 10, 10);
        button->addChild(mark);
    }
    return page;
}

// There is a frame for each number of tabs. A single one needs none, and nobody has more than five.
void StampWindow::showTabs(const std::vector<std::string>& tabs) {
    const int count = static_cast<int>(tabs.size());
    for (int frame = 2; frame <= 5; ++frame) {
        const std::string name = Number::format(frame, "Window_%dtab");
        layout->setShown(name, frame == count);
        if (frame != count) layout->GetUIComponent(name)->removeAllChildren();
    }
    if (count < 2 || count > 5) return;
    layout->whenTapped(Number::format(count, "btn_close_%d"), [this] { close(); });
    for (int i = 0; i < count; ++i) {
        layout->whenTapped(Number::format(count, i + 1, "btn_tab_%d_%d"),
                           [this, i] { stampTabView->setIndex(i); });
        markers.push_back(layout->GetUIComponent(Number::format(count, i + 1, "tab_%d_%d")));
        for (Node* node : layout->GetUIComponentArray(Number::format(count, i + 1, "txt_tab_%d_%d"))) {
            if (auto* label = dynamic_cast<engine::Label*>(node))
                label->setString(tabs[static_cast<std::size_t>(i)]);
        }
    }
}

void StampWindow::loadVoices() const {
    auto* audio = AudioManager::getInstance();
    for (const char* bank : {"cloud.ckb", "cloud_2.ckb"})
        audio->loadCloudBank(ImageStore::getSoundEffect(bank), true);
    for (const char* bank : {"cloud_gbl.ckb", "cloud_gbl_2.ckb", "cloud_gbl_3.ckb"})
        audio->loadCloudBankGbl(ImageStore::getSoundEffect(bank), true);
}

void StampWindow::speak(const std::string& file) const {
    const auto voice = stampVoices.find(file);
    if (voice != stampVoices.end()) AudioManager::getInstance()->playEffect(voice->second.c_str());
}

// ---- Opening and closing ----

// A tap beside the window closes it.
void StampWindow::onTouchEnded(Touch* touch, Event*) {
    const Node* window = layout->GetUIComponent("panel");
    const Vec2 point = window->getParent()->convertToNodeSpace(touch->getStartLocation());
    if (!window->getBoundingBox().containsPoint(point)) close();
}

void StampWindow::setPagesShown(bool on) {
    for (UILayer* page : pages) page->setShown("MessageBaloon", on);
}

void StampWindow::open(Node* screen) {
    constexpr float kFrameFirst = 0.2f;
    MainScene* scene = MainScene::currentScene();
    // Who closes all windows doesn't ask them.
    if (!scene || (std::exchange(isOpen, true) && getParent())) return;
    scene->showModal(this, screen);
    layout->playTimeline("WindowOpen");
    setPagesShown(false);
    scheduleOnce([this](float) { setPagesShown(isOpen); }, kFrameFirst, "pages");
}

void StampWindow::close() {
    if (!std::exchange(isOpen, false)) return;
    setPagesShown(false);
    playTimelineThen(layout, "WindowClose", engine::whileAlive(this, [this] {
                         if (MainScene* scene = MainScene::currentScene(); scene && !isOpen)
                             scene->closeModal(this);
                     }));
}
