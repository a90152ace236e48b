#include "libs/Quorvane/Internal/TaskWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"

namespace Quorvane {

bool TaskWrapper::runTaskWithUrl(const std::string& url) {
    return Internal::callJava<bool>("TaskHelper", "runTaskWithUrl", "runTaskWithUrlJni", url);
}

}  // namespace Quorvane
