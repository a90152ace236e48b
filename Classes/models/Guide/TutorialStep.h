#pragma once

// A newcomer's way, in its order: what `PlayerModel::getTutorialProgress` says, and what the server keeps.
namespace TutorialStep {

constexpr int NotStarted = -1;
constexpr int FirstBattle = 1;
constexpr int NameMissing = 20;  // the first battle is won
constexpr int Named = 6;         // sent to the first draw
constexpr int TeamMissing = 21;  // the first draw is done
constexpr int TeamReady = 22;
constexpr int ExamBegun = 23;
constexpr int ExamDone = 24;
constexpr int Completed = 0;

}  // namespace TutorialStep
