#pragma once

// What quests and their stages can be. The numbers are those that stored files and other screens know.

enum class QuestType {
    Tutorial,
    Normal,
    Event,
    Guerilla,  // opens in short windows of the day
    Weekly,
    Lock,  // a key opens it
    LockEvent,
    Ranking,
    Raid,
    RaidEncount,
    Loop,
    Accessor,  // drops weapons; so do the next two
    DailyAccessor,
    WeeklyAccessor,
    Traversal,
    TotalWar
};

// Where a quest's tile lies.
enum class QuestTileType { Normal, Story, Event, Tower, Lock, Reinforced, Accessor, Daily, Special };

// How far the player is. Of a quest's stages taken together there is no `Reset`.
enum class QuestStatus { None, New, Unclear, Reset, Clear };

// A stage that is done once doesn't come again.
enum class QuestCompletableTimes { Anytime, Once };

enum class QuestDisplayGroup { None, First, Second };

enum class QuestSeparateType { Event, Collabo, Daily, Enhance, Other };

// Who may play a stage: alone, together, or both.
enum class QuestTarget { Everyone, SingleOnly, MultiOnly, PublicOnly, LineOnly };

enum class QuestChatType { Normal, Strategy };

enum class QuestDifficulty {
    Normal,
    Expert,
    Legend,
    Wizard,
    ChoWiz,
    GokuWiz,
    Disaster,
    ChoDisaster,
    Other,
    Undefined
};

enum class QuestDifficultyFrame { Disaster, Story, Omega, Etc, None };

// How the player came to a stage.
enum class QuestChallengeRoute { None, Ordinary };
