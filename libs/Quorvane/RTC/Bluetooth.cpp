/*
 * Gives out one server and one client object, each made on first use and never deleted.
 */
#include "libs/Quorvane/RTC/Bluetooth.h"

namespace Quorvane::Internal {

BluetoothServer* BluetoothServer::getInstance() {
    static auto* only = new BluetoothServer;
    return only;
}

BluetoothClient* BluetoothClient::getInstance() {
    static auto* only = new BluetoothClient;
    return only;
}

}  // namespace Quorvane::Internal
