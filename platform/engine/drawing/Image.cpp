/*
 * Turns PNG bytes into premultiplied RGBA pixels and back. Loading by path, loading from memory
 * and measuring all end in read(), which passes anything without the PNG signature through the
 * application's unwrapper and tries once more. It changes size and pixels only after everything
 * has succeeded, so a failed load leaves the picture as it was. Saving divides the alpha out
 * again, because PNG stores straight colours.
 */
#include "platform/engine/drawing/Image.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"

#include <png.h>

#include <atomic>

namespace engine {

namespace {

// Larger than any texture a phone takes; a broken header must not ask for gigabytes.
constexpr png_uint_32 kLargestSide = 16384;
// 67,108,864 pixels take 256 MiB as RGBA. The limit on sides alone would let 16384 x 16384 pass,
// four times as much.
constexpr std::size_t kMostPixels = std::size_t(1) << 26;

// Atomic because pictures may be decoded on other threads than the one that sets it.
std::atomic<Image::Unwrapper> unwrapper{nullptr};

// Shorter input, even empty, compares as different, so no length check is needed.
bool isPng(const std::string& bytes) {
    return bytes.compare(0, 8, "\x89PNG\r\n\x1a\n", 8) == 0;
}

// Rounds to the nearest: 201 at alpha 128 gives (25728 + 127) / 255 = 101, where plain division
// would give 100.
std::uint8_t multiply(unsigned color, unsigned alpha) {
    return static_cast<std::uint8_t>((color * alpha + 127) / 255);
}

void premultiply(std::vector<std::uint8_t>& pixels) {
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        unsigned alpha = pixels[i + 3];
        if (alpha == 255) continue;
        for (std::size_t channel = 0; channel < 3; ++channel) {
            pixels[i + channel] = multiply(pixels[i + channel], alpha);
        }
    }
}

}  // namespace

Image* Image::create(int width, int height, std::vector<std::uint8_t> premultipliedPixels) {
    // The signs are tested first, as a negative side would turn into a huge size_t.
    if (width <= 0 || height <= 0 ||
        premultipliedPixels.size() != std::size_t(width) * std::size_t(height) * 4) {
        return nullptr;
    }
    Image* image = new Image;
    image->width = width;
    image->height = height;
    image->pixels = std::move(premultipliedPixels);
    image->autorelease();
    return image;
}

void Image::setUnwrapper(Unwrapper function) {
    unwrapper = function;
}

bool Image::initWithImageFile(const std::string& path) {
    return readFile(path, true);
}

bool Image::measureImageFile(const std::string& path) {
    return readFile(path, false);
}

bool Image::initWithImageData(const std::string& bytes) {
    return read(bytes, true);
}

bool Image::readFile(const std::string& path, bool withPixels) {
    if (path.empty()) return false;
    std::string bytes = Files::readBytes(path);
    if (bytes.empty()) {
        log(LogPriority::warning, "Image", "no picture file: %s", path.c_str());
        return false;
    }
    if (read(bytes, withPixels)) return true;
    log(LogPriority::warning, "Image", "broken or unknown picture: %s", path.c_str());
    return false;
}

bool Image::read(const std::string& bytes, bool withPixels) {
    if (!isPng(bytes)) {
        // Read once, so that the pointer tested is also the one called.
        Unwrapper unwrap = unwrapper;
        std::string inner = unwrap ? unwrap(bytes) : "";
        // What comes out must be a PNG itself, which ends the recursion after one step: a wrapper
        // inside a wrapper fails.
        return isPng(inner) && read(inner, withPixels);
    }
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    // libpng frees its state when a call fails or the reading is finished; only the ways out in
    // between need png_image_free.
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return false;
    if (png.width > kLargestSide || png.height > kLargestSide ||
        std::size_t(png.width) * png.height > kMostPixels) {
        png_image_free(&png);
        return false;
    }
    std::vector<std::uint8_t> decoded;
    if (withPixels) {
        png.format = PNG_FORMAT_RGBA;
        // PNG_IMAGE_SIZE depends on the format, so that has to be set before.
        decoded.resize(PNG_IMAGE_SIZE(png));
        if (!png_image_finish_read(&png, nullptr, decoded.data(), 0, nullptr)) return false;
        premultiply(decoded);
    } else {
        png_image_free(&png);
    }
    width = static_cast<int>(png.width);
    height = static_cast<int>(png.height);
    pixels = std::move(decoded);
    return true;
}

bool Image::saveToFile(const std::string& path, bool withAlpha) const {
    // A picture that was only measured has a size but no pixels.
    if (pixels.empty()) return false;
    std::vector<std::uint8_t> rows;
    rows.reserve(pixels.size());
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        unsigned alpha = pixels[i + 3];
        for (std::size_t channel = 0; channel < 3; ++channel) {
            unsigned value = pixels[i + channel];
            // Undoes multiply(): 101 at alpha 128 gives (25755 + 64) / 128 = 201. The limit
            // catches colours greater than their alpha, and alpha 0 must not be divided by.
            if (withAlpha && alpha != 0) value = std::min(255u, (value * 255 + alpha / 2) / alpha);
            rows.push_back(static_cast<std::uint8_t>(value));
        }
        if (withAlpha) rows.push_back(static_cast<std::uint8_t>(alpha));
    }
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = withAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // An upper bound; writing puts the true length into `size`, and the string is cut to it.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&png, &bytes[0], &size, 0, rows.data(), 0, nullptr)) return false;
    bytes.resize(size);
    return Files::writeBytes(path, bytes);
}

}  // namespace engine
