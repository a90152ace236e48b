/*
 * Makes samples out of a Sound by adding up sine tones and filtered noise. render runs the stages
 * in a fixed order: playVoice mixes the notes of each voice into one buffer, withEcho repeats
 * that, the result is scaled to the wanted peak, and cutTail trims effects. playNote builds a
 * single note from its instrument's row in a constant table, with an Envelope for each tone.
 * Looping sounds keep their length, and what rings past the end is added at the beginning.
 */
#include "tools/sounds/Synth.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <map>
#include <tuple>

namespace sounds {

constexpr double kTwoPi = 6.283185307179586;

struct Partial {
    double ratio, level, fade;  // fade: how much faster than the lowest one it dies away
};

struct Instrument {
    const char* name;
    double attack;   // seconds
    double ring;     // seconds until a struck tone has fallen to a third; 0: it lasts as long as the note
    double release;  // the same after a lasting note's end
    double noise;    // share of breath or rattle around the note's pitch
    double drop;     // a drum starts so many times higher, and falls at once
    double vibrato;  // share of the pitch
    std::vector<Partial> partials;
};

namespace {

const std::vector<Instrument>& instruments() {
    // Built once and constant, so the pointers from findInstrument stay valid. Each row sets
    // either ring or release and leaves the other 0; playNote tells struck from lasting
    // instruments by that. Partials close together beat against each other: 1 and 1.004 at 440 Hz
    // differ by 1.76 Hz. A row without partials sounds by its noise alone.
    static const std::vector<Instrument> all = {
        // name    attack  ring  release noise drop vibrato
        {"bell", 0.002, 0.35, 0, 0, 0, 0, {{1, 1, 1}, {2, 0.3, 1.6}, {3.01, 0.25, 2.4}, {5.4, 0.1, 4}}},
        {"glass", 0.001, 0.22, 0, 0, 0, 0, {{1, 1, 1}, {2.32, 0.5, 1.5}, {4.25, 0.3, 2.5}, {6.63, 0.15, 4}}},
        {"pluck",
         0.003,
         0.25,
         0,
         0,
         0,
         0,
         {{1, 1, 1}, {2, 0.5, 1.5}, {3, 0.28, 2.2}, {4, 0.12, 3}, {5, 0.06, 4}}},
        {"wood", 0.001, 0.06, 0, 0.1, 0, 0, {{1, 1, 1}, {3.9, 0.35, 2}, {9.2, 0.1, 4}}},
        {"bass", 0.006, 0.5, 0, 0, 0, 0, {{1, 1, 1}, {2, 0.4, 2}, {3, 0.15, 3}}},
        {"flute", 0.05, 0, 0.08, 0.02, 0, 0.004, {{1, 1, 1}, {2, 0.2, 1}, {3, 0.06, 1}}},
        {"horn",
         0.04,
         0,
         0.08,
         0,
         0,
         0.003,
         {{1, 1, 1}, {2, 0.7, 1}, {3, 0.5, 1}, {4, 0.25, 1}, {5, 0.12, 1}, {6, 0.06, 1}}},
        {"strings",
         0.18,
         0,
         0.3,
         0,
         0,
         0.003,
         {{1, 1, 1}, {1.004, 0.8, 1}, {2, 0.45, 1}, {3.004, 0.25, 1}, {4, 0.1, 1}}},
        {"pad", 0.3, 0, 0.5, 0, 0, 0, {{1, 1, 1}, {1.006, 0.9, 1}, {2.002, 0.2, 1}, {0.5, 0.3, 1}}},
        {"voice",
         0.03,
         0,
         0.06,
         0,
         0,
         0.012,
         {{1, 0.7, 1}, {2, 1, 1}, {3, 0.7, 1}, {4, 0.2, 1}, {5, 0.25, 1}, {7, 0.08, 1}}},
        {"drum", 0.001, 0.14, 0, 0, 3, 0, {{1, 1, 1}}},
        {"snare", 0.001, 0.08, 0, 1, 0.5, 0, {{0.1, 0.4, 1}}},
        {"noise", 0.002, 0.1, 0, 1, 0, 0, {}},
        {"wind", 0.15, 0, 0.15, 1, 0, 0, {}},
    };
    return all;
}

// Noise from a fixed seed: every build makes the same file.
class Rattle {
public:
    // Through a resonant filter around the frequency.
    double next(double frequency, int samplesPerSecond) {
        // The unsigned product wraps at 32 bits by rule, so the sequence is the same on every
        // platform. Read as signed and divided, it lies between -1 and 1.
        state = state * 1664525u + 1013904223u;
        double white = static_cast<double>(static_cast<std::int32_t>(state)) / 2147483648.0;
        // The cap keeps f below 1, where the filter stays stable. At 44100 samples per second,
        // anything above 7056 Hz is filtered as if it were 7056.
        double f = 2 * std::sin(kTwoPi / 2 * std::min(frequency / samplesPerSecond, 0.16));
        low += f * band;
        band += f * (white - low - 0.7 * band);
        return band;
    }

private:
    std::uint32_t state = 20170401;
    double low = 0, band = 0;
};

// Of turns from 0 on.
double sine(double turns) {
    constexpr int kSize = 4096;
    static const std::vector<double> table = [] {
        std::vector<double> values;
        // One value more than kSize, so that index + 1 below still exists for the last index.
        for (int i = 0; i <= kSize; ++i) values.push_back(std::sin(kTwoPi * i / kSize));
        return values;
    }();
    // Only the fraction of a turn counts: 3.25 turns land on entry 1024, the top of the wave. A
    // negative number would give an index before the table.
    double at = (turns - static_cast<double>(static_cast<long>(turns))) * kSize;
    auto index = static_cast<std::size_t>(at);
    return table[index] + (table[index + 1] - table[index]) * (at - static_cast<double>(index));
}

// How loud a tone is, sample by sample.
class Envelope {
public:
    // Starts to fall after some seconds, to a third in each `third`.
    Envelope(double attack, double seconds, double third, int samplesPerSecond)
        : rise(1 / (attack * samplesPerSecond)),
          fall(std::exp(-1 / (third * samplesPerSecond))),
          hold(static_cast<long>(seconds * samplesPerSecond)) {}
    // Moves on by one sample, so it must be called exactly once for each. Rise and fall are
    // multiplied, so a struck tone, whose hold is 0, already fades while it rises.
    double next() {
        risen = std::min(1.0, risen + rise);
        if (hold-- <= 0) level *= fall;
        return risen * level;
    }

private:
    double rise, fall, risen = 0, level = 1;
    long hold;
};

// One note, from its start to the end of its tail.
std::vector<double> playNote(const Voice& voice, const Note& note, int samplesPerSecond) {
    const Instrument& instrument = *voice.instrument;
    const double ring = instrument.ring * voice.ring;
    constexpr double kSilence = 6;  // e to the minus 6th is a four hundredth
    // A struck note ignores its written length: a bell at normal ring takes 6 * 0.35 = 2.1
    // seconds. A flute note of 0.5 seconds takes 0.5 + 6 * 0.08 = 0.98.
    const double length = ring > 0 ? kSilence * ring : note.seconds + kSilence * instrument.release;
    std::vector<double> samples(static_cast<std::size_t>(length * samplesPerSecond));
    auto envelope = [&](double fade) {
        return Envelope(instrument.attack, ring > 0 ? 0 : note.seconds,
                        ring > 0 ? ring / fade : instrument.release, samplesPerSecond);
    };
    struct Tone {
        const Partial* partial;
        Envelope envelope;
    };
    std::vector<Tone> tones;
    for (const Partial& partial : instrument.partials) {
        // Tones above half the sample rate would fold back as wrong, lower ones. At 22050 the
        // limit is 9922.5 Hz, so a bell at 2000 Hz loses its partial at 10800. The higher end of a
        // glide decides.
        if (std::max(note.from, note.to) * partial.ratio > 0.45 * samplesPerSecond) continue;
        tones.push_back({&partial, envelope(partial.fade)});
    }
    Envelope noiseEnvelope = envelope(1);
    // Fresh for each note, so that equal notes give equal samples, which playVoice relies on.
    Rattle rattle;
    // The minimum keeps a note of no length from dividing by zero in the next line.
    const double noteSamples = std::max(note.seconds, 0.001) * samplesPerSecond;
    // A factor per sample, so the glide covers equal intervals in equal times: halfway from 220 to
    // 440 Hz it is at 311. After the note's length the pitch stays put for the tail.
    const double glide = std::pow(note.to / note.from, 1 / noteSamples);
    double pitch = note.from, drop = instrument.drop, phase = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        double frequency = pitch * (1 + drop);
        if (static_cast<double>(i) < noteSamples) pitch *= glide;
        // Falls to about a third in 1/40 of a second. A drum starts at 4 times its pitch and is
        // near 2.1 times after 25 milliseconds.
        drop *= 1 - 40.0 / samplesPerSecond;
        if (instrument.vibrato > 0) {
            double time = static_cast<double>(i) / samplesPerSecond;
            // The vibrato swells to its full width over the first third of a second.
            frequency *= 1 + instrument.vibrato * std::min(1.0, time * 3) * sine(5.5 * time);
        }
        // Summing up the turns keeps the wave unbroken while the frequency changes; time
        // multiplied by frequency would jump.
        phase += frequency / samplesPerSecond;
        double value = 0;
        for (Tone& tone : tones) {
            value += tone.partial->level * sine(tone.partial->ratio * phase) * tone.envelope.next();
        }
        if (instrument.noise > 0) {
            value += 2 * instrument.noise * rattle.next(frequency, samplesPerSecond) * noiseEnvelope.next();
        }
        samples[i] = voice.volume * value;
    }
    return samples;
}

void playVoice(const Voice& voice, int samplesPerSecond, std::vector<double>& samples, bool loops) {
    // The key leaves out the start, which does not shape the tone. Instrument, volume and ring do,
    // so the map lives for one voice only.
    std::map<std::tuple<double, double, double>, std::vector<double>> played;  // most notes come again
    for (const Note& note : voice.notes) {
        std::vector<double>& tone = played[{note.seconds, note.from, note.to}];
        if (tone.empty()) tone = playNote(voice, note, samplesPerSecond);
        auto at = static_cast<std::size_t>(note.start * samplesPerSecond);
        // An effect grows to hold the tail, while a loop must keep its length.
        if (!loops && samples.size() < at + tone.size()) samples.resize(at + tone.size());
        for (double value : tone) {
            samples[at] += value;
            // In a loop of 2 seconds, a bell of 2.1 seconds struck at 1.5 fills the last half
            // second and goes on for 1.6 from the beginning.
            if (++at == samples.size()) at = 0;
        }
    }
}

// Comes back three times, weaker each time.
std::vector<double> withEcho(const std::vector<double>& dry, double part, std::size_t delay, bool loops) {
    // Written apart from `dry`, so that the repeats are not themselves repeated. A part of 0.5
    // gives levels 0.5, 0.25 and 0.125.
    std::vector<double> wet(dry);
    if (!loops) wet.resize(dry.size() + 3 * delay);
    double level = part;
    for (std::size_t times = 1; times <= 3; ++times, level *= part) {
        for (std::size_t i = 0; i < dry.size(); ++i) {
            std::size_t at = i + times * delay;
            wet[loops ? at % wet.size() : at] += level * dry[i];
        }
    }
    return wet;
}

// What is hardly heard any more would only keep an effect from ending. The last samples fade to nothing.
void cutTail(std::vector<float>& samples, std::size_t fadeLength) {
    float quiet = 0;
    // The limit is a fiftieth of the loudest sample. In pure silence it is 0, nothing lies below
    // it, and the length stays.
    for (float value : samples) quiet = std::max(quiet, std::abs(value) / 50);
    while (samples.size() > fadeLength && std::abs(samples.back()) < quiet) samples.pop_back();
    for (std::size_t i = 0; i < std::min(fadeLength, samples.size()); ++i) {
        // The very last sample is multiplied by 0, and the factor grows towards the front, so the
        // end makes no click.
        samples[samples.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fadeLength);
    }
}

}  // namespace

// The name must match exactly; an unknown one gives null, which callers have to check before
// playing.
const Instrument* findInstrument(const std::string& name) {
    for (const Instrument& each : instruments()) {
        if (name == each.name) return &each;
    }
    return nullptr;
}

std::vector<float> render(const Sound& sound, int samplesPerSecond) {
    // At least one sample, since wrapping around an empty buffer would have no valid index.
    std::vector<double> samples(
        std::max<std::size_t>(1, static_cast<std::size_t>(sound.seconds * samplesPerSecond)));
    for (const Voice& voice : sound.voices) playVoice(voice, samplesPerSecond, samples, sound.loops);
    if (sound.echo > 0) {
        auto delay = static_cast<std::size_t>(0.23 * samplesPerSecond);
        samples = withEcho(samples, sound.echo, delay, sound.loops);
    }
    // Not 0, so that silence can be divided by it. The peak is taken after the echo, whose
    // overlaps may be louder than the notes. Scaling by it means that the volumes of voices count
    // only in relation to each other.
    double peak = 1e-9;
    for (double value : samples) peak = std::max(peak, std::abs(value));
    std::vector<float> result;
    for (double value : samples) result.push_back(static_cast<float>(value / peak * sound.loud));
    // A loop is left as it is: a fade would be heard as a gap at each new start.
    if (!sound.loops) cutTail(result, static_cast<std::size_t>(0.02 * samplesPerSecond));
    return result;
}

}  // namespace sounds
