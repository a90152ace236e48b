// What is sold for money.
#include "server/answers/Answers.h"

namespace world {

void addPurchaseAnswers(Answers&) {}

}  // namespace world
