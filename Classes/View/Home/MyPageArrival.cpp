// What home tells when the player arrives, one after the other.
#include "Classes/Battle/View/Message/StoryLayer.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/View/Dialog/BugMaxEffectNoticeDialogLayer.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Setting/RenameDialogLayer.h"
#include "Classes/models/Chat/ChatNGWordModel.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Resource/UIScheduleModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Story/StoryModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Network/Fields.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Time/TimeSpan.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"

using Quorvane::DateTime;
using Function = UnlockContentsModel::Function;
using State = UnlockContentsModel::State;

namespace {

constexpr const char* kEffectsGrew = "EVENT_BUGMAX_UNITS_COUNT_UPDATE";

void playStory(Battle::StoryLayer* story) {
    MainScene* scene = MainScene::currentScene();
    if (!scene || !story) return;
    scene->showModal(story);
    story->onStorySkillStart([] {});
}

// What a season brings to home: a downloaded file, or "" while there is none.
std::string seasonalFile(const UIScheduleModel* entry) {
    if (!entry || entry->filepath.empty()) return "";
    const std::string path = Quorvane::DownloadedFiles::pathOf(entry->filepath);
    return engine::Files::exists(path) ? path : "";
}

// Days begin at two in the morning.
std::string nextShowTime(StoryModel::Type type, const DateTime& now) {
    constexpr int kDayBegins = 2;
    if (type == StoryModel::Type::Once) return DateTime::unlimited().toString();
    return DateTime(now).addHours(24 - kDayBegins).toString("%Y-%m-%d 02:00:00");
}

}  // namespace

MyPageView::Step MyPageView::telling(void (BackgroundCommunicator::*show)(const Next& next)) {
    return [show](const Next& next) { (BackgroundCommunicator::getInstance()->*show)(next); };
}

std::vector<MyPageView::Step> MyPageView::arrivalSteps() {
    using Communicator = BackgroundCommunicator;
    return {telling(&Communicator::showSpecialLoginBonusIfNecessary),
            telling(&Communicator::showLoginBonusCalenderIfNecessary),
            telling(&Communicator::showInformationIfNecessary),
            telling(&Communicator::showHelpResultIfNecessary),
            telling(&Communicator::showBonusDialogsIfNecessary),
            telling(&Communicator::showAdvertiseIfNecessary),
            telling(&Communicator::showRainbowBonusIfNecessary),
            telling(&Communicator::showEventInformationIfNecessary),
            [this](Next next) { showPayLoginDialog(std::move(next)); },
            [this](Next next) { showRemindItemStoreDialog(std::move(next)); },
            telling(&Communicator::showGuideMissionChallengeIfNecessary)};
}

void MyPageView::tell(std::vector<Step> steps) {
    tell(++arrivals, std::make_shared<const std::vector<Step>>(std::move(steps)), 0);
}

// A step whose home has gone, or was left meanwhile, has nothing to follow.
void MyPageView::tell(int arrival, const std::shared_ptr<const std::vector<Step>>& steps, std::size_t index) {
    if (arrival != arrivals || Quorvane::HierarchicalScene::currentScene()->getCurrentLayer() != this) return;
    constexpr float kRetrySeconds = 0.2f;
    // A link may be on its way from here.
    if (DefaultTransition::isFetching())
        return scheduleOnce([=](float) { tell(arrival, steps, index); }, kRetrySeconds, "tell");
    if (index == steps->size()) return finishArrival();
    steps->at(index)(engine::whileAlive(this, [=] { tell(arrival, steps, index + 1); }));
}

// Of what else there is, one thing at a time.
void MyPageView::finishArrival() {
    auto* background = BackgroundCommunicator::getInstance();
    background->cancelInquireTipsAndBanners();
    background->inquireTipsAndBanners(engine::whileAlive(this, [this] { successInquireInformations(); }),
                                      nullptr, false);
    PurchaseKeeper::finishOldPurchases(engine::whileAlive(this, [] {
        DialogLayer::showOKDialog(Quorvane::Localized::textOf("PurchaseView", "PURCHASE_COMPLETE"), nullptr);
    }));
    if (My::player()->isTutorialCompleted() && ChatNGWordModel::isNG(My::player()->getName())) {
        ForcedRenameDialogLayer::showDialog({255, 255, 255, 204});
    } else if (UnlockContentsModel::getState(Function::MultiJoin) == State::Pending) {
        openMultiLock();
    } else if (Quorvane::MyBase::application()->hasPendingEvents(kEffectsGrew)) {
        showEffectNotice();
    } else {
        showStory();
        playEntryAnimation();
    }
}

void MyPageView::dressQuestButton() {
    const std::string picture =
        seasonalFile(UIScheduleModel::getCurrentInfo(UIScheduleModel::Scene::MyPage, "quest_button"));
    if (picture.empty()) return;
    Node* title = layout->GetUIComponent("tit_Quest");
    title->removeAllChildren();
    title->addChild(engine::Sprite::create(picture));
}

// A season's own scene, once, and the story that follows it.
void MyPageView::playEntryAnimation() {
    const auto* entry = UIScheduleModel::getCurrentInfo(UIScheduleModel::Scene::MyPage, kEntryAnimation);
    const std::string file = seasonalFile(entry);
    if (file.empty()) return;
    const Quorvane::Fields settings(CCJSONConverter::dictionaryFrom(entry->param));
    const std::string key = settings.has("saveDataKey") ? settings.text("saveDataKey") : "saveDataKey";
    if (engine::SettingsStore::getBool(key, false)) return;
    // Before it begins: what can't be shown must not come back each time.
    engine::SettingsStore::setBool(key, true);
    engine::SettingsStore::flush();
    auto* animation = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!animation) return;
    const int group = settings.number("storyGroupId"), story = settings.number("storyId");
    animation->setTimelineEndCallback(
        [animation, group, story, hold = TouchInterceptor::hold(this)](const std::string&) {
            animation->setTimelineEndCallback(UILayer::TimelineEndFunction());
            playStory(Battle::StoryLayer::create(group, story));
            animation->runAction(engine::RemoveSelf::create());
        });
    addChild(animation, 0, kEntryAnimation);
}

void MyPageView::openMultiLock() {
    auto opened = [hold = TouchInterceptor::hold(this), home = engine::WeakPtr<MyPageView>(this)] {
        if (auto* feature = UnlockContentsModel::createFrom(Function::MultiJoin)) {
            feature->setState(State::Unlocked);
            feature->save();
        }
        if (home) home->layout->setShown("multi_lock", false);
    };
    UILayer* shine = layout->GetChildLayer("multi_lock_animation");
    shine->setVisible(true);
    shine->playTimeline("Default Timeline");
    Drelm::Framework::UI::playTimelineThen(layout, "Open Lock", opened);
}

// More units at their best have brought more for the whole party.
void MyPageView::showEffectNotice() {
    auto* application = Quorvane::MyBase::application();
    const int before = application->getPendingEventItem(kEffectsGrew).asInt(),
              now = My::player()->getBugmaxUnitsCount();
    application->consumePendingEvents(kEffectsGrew);
    constexpr float kDelay = 1;
    auto show = [this, before, now, hold = TouchInterceptor::hold(this)]() mutable {
        hold = nullptr;
        auto told = [before, now] {
            BugMaxEffectNoticeDialogLayer::showDialog(BugmaxEffectModel::getNewGetEffects(before, now),
                                                      nullptr, nullptr);
        };
        using Notice = BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView;
        Quorvane::HierarchicalScene::whenStill(
            this, [told] { DefaultTransition::pushTo(Notice::create(told), true); });
    };
    runAction(engine::Sequence::create(engine::DelayTime::create(kDelay), engine::CallFunc::create(show)));
}

void MyPageView::showStory() {
    const DateTime now = DateTime::now(true);
    for (StoryModel* story : StoryModel::getStoriesFor(StoryModel::Scene::Home)) {
        const std::string key = Quorvane::Number::format(story->getStoryGroupId(), story->getStoryId(),
                                                         "STORY_NEXT_SHOW_TIME_%d_%d");
        if (now < DateTime::fromString(TemporaryStoreModel::getStringForKey(key, "1970-01-01 09:00:00")))
            continue;
        TemporaryStoreModel::setStringForKey(key, nextShowTime(story->getType(), now));
        // Its voices first.
        auto play = [this, story = RefPtr<StoryModel>(story),
                     hold = TouchInterceptor::hold(this)](const std::string& bank) {
            Quorvane::AudioManager::getInstance()->loadCloudBank(bank, true);
            playStory(Battle::StoryLayer::create(story));
        };
        auto loadSecond = [this, play](const std::string& bank) {
            Quorvane::AudioManager::getInstance()->loadCloudBank(bank, true);
            ImageStore::getSoundEffect("cloud_2.ckb", engine::whileAlive(this, play));
        };
        ImageStore::getSoundEffect("cloud.ckb", engine::whileAlive(this, loadSecond));
        return;
    }
}
