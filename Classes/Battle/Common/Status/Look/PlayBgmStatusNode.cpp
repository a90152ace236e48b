/*
 * Switches the battle music when a party status of this kind is invoked. The other music statuses
 * are silenced first, then this one is marked as playing and its file goes to MusicFade.
 */
#include "Classes/Battle/Common/Status/Look/PlayBgmStatusNode.h"

#include "Classes/Battle/Common/Resource/MusicFade.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/models/Resource/ImageStore.h"
#include "platform/engine/base/SettingsStore.h"

namespace Battle {

bool PlayBgmStatusNode::isWanted() {
    return engine::SettingsStore::getBool("PLAY_BGM_SKILL", true);
}

std::string PlayBgmStatusNode::getBgm() const {
    return ImageStore::getBattleBgm(text("option"));
}

void PlayBgmStatusNode::switchMusic() {
    MusicFade::switchTo(getBgm(), static_cast<MusicFade::Mode>(getFadeMode()), getFadeTime());
}

void PlayBgmStatusNode::onInvokeAbility(NodeBase*, int) {
    if (!isWanted() || BattleManager::getInstance()->getCurrentState().isState(StateId::PartyDead)) return;
    // This has to run before startPlay(): when an ability's status is itself among the party's
    // children, the loop sets its "count" to 0 too.
    for (auto* other : PartyNode::ofBattle()->GetChildren<PlayBgmStatusNode>()) {
        other->isAbility() ? other->stopPlay() : other->deleteNode();
    }
    startPlay();
    switchMusic();
}

}  // namespace Battle
