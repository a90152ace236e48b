/*
 * Keeps the two ways out of a screen while its data is being saved, and takes one of them once the
 * answer is known.
 */
#include "Classes/View/Profile/SavingExit.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Profile/Leaving.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/Network/INetworkManager.h"
#include "platform/engine/base/WhileAlive.h"

SavingExit::SavingExit() = default;
SavingExit::~SavingExit() = default;

void SavingExit::begin(Node* screen, engine::Action* go, engine::Action* stay) {
    proceed = go;
    cancel = stay;
    loading = LoadingLayer::hold(screen);
}

void SavingExit::saved() {
    loading = nullptr;
    refusals = 0;
    leaveBy(proceed, cancel);
}

void SavingExit::failed(Node* screen, int code) {
    constexpr int kHopeless = 2;
    loading = nullptr;
    // A lost answer doesn't count as a refusal. The first refusal leaves by `cancel`, the second
    // by `proceed`.
    if (!Quorvane::isAnswerLost(code)) ++refusals;
    auto read = [this] { refusals < kHopeless ? leaveBy(cancel, proceed) : leaveBy(proceed, cancel); };
    showFailure(code, engine::whileAlive(screen, read));
}
