/*
 * Numbers the messages by which skills tell the rest of the battle what happens. An effect creates
 * a message with one of these numbers, adds its values and posts it through
 * SkillFactorNode::publishMessage.
 */
#pragma once

// Messages of the battle (see TurnMessage.h) about what skills do.
namespace Battle::MessageType {

// An unscoped enum, so that a constant can be passed as the plain int that showOn takes. Each
// number is written out because there are gaps: counted on automatically, DummyEnchantEffect would
// be 50 after SuicideSkillDamage, not 53.
enum SkillMessage : int {
    // Posted by playSkillEffectAnimation with its damage records, each of which carries the
    // effect's animation id.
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
};

}  // namespace Battle::MessageType
