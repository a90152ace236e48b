// What lies behind the screens.
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Main/Order.h"
#include "Classes/models/Resource/AssetScheduleModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr const char* kOwnBackground = "View/Common_UI_system.ccbi";
constexpr float kFadeSeconds = 1;

// A name as the calendar has it may be that of a downloaded file.
std::string resolve(const std::string& name) {
    for (const std::string& path : {name, engine::Files::writablePath() + "images/" + name}) {
        if (!name.empty() && engine::Files::exists(path)) return path;
    }
    return kOwnBackground;
}

UILayer* read(const std::string& name) {
    CCBManager* manager = CCBManager::getInstance();
    if (manager->didFailLoad(name)) return manager->readFile<UILayer>(kOwnBackground);
    manager->tryLoad(name);
    auto* layout = manager->readFile<UILayer>(name);
    manager->successLoad(name);
    return layout;
}

void fitIntoWindow(UILayer* layout) {
    const Size window = engine::Director::getInstance()->getWinSize();
    Node* picture = layout->getOptionalComponent("bg");
    if (!picture) return;
    const Size size = picture->getContentSize();
    if (size.width <= 0 || size.height <= 0) return;
    picture->setScale(std::max({1.0f, window.width / size.width, window.height / size.height}));
}

void fadeWithAll(Node* node) {
    node->setCascadeOpacityEnabled(true);
    for (Node* child : node->getChildren()) fadeWithAll(child);
}

}  // namespace

std::string MainScene::getCurrentBackground() {
    const AssetScheduleModel* asset =
        AssetScheduleModel::getCurrentAsset(AssetScheduleModel::Type::Background);
    return asset ? resolve(asset->getFilename()) : kOwnBackground;
}

void MainScene::setBackGround(const std::string& name) {
    const std::string file = resolve(name);
    UILayer* next = read(file);
    if (!next) return;
    next->setName(file);
    fitIntoWindow(next);
    fadeWithAll(next);
    next->setOpacity(0);
    next->runAction(engine::FadeTo::create(kFadeSeconds, 255));
    // The new one lies above the old one, which needn't fade.
    addChild(next, ZOrder::kBackground);
    if (shownBackground) {
        shownBackground->stopAllActions();
        shownBackground->runAction(
            engine::Sequence::create(engine::DelayTime::create(kFadeSeconds), engine::RemoveSelf::create()));
    }
    shownBackground = next;
}

void MainScene::setNormalBackGround() {
    const std::string current = getCurrentBackground();
    if (!shownBackground || shownBackground->getName() != current) setBackGround(current);
}

// Stand-in: what the calendar puts in its place later doesn't come while the scene is shown.
void MainScene::addBackground() {
    const std::string file = getCurrentBackground();
    UILayer* layout = read(file);
    if (!layout) return;
    layout->setName(file);
    fitIntoWindow(layout);
    addChild(shownBackground = layout, ZOrder::kBackground);
}
