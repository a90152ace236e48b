// Units that grow, change and leave.
#include "server/answers/Answers.h"

namespace world {

void addGrowthAnswers(Answers&) {}

}  // namespace world
