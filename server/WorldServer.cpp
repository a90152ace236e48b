#include "server/WorldServer.h"

#include "server/Call.h"
#include "server/Files.h"
#include "server/Rules.h"
#include "server/Translation.h"
#include "server/answers/Answers.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <future>
#include <iterator>
#include <mutex>
#include <random>

namespace fs = std::filesystem;
using namespace world;

namespace {

constexpr int kFirstPort = 20000, kLastPort = 29999;
constexpr int kLinedLevels = 4;  // each unit of a player stands in a line of the file
constexpr int kCantSave = -9999;
constexpr std::size_t kMostAnswers = 20;  // of each player

Answers allAnswers() {
    Answers answers;
    addAccountAnswers(answers);
    addBattleAnswers(answers);
    addCampaignAnswers(answers);
    addCoopAnswers(answers);
    addFriendAnswers(answers);
    addGachaAnswers(answers);
    addGiftAnswers(answers);
    addGrowthAnswers(answers);
    addHomeAnswers(answers);
    addLoginAnswers(answers);
    addMissionAnswers(answers);
    addPurchaseAnswers(answers);
    addQuestAnswers(answers);
    addRaidAnswers(answers);
    addRankingAnswers(answers);
    addShopAnswers(answers);
    addStoreAnswers(answers);
    addTotalWarAnswers(answers);
    addTraversalAnswers(answers);
    addUnitAnswers(answers);
    return answers;
}

// The one that the game knows; for a new world one by chance, so that two worlds seldom meet.
std::vector<int> portsFor(int known) {
    std::vector<int> ports;
    if (known != 0) ports.push_back(known);
    std::random_device device;
    std::uniform_int_distribution<int> any(kFirstPort, kLastPort);
    for (int i = 0; i < 20; ++i) ports.push_back(any(device));
    ports.push_back(0);
    return ports;
}

// Older files know units without a bug, and count the places of weapons from 1.
void renew(Player& player) {
    std::map<int, int> firstSlots;
    for (const Weapon& weapon : player.weapons) {
        const auto first = firstSlots.emplace(weapon.folder_unit_no, weapon.slot).first;
        first->second = std::min(first->second, weapon.slot);
    }
    for (Weapon& weapon : player.weapons) weapon.slot -= firstSlots[weapon.folder_unit_no];
    for (Unit& unit : player.units) unit.bug = std::max(unit.bug, 1);
}

}  // namespace

struct WorldServer::State {
    const Folders folders;
    const Rows rows;
    Files files;
    const Translation korean;
    const Answers answers = allAnswers();

    mutable std::mutex mutex;
    World world;
    std::string saved;  // what the file holds
    Clock clock;
    std::set<std::string> unknown;
    std::future<void> listing;  // last: its end waits while the files are still there

    explicit State(Folders places)
        : folders(std::move(places)),
          rows(folders.build + "masterdata/rows.txt"),
          files(folders.build, rows),
          korean(rows) {
        makeFolder();
        load();
    }

    std::string path() const { return folders.state + "world.json"; }
    // Passcodes lie in it: nobody else on this computer reads them.
    void makeFolder() const {
        std::error_code failed;
        fs::create_directories(folders.state, failed);
        fs::permissions(folders.state, fs::perms::owner_all, failed);
    }
    std::time_t now() const { return clock ? clock() : std::time(nullptr); }

    // Whom nobody has played yet begins today, in the clock's time.
    void bringPeople() {
        for (const Rows::Row& row : rows.all("people")) {
            const int number = row.number("player_id");
            Player& person = world.players[number];
            if (person.logins == 0) person = makePlayer(rows, number, now());
        }
    }

    void load() {
        bringPeople();
        std::error_code failed;
        if (!fs::exists(path(), failed)) return;
        if (fs::is_regular_file(path(), failed)) {
            std::ifstream stream(path(), std::ios::binary);
            saved.assign(std::istreambuf_iterator<char>(stream), {});
        }
        Json file = Json::parse(saved);
        if (!file.isMap()) {
            std::fprintf(stderr, "server: %s can't be read; it is kept beside a new world\n", path().c_str());
            fs::rename(path(), path() + ".unreadable", failed);
            return;
        }
        World stored;
        fromJson(stored, file);
        for (auto& entry : stored.players) renew(entry.second);
        stored.players.insert(world.players.begin(), world.players.end());
        world = std::move(stored);
    }

    // People whom nobody has played come from the tables each time.
    static std::string textOf(World& changed) {
        std::map<int, Player> people;
        for (auto next = changed.players.begin();
             next != changed.players.end() && next->first < kFirstPlayer;) {
            auto person = next++;
            if (person->second.logins == 0) people.insert(changed.players.extract(person));
        }
        const Json file = toJson(changed);
        changed.players.merge(people);
        return file.pages(kLinedLevels) + "\n";
    }

    // Whole or not at all, before the answer leaves.
    bool save(World& changed, const std::function<void()>& note = nullptr) {
        std::string text = textOf(changed);
        if (text == saved) return true;
        if (note) {
            note();
            text = textOf(changed);
        }
        makeFolder();
        {
            std::ofstream stream(path() + ".new", std::ios::binary);
            stream << text;
            if (!stream.flush()) return false;
        }
        std::error_code failed;
        fs::rename(path() + ".new", path(), failed);
        if (failed) return false;
        saved = std::move(text);
        return true;
    }

    Reply answer(const std::string& path, const Json& asked, const std::string& token = "") {
        std::lock_guard<std::mutex> lock(mutex);
        const int number = asked["player_id"].number();
        if (const std::optional<Reply> known = recall(number, token)) return *known;
        auto found = answers.byPath.find(path);
        if (found == answers.byPath.end()) {
            if (unknown.insert(path).second) {
                std::fprintf(stderr, "server: nobody has written an answer to \"%s\"\n", path.c_str());
            }
            return {};
        }
        const bool isKorean = asked["header"]["language"].string() == "ko";
        files.setKorean(isKorean);
        World changed = world;
        if (number > 0 && changed.players.count(number) == 0) addPlayer(rows, changed, number, now());
        // 0: somebody who plays without having signed in.
        Call call{asked, rows, files, changed, changed.players[std::max(number, 0)], now()};
        Json value = found->second(call);
        if (auto more = answers.also.find(path); more != answers.also.end()) {
            for (auto tell : more->second) {
                if (call.code == 0) tell(call, value);
            }
        }
        if (call.code != 0) {
            if (call.isKept && save(changed)) world = std::move(changed);
            return Reply::refusal(call.code);
        }
        if (isKorean) value = korean.translate(value);
        Reply reply = value.isNull() ? Reply() : Reply(value.text());
        // A login's is large, and comes anew each time.
        const bool isKept = !token.empty() && path != "auth/login";
        const auto note = [&] {
            std::vector<Answered>& known = call.player.answers;
            if (isKept) known.insert(known.begin(), {token, reply.value});
            if (known.size() > kMostAnswers) known.pop_back();
        };
        if (!save(changed, note)) {
            std::fprintf(stderr, "server: %s can't be written\n", this->path().c_str());
            return Reply::refusal(kCantSave);
        }
        world = std::move(changed);
        return reply;
    }

    // What an earlier request has been answered that has changed something. Under the lock.
    std::optional<Reply> recall(int number, const std::string& token) const {
        const auto player = world.players.find(std::max(number, 0));
        if (player == world.players.end() || token.empty()) return std::nullopt;
        for (const Answered& known : player->second.answers) {
            if (known.token == token) return Reply(known.value);
        }
        return std::nullopt;
    }
};

WorldServer::WorldServer(Keys keys, Folders folders)
    : WorldServer(std::move(keys), std::make_shared<State>(std::move(folders))) {}

WorldServer::WorldServer(Keys keys, std::shared_ptr<State> newState)
    : GameServer(std::move(keys), portsFor(newState->world.port)), state(std::move(newState)) {
    if (state->world.port == 0) {
        change([this](World& world) { world.port = port(); });
    } else if (state->world.port != port()) {
        std::fprintf(stderr,
                     "server: port %d is taken, perhaps by another game with this folder; this one uses %d\n",
                     state->world.port, port());
    }
    setDownloadSpeed(0);
    handle("", [state = state](const Request& request) {
        return state->answer(request.path, request.parameters, request.token);
    });
    setMemory([state = state](const Request& request, const std::string& token) {
        std::lock_guard<std::mutex> lock(state->mutex);
        return state->recall(request.parameters["player_id"].number(), token);
    });
}

WorldServer::~WorldServer() = default;

GameServer::Reply WorldServer::ask(const std::string& path, const Json& parameters) {
    return state->answer(path, parameters);
}

World WorldServer::getWorld() const {
    std::lock_guard<std::mutex> lock(state->mutex);
    return state->world;
}

void WorldServer::change(const std::function<void(World&)>& function) {
    std::lock_guard<std::mutex> lock(state->mutex);
    function(state->world);
    state->save(state->world);
}

void WorldServer::setClock(Clock clock) {
    GameServer::setClock(clock);
    std::lock_guard<std::mutex> lock(state->mutex);
    state->clock = std::move(clock);
    state->bringPeople();
}

void WorldServer::setDownloadSpeed(double bytesPerSecond) {
    setFiles([state = state, bytesPerSecond](const StandInServer::Request& request) {
        StandInServer::Answer answer = state->files.deliver(request.path.substr(1));
        answer.bytesPerSecond = bytesPerSecond;
        return answer;
    });
}

void WorldServer::listFiles() {
    state->files.setListed(true);
    // Every picture is read for it: better now than while the title waits for the versions.
    state->listing = std::async(std::launch::async, [&files = state->files] {
        for (const char* list : {"fg", "bg"}) files.listVersion(list);
    });
}

std::set<std::string> WorldServer::unknownPaths() const {
    std::lock_guard<std::mutex> lock(state->mutex);
    return state->unknown;
}
