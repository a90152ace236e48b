#include "Classes/Battle/View/Scene/BattleMusic.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Look/PlayBgmStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/base/Files.h"

namespace Battle::BattleMusic {
namespace {

std::vector<PlayBgmStatusNode*> partyMusic() {
    PartyNode* party = PartyNode::ofBattle();
    return party ? party->GetChildren<PlayBgmStatusNode>() : std::vector<PlayBgmStatusNode*>();
}

// The last status that may play does.
bool playStatusMusic() {
    PlayBgmStatusNode* chosen = nullptr;
    for (PlayBgmStatusNode* status : partyMusic()) {
        if (!status->isAbility() || status->isPlaying()) chosen = status;
    }
    if (!chosen) return false;
    for (PlayBgmStatusNode* status : partyMusic()) {
        if (status->isAbility()) status->stopPlay();
    }
    chosen->startPlay();
    play(chosen->getBgm());
    return true;
}

}  // namespace

void play(const std::string& file) {
    if (!file.empty()) Quorvane::AudioManager::getInstance()->playBackgroundMusic(file.c_str(), true);
}

bool exists(const std::string& file) {
    return !file.empty() && engine::Files::exists(file);
}

void playNormal() {
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    if (!playStatusMusic() && area) play(area->getBgm());
}

void playBoss() {
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    if (!area) return;
    FloorNode* floor = area->getCurrentFloor();
    bool isLastStand = floor && floor->isBossFloor() && floor->canPlayBossLastBattleBGM();
    if (playStatusMusic()) {
        if (isLastStand) area->setPlayedReturnBossLastBattleBgm(true);
    } else if (isLastStand && exists(area->getBossLastBgm())) {
        area->setPlayedReturnBossLastBattleBgm(true);
        play(area->getBossLastBgm());
    } else {
        play(area->getBossBgm());
    }
}

void stopStatusMusic() {
    for (PlayBgmStatusNode* status : partyMusic()) {
        status->isAbility() ? status->stopPlay() : status->deleteNodeImmediately();
    }
}

}  // namespace Battle::BattleMusic
