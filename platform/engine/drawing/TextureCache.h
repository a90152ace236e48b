#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace engine {

class Texture;
enum class PixelFormat;

// Textures by the resolved full path of their file. Main thread only; pictures decode on a loader thread.
class TextureCache {
public:
    static TextureCache* getInstance();

    Texture* addImage(const std::string& path);  // null when missing or broken
    // `done` gets the texture or null, on the main thread in request order; at once when it is cached.
    void addImageAsync(const std::string& path, std::function<void(Texture*)> done);
    void unbindImageAsync(const std::string& path);
    void unbindAllImageAsync();

    Texture* getTextureForKey(const std::string& path) const;
    void removeTextureForKey(const std::string& path);
    void removeTexture(Texture* texture);
    void removeUnusedTextures();
    void removeAllTextures();
    // Hands every picture to the graphics device now. Else the first frame that shows one waits for that.
    void uploadAll();

    // For what is requested from now on.
    static void setDefaultPixelFormat(PixelFormat format);
    // The application's 128-bit key for wrapped pictures, in four parts. See Image::setUnwrapper.
    static void setTextureKeyPart(int index, std::uint32_t value);

private:
    TextureCache();
    void deliver();

    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine
