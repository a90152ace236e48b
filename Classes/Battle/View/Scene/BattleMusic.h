#pragma once

#include <string>

// Which music a battle plays. Statuses of the party can bring their own.
namespace Battle::BattleMusic {

void play(const std::string& file);  // again and again
bool exists(const std::string& file);

void playNormal();
void playBoss();  // or that of the boss's last stand, once it has come to that
void stopStatusMusic();

}  // namespace Battle::BattleMusic
