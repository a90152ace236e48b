#pragma once

// What the parts of a battle tell each other through BattleManager::PostMessage: here of how it goes on; each
// area has a list of its own. In brackets: who posts it, where that isn't the skill of the name. Posting a
// state's code (StateBase::getMessageCode) chooses the state that the next request leads to.
namespace Battle::MessageType {

enum TurnMessage : int {
    // The manager's own, handled before the states hear them
    DestroyNode = 0,
    AddChild = 1,
    ChangeState = 2,  // "state"; for debug tools
    NextState = 3,

    // The turn
    PartyAttackBegin = 4,  // damage controller
    UnitAttack = 5,        // unit
    UnitAttackEffect = 8,  // unit
    PartyAttackSequence = 11,
    ChainColor = 13,  // "attribute"
    SimplePartyAttack = 14,
    FeverAttackSequence = 15,  // damage controller
    SimpleEnemyAttack = 16,
    EnemyAttack = 18,       // floor
    NoEnemyLeftToAct = 19,  // floor
    Tap = 21,               // board
    TapCountChanged = 22,
    PuzzleEndTapsLeft = 23,    // battle root
    PuzzleEndNoTapsLeft = 24,  // battle root
    BombCracked = 26,          // crash panel: "world_pos", "unit_index", "value"
    TapInputEnd = 27,
    BlockBurstEnd = 28,     // board: "burst_infos"
    UnitBlockCracked = 29,  // unit
    FeverPointChanged = 30,
    SelectTarget = 31,
    FeverVoting = 32,         // scene
    FeverRejected = 33,       // scene
    FeverSwitching = 34,      // scene
    InvokeSkill = 36,         // scene, charge panel
    Skip = 50,                // party display
    PartyStatusChanged = 51,  // several in one frame count once
    EnemyStatusChanged = 52,  // likewise
    BoardSkillActionStart = 87,
    BoardSkillActionEnd = 88,
    PuzzleGimmick = 92,    // scene
    EnemyChangeForm = 93,  // enemy
    PartyStatusUpdated = 101,

    // Judgements
    EnemyInvokeSkill = 1000,       // enemy, floor
    EnemyInvokeChangeForm = 1001,  // enemy
    PartyDead = 1002,              // damage controller, party
    EnemyDead = 1003,              // likewise
    EnemyAllDead = 1004,           // likewise

    // Progress
    ContinueGranted = 2002,  // scene
    LastFloor = 2003,        // battle root: the new floor is the last
    StartAnimationEnd = 2004,
    BossStartAnimationEnd = 2005,
    LastFloorCleared = 2006,        // battle root
    PuzzleFallbackToSingle = 2008,  // scene: the others have left

    // Debug tools
    DebugBlocks = 10001,
    DebugMode = 10002,

    // The codes of states that are posted
    ToPlayerInput = 20009,
    ToTeamRotate = 20033,
    ToEnemyDeadJudge = 20061,
    ToPartyDead = 20064,
    ToEnemyEscaped = 20067,
};

}  // namespace Battle::MessageType
