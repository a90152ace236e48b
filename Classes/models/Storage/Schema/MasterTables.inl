// Everything that the master creation set makes.
#include "Classes/models/Storage/Schema/EventTables.inl"
#include "Classes/models/Storage/Schema/QuestTables.inl"
#include "Classes/models/Storage/Schema/RewardTables.inl"
#include "Classes/models/Storage/Schema/UnitTables.inl"
