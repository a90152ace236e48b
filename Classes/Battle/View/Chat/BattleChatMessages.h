#pragma once

namespace Battle {

// What players tell each other in a battle: a tab's series * 100 + the place in it, from 1. Series 1 to 6 are
// texts, 7 and up stamps.
enum class BattleChatMessages : int { None = 0, Thinking = 999 };

}  // namespace Battle
