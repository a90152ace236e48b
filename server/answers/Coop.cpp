// Common battles.
#include "server/answers/Answers.h"

namespace world {

void addCoopAnswers(Answers&) {}

}  // namespace world
