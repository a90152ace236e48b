#include "Classes/View/Main/TouchEffectLayer.h"

#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/UIScheduleModel.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/event/Touch.h"

using engine::ParticleSystem;
using Quorvane::DateTime;
using TouchEffectLayer = MainScene::TouchEffectLayer;

bool TouchEffectLayer::init() {
    if (!Layer::init()) return false;
    setTouchMode(engine::TouchMode::oneByOne);
    setSwallowsTouches(false);
    setTouchEnabled(true);
    return true;
}

bool TouchEffectLayer::onTouchBegan(Touch* touch, Event*) {
    constexpr float kSeconds = 0.5f;
    ParticleSystem* sparks = EventEffectParticle();
    if (!sparks) sparks = ParticleSystem::create("asset/images/effect/pfx_fever_0101.plist");
    if (!sparks) return false;
    sparks->setPosition(convertToNodeSpace(touch->getLocation()));
    sparks->runAction(
        engine::Sequence::create(engine::FadeTo::create(kSeconds, 0), engine::RemoveSelf::create()));
    addChild(sparks);
    return false;
}

ParticleSystem* TouchEffectLayer::EventEffectParticle() {
    const PlayerModel* player = My::player();
    if (!player->isTutorialCompleted() && player->getTutorialProgress() != TutorialStep::NotStarted)
        return nullptr;
    const DateTime now = DateTime::now(true);
    if (nextCheck <= now) lookUp(now);
    const std::string path = Quorvane::DownloadedFiles::pathOf(particleFile);
    // One that hasn't arrived yet isn't missed.
    return !particleFile.empty() && engine::Files::exists(path) ? ParticleSystem::create(path) : nullptr;
}

// Without an event it asks again in ten minutes.
void TouchEffectLayer::lookUp(const DateTime& now) {
    constexpr int kPatienceSeconds = 600;
    const auto* effect = UIScheduleModel::getCurrentInfo(UIScheduleModel::Scene::Main, "touch_effect");
    particleFile = effect ? effect->filepath : "";
    nextCheck = effect ? effect->endDate : now.addSeconds(kPatienceSeconds);
}
