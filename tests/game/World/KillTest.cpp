#include "platform/android/Http.h"
#include "tests/game/World/WorldFixture.h"

#include <spawn.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <fstream>
#include <optional>
#include <random>
#include <thread>

namespace {

constexpr const char* kKey = "Heron";

// What a player was told, and which request of his has no answer yet.
struct Known {
    int polygons = 5, lost = 0;
};

// Plays against a server in another process, and believes only what was answered.
class Killed : public testing::Test {
protected:
    ~Killed() override { kill(); }

    void start() {
        const std::string build = std::filesystem::path(AppBox::assetsFolder()).parent_path() / "";
        std::string program = build + "world_process", state = folder.path() + "server/";
        const char* arguments[] = {program.c_str(), build.c_str(), state.c_str(), kKey, nullptr};
        ASSERT_EQ(
            posix_spawn(&process, program.c_str(), nullptr, nullptr, const_cast<char**>(arguments), environ),
            0);
        for (int tries = 0; tries < 5000 && !ask("app/set_data_log", Json::Map()); ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    void kill() {
        if (process <= 0) return;
        ::kill(process, SIGKILL);
        waitpid(process, nullptr, 0);
        process = 0;
    }

    // The address stays what it was at the first start.
    std::string address() {
        while (port == 0) {
            std::ifstream stream(folder.path() + "server/world.json");
            port = Json::parse({std::istreambuf_iterator<char>(stream), {}})["port"].number();
        }
        return "http://127.0.0.1:" + std::to_string(port) + "/";
    }

    // Nothing if the answer doesn't arrive.
    std::optional<Json> ask(const std::string& path, const Json& parameters) {
        Json envelope{{"index", "A1"},
                      {"key", GameServer::sign(GameServer::canonicalText(parameters.text()), kKey)},
                      {"token", std::to_string(++token)},
                      {"value", parameters}};
        engine::HttpAnswer answer =
            engine::transfer({address() + path, true, envelope.text()}, std::atomic<bool>(false));
        if (answer.status != 200) return std::nullopt;
        ++answers;
        return Json::parse(answer.body)["value"];
    }

    // One thing that players do. False when the server has gone, or has contradicted itself.
    bool play(std::mt19937& random) {
        if (players.empty() || random() % 4 == 0) {
            std::optional<Json> made = ask("player/create_player", Json::Map());
            if (!made) return false;
            const int id = (*made)["player_id"].number();
            EXPECT_TRUE(players.try_emplace(id).second) << "given twice: " << id;
            return !HasFailure();
        }
        auto& [id, known] = *std::next(players.begin(), static_cast<long>(random() % players.size()));
        const Json who{{"player_id", id}};
        if (known.lost != 0) {
            // Perhaps another server has done the work.
            std::optional<Json> paid =
                ask("common/retry", {{"player_id", id}, {"request_token", std::to_string(known.lost)}});
            if (!paid) return false;
            known.lost = 0;
            if (paid->has("polygons")) --known.polygons;  // else the request never arrived
        }
        if (random() % 2 == 0 && known.polygons > 0) {
            std::optional<Json> paid = ask("shop/continue", who);
            if (!paid) {
                known.lost = token;
                return false;
            }
            EXPECT_EQ((*paid)["polygons"]["polygon_handout"].number(), --known.polygons);
            return !HasFailure();
        }
        std::optional<Json> login = ask("auth/login", who);
        if (!login) return false;
        const Json& status = (*login)["player_status"];
        EXPECT_EQ(status["polygons"]["polygon_handout"].number(), known.polygons);
        // All newcomers get the same bonus, and get it once.
        if (links == 0) links = status["status"]["links"].number();
        EXPECT_EQ(status["status"]["links"].number(), links);
        return !HasFailure();
    }

    TempFolder folder;
    pid_t process = 0;
    int port = 0, token = 0;
    std::atomic<int> answers{0};
    std::map<int, Known> players;
    int links = 0;
};

}  // namespace

TEST_F(Killed, TwoHundredTimesAndEachAnswerStillTrue) {
    std::mt19937 random(7);
    for (int round = 0; round < 200 && !HasFailure(); ++round) {
        start();
        // Some answers later, in the middle of the next one.
        std::thread killer([this, last = answers + static_cast<int>(random() % 6), rest = random() % 12000] {
            while (answers < last) std::this_thread::sleep_for(std::chrono::microseconds(200));
            std::this_thread::sleep_for(std::chrono::microseconds(rest));
            ::kill(process, SIGKILL);
        });
        while (play(random)) {
        }
        killer.join();
        kill();
    }
    EXPECT_GT(players.size(), 50u);
}

// Others play on meanwhile, and he signs in again.
TEST_F(Killed, ALostAnswerCanBeFetchedMuchLater) {
    start();
    const auto join = [this] { return (*ask("player/create_player", Json::Map()))["player_id"].number(); };
    const Json who{{"player_id", join()}};
    const int other = join();
    const std::optional<Json> paid = ask("shop/continue", who);
    ASSERT_TRUE(paid);
    const Json lost{{"player_id", who["player_id"]}, {"request_token", std::to_string(token)}};
    for (int i = 0; i < 60; ++i)
        ask("player/update_player_name", {{"player_id", other}, {"player_name", std::to_string(i)}});
    for (int run = 0; run < 2; ++run) {
        const std::optional<Json> login = ask("auth/login", who), again = ask("common/retry", lost);
        ASSERT_TRUE(login && again) << run;
        EXPECT_EQ((*login)["player_status"]["polygons"]["polygon_handout"].number(), 4);
        EXPECT_EQ(again->text(), paid->text());
        kill();
        start();
    }
}
