/*
 * Plain colour values with channels as bytes or floats, and the pair of factors for blending.
 * Conversions lead from three bytes to four and from four bytes to floats, and they are explicit,
 * so no colour changes its type unnoticed. The named constants are declared in their type and
 * defined below it, because a type is still incomplete inside its own body.
 */
#pragma once

#include <cstdint>

namespace engine {

struct Color3B {
    std::uint8_t r = 0, g = 0, b = 0;

    constexpr Color3B() = default;
    constexpr Color3B(std::uint8_t r, std::uint8_t g, std::uint8_t b) : r(r), g(g), b(b) {}
    constexpr bool operator==(const Color3B& o) const { return r == o.r && g == o.g && b == o.b; }
    constexpr bool operator!=(const Color3B& o) const { return !(*this == o); }

    static const Color3B white, black, red, green, blue, yellow, grey;
};

inline constexpr Color3B Color3B::white{255, 255, 255};
inline constexpr Color3B Color3B::black{0, 0, 0};
inline constexpr Color3B Color3B::red{255, 0, 0};
inline constexpr Color3B Color3B::green{0, 255, 0};
inline constexpr Color3B Color3B::blue{0, 0, 255};
inline constexpr Color3B Color3B::yellow{255, 255, 0};
inline constexpr Color3B Color3B::grey{166, 166, 166};

// The default is transparent black, all zeros, and so not equal to Color4B::black, whose alpha is
// 255.
struct Color4B {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    constexpr Color4B() = default;
    constexpr Color4B(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a)
        : r(r), g(g), b(b), a(a) {}
    // Opaque unless the caller gives an alpha.
    constexpr explicit Color4B(const Color3B& c, std::uint8_t a = 255) : r(c.r), g(c.g), b(c.b), a(a) {}
    constexpr bool operator==(const Color4B& o) const { return r == o.r && g == o.g && b == o.b && a == o.a; }
    constexpr bool operator!=(const Color4B& o) const { return !(*this == o); }

    static const Color4B white, black, red, green, blue, yellow, grey;
};

inline constexpr Color4B Color4B::white{255, 255, 255, 255};
inline constexpr Color4B Color4B::black{0, 0, 0, 255};
inline constexpr Color4B Color4B::red{255, 0, 0, 255};
inline constexpr Color4B Color4B::green{0, 255, 0, 255};
inline constexpr Color4B Color4B::blue{0, 0, 255, 255};
inline constexpr Color4B Color4B::yellow{255, 255, 0, 255};
inline constexpr Color4B Color4B::grey{166, 166, 166, 255};

// Channels from 0 to 1.
struct Color4F {
    float r = 0, g = 0, b = 0, a = 0;

    constexpr Color4F() = default;
    constexpr Color4F(float r, float g, float b, float a) : r(r), g(g), b(b), a(a) {}
    // Maps 0 to 0 and 255 to 1; 51 becomes 0.2. The constructor from four floats takes them as
    // they are, without clamping.
    constexpr explicit Color4F(const Color4B& c)
        : r(static_cast<float>(c.r) / 255.0f),
          g(static_cast<float>(c.g) / 255.0f),
          b(static_cast<float>(c.b) / 255.0f),
          a(static_cast<float>(c.a) / 255.0f) {}
};

// Source and destination factors in OpenGL's numbers.
struct BlendFunc {
    // The same pair as `premultiplied`: the source counts in full (1), and the destination is
    // weighted by one minus the source's alpha (771). It suits colours already multiplied by their
    // alpha.
    unsigned src = 1, dst = 771;

    constexpr bool operator==(const BlendFunc& o) const { return src == o.src && dst == o.dst; }
    constexpr bool operator!=(const BlendFunc& o) const { return !(*this == o); }

    static const BlendFunc premultiplied, additive;
};

inline constexpr BlendFunc BlendFunc::premultiplied{1, 771};
// 770 weights the source by its alpha and 1 keeps the destination whole, so drawing can only
// brighten.
inline constexpr BlendFunc BlendFunc::additive{770, 1};

}  // namespace engine
