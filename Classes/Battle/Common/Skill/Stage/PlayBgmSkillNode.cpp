/*
 * Changes the battle's music through a status on the party. Both ways in use giveMusic, which
 * works out the fade and stores it in the status's model with the path and the turns. invoke then
 * makes that status switch the music at once, while invokeAbility leaves it at the status. The
 * description is empty.
 */
#include "Classes/Battle/Common/Skill/Stage/PlayBgmSkillNode.h"

#include "Classes/Battle/Common/Resource/MusicFade.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/Look/PlayBgmStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/SettingsStore.h"

namespace Battle {

PlayBgmStatusNode* PlayBgmSkillNode::giveMusic(CharacterNode* performer) {
    const std::string mode = text("fade_mode");
    MusicFade::Mode fade = mode == "fade_out_in"  ? MusicFade::OutAndIn
                           : mode == "cross_fade" ? MusicFade::Cross
                                                  : MusicFade::AtOnce;
    // Each mode has its own default length, which "fade_time" can replace within 0 to 10 seconds.
    // "cross_fade" alone takes 2.5 seconds; with a time of 20 it takes 10.
    float seconds = fade == MusicFade::OutAndIn ? 1 : fade == MusicFade::Cross ? 2.5f : 0;
    seconds = std::clamp(real("fade_time", seconds), 0.0f, 10.0f);
    // A fade without length is a plain switch: "cross_fade" with a time of 0 is stored as AtOnce.
    if (seconds == 0) fade = MusicFade::AtOnce;
    auto* status = giveStatus(performer, PartyNode::ofBattle(), [&](Model& model) {
        model.SetValue("effect", getEffectName());
        model.SetValue("turn", whole("turn"));
        model.SetValue("val", seconds);
        model.SetValue("option", text("bgm_path"));
        model.SetValue("type", static_cast<int>(fade));
    });
    // Null if no status came back or it is of another class; invoke checks for that.
    return dynamic_cast<PlayBgmStatusNode*>(status);
}

void PlayBgmSkillNode::invoke(CharacterNode* performer) {
    // Asked before giveMusic, so a unit's unwanted music leaves no status behind either.
    // Performers that aren't units skip the question.
    if (dynamic_cast<UnitNode*>(performer) && !PlayBgmStatusNode::isWanted()) return;
    PlayBgmStatusNode* music = giveMusic(performer);
    // If this music is already playing, the new status stays on the party but the music isn't
    // started over.
    if (!music ||
        Quorvane::AudioManager::getInstance()->isBackgroundMusicPlaying(music->getBgm().c_str()) == 1)
        return;
    // Abilities' music is stopped before the switch, so that stopPlay doesn't come after the new
    // music has begun.
    for (auto* status : PartyNode::ofBattle()->GetChildren<PlayBgmStatusNode>()) {
        if (status->isAbility()) status->stopPlay();
    }
    music->switchMusic();
}

void PlayBgmSkillNode::invokeAbility(CharacterNode* performer) {
    giveMusic(performer);
}

PlayBgmSkillNode::Parameters PlayBgmSkillNode::getParameters() const {
    using namespace SkillDescription;
    // The fade words must match those giveMusic compares; "none" falls through to AtOnce there.
    return parameters(
        IntegerParameter("turn", true, -1, -1),
        SelectableParameter(
            "bgm_path", true,
            {"BGM/BattleNormal0000", "BGM/BattleNormal0001", "BGM/BattleNormal0010", "BGM/BattleNormal0011",
             "BGM/BattleNormal0013", "BGM/BattleNormal0040", "BGM/BattleNormal3900", "BGM/BattleNormal5000",
             "BGM/BattleNormal6000", "BGM/BattleBoss0000", "BGM/BattleBoss0001", "BGM/BattleBoss0040",
             "BGM/BattleBoss3900", "BGM/BattleBoss5000", "BGM/BattleBossLast0000", "BGM/BattleBossLast0001"}),
        SelectableParameter("fade_mode", false, {"none", "fade_out_in", "cross_fade"}),
        FloatParameter("fade_time", false, 0, 10));
}

std::string PlayBgmSkillNode::getDescription(SkillCategory) const {
    return "";
}

}  // namespace Battle
