// What lies behind the screens.
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Main/Order.h"
#include "Classes/models/Resource/AssetScheduleModel.h"
#include "Classes/models/Resource/UIScheduleModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::AudioManager;
using Quorvane::DateTime;

namespace {

constexpr const char* kOwnBackground = "View/Common_UI_system.ccbi";
constexpr const char* kOwnMusic = "BGM/00_System.cks";
constexpr float kFadeSeconds = 1;

// A name as the calendar has it may be that of a downloaded file.
std::string resolve(const std::string& name, const std::string& otherwise = kOwnBackground) {
    for (const std::string& path : {name, Quorvane::DownloadedFiles::pathOf(name)}) {
        if (!name.empty() && engine::Files::exists(path)) return path;
    }
    return otherwise;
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

// The days until an event, on a background that announces it.
void countDown(const std::string& file, UILayer* layout) {
    const auto* event = UIScheduleModel::getCurrentInfo(UIScheduleModel::Scene::Main, "bg_pre_countdown");
    UILayer* item = event && Quorvane::Path::getFilename(file) == event->filepath
                        ? layout->GetChildLayer("item")
                        : nullptr;
    if (!item) return;
    item->setShown("count_on", true);
    item->setShown("count_off", false);
    UILayer* count = item->GetChildLayer("count");
    UILayer* digits = count ? count->GetChildLayer("count") : nullptr;
    if (!digits) return;
    const DateTime now = DateTime::now(true), target = DateTime::fromString(event->param);
    const int days =
        static_cast<int>(std::ceil(DateTime::getTimeSpanIn(Quorvane::TimeUnits::Days, &now, &target)));
    digits->setText("count10", std::to_string(std::max(days, 0) / 10));
    digits->setText("count1", std::to_string(std::max(days, 0) % 10));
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
    countDown(file, next);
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

void MainScene::addBackground() {
    const std::string file = getCurrentBackground();
    UILayer* layout = read(file);
    if (!layout) return;
    layout->setName(file);
    fitIntoWindow(layout);
    addChild(shownBackground = layout, ZOrder::kBackground);
    countDown(file, layout);
}

// ---- What the calendar brings later ----

namespace {

// The earlier one of an end, after which the usual file is back, and of the next beginning.
struct Switch {
    DateTime at = DateTime::max();
    std::string file;
};

Switch nextSwitch(AssetScheduleModel::Type type, const std::string& usual) {
    const AssetScheduleModel* current = AssetScheduleModel::getCurrentAsset(type);
    const AssetScheduleModel* next = AssetScheduleModel::getNextAsset(type);
    const DateTime end = current ? current->getEnd() : DateTime::max();
    const DateTime start = next ? next->getStart() : DateTime::max();
    return end < start || !next ? Switch{end, usual} : Switch{start, resolve(next->getFilename(), usual)};
}

bool hasCome(const Switch& change) {
    return change.at <= DateTime::now(true);
}

}  // namespace

// A screen's own background stays; the screen gives way to the new one when it leaves.
void MainScene::scheduleUpdateBackground() {
    static const std::string kKey = "MainScene::scheduleUpdateBackground";
    const Switch change = nextSwitch(AssetScheduleModel::Type::Background, kOwnBackground);
    unschedule(kKey);
    if (change.at == DateTime::max() || !engine::Files::exists(change.file)) return;
    auto look = [this, change, before = getCurrentBackground()](float) {
        if (!hasCome(change)) return;
        if (shownBackground && shownBackground->getName() == before) setBackGround(change.file);
        scheduleUpdateBackground();
    };
    schedule(look, 1, kKey);
}

// While a screen plays its own music, nothing changes any more.
void MainScene::scheduleUpdateBgm() {
    static const std::string kKey = "MainScene::scheduleUpdateBgm";
    const Switch change = nextSwitch(AssetScheduleModel::Type::Bgm, kOwnMusic);
    unschedule(kKey);
    if (change.at == DateTime::max() || !engine::Files::exists(change.file)) return;
    auto look = [this, change, playing = AudioManager::getCurrentBgm()](float) {
        if (!hasCome(change)) return;
        const std::string file = change.file;
        const bool isPlaying = AudioManager::getInstance()->isBackgroundMusicPlaying(playing.c_str()) == 1;
        MainScene* scene = this;  // the timer takes its own along
        unschedule(std::string(kKey));
        if (!isPlaying) return;
        AudioManager::getInstance()->crossFadeBackgroundMusic(file.c_str(), true);
        scene->fadeBgm();
    };
    schedule(look, 1, kKey);
}

void MainScene::fadeBgm() {
    static const std::string kKey = "MainScene::scheduleUpdateBgm::fade";
    constexpr float kStep = 0.1f;
    auto fade = [this, progress = 0.0f](float) mutable {
        AudioManager* audio = AudioManager::getInstance();
        progress = std::min(progress + kStep / kFadeSeconds, 1.0f);
        audio->setBackgroundMusicFader(progress);
        audio->setFadeBackgroundMusicFader(1 - progress);
        if (progress < 1) return;
        audio->stopFadeBackgroundMusic();
        scheduleUpdateBgm();
        unschedule(std::string(kKey));
    };
    schedule(fade, kStep, kKey);
}
