#pragma once

class RaidModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// What every card about a raid's boss shows: how it looks, its name, level, colour and hit points. The words
// are those of the screen's own section.
void showRaidBoss(Drelm::Framework::UI::UILayer* card, const RaidModel& boss, const char* section);
void showRaidBossHp(Drelm::Framework::UI::UILayer* card, const RaidModel& boss);
// ... and one that can be fought: who has found it, how many fight, how long it stays and what an attack
// takes.
void showRaidChallenge(Drelm::Framework::UI::UILayer* card, const RaidModel& boss, const char* section);
