#pragma once

#include <string>
#include <vector>

namespace Quorvane::Download {

// Asks the server for files without fetching them. Blocks; any thread. Only status 200 counts, and
// redirections aren't followed.
class RemoteFileChecker {
public:
    static bool isExist(const std::string& url);
    // Those that the server has, a hundred questions at a time.
    static std::vector<std::string> checkExists(const std::vector<std::string>& urls);

private:
    static std::vector<std::string> checkExistsCore(const std::vector<std::string>& urls);
};

}  // namespace Quorvane::Download
