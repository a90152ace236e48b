#pragma once

#include <functional>

// Signs a player in with a server that nobody else plays on: the one of this number, or for 0 the one whom
// the device knows, else a new one. Fetches the master data when they are others than the server's. Then `My`
// holds what bars and lists show, and `done` hears 0; or why it failed.
//
//     signIn(0, [](int code) { code == 0 ? goHome() : showFailure(code); });
//
// Stand-in: in place of the title's way through versions, downloads and login.
void signIn(int playerId, std::function<void(int code)> done);
