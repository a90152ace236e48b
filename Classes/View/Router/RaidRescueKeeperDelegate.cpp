/*
 * Sends one raid help request at a time through a keeper and passes its answer to the callbacks
 * given. inquire fills the shared request record; successHelp and failHelp empty it before they
 * call out.
 */
#include "Classes/View/Router/RaidRescueKeeperDelegate.h"

#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include <utility>

using RaidRescueKeeperDelegate = DefaultTransition::RaidRescueKeeperDelegate;

RaidRescueKeeperDelegate* RaidRescueKeeperDelegate::getInstance() {
    static const auto instance = RefPtr<RaidRescueKeeperDelegate>::adopt(new RaidRescueKeeperDelegate);
    return instance;
}

void RaidRescueKeeperDelegate::inquire(std::function<void()> success, std::function<void(int code)> failure,
                                       const std::string& discoveryCode, const std::string& hostCode) {
    // The earlier keeper is detached first, so that a late answer from it cannot be taken for that
    // of the new request.
    if (request.keeper) request.keeper->setDelegate(nullptr);
    request = {RaidRescueKeeper::create(RaidModel::create()), std::move(success), std::move(failure),
               LoadingLayer::hold(Quorvane::HierarchicalScene::currentScene())};
    request.keeper->setDelegate(this);
    request.keeper->sendRaidHelpJoin(discoveryCode, hostCode);
}

void RaidRescueKeeperDelegate::successHelp(RaidRescueKeeper::RescueType) {
    // Emptied before the callback runs, so that a callback may call inquire again without its new
    // request being wiped. The local copy still holds the keeper meanwhile.
    Request done = std::exchange(request, {});
    done.loading = nullptr;
    if (done.success) done.success();
}

void RaidRescueKeeperDelegate::failHelp(int code) {
    Request done = std::exchange(request, {});
    done.loading = nullptr;
    if (done.failure) done.failure(code);
}
