#include "Classes/View/Router/DefaultTransition.h"

#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/Log.h"

using Quorvane::HierarchicalScene;

namespace {

void ignore(const char* kind, const std::string& text) {
    engine::log(engine::LogPriority::info, "DefaultTransition", "no screen yet for the %s \"%s\"", kind,
                text.c_str());
}

}  // namespace

void DefaultTransition::init() {}

// ---- One screen to the next ----

bool DefaultTransition::replaceTo(Node* screen, bool animated, bool clearStack, bool, const Completion& done) {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    if (scene) scene->replaceLayer(screen, animated, clearStack, done);
    return scene;
}

bool DefaultTransition::pushTo(Node* screen, bool animated, const Completion& done) {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    if (scene) scene->pushLayer(screen, animated, done);
    return scene;
}

bool DefaultTransition::popToPrevious(bool animated, const Completion& done) {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    if (scene) scene->popLayer(animated, done);
    return scene;
}

bool DefaultTransition::replaceOverlay(Node* overlay, bool animated, bool clearStack, const Completion& done) {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    if (scene) scene->replaceOverlay(overlay, animated, clearStack, done);
    return scene;
}

bool DefaultTransition::pushOverlay(Node* overlay, bool animated, const Completion& done) {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    if (scene) scene->pushOverlay(overlay, animated, done);
    return scene;
}

bool DefaultTransition::popOverlay(bool animated, const Completion& done) {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    if (scene) scene->popOverlay(animated, done);
    return scene;
}

// ---- To a screen by its name ----

// Stand-in: nothing opens.
void DefaultTransition::transitTo(TransitViews kind, bool, bool, bool) {
    ignore("screen", std::to_string(static_cast<unsigned>(kind)));
}
void DefaultTransition::transitTo(const std::string& keyword, bool, bool, bool) {
    ignore("keyword", keyword);
}
void DefaultTransition::transitTo(AreaModel*, StageModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(Quorvane::PurchaseModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(GachaModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(MissionModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(UnitModel*, bool, bool, bool) {}
void DefaultTransition::transitTo(TraversalModel*, bool, bool, bool) {}

// ---- Links ----

void DefaultTransition::transitFromUrl(const std::string& token) {
    ignore("room link", token);
}

void DefaultTransition::transitFromEventPage(const std::string& name) {
    ignore("event link", name);
}

void DefaultTransition::transitFromRaid(const std::string& hostCode, const std::string& discoveryCode) {
    ignore("raid link", hostCode + "/" + discoveryCode);
}

void DefaultTransition::transitFromOtherApp(const std::string& type, const std::string& code) {
    ignore("app link", type + "/" + code);
}
