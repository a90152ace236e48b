// Draws.
#include "server/answers/Answers.h"

namespace world {

void addGachaAnswers(Answers&) {}

}  // namespace world
