#pragma once

// Messages of the battle (see TurnMessage.h) about the fever.
namespace Battle::MessageType {

enum FeverMessage : int {
    FeverEffectTick = 7000,
    FeverEffectTickMiddle = 7001,
    FeverEffectTickLast = 7002,
    FeverEffectEnd = 7003,  // effect layer
    FeverPuzzleEnd = 7004,  // fever board
    FeverBurst = 7005,      // damage controller: "burst_infos"
    CollaborationFeverEffect = 7006,
    CollaborationFeverBoard = 7007,
};

}  // namespace Battle::MessageType
