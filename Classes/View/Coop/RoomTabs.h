#pragma once

// Nobody leaves a room by the footer's tabs: they are closed while one of its screens is there.
void setRoomTabsOpen(bool on);
