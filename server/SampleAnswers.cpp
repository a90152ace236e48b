/*
 * Registers a fixed answer and one that counts down: the handler keeps the polygons left, so its
 * first answer says 4, and it stops at 0.
 */
#include "server/SampleAnswers.h"

#include "server/GameServer.h"

#include <algorithm>
#include <string>

void addSampleAnswers(GameServer& server) {
    server.answer("app/set_data_log", "{}");
    server.handle("shop/continue", [left = kSamplePolygons](const GameServer::Request&) mutable {
        left = std::max(left - 1, 0);
        return R"({"polygons": {"polygon_handout": )" + std::to_string(left) + "}}";
    });
}
