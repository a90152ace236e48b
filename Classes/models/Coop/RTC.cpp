#include "Classes/models/Coop/RTC.h"

#include "libs/Quorvane/RTC/Bluetooth.h"

Quorvane::RTC::IRTCBehavior* RTC::getGameKit(Role role) {
    if (role == Host) return Quorvane::Internal::BluetoothServer::getInstance();
    if (role == Guest) return Quorvane::Internal::BluetoothClient::getInstance();
    return nullptr;
}
