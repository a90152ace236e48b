/*
 * Names the two kinds of condition a mission can have: one that opens it and one that fulfils it.
 * MissionModel turns the words of a database row into these values when it copies the row. The
 * enumerations are scoped, so names they share, such as PlayerRank or LoginCount, stay distinct
 * and have different numbers.
 */
#pragma once

#include <string>

// What must happen before a mission opens.
enum class UnlockCriterionType {
    // Also the result for a word that toUnlockCriterionType doesn't know.
    None,
    QuestClear,
    PlayerRank,
    PictorialBook,
    MissionClear,
    QuestClearCount,
    LoginCount,
    FriendCount,
    MultiplayCount,
    CategoryClearCount
};

// What the player must achieve for it. The words of the master data are the same, in small letters.
// clang-format off
enum class AchievementCriterionType {
    // Must stay first, with the value 0: toAchievementCriterionType adds 1 to the position of a
    // word to step over it.
    None,
    // From here on the order is that of the word list in MissionCriteria.cpp. A value inserted
    // here needs its word at the same place there, or the ones after it are read wrongly.
    SpecificQuestClear, UnitLevel, UnitEvolutionCount, SpecificUnitAquiredCount, PlayerRank, UnitKindCount,
    LoginCount, TotalClearCount, ReviewCompleted, FollowCompleted, FriendCount, MultiplayCount,
    RareGachaCompleted, TicketGachaCompleted, TutorialCompleted, UnitAquiredCount, WeekdaysQuestClear,
    UnitEnhanceCount, JoinCommunityCompleted, BackupCompleted, GeneratePasscode, InstallInfoAppCompleted,
    UnconditionalCompleted, UnitBug, OtherApplicationsMissionCompleted, SoloClear, MultiClear,
    UseFriendCount, DailyAllClear, BattleLog, TotalBeginRaidQuest, BugmaxUnitsCount, ClientEvents,
    FavoriteSet, HelperSet, NameChanged, NormalCategoryAllClear, TotalStoreTraded, SpecificUnitBugChange,
    SpecificUnitUseForEnhance, SpecificItemAquiredCount, TotalBits, TotalStamina, TotalRaidPoints,
    TotalUnitCount, TotalUnitColorCount, TitlesAchieved, TitlesChanged, UnitBugChange, UnitConverted,
    TotalAccessorEnhanced, TotalAccessorCount, UnitEquipAccessorCount, TotalQuestStartType, ReceiveGift,
    CategoryClearCount, UnitLevelPerColor, UnitLevelPerCharacterId, LinkGachaCompleted,
    TotalConsumedStamina, DailyConsumedStamina, NominateGachaCompleted, OneOfQuestClear,
    OneOfQuestClearWithoutStory, CallSpecificRaidBoss, SpecificQuestClearRaidHost,
    SpecificQuestClearRaidGuest, TotalTraversalChallengeCount, TotalTraversalClearLineCount,
    SpecificTraversalChallengeCount, SpecificTraversalClearLineCount, ScratchCompleted, SendFriendRequest,
    UnitCountBySkillLevelMax, UnitCountGeCost45, UnitCountGeCost48, UnitCountGeCost50, UnitCountGeCost53,
    UnitCountGeCost55, UnitCountGeCost58, UnitCountGeCost60, UnitCountGeCost63, UnitCountGeCost65,
    UnitCountGeCost68, UnitCountGeLimitbreak99, UnitCountGeLimitbreak109, UnitCountGeLimitbreak198,
    UnitCountGeLevel30, UnitCountGeLevel80, UnitCountGeLevel99, TotalUnitRentalCount, StoreTradeCount,
    TotalTotalWarPoints, TotalWarMaxDamage, TotalWarCorpsHp, TotalWarCorpsAttack, TotalWarCorpsHeal,
    TotalWarCorpsDefense, DefragOpsConditionsActivatedInOnePlay, DefragOpsPointsAcquiredInOnePlay,
    // UnitSell has to remain the last value as long as the static_assert beside the word list
    // measures the list by it.
    MissionReceiveCount, DailyQuestClearCount, UnitSell
};
// clang-format on
