#include "Classes/View/Home/MyPageView.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Home/MyPageBanners.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/models/Home/EventUiModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::DelayTime;
using engine::ScaleTo;
using engine::Sequence;
using Quorvane::AudioManager;
using Quorvane::Localized;

namespace {

// What pops in when home appears, one after the other.
const char* const kEntering[] = {"BannerNode",  "btn_Menu_Anchor", "btn_Event_Anchor", "Buttons",
                                 "btn_Mission", "btn_Quest",       "btn_Multi",        "CarouselNode",
                                 "UnitInfo",    "BeginnerBoost"};

void loadVoices() {
    AudioManager* audio = AudioManager::getInstance();
    auto pathOf = [](const char* name) { return ImageStore::getSoundEffect(name, nullptr); };
    for (const char* bank : {"cloud.ckb", "cloud_2.ckb"}) audio->loadCloudBank(pathOf(bank), true);
    for (const char* bank : {"cloud_gbl.ckb", "cloud_gbl_2.ckb", "cloud_gbl_3.ckb"}) {
        audio->loadCloudBankGbl(pathOf(bank), true);
    }
}

// A picture that fills upwards, in its own place.
engine::ProgressTimer* makeGauge(engine::Sprite* sprite) {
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

}  // namespace

bool MyPageView::init(MyPageKeeper* given) {
    if (!Layer::init()) return false;
    loadVoices();
    keeper = given;
    keeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/MyPage.ccbi");
    if (!layout) return false;
    addChild(layout);
    findNodes();
    placeBanners();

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

    eventInformation = MyPageKeeper::getValidEventInformationDate();
    layout->setShown("btn_Event_Anchor", eventInformation != nullptr);
    const Value& rank =
        engine::lookup(Quorvane::MyBase::application()->getConstants(), "BEGINNERS_BONUS_RANK_MAX");
    layout->setShown("BeginnerBoost", My::player()->getRank() < rank.asInt());
    return true;
}

void MyPageView::findNodes() {
    for (const char* button :
         {"btn_Message", "btn_Gift", "btn_Menu", "btn_Friend", "btn_Quest", "btn_Mission", "btn_Multi",
          "btn_Event", "btn_Defrag_Event", "btn_raid_rescue"}) {
        layout->AddInputDelegate(button, this);
    }
    auto addBadge = [this](const char* place) {
        Badge* badge = Badge::create();
        badge->setVisible(false);
        layout->GetUIComponent(place)->addChild(badge);
        return badge;
    };
    giftBadge = addBadge("badge_Gift");
    questBadge = addBadge("badge_Quest");
    eventPageBadge = addBadge("badge_Event_Page");
    friendBadge = addBadge("badge_Friend");
    raidBadge = addBadge("badge_raid_rescue");
    raidBadge->showExclamation();
    raidBadge->setVisible(true);
    layout->setShown("raid_rescue", false);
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

void MyPageView::onEnter() {
    ViewBase::onEnter();
    if (Header* header = Header::getInstance()) header->setVisible(true);
    if (Footer* footer = Footer::getInstance()) {
        footer->setActiveButton(Footer::Home);
        footer->setButtonEnabled(Footer::Home, false);
        footer->setBackButtonVisible(false);
        footer->setVisible(true);
    }
    if (CaptionBar* caption = MainScene::getCaptionBar()) caption->setVisible(false);
    showTips();

    auto* background = BackgroundCommunicator::getInstance();
    auto news = engine::whileAlive(this, [this] {
        showTips();
        banners->updateImages();
    });
    background->inquireTipsAndBanners(news, nullptr, false);
    keeper->inquireBadgeCounts();
    keeper->load();

    normalView = true;
    carouselScrolled(false);
    updateQuestBadges();
    updateGiftBadges();
    updateFriendBadges();
    updateEventBadges();
    updateDefragEventBadges();
    NotificationPopup::resetSuspendCount();
    AudioManager::getInstance()->playBackgroundMusic(AudioManager::getCurrentBgm().c_str(), true);
    if (MainScene* scene = MainScene::currentScene()) scene->setNormalBackGround();
}

void MyPageView::onExit() {
    Quorvane::Internal::DeviceWrapper::disableMultiTouch();
    ViewBase::onExit();
}

void MyPageView::nodeDeactivated(bool) {
    Footer* footer = Footer::getInstance();
    if (!footer) return;
    footer->setButtonEnabled(Footer::Home, true);
    footer->setTipsButtonVisible(false);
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
    runAction(Sequence::create(DelayTime::create(delay + 0.12f), done));
}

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

void MyPageView::transitionTo(TransitViews kind) {
    const bool isTab = kind == TransitViews::MyPage || kind == TransitViews::Quest ||
                       kind == TransitViews::Unit || kind == TransitViews::GachaList;
    DefaultTransition::transitTo(kind, isTab, isTab, isTab);
}

void MyPageView::goSavedPreviousQuest() {
    const int areaId = My::player()->getPreviousChallengeAreaId();
    const int stageId = My::player()->getPreviousChallengeStageId();
    if (areaId == 0 || stageId == 0) return;
    AreaModel* area = AreaModel::create(areaId);
    StageModel* stage = StageModel::create(areaId, stageId, nullptr);
    if (!area || !stage || dynamic_cast<TraversalAreaModel*>(area)) return;
    if (stage->isAvailable() && area->isAvailable()) {
        DefaultTransition::transitTo(area, stage, false, false, false);
    } else {
        DialogLayer::showOKDialog(Localized::textOf("MyPageView", "QUEST_CLOSED_DIALOG_MESSAGE"), nullptr);
    }
}
