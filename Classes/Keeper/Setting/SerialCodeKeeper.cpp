/*
 * Sends a promotion code unchanged and tells the delegate of success or passes on the reason for
 * failure.
 */
#include "Classes/Keeper/Setting/SerialCodeKeeper.h"

void SerialCodeKeeper::sendSerialCode(const std::string& code) {
    auto done = [this](const Fields&) {
        if (delegate) delegate->successSendSerialCode();
    };
    send("promotion/input_promotion_code", {{"promotion_code", code}}, done, [this](int reason) {
        if (delegate) delegate->failSendSerialCode(reason);
    });
}
