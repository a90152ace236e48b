#include "libs/Quorvane/Internal/GooglePlusWrapper.h"

namespace Quorvane {
namespace {

GooglePlusWrapper* instance = nullptr;

}  // namespace

GooglePlusWrapper* GooglePlusWrapper::getInstance() {
    if (!instance) instance = new GooglePlusWrapper;
    return instance;
}

void GooglePlusWrapper::setInstance(GooglePlusWrapper* wrapper) {
    instance = wrapper;
}

bool GooglePlusWrapper::callLogout() {
    return Internal::askJava<void>(helper, "logout", "logout", account->token);
}

}  // namespace Quorvane

SNS_ENTRIES(GooglePlusHelper, 2)
