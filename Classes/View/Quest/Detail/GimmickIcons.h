#pragma once

// The frames of a board's hardships by `GimmickModel::GimmickType`, in the sheet that both lists of them
// load.
namespace gimmicks {

constexpr const char* kSheet = "asset/images/ui/SkillIcon.plist";
constexpr const char* kIcons[] = {
    "ico_Damage.png",           "ico_Jammer.png",         "ico_Virus.png",
    "ico_Protect.png",          "ico_Hack.png",           "ico_Dark.png",
    "ico_ColorGain_Red.png",    "ico_ColorGain_Blue.png", "ico_ColorGain_Green.png",
    "ico_ColorGain_Yellow.png", "ico_PanelLock.png",      "ico_TimeLimit.png",
    "ico_Poison.png",           "ico_Hackingpanel.png",   "ico_Worm.png",
    "ico_vp_drop.png",          "ico_extend.png"};

}  // namespace gimmicks
