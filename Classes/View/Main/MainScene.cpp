#include "Classes/View/Main/MainScene.h"

#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/Order.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

using Quorvane::Internal::DeviceWrapper;

namespace {

MainScene* newest = nullptr;

}  // namespace

MainScene* MainScene::scene(engine::Layer* first, bool) {
    DefaultTransition::init();
    auto scene = RefPtr<MainScene>::adopt(new MainScene);
    if (!scene->init()) return nullptr;
    scene->addBars(true);
    scene->pushLayer(first, false, nullptr);
    return engine::pooled(scene);
}

MainScene::MainScene() {
    newest = this;
}

MainScene::~MainScene() {
    if (newest == this) newest = nullptr;
}

bool MainScene::init() {
    return HierarchicalScene::init();
}

MainScene* MainScene::currentScene() {
    return newest;
}

Header* MainScene::getHeader() {
    return newest ? newest->header : nullptr;
}

Footer* MainScene::getFooter() {
    return newest ? newest->footer : nullptr;
}

CaptionBar* MainScene::getCaptionBar() {
    return newest ? newest->caption : nullptr;
}

// ---- Bars ----

void MainScene::addBars(bool visible) {
    resetHeader(this);
    resetFooter(this);
    resetCaptionBar(this);
    if (visible) return;
    if (header) header->setVisible(false, false);
    if (footer) footer->setVisible(false, false);
    if (caption) caption->setVisible(false, false, false);
}

void MainScene::createCommonUi() {
    if (newest) newest->addBars(false);
}

void MainScene::resetHeader(MainScene* scene) {
    if (scene->header) scene->removeFloater(scene->header);
    scene->header = engine::make<Header>();
    if (!scene->header) return;
    scene->header->setPositionY(scene->header->getPositionY() - DeviceWrapper::getMarginTop());
    scene->addFloater(scene->header, ZOrder::kHeaderAndFooter);
}

void MainScene::resetFooter(MainScene* scene) {
    if (scene->footer) scene->removeFloater(scene->footer);
    scene->footer = Footer::create();
    if (!scene->footer) return;
    scene->footer->setPosition(0, DeviceWrapper::getMarginBottom());
    scene->addFloater(scene->footer, ZOrder::kHeaderAndFooter);
}

void MainScene::resetCaptionBar(MainScene* scene) {
    if (scene->caption) scene->removeFloater(scene->caption);
    scene->caption = engine::make<CaptionBar>();
    if (scene->caption) scene->addFloater(scene->caption, ZOrder::kCaptionBar);
}

// ---- Dialogs ----

void MainScene::showModal(engine::Layer* layer) {
    if (!layer) return;
    addChild(layer, ZOrder::kDialogs);
    modals.pushBack(layer);
}

// Stand-in: a covered screen leaves its dialogs behind.
void MainScene::showModal(engine::Layer* layer, Node*) {
    showModal(layer);
}

void MainScene::closeModal(engine::Layer* layer) {
    if (!layer || !modals.contains(layer)) return;
    layer->stopAllActions();
    layer->runAction(engine::RemoveSelf::create());
    modals.eraseObject(layer);
}

void MainScene::closeAllModals() {
    while (!modals.empty()) closeModal(modals.back());
}

engine::Layer* MainScene::getModalByName(const std::string& name) const {
    for (engine::Layer* modal : modals) {
        if (modal->getName() == name) return modal;
    }
    return nullptr;
}

engine::Layer* MainScene::getModalByTag(int tag) const {
    for (engine::Layer* modal : modals) {
        if (modal->getTag() == tag) return modal;
    }
    return nullptr;
}
