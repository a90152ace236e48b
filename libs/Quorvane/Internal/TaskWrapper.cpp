/*
 * Has the host open what NetworkManager::pageAddress() makes of the address, and returns the
 * host's verdict.
 */
#include "libs/Quorvane/Internal/TaskWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Network/NetworkManager.h"

namespace Quorvane {

bool TaskWrapper::runTaskWithUrl(const std::string& url) {
    return Internal::callJava<bool>("TaskHelper", "runTaskWithUrl", "runTaskWithUrlJni",
                                    NetworkManager::pageAddress(url));
}

}  // namespace Quorvane
