#pragma once

// The states of a battle, as BattleManager::GetState and StateSnapshot take them. Which follows which:
// States.cpp.
namespace Battle::StateId {

enum Value : int {
    Any = -1,  // never current; hears every message after the current state

    // Start
    Init = 0,
    InitializeEnd = 90000,
    BattleStart = 1,

    // A floor
    Progression = 2,
    FloorStart = 3,
    BossFloorStart = 4,
    AppearEnemy = 5,
    AbilitySkill = 10008,
    AppearEnemyCompleted = 6,
    PreemptiveEnemyAttack = 7,
    FloorEnd = 47,

    // The player's taps and skills
    AbilitySkillDamage = 8,
    PlayerInput = 9,
    InvokeSkill = 11,
    Skill = 12,
    SelectTarget = 13,
    Puzzle = 14,
    PuzzleEnd = 15,
    PuzzleGimmickCheck = 16,
    PuzzleGimmickAction = 17,
    InvokeMagnet = 48,
    PrepareLaser = 49,
    Laser = 50,

    // Fever
    FeverVoting = 1000,
    FeverSwitching = 1001,
    FeverStart = 1002,
    Fever = 1003,
    FeverEnd = 1004,
    FeverResult = 1005,
    FeverAttack = 1006,

    // The party attacks
    PartyAttack = 19,
    EnemyReflectAttack = 29,
    EnemyCounter = 30,
    AdditionalHeal = 27,
    BadStatusDamage = 32,

    // The enemies attack
    DecreaseEnemyTurn = 20,
    EnemyStartAttack = 21,
    EnemyAttack = 22,
    EnemyInvokeSkill = 23,
    EnemySkill = 24,
    EnemyInvokeChangeFormSkill = 25,
    EnemyChangeFormSkill = 26,

    // The turn ends
    DecreaseStatusTurn = 34,
    EnemyAdditionalHeal = 28,
    EnemyBadStatusDamage = 33,
    DecreaseEnemyStatusTurn = 35,
    PartyRotate = 37,
    DecreaseFieldStatusTurn = 36,
    SendRaidDamage = 42,

    // Who is dead
    EnemyDeadJudge = 9000,
    NeighborDeadEnemySkill = 31,
    NeighborDeadEnemySkillJudge = 9001,
    PartyDeadJudge = 9002,
    EnemyAllDeadJudge = 9003,
    EnemyDead = 43,
    EnemyDrop = 44,
    FloorRankingResult = 45,
    FloorScoreAttackResult = 46,

    // Total war
    TeamRotate = 38,
    TotalWarDecreaseFieldStatusTurn = 39,
    TotalWarEnemyActionChange = 40,
    TotalWarEnemyAllDeadJudge = 9004,
    TotalWarEnemyInvokeChangeFormSkill = 51,
    TotalWarEnemyChangeFormSkill = 41,

    // The battle ends
    PartyDead = 10000,
    Continue = 10001,
    Gameover = 10002,
    GameoverTips = 10003,
    BattleEnd = 10004,
    Exit = 10005,
    EnemyEscaped = 10006,
    TryAgain = 10007,

    DebugEnemyDamage = 10009,
};

}  // namespace Battle::StateId
