/*
 * Colours, a clipped progress bar and the closing celebration for missions that come in levels.
 * The three colour functions each keep a table of their own and share one bounds check. fillBar
 * builds a bar out of two nodes of a row's layout, which serve as measure and as picture.
 * celebrateAllLevels lays a layer over a screen, takes the touches there, and removes the layer
 * once a tap has played its closing timeline.
 */
#include "Classes/View/Mission/LevelLook.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/TableView.h"

#include <algorithm>

using Drelm::Framework::UI::playTimelineThen;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;

namespace {

// Levels count from 1 and the table from 0, so level 1 reads colors[0]. With five colours, level 0
// or 6 gives `otherwise` instead of a read beyond the array. The size is deduced from the table,
// so a colour added there widens the range by itself.
template <std::size_t kCount>
engine::Color4B colorAt(const engine::Color4B (&colors)[kCount], int level,
                        const engine::Color4B& otherwise) {
    return level >= 1 && level <= static_cast<int>(kCount) ? colors[level - 1] : otherwise;
}

}  // namespace

engine::Color4B titleColorOf(int level) {
    static const engine::Color4B kColors[] = {{0, 127, 255, 255},
                                              {31, 181, 59, 255},
                                              {245, 128, 33, 255},
                                              {113, 69, 238, 255},
                                              {174, 63, 237, 255}};
    return colorAt(kColors, level, engine::Color4B::white);
}

engine::Color4B lockColorOf(int level) {
    static const engine::Color4B kColors[] = {{27, 135, 244, 255},
                                              {0, 217, 108, 255},
                                              {245, 128, 33, 255},
                                              {115, 74, 238, 255},
                                              {174, 63, 237, 255}};
    return colorAt(kColors, level, engine::Color4B::white);
}

engine::Color4B panelColorOf(int level) {
    static const engine::Color4B kColors[] = {{0, 158, 255, 255}, {0, 223, 116, 255},  {220, 175, 35, 255},
                                              {68, 59, 255, 255}, {195, 32, 255, 255}, {248, 39, 135, 255}};
    // Six colours here, and a level outside 1 to 6 gets the first of them, not white.
    return colorAt(kColors, level, kColors[0]);
}

void fillBar(UILayer* row, float share) {
    constexpr int kTag = 200;
    Node* mask = row->GetUIComponent("progress_mask");
    auto* whole = row->GetUIComponent<engine::Sprite>("progress_rainbow");
    if (!mask || !whole) return;
    mask->setVisible(false);
    whole->setVisible(false);
    const Size room = mask->getContentSize();
    auto* stencil = engine::ColorLayer::create(engine::Color4B::white);
    // A mask 200 wide and a share of 0.25 give a stencil 50 wide. The clamp keeps a share of 1.3
    // at the full width and a negative one at zero.
    stencil->setContentSize(Size(room.width * std::clamp(share, 0.0f, 1.0f), room.height));
    stencil->setPosition(-room.width / 2, -room.height / 2);
    auto* filling = engine::Sprite::createWithSpriteFrame(whole->getSpriteFrame());
    // Anchored at its left edge and put where the stencil begins, so a smaller share cuts the
    // picture off on the right and does not squeeze it.
    filling->setAnchorPoint(Vec2(0, 0.5f));
    filling->setPosition(-room.width / 2, 0);
    auto* clipping = engine::ClippingNode::create(stencil);
    clipping->setAlphaThreshold(1);
    clipping->setPosition(mask->getPosition());
    clipping->addChild(filling);
    mask->getParent()->addChild(clipping, 0, kTag);
}

UILayer* celebrateAllLevels(Node* screen, const std::string& layoutFile) {
    auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(layoutFile);
    if (!layer) return nullptr;
    layer->AddDelegate([](Node*, const std::string& event) {
        if (event == "move") DefaultTransition::transitTo(TransitViews::MyPage);
    });
    // Closes the layer the way it was put up: through the scene if there is one, else by taking it
    // off its parent.
    auto close = [layer] {
        if (MainScene* scene = MainScene::currentScene()) {
            scene->closeModal(layer);
        } else {
            layer->removeFromParent();
        }
    };
    auto* anywhere = engine::TouchListener::create();
    anywhere->setSwallowTouches(true);
    anywhere->onTouchBegan = [=](Touch*, Event*) {
        // The hold is captured only to live as long as the callback does, so it reaches over the
        // closing timeline up to the close.
        playTimelineThen(layer, "end",
                         whileAlive(layer, [close, touches = TouchInterceptor::hold(layer)] { close(); }));
        return true;
    };
    engine::Director::getInstance()->getEventDispatcher()->addListener(anywhere, layer);
    if (MainScene* scene = MainScene::currentScene()) {
        scene->showModal(layer, screen);
    } else {
        screen->addChild(layer);
    }
    // An empty callback, there to own the hold while the opening timeline plays.
    playTimelineThen(layer, "start", [touches = TouchInterceptor::hold(layer)] {});
    return layer;
}
