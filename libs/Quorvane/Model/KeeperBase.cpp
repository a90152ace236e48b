#include "libs/Quorvane/Model/KeeperBase.h"

#include "libs/Quorvane/Thread/ThreadHelper.h"

namespace Quorvane {

void KeeperBase::dispatchCustomEvent(const std::string& name, void* userData) {
    postCustomEvent(name, userData);
}

}  // namespace Quorvane
