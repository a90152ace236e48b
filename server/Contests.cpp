#include "server/Contests.h"

namespace world {

// Stand-in: no contest counts battles yet.
void tellContest(Call&, Json&, bool) {}

}  // namespace world
