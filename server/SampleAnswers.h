#pragma once

class GameServer;

// What the desktop program's own server answers: made-up data, good enough to play. Each subject has its
// function, in a file of its own in this folder, and a line in SampleAnswers.cpp.
void addSampleAnswers(GameServer& server);

constexpr int kSamplePolygons = 5;  // what the player has to begin with: each lets a beaten party play on
