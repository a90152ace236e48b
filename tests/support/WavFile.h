#pragma once

#include <string>

// A mono WAV file of 16 bits whose samples are all the same, so that its volume can be told from any of them.
inline std::string wavFile(int frames, int framesPerSecond, short level) {
    auto little = [](unsigned value, int count) {
        std::string bytes;
        for (int i = 0; i < count; ++i) bytes += static_cast<char>(value >> (8 * i));
        return bytes;
    };
    std::string data;
    for (int i = 0; i < frames; ++i) data += little(static_cast<unsigned short>(level), 2);
    auto rate = static_cast<unsigned>(framesPerSecond);
    std::string format =
        little(1, 2) + little(1, 2) + little(rate, 4) + little(rate * 2, 4) + little(2, 2) + little(16, 2);
    std::string chunks = "WAVEfmt " + little(16, 4) + format + "LIST" + little(3, 4) + "abc" +
                         std::string(1, '\0') + "data" + little(static_cast<unsigned>(data.size()), 4) + data;
    return "RIFF" + little(static_cast<unsigned>(chunks.size()), 4) + chunks;
}
