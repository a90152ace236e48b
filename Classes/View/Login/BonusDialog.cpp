/*
 * Drives a login dialog from step to step, while the subclass decides in updateState what each
 * step is. The first step starts when the dialog appears, later ones when a timeline ends or an
 * awaited tap arrives. waitForTap allows one tap and tapped uses it up.
 */
#include "Classes/View/Login/BonusDialog.h"

#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

bool BonusDialog::init(const char* layoutFile, Completion done) {
    completion = std::move(done);
    return open(layoutFile);
}

void BonusDialog::appear() {
    show();
    updateState();
}

BonusDialog::UILayer* BonusDialog::addLayout(const std::string& file) {
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (layout) addChild(layout);
    return layout;
}

void BonusDialog::playThenGoOn(UILayer* layout, const char* timeline) {
    // The timeline may outlast the dialog; whileAlive then drops the call.
    Drelm::Framework::UI::playTimelineThen(layout, timeline,
                                           engine::whileAlive(this, [this] { updateState(); }));
}

void BonusDialog::tapped() {
    // Cleared before updateState, so that a wait begun by the next step isn't wiped out.
    if (std::exchange(waitingForTap, false)) updateState();
}

void BonusDialog::backPressed() {
    waitingForTap ? tapped() : sayCannotBack();
}

std::string BonusDialog::titleOf(const Vector<LoginBonusModel*>& bonuses, std::size_t index) {
    const bool hasMore =
        index + 1 < bonuses.size() && bonuses[index + 1]->getDay() == bonuses[index]->getDay();
    return Formatter::getGiftTitleFrom(bonuses[index], hasMore);
}
