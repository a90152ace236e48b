#include "server/SampleAnswers.h"

#include "server/GameServer.h"

void addSampleAnswers(GameServer& server) {
    server.answer("app/set_data_log", "{}");
}
