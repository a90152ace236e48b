// A foreground list of 400 pictures from a server on this machine, beside the transfer library alone with as
// many transfers at once; and what a paused background list costs a battle.
#include "libs/Quorvane/Resource/Download/ParallelDownloader.h"
#include "libs/Quorvane/Resource/Download/SequentialDownloader.h"
#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/Names.h"
#include "platform/engine/runtime/Director.h"
#include "server/StandInServer.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <sys/resource.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>
#include <unordered_map>

using Quorvane::DownloadFileModel;
using Quorvane::DownloadModel;
using Quorvane::Download::DownloadStatus;
using Quorvane::Download::ParallelDownloader;
using Quorvane::Download::SequentialDownloader;

namespace {

// One run transfers 400 * 150000 = 60,000,000 bytes.
constexpr int kFiles = 400, kBytes = 150000;

std::string assetsFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets";
}

// The server and the folder live as long as this object, so it has to outlast every transfer that
// uses its addresses and paths.
class Content {
public:
    Content() {
        engine::AndroidHost::getInstance().start();
        engine::Director::getInstance();  // on the main thread
        // The body is built once and kept in the handler. The request is ignored: every path gets
        // the same bytes, and the files differ only in name.
        server.setHandler([body = std::string(kBytes, 'p')](const StandInServer::Request&) {
            return StandInServer::Answer(body);
        });
    }
    std::string url(int file) const { return server.url("/" + std::to_string(file)); }
    std::string path(int file) const { return folder.path() + std::to_string(file); }

    // Makes a new list each time, because a list carries its own status and progress. The size
    // given for each file is exactly what the server sends.
    RefPtr<DownloadModel> list() const {
        auto list = RefPtr<DownloadModel>::adopt(new DownloadModel);
        for (int i = 0; i < kFiles; ++i) {
            auto file = RefPtr<DownloadFileModel>::adopt(new DownloadFileModel(url(i), path(i), "", kBytes));
            list->addDownloadFileList(file);
        }
        return list;
    }

private:
    TempFolder folder;
    StandInServer server;
};

void downloadForegroundList(benchmark::State& state) {
    Content content;
    ParallelDownloader* downloader = ParallelDownloader::getInstance();
    for (auto _ : state) {
        state.PauseTiming();
        RefPtr<DownloadModel> list = content.list();
        // The speed at which it uses so many connections.
        list->updateCurrentDownloadSize((state.range(0) - 1) * 80000);
        // With the bytes entered above, this makes the list look as if it had been running. For 64
        // connections that is 63 * 80000 = 5,040,000 bytes in 1.1 seconds, about 4.6 million a
        // second; for 8 it is 560,000 bytes, about 0.5 million a second.
        list->addElapsedTime(1.1);
        state.ResumeTiming();
        downloader->init(list);
        downloader->run();
        // The status is read straight after run(), so a list that isn't finished by then ends the
        // benchmark with an error and doesn't pass for a fast download.
        if (list->downloadStatus != DownloadStatus::FileCheckDone) state.SkipWithError("failed");
        // Still on the clock. It closes the round before init() is called on the same instance
        // with the next list.
        downloader->destroy();
    }
    // Bytes of all iterations together, from which the library works out the throughput.
    state.SetBytesProcessed(static_cast<long>(state.iterations()) * kFiles * kBytes);
}

void downloadWithLibraryAlone(benchmark::State& state) {
    Content content;
    for (auto _ : state) {
        CURLM* multi = curl_multi_init();
        int next = 0, running = 0, left = 0, active = 0;
        do {
            // Tops up to the wanted number of transfers. With 8, files 0 to 7 start at once, and
            // after that each finished one makes room for the next.
            for (; next < kFiles && active < state.range(0); ++next, ++active) {
                CURL* handle = curl_easy_init();
                // Opening with "wb" empties the file that an earlier iteration left under the same
                // name.
                FILE* file = std::fopen(content.path(next).c_str(), "wb");
                curl_easy_setopt(handle, CURLOPT_URL, content.url(next).c_str());
                // No write function is set, so libcurl writes to this FILE itself. The same
                // pointer is stored as private data, to find and close the file when its transfer
                // ends.
                curl_easy_setopt(handle, CURLOPT_WRITEDATA, file);
                curl_easy_setopt(handle, CURLOPT_PRIVATE, file);
                curl_multi_add_handle(multi, handle);
            }
            // Sleeps until a socket is ready, for at most 100 ms, where calling perform in a tight
            // loop would burn processor time.
            curl_multi_poll(multi, nullptr, 0, 100, nullptr);
            curl_multi_perform(multi, &running);
            while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
                // Copied out first, because the message is no longer valid once its handle has
                // been removed.
                CURL* handle = message->easy_handle;
                FILE* file = nullptr;
                curl_easy_getinfo(handle, CURLINFO_PRIVATE, &file);
                std::fclose(file);
                // A handle has to leave the multi handle before it is cleaned up. Lowering
                // `active` afterwards opens a place for the next file.
                curl_multi_remove_handle(multi, handle);
                curl_easy_cleanup(handle);
                --active;
            }
        } while (active > 0 || next < kFiles);
        curl_multi_cleanup(multi);
    }
    state.SetBytesProcessed(static_cast<long>(state.iterations()) * kFiles * kBytes);
}
BENCHMARK(downloadForegroundList)->Arg(8)->Arg(64)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(downloadWithLibraryAlone)->Arg(8)->Arg(64)->UseRealTime()->Unit(benchmark::kMillisecond);

// How often threads of this process wake up in a fifth of a second.
void countWakeUps(benchmark::State& state) {
    // Voluntary context switches, summed over all threads of the process: one is counted when a
    // thread gives up the processor to wait.
    auto count = [] {
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_nvcsw;
    };
    double wakeUps = 0;
    for (auto _ : state) {
        long before = count();
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        // The sleep above is itself one such switch. If the count rises by 41, the other threads
        // account for 40.
        wakeUps += static_cast<double>(count() - before - 1);  // not this one
    }
    state.counters["wakeUps"] = benchmark::Counter(wakeUps, benchmark::Counter::kAvgIterations);
}

void waitWithPausedBackgroundList(benchmark::State& state) {
    Content content;
    SequentialDownloader* downloader = SequentialDownloader::getInstance();
    downloader->init(content.list());
    downloader->stop();
    downloader->start();
    // Gives the threads time to reach their waiting state, so that switches from starting up
    // aren't counted.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    countWakeUps(state);
    downloader->cancel();
    downloader->destroy();
}
void waitWithAFlagReadEveryMillisecond(benchmark::State& state) {
    // Shared by two threads, hence atomic. It must be cleared before join(), or the polling thread
    // would never end.
    std::atomic<bool> paused{true};
    std::thread poll([&] {
        while (paused) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    });
    countWakeUps(state);
    paused = false;
    poll.join();
}
// The result is the counter and not the time, so three iterations of 200 ms are enough. Real time
// is used because a sleeping thread takes hardly any processor time.
BENCHMARK(waitWithPausedBackgroundList)->Iterations(3)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(waitWithAFlagReadEveryMillisecond)->Iterations(3)->UseRealTime()->Unit(benchmark::kMillisecond);

// Every row of a list asks whether its picture is there.
void checkLoadedPicture(benchmark::State& state) {
    std::string path = assetsFolder() + "/00_common/noimage.png";
    auto* manager = Quorvane::ResourceManager::getInstance();
    // Asked once before the loop, so the first look at the picture isn't timed and a missing one
    // is reported as an error.
    if (!manager->isValidImage(path)) state.SkipWithError("no picture");
    for (auto _ : state) benchmark::DoNotOptimize(manager->isValidImage(path));
}
void findLoadedPicture(benchmark::State& state) {
    std::unordered_map<std::string, int> pictures;
    // The paths serve only as keys, and no file is touched. Number 50 is among the hundred, so
    // each lookup succeeds and compares a full path.
    for (int i = 0; i < 100; ++i) pictures[assetsFolder() + std::to_string(i) + ".png"] = i;
    std::string path = assetsFolder() + "50.png";
    for (auto _ : state) benchmark::DoNotOptimize(pictures.find(path));
}
BENCHMARK(checkLoadedPicture);
BENCHMARK(findLoadedPicture);

}  // namespace
