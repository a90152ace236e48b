#pragma once

// What the parts of a battle tell each other through BattleManager::PostMessage. In brackets: who posts it,
// where that isn't the skill of the name. Posting a state's code (StateBase::getMessageCode) chooses the
// state that the next request leads to.
namespace Battle::MessageType {

enum Value : int {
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

    // Skills and their effects
    SkillEffectAnimation = 37,
    BlockBreakDamage = 40,
    BlockBreakAttackEffect = 42,
    BlockBreakHeal = 43,
    BlockBreakEnhance = 44,  // units by a unit
    BlockBreakEnhanceEnemy = 45,
    BlockBreakDegradeEnemy = 46,
    BlockBreakDegradeUnit = 47,
    PuzzleSituationAttackEffect = 48,
    SuicideSkillDamage = 49,
    DummyEnchantEffect = 53,
    EnemyToUnitEnhance = 54,
    EnemyToEnemyEnhance = 55,
    SkillPointCharge = 56,
    ChangeBlock = 59,
    DisHeart = 60,
    DisPanel = 61,
    DarkPanel = 62,
    PanelScaling = 63,
    PanelFrozen = 64,
    Cure = 65,
    CureBlock = 66,
    Counter = 69,
    KickBack = 70,
    ReflectSkillDamage = 71,  // damage controller
    BarrierReflection = 72,
    FeverGaugeChange = 73,
    RemoveEnhancement = 74,
    BombPanelScaling = 75,
    ChangeBombRangeEffect = 76,  // effect layer
    ChangeBombRange = 77,
    InvalidateDisPanel = 78,
    PanelBreak = 79,
    AbnormalDamageEffect = 80,
    InvalidateCrashPanel = 81,
    EnemyBlockBreak = 82,
    AbilityLock = 83,
    BlockBreak = 84,
    DamageBarrier = 85,
    DamageBarrierHit = 86,  // effect layer
    ChangeCrashPanel = 89,
    ChangeMagnet = 90,
    ExchangeBlock = 91,
    ChangeBackground = 94,
    InvokeLaser = 95,
    LaserEnd = 96,  // board
    EnhanceBlock = 97,
    MulticolorChain = 98,
    EnemyMessage = 99,
    Releaser = 100,
    PuzzleSituation = 102,
    PuzzleSituationEffect = 103,
    BlockBreakOnly = 104,
    HungUpFever = 105,
    EnemyTurnDelay = 107,
    ChargePanelCount = 108,
    ChargePanel = 109,
    Transform = 110,
    DimensionShield = 111,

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

    // Fever
    FeverEffectTick = 7000,
    FeverEffectTickMiddle = 7001,
    FeverEffectTickLast = 7002,
    FeverEffectEnd = 7003,  // effect layer
    FeverPuzzleEnd = 7004,  // fever board
    FeverBurst = 7005,      // damage controller: "burst_infos"
    CollaborationFeverEffect = 7006,
    CollaborationFeverBoard = 7007,

    // Damage shown
    PartyDamage = 8000,
    EnemyDamage = 9000,
    AttackHeal = 9500,
    EnemyHeal = 9501,
    Heal = 9502,
    EnemyColorGain = 9503,
    EnemyResurrection = 9504,

    // Statuses and special skills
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
