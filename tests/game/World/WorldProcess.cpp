// The world behind the game in a process of its own, to be killed: world_process BUILD STATE KEY
#include "server/WorldServer.h"

#include <unistd.h>

int main(int, char** argv) {
    WorldServer server({{"A1", argv[3]}}, {argv[1], argv[2]});
    for (;;) pause();
}
