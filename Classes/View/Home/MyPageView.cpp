#include "Classes/View/Home/MyPageView.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Home/MyPageBanners.h"
#include "Classes/View/Home/TutorialMyPageView.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Home/EventUiModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using engine::DelayTime;
using engine::ScaleTo;
using engine::Sequence;
using Quorvane::AudioManager;

namespace {

// What pops in when home appears, one after the other.
const char* const kEntering[] = {"BannerNode",   "btn_Menu_Anchor", "btn_Magnified", "btn_Magnified_Return",
                                 "btn_Hint",     "EventButtons",    "Buttons",       "btn_Mission",
                                 "btn_Quest",    "btn_Multi",       "CarouselNode",  "UnitInfo",
                                 "BeginnerBoost"};

void loadVoices() {
    AudioManager* audio = AudioManager::getInstance();
    auto pathOf = [](const char* name) { return ImageStore::getSoundEffect(name, nullptr); };
    for (const char* bank : {"cloud.ckb", "cloud_2.ckb"}) audio->loadCloudBank(pathOf(bank), true);
    for (const char* bank : {"cloud_gbl.ckb", "cloud_gbl_2.ckb", "cloud_gbl_3.ckb"}) {
        audio->loadCloudBankGbl(pathOf(bank), true);
    }
}

}  // namespace

MyPageView* MyPageView::create(MyPageKeeper* keeper) {
    if (!My::player()->isTutorialCompleted()) return engine::make<TutorialMyPageView>(keeper);
    if (!My::missions().isFirstGuideMissionDone())
        return engine::make<TutorialGuideMissionMyPageView>(keeper);
    return engine::make<MyPageView>(keeper);
}

MyPageView::~MyPageView() {
    if (magnifiedTouchListener) getEventDispatcher()->removeListener(magnifiedTouchListener);
}

bool MyPageView::init(MyPageKeeper* given) {
    if (!Layer::init()) return false;
    loadVoices();
    keeper = given;
    keeper->setDelegate(this);
    purchaseKeeper = PurchaseKeeper::create(false);
    purchaseKeeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/MyPage.ccbi");
    if (!layout) return false;
    addChild(layout);
    putBackgroundBehind();
    findNodes();
    placeBanners();
    dressForEvent();
    showEventPicture();
    const Value& rank =
        engine::lookup(Quorvane::MyBase::application()->getConstants(), "BEGINNERS_BONUS_RANK_MAX");
    layout->setShown("BeginnerBoost", My::player()->getRank() < rank.asInt());
    const auto multi = UnlockContentsModel::getState(UnlockContentsModel::Function::MultiJoin);
    layout->setShown("multi_lock", multi != UnlockContentsModel::State::Unlocked);
    layout->GetChildLayer("multi_lock_animation")->setVisible(false);
    return true;
}

// A picture that fills upwards, in its own place.
engine::ProgressTimer* MyPageView::makeGauge(engine::Sprite* sprite) {
    RefPtr<engine::Sprite> kept = sprite;
    Node* parent = sprite->getParent();
    auto* gauge = engine::ProgressTimer::create(sprite);
    gauge->setType(engine::ProgressTimer::Type::bar);
    gauge->setBarChangeRate(Vec2(0, 1));
    gauge->setMidpoint(Vec2(0, 0));
    gauge->setPercentage(100);
    gauge->setAnchorPoint(sprite->getAnchorPoint());
    gauge->setPosition(sprite->getPosition());
    sprite->removeFromParentAndCleanup(false);
    sprite->setPosition(Vec2());
    parent->addChild(gauge, -1);
    return gauge;
}

// Also behind the team when it stands alone, outside the layout.
void MyPageView::putBackgroundBehind() {
    constexpr int kBehindTeam = -20;
    const RefPtr<Node> picture = layout->GetUIComponent("bg");
    picture->removeFromParentAndCleanup(false);
    addChild(picture, kBehindTeam);
}

void MyPageView::findNodes() {
    for (const char* button :
         {"btn_Message", "btn_Gift", "btn_Menu", "btn_Friend", "btn_Quest", "btn_Mission", "btn_Multi",
          "btn_Event", "btn_Panel_Mission", "btn_Defrag_Event", "btn_raid_rescue", "btn_guide_mission",
          "btn_Scratch", "btn_Magnified", "btn_Magnified_Return", "btn_Hint", "SerifNode"}) {
        layout->AddInputDelegate(button, this);
    }
    // What they show changes.
    for (const char* name : {"btn_Scratch", "btn_Mission", "btn_Quest", "btn_Multi", "btn_guide_mission"}) {
        if (auto* button = layout->GetUIComponentAtAll<ResponsiveUINodeButton>(name))
            button->setAlwaysUpdateHighlight(true);
    }
    for (const char* hidden : {"MissionCheck", "FriendMulti", "btn_Magnified_Return", "btn_Hint", "SerifNode",
                               "raid_rescue", "btn_guide_mission"})
        layout->setShown(hidden, false);
    voiceMarkX = layout->GetUIComponent("ico_voice")->getPositionX();
    auto addBadge = [this](const char* place) {
        Badge* badge = Badge::create();
        badge->setVisible(false);
        layout->GetUIComponentAtAll(place)->addChild(badge);
        return badge;
    };
    giftBadge = addBadge("badge_Gift");
    missionBadge = addBadge("badge_Mission");
    questBadge = addBadge("badge_Quest");
    eventPageBadge = addBadge("badge_Event_Page");
    panelMissionBadge = addBadge("badge_Panel_Mission");
    friendBadge = addBadge("badge_Friend");
    guideMissionBadge = addBadge("mission_badge_anchor");
    Badge* rescue = addBadge("badge_raid_rescue");
    rescue->showExclamation();
    rescue->setVisible(true);
    unitInfoGauge = makeGauge(layout->GetUIComponent<engine::Sprite>("bgi_UnitInfo"));
    basicStatusGauge = makeGauge(layout->GetUIComponent<engine::Sprite>("bgi_BasicStatus"));
}

// They run through a window that is a little wider than their place.
void MyPageView::placeBanners() {
    Node* place = layout->GetUIComponent("BannerNode");
    banners = layout->GetUIComponent<Banners>("Banner");
    const Size size = place->getContentSize();
    constexpr float kMore = 40;
    auto* window =
        engine::ClippingRectangleNode::create(Rect(-kMore / 2, 0, size.width + kMore, size.height));
    place->addChild(window);
    RefPtr<Banners> kept = banners;
    banners->removeFromParentAndCleanup(false);
    window->addChild(banners);
    banners->updateImages();
}

void MyPageView::dressForEvent() {
    auto* dress = EventUiModel::createForLimitedUi();
    if (dress) {
        const struct {
            std::string file;
            const char *base, *title;
        } buttons[] = {{dress->getMypageMissionButtonName(), "base_Mission", "tit_Mission"},
                       {dress->getMypageQuestButtonName(), "base_Quest", "tit_Quest"},
                       {dress->getMypageMultiButtonName(), "base_Multi", "tit_Multi"}};
        for (const auto& button : buttons) {
            if (button.file.empty()) continue;
            layout->setPicture(button.base, ImageStore::getImage(button.file));
            layout->setShown(button.title, false);
        }
    }
    if (Footer* footer = Footer::getInstance()) footer->setCollaboUI(dress != nullptr, dress);
}

// Events bring pictures of their own, of any size.
void MyPageView::showEventPicture() {
    constexpr float kMost = 84, kIntoCorner = 8;
    static constexpr float kToScreensEdge = 24;
    eventInformation = MyPageKeeper::getValidEventInformationDate();
    auto* button = layout->GetUIComponent<Quorvane::QuorSprite>("btn_Event");
    if (!eventInformation || eventInformation->imageFile.empty() || !button) return;
    Node* badge = layout->GetUIComponent("badge_Event_Page");
    auto fit = [button, badge] {
        const Size size = button->getContentSize();
        const float scale = std::min(1.0f, kMost / std::max({size.width, size.height, 1.0f}));
        button->setScale(scale);
        badge->setPosition(std::min(size.width / 2 * scale - kIntoCorner, kToScreensEdge),
                           size.height / 2 * scale - kIntoCorner);
    };
    button->setTexture(ImageStore::getImage(eventInformation->imageFile), fit, false);
}

// ---- Coming and going ----

void MyPageView::onEnter() {
    ViewBase::onEnter();
    AutoPlayModel::resetAutomaticallyLoop();  // a link may have led out of it
    buildRecommendedQuest();
    if (Header* header = Header::getInstance()) header->setVisible(true);
    if (Footer* footer = Footer::getInstance()) {
        footer->setActiveButton(Footer::Home);
        footer->setButtonEnabled(Footer::Home, false);
        footer->setBackButtonVisible(false);
        footer->setVisible(true);
    }
    if (CaptionBar* caption = MainScene::getCaptionBar()) caption->setVisible(false);
    showTips();
    layout->setText("count_label", "");

    forgetAnswers();  // what a home that this one replaces has asked for may still be on its way
    BackgroundCommunicator::getInstance()->inquireMissions(
        engine::whileAlive(this, [this] { missionsArrived(); }), nullptr);
    keeper->inquireBadgeCounts();
    Quorvane::AppsFlyerWrapper::setCustomerUserId(std::to_string(My::player()->getId()));
    keeper->load();

    normalView = true;
    carouselScrolled(false);
    updateBadges();
    layout->playTimeline("Default Timeline");
    startRewardCountdown();
    engine::TextureCache::getInstance()->removeUnusedTextures();
    NotificationPopup::resetSuspendCount();
    AudioManager::getInstance()->playCurrentBgm();
    if (MainScene* scene = MainScene::currentScene()) scene->setNormalBackGround();
    My::challengingGuideMission()->setMissionId(-1);
    My::challengingGuideMission()->setPlayerMissionId(-1);
    TutorialModel::run(TutorialModel::Function::None);  // a lesson that was left may begin again

    auto* friends = engine::CustomEventListener::create(
        "NOTIFY_FRIENDS_UPDATED", [this](engine::CustomEvent*) { updateFriendBadges(); });
    getEventDispatcher()->addListener(friends, this);
    auto* dialogs = engine::CustomEventListener::create(
        "NOTICE_SHOW_DIALOG", [this](engine::CustomEvent*) { leaveMagnified(false); });
    getEventDispatcher()->addListener(dialogs, this);
    Quorvane::HierarchicalScene::whenStill(this, [this] {
        dressQuestButton();
        tell(arrivalSteps());
    });
}

// Nothing that moves here would ever end: timelines stop with the stage.
void MyPageView::onExit() {
    leaveMagnified(false);
    dropSpeech();
    removeChildByName(kEntryAnimation);
    layout->setShown("MissionCheck", false);
    ++arrivals;
    keeper->forgetBadgeCounts();
    Quorvane::Internal::DeviceWrapper::disableMultiTouch();
    getEventDispatcher()->removeListenersFor(this);
    ViewBase::onExit();
}

void MyPageView::nodeDeactivated(bool) {
    forgetAnswers();
    if (CaptionBar* caption = MainScene::getCaptionBar()) caption->setVisible(true);
    Footer* footer = Footer::getInstance();
    if (!footer) return;
    footer->setButtonEnabled(Footer::Home, true);
    footer->setTipsButtonVisible(false);
}

// They are for home alone; it asks anew each time.
void MyPageView::forgetAnswers() {
    auto* background = BackgroundCommunicator::getInstance();
    background->cancelInquireMissions();
    background->cancelInquireTipsAndBanners();
}

void MyPageView::transitEnter(Node*, Node*, engine::Action* done) {
    setScale(1);
    float delay = 0;
    for (const char* name : kEntering) {
        Node* node = layout->GetUIComponent(name);
        node->setScale(0);
        node->runAction(Sequence::create(DelayTime::create(delay), ScaleTo::create(0.12f, 1.1f),
                                         ScaleTo::create(0.04f, 1)));
        delay += 0.04f;
    }
    if (recommendQuestLayer && !recommendQuestLayer->getChildren().empty()) {
        recommendQuestLayer->setVisible(false);
        recommendQuestLayer->runAction(
            Sequence::create(DelayTime::create(delay), engine::CallFunc::create([this] {
                                 recommendQuestLayer->setVisible(true);
                                 recommendQuestLayer->playTimeline("open");
                             })));
    }
    runAction(Sequence::create(DelayTime::create(delay + 0.12f), done));
}

// ---- Tips and banners ----

void MyPageView::showTips() {
    Footer* footer = Footer::getInstance();
    if (!footer) return;
    const auto& tips = MyPageKeeper::getTips();
    const MyPageKeeper::TipsData first = tips.empty() ? MyPageKeeper::TipsData() : tips.front();
    footer->setTips(first.message.c_str());
    footer->setTipsDestination(first.jumpTo.c_str());
    footer->setTipsButtonVisible(!first.jumpTo.empty());
}

void MyPageView::successInquireInformations() {
    showTips();
    banners->updateImages();
}
