#pragma once

#include <functional>

// A request that takes or gives something has lost its answer. No screen goes on before the player has
// decided: "Yes" calls `again`, which fetches the answer; the other way is the title, where the login brings
// everything as the server has it. What else takes the question away, a change of scenes, counts as "Yes".
// False: it can't be shown.
bool askForLostAnswer(const std::function<void()>& again);
