// What a start waits for: the keys of the databases beside deriving two in a row, and the built-in server's
// list of pictures beside reading the same files.
#include "libs/Quorvane/Storage/DatabaseKey.h"
#include "platform/android/Crypto.h"
#include "server/Files.h"
#include "server/Json.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

namespace {

// A database begins with its salt; a new one each time, for keys are kept.
std::string newDatabase(const TempFolder& folder, const std::string& name) {
    // The counter outlives a single run, because the benchmark library may call the function
    // several times, and a salt must not come up again in a later call.
    static int made = 0;
    std::string salt = std::to_string(++made);
    // Pads the number to 16 bytes: 12 becomes "12" and fourteen "#".
    salt.resize(16, '#');
    return folder.write(name, salt);
}

void databaseKeys(benchmark::State& state) {
    const TempFolder folder;
    for (auto _ : state) {
        const std::string masters = newDatabase(folder, "masters"), player = newDatabase(folder, "player");
        Quorvane::prepareDatabaseKeys({masters, player}, "passphrase");
        for (const std::string& file : {masters, player})
            benchmark::DoNotOptimize(Quorvane::databaseKeyFor(file, "passphrase"));
    }
}
// Wall-clock time is used because CPU time by default covers the main thread and would leave out
// work done on others.
BENCHMARK(databaseKeys)->Unit(benchmark::kMillisecond)->UseRealTime();

void databaseKeysPlain(benchmark::State& state) {
    for (auto _ : state) {
        // These salts have the form that newDatabase gives its first two files, but here the keys
        // are derived one after the other, with no files involved.
        for (const char* salt : {"1###############", "2###############"})
            benchmark::DoNotOptimize(engine::deriveKeyHex("passphrase", salt, 64000, 32));
    }
}
BENCHMARK(databaseKeysPlain)->Unit(benchmark::kMillisecond)->UseRealTime();

std::string buildFolder() {
    // Starts from the running program, so the working directory doesn't matter. The slash at the
    // end is needed because callers append names directly.
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().string() + "/";
}

void listPictures(benchmark::State& state) {
    const world::Rows rows(buildFolder() + "masterdata/rows.txt");
    for (auto _ : state) {
        // A new Files on each pass keeps one pass from using what an earlier object holds; the
        // rows are read once, outside the timing.
        world::Files files(buildFolder(), rows);
        files.setListed(true);
        benchmark::DoNotOptimize(files.listVersion("fg"));
    }
}
BENCHMARK(listPictures)->Unit(benchmark::kMillisecond);

void listPicturesPlain(benchmark::State& state) {
    const world::Rows rows(buildFolder() + "masterdata/rows.txt");
    world::Files files(buildFolder(), rows);
    files.setListed(true);
    // The list is made before the loop, so the time covers opening and reading the files it names.
    const world::Json list = files.list("fg");
    for (auto _ : state) {
        for (const world::Json& entry : list.list()) {
            std::ifstream stream(buildFolder() + "assets/" + entry["url"].string(), std::ios::binary);
            // The buffer gets its size from the list's entry, and the read below asks for exactly
            // that many bytes.
            std::string bytes(static_cast<std::size_t>(entry["size_byte"].number()), '\0');
            stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
            benchmark::DoNotOptimize(bytes);
        }
    }
}
BENCHMARK(listPicturesPlain)->Unit(benchmark::kMillisecond);

}  // namespace
