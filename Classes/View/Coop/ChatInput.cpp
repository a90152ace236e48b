#include "Classes/View/Coop/ChatInput.h"

#include "Classes/View/Main/MainScene.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

ChatInput* ChatInput::create(Said said) {
    return engine::make<ChatInput>(std::move(said));
}

bool ChatInput::init(Said function) {
    constexpr const char* kFont = "00_common/FZY3B--B51-0.ttf";
    constexpr float kHeight = 50, kFontSize = 36;
    constexpr int kLongest = 40;
    const Size window = engine::Director::getInstance()->getWinSize();
    if (!ColorLayer::initWithColor(engine::Color4B(0, 0, 0, 128), window.width, window.height)) return false;
    said = std::move(function);
    chatEditBox = engine::EditBox::create(Size(window.width, kHeight),
                                          engine::NineSlice::create("00_common/bgi_BasicForm.png"));
    chatEditBox->setFont(kFont, kFontSize);
    chatEditBox->setFontColor({65, 66, 88});
    chatEditBox->setPlaceholderFont(kFont, kFontSize);
    chatEditBox->setPlaceHolder(Quorvane::Localized::textOf("CoopRoomView", "CHAT"));
    chatEditBox->setInputMode(engine::EditBoxInputMode::singleLine);
    chatEditBox->setReturnType(engine::EditBoxReturnType::send);
    chatEditBox->setMaxLength(kLongest);
    chatEditBox->setAnchorPoint(Vec2(0, 0.5f));
    chatEditBox->setPosition(0, window.height - kHeight);
    chatEditBox->setDelegate(this);
    addChild(chatEditBox);

    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    touches->onTouchEnded = [this](Touch*, Event*) { close(); };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void ChatInput::open(Node* screen) {
    MainScene* scene = MainScene::currentScene();
    if (!scene || getParent()) return;
    scene->showModal(this, screen);
    chatEditBox->setText("");
    chatEditBox->openKeyboard();
}

void ChatInput::close() {
    if (MainScene* scene = MainScene::currentScene()) scene->closeModal(this);
}

void ChatInput::keyboardWillShow(const engine::KeyboardInfo& keyboard) {
    chatEditBox->setAnchorPoint({});
    chatEditBox->setPosition(0, keyboard.end.size.height);
}

void ChatInput::editBoxEditingDidEndWithAction(engine::EditBox* edited, engine::EditBoxEndAction action) {
    const std::string text = edited->getText();
    if (action == engine::EditBoxEndAction::returnKey && !text.empty()) said(text);
}
