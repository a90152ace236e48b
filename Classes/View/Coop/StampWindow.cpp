#include "Classes/View/Coop/StampWindow.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/models/Chat/ChatStampModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::AudioManager;
using Type = ChatStampModel::StampType;

namespace {

constexpr std::size_t kStamps = 12, kTabs = 5;

std::string numbered(const char* name, std::size_t index) {
    return name + std::to_string(index + 1);
}

}  // namespace

StampWindow* StampWindow::create(Chosen chosen) {
    return engine::make<StampWindow>(std::move(chosen));
}

bool StampWindow::init(Chosen function) {
    const Size window = engine::Director::getInstance()->getWinSize();
    if (!ColorLayer::initWithColor(engine::Color4B(0, 0, 0, 128), window.width, window.height)) return false;
    chosen = std::move(function);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_MultilobbyMessageChat.ccbi");
    if (!layout) return false;
    layout->setPosition(window.width / 2, window.height / 2);
    addChild(layout);
    tabs = ChatStampModel::getTabs(Type::Lobby);
    for (const std::string& tab : tabs) {
        for (const ChatStampModel* stamp : ChatStampModel::getAvailableStamps(tab, Type::Lobby)) {
            if (!stamp->getVoice().empty()) voices[stamp->getFilename()] = stamp->getVoice();
        }
    }
    if (!voices.empty()) loadVoices();
    for (std::size_t i = 0; i < kTabs; ++i) {
        layout->setShown(numbered("btn_tab_", i), i < tabs.size() && tabs.size() > 1);
        if (i >= tabs.size()) continue;
        layout->setText(numbered("txt_tab_", i), tabs[i]);
        layout->whenTapped(numbered("btn_tab_", i), [this, i] { showTab(i); });
    }
    for (std::size_t i = 0; i < kStamps; ++i) {
        layout->whenTapped(numbered("Msg_Btn_", i), [this, i] {
            if (i < files.size()) chosen(files[i]);
        });
        if (auto* button = layout->GetUIComponent<UINodeButton>(numbered("Msg_Btn_", i)))
            button->setSwallowsTouches(false);  // a swipe may begin there
    }
    layout->whenTapped("btn_close", [this] { close(); });
    showTab(0);

    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    touches->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

// Swipes lead to the next tab, around the ends. A tap beside the window closes it.
void StampWindow::onTouchEnded(Touch* touch, Event*) {
    constexpr float kSwipe = 50;
    const float way = touch->getLocation().x - touch->getStartLocation().x;
    const Node* window = layout->GetUIComponent("panel");
    const Vec2 start = window->getParent()->convertToNodeSpace(touch->getStartLocation());
    if (!window->getBoundingBox().containsPoint(start))
        close();
    else if (std::abs(way) > kSwipe && tabs.size() > 1)
        showTab((shownTab + (way < 0 ? 1 : tabs.size() - 1)) % tabs.size());
}

void StampWindow::loadVoices() const {
    auto* audio = AudioManager::getInstance();
    for (const char* bank : {"cloud.ckb", "cloud_2.ckb"})
        audio->loadCloudBank(ImageStore::getSoundEffect(bank), true);
    for (const char* bank : {"cloud_gbl.ckb", "cloud_gbl_2.ckb", "cloud_gbl_3.ckb"})
        audio->loadCloudBankGbl(ImageStore::getSoundEffect(bank), true);
}

void StampWindow::showTab(std::size_t index) {
    shownTab = index;
    for (std::size_t i = 0; i < kTabs; ++i) layout->setShown(numbered("tab_", i), i == index);
    files.clear();
    if (index < tabs.size()) {
        for (const ChatStampModel* stamp : ChatStampModel::getAvailableStamps(tabs[index], Type::Lobby))
            files.push_back(stamp->getFilename());
    }
    files.resize(std::min(files.size(), kStamps));
    for (std::size_t i = 0; i < kStamps; ++i) {
        const bool isUsed = i < files.size();
        layout->setShown(numbered("Msg_Btn_", i), isUsed);
        if (!isUsed) continue;
        layout->setPicture(numbered("stamp_", i), ImageStore::getImage(files[i]));
        layout->setShown(numbered("voice_", i), voices.count(files[i]) > 0);
    }
}

void StampWindow::speak(const std::string& file) const {
    const auto voice = voices.find(file);
    if (voice != voices.end()) AudioManager::getInstance()->playEffect(voice->second.c_str());
}

void StampWindow::open(Node* screen) {
    MainScene* scene = MainScene::currentScene();
    if (!scene || std::exchange(isOpen, true)) return;
    scene->showModal(this, screen);
    layout->playTimeline("WindowOpen");
}

void StampWindow::close() {
    if (!std::exchange(isOpen, false)) return;
    playTimelineThen(layout, "WindowClose", engine::whileAlive(this, [this] {
                         if (MainScene* scene = MainScene::currentScene(); scene && !isOpen)
                             scene->closeModal(this);
                     }));
}
