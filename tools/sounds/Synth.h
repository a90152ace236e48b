// Plays notes on made-up instruments into samples.
#pragma once

#include <string>
#include <vector>

namespace sounds {

struct Instrument;
const Instrument* findInstrument(const std::string& name);

struct Note {
    double start, seconds;  // the note may ring on after that
    double from, to;        // its frequency in Hz glides from one to the other
};

struct Voice {
    const Instrument* instrument = nullptr;
    double volume = 1;
    double ring = 1;  // how much longer than usual struck tones sound
    std::vector<Note> notes;
};

struct Sound {
    std::string name;
    double seconds = 0;  // of the notes; tails come on top
    double loud = 0.3;   // the highest peak, 0 to 1
    double echo = 0;     // how much of it comes back, 0 to 1
    bool loops = false;  // tails ring on at the beginning, so that it starts over without a gap
    std::vector<Voice> voices;
};

// Mono, -1 to 1.
std::vector<float> render(const Sound& sound, int samplesPerSecond);

}  // namespace sounds
