#include "Classes/View/Gacha/UnitFlash.h"

#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/layout/LWFNode.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using Quorvane::AudioManager;
using Quorvane::HierarchicalScene;

namespace {

constexpr int kAboveScreens = 10000;

void speak(const std::string& file) {
    AudioManager::getInstance()->playEffect(file.c_str(), 5, true, 0.2f, true, 1, nullptr, false);
}

}  // namespace

void UnitFlash::show(const Plan& plan) {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    UnitFlash* flash = scene ? engine::make<UnitFlash>(plan) : nullptr;
    if (flash) return scene->addFloater(flash, kAboveScreens);
    plan.whiteComplete();
    plan.done(true);
}

bool UnitFlash::init(const Plan& given) {
    constexpr float kWindows = 4, kVoiceAfter = 0.2f;
    engine::LWFNode* movie =
        Node::init() && !given.movie.empty() ? engine::LWFNode::create(given.movie) : nullptr;
    if (!movie) return false;
    plan = given;
    const Size window = engine::Director::getInstance()->getWinSize(), size = window * kWindows;
    setContentSize(window);
    movie->fitForHeight(size.width, size.height);
    movie->setPosition(plan.place - Vec2(size.width / 2, size.height / 2));
    movie->addEventHandler("whiteComplete", [this] { reveal(); });
    movie->addEventHandler("done", [this] { finish(false); });
    movie->addEventHandler("END", [this] {
        finish(false);
        remove();
    });
    movie->addEventHandler("se_strongShine", [this] {
        AudioManager::getInstance()->playEffect("se_strongShine");
        runAction(
            engine::Sequence::create(engine::DelayTime::create(kVoiceAfter), engine::CallFunc::create([this] {
                                         for (const std::string& voice : plan.voices) {
                                             if (!voice.empty()) speak(voice);
                                         }
                                     })));
    });
    addChild(movie);

    using Drelm::Framework::UI::UILayer;
    auto* transition = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        plan.hasHare ? "View/Gacha_Anime_Transition_Usagi2.ccbi" : "View/Gacha_Anime_Transition.ccbi");
    if (transition) {
        transition->setPosition(plan.place);
        transition->setRemoveByComplete(true);
        addChild(transition);
    }
    if (auto* button = ResponsiveUISpriteButton::Create("07_gacha/btn_Gacha_Skip.png")) {
        button->setName("skip");
        button->setPosition(Vec2(window.width - 90, window.height * 0.85f));
        button->AddTouchEndDelegate([this] {
            finish(true);
            remove();
        });
        addChild(skip = button);
    }
    return true;
}

void UnitFlash::reveal() {
    if (const auto told = std::exchange(plan.whiteComplete, nullptr)) told();
}

// What is left of the light fades over the screen that has begun.
void UnitFlash::finish(bool isSkipped) {
    const RefPtr<UnitFlash> held = this;
    reveal();
    if (skip) skip->removeFromParent();
    skip = nullptr;
    if (const auto told = std::exchange(plan.done, nullptr)) told(isSkipped);
}

void UnitFlash::remove() {
    if (HierarchicalScene* scene = HierarchicalScene::currentScene()) scene->removeFloater(this);
}
