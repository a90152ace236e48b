// What opens by itself when the player comes home, one after the other.
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Home/MyPageView.h"
#include "platform/engine/base/WhileAlive.h"

#include <iterator>

using Quorvane::HierarchicalScene;

void MyPageView::nodeActivated(bool) {
    HierarchicalScene::whenStill(this, [this] { showPending(0); });
}

// Stand-in: paid login packs and the item store's reminder come before the last of them.
void MyPageView::showPending(int step) {
    using Communicator = BackgroundCommunicator;
    using Step = void (Communicator::*)(const Communicator::Success& next);
    static constexpr Step kSteps[] = {
        &Communicator::showSpecialLoginBonusIfNecessary,  &Communicator::showLoginBonusCalenderIfNecessary,
        &Communicator::showInformationIfNecessary,        &Communicator::showHelpResultIfNecessary,
        &Communicator::showBonusDialogsIfNecessary,       &Communicator::showAdvertiseIfNecessary,
        &Communicator::showRainbowBonusIfNecessary,       &Communicator::showEventInformationIfNecessary,
        &Communicator::showGuideMissionChallengeIfNecessary};
    if (step == static_cast<int>(std::size(kSteps))) return arrivalEnded();
    (Communicator::getInstance()->*kSteps[step])(
        engine::whileAlive(this, [this, step] { showPending(step + 1); }));
}

// Stand-in: a forced name, what opens for common battles, new effects and stories come here.
void MyPageView::arrivalEnded() {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    if (!scene || scene->getCurrentLayer() != this) return;
    BackgroundCommunicator::getInstance()->inquireTipsAndBanners(
        engine::whileAlive(this, [this] { successInquireInformations(); }), nullptr, false);
}
