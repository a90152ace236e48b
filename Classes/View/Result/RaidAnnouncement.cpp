#include "Classes/View/Result/RaidAnnouncement.h"

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Raid/BattleResultRaidEncounteredView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WeakPtr.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::AudioManager;

void startRaidEncounteredView(Node* screen, BattleResultKeeper* keeper, bool autoPlay) {
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/Battle_Raidboss_Appearance.ccbi");
    if (layout) {
        for (const char* part : {"background", "BlackOverlay", "overlay"})
            coverWindow(layout->GetUIComponent(part));
        layout->setRemoveByComplete(true);
        screen->addChild(layout);
    }
    AudioManager::getInstance()->setPausedBackGroundMusic(true);
    AudioManager::getInstance()->playEffect("SE_ALL");
    const auto follow = [keeper = RefPtr<BattleResultKeeper>(keeper), autoPlay,
                         blocked = TouchInterceptor::hold(screen)] {
        auto* boss = BattleResultRaidEncounteredView::create(keeper);
        // The player may have stopped the loop in this very battle: then he chooses.
        boss->setAutoPlay(autoPlay && AutoPlayModel::getAutomaticallyLoop());
        DefaultTransition::replaceTo(boss, true, false, false);
    };
    // A link may cut it off, or take the screen away for good.
    const auto ended = [screen = engine::WeakPtr<Node>(screen), follow] {
        AudioManager::getInstance()->setPausedBackGroundMusic(false);
        Quorvane::HierarchicalScene::whenStill(screen, follow);
    };
    Drelm::Framework::UI::playTimelineThen(layout, "Default Timeline", ended);
}
