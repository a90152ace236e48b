// The total war.
#include "server/Battles.h"
#include "server/answers/Answers.h"

namespace world {

void addTotalWarAnswers(Answers& answers) {
    answers["totalwar/quest/resume"] = resumeBattle;
}

}  // namespace world
