#pragma once

namespace Quorvane::Constants {

// Figures of common play. The server may set them with each check of the versions.
struct PhotonConstantsBase {
    static constexpr const char* PHOTON_APPLICATION_VERSION = "gl_7.10.0.0";
    static constexpr int DEFAULT_DISCONNECT_TIMEOUT = 21000;
    static inline int ClientDisconnectTimeout = DEFAULT_DISCONNECT_TIMEOUT;  // milliseconds
};

struct PhotonConstants : PhotonConstantsBase {
    static inline int MULTI_PLAY_DISTANCE_TO_HOST = 1500;  // how far away a room may be to be found
};

}  // namespace Quorvane::Constants
