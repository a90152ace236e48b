#pragma once

// Messages of the battle (see TurnMessage.h) about statuses and the skills that only they have.
namespace Battle::MessageType {

enum StatusMessage : int {
    EnemyHacking = 9505,
    TapHacking = 9506,     // scene
    HiddenObjects = 9507,  // also at the status's end
    Story = 9508,
    TransformSkill = 9509,
    TransformCancelled = 9510,
    PlayAnimation = 9511,
    VirusPanel = 9512,
    StatusPanel = 9513,
    PartyAttackReady = 9514,  // damage controller
    Guts = 9515,
    GutsCancelled = 9516,
    ChangePanelMax = 9517,
    ToleranceDelay = 9518,
    SkillTurnDelay = 9519,
    TotalWarEnemySurvived = 9520,  // damage controller
    AttackStatusCounter = 9521,    // status
    PoisonAdded = 9522,            // poison panel
    ToleranceSkillTurnDelay = 9523,
    FieldEnchant = 9524,
};

}  // namespace Battle::MessageType
