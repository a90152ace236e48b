#pragma once

#include <atomic>
#include <cstddef>
#include <limits>
#include <string>

namespace engine {

struct HttpRequest {
    std::string url;
    bool isPost = false;  // of a JSON text
    std::string body;
    double connectTimeout = 10, stallTimeout = 20;  // seconds without a connection, without data
    // An answer that takes longer or is larger, once unpacked, ends as a failure.
    double mostSeconds = std::numeric_limits<double>::infinity();
    std::size_t mostBytes = std::numeric_limits<std::size_t>::max();
};

struct HttpAnswer {
    int status = 0;  // 0: no complete answer, see `error`
    std::string body;
    std::string error;
};

// Once, on the main thread, before any transfer of the process.
void prepareHttp();

// Blocks the calling thread. http and https only, certificates checked; redirects are followed for GET. Ends
// early, without an answer, when another thread sets `cancelled`.
HttpAnswer transfer(const HttpRequest& request, const std::atomic<bool>& cancelled);

}  // namespace engine
