#include "Classes/Battle/View/Fever/FeverFXLayer.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

bool FeverFXLayer::init() {
    if (!Layer::init()) return false;
    secondsLeft = PuzzleParamSetting::SOLO_FEVER_TIME;
    label = Quorvane::LabelFactory::create("", 40);
    Quorvane::LabelFactory::enableOutline(label, engine::Color4B(0, 0, 0, 255), 3);
    label->setPosition(getContentSize().width / 2, 590);
    addChild(label);
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return true;
    battle->GetState(StateId::Fever)->SetDelegatorF(State::PhaseUpdate, this, &FeverFXLayer::updateFever);
    battle->GetState(StateId::FeverEnd)->SetDelegator(State::PhaseBegin, this, &FeverFXLayer::beginFeverEnd);
    battle->GetState(StateId::FeverEnd)
        ->SetDelegatorM(State::PhaseMessage, this, &FeverFXLayer::onFeverEndMessage);
    return true;
}

void FeverFXLayer::setBlockBreackCount(float attack, float heal) {
    broken += attack + heal;
}

void FeverFXLayer::updateFever(float seconds) {
    secondsLeft = std::max(0.0f, secondsLeft - seconds);
    label->setString(Quorvane::text::fill("%.1f   %.0f", {secondsLeft, broken}));
    if (secondsLeft > 0 || isTimeOver) return;
    isTimeOver = true;
    BattleManager::getInstance()->PostMessage(new Message(MessageType::FeverEffectTickLast));
}

void FeverFXLayer::beginFeverEnd() {
    auto* scene = BattleSceneBase::getInstance();
    if (scene && scene->getPartyLayer()) scene->getPartyLayer()->showFeverEndEffect();
    BattleManager::getInstance()->PostMessage(new Message(MessageType::FeverEffectEnd));
}

// The board may be at work for longer.
void FeverFXLayer::onFeverEndMessage(Message* message) {
    if (message->GetType() == MessageType::FeverPuzzleEnd) BattleManager::getInstance()->goToNextState();
}

}  // namespace Battle
