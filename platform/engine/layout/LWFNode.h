#pragma once

#include "platform/engine/action/Eases.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/node/Node.h"

#include <array>
#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace engine {

class Value;

// Plays a movie (".lwf"): pictures, and named events in time. It advances only in the running scene, raises
// "END" once and then holds its last picture; a movie that loops has no end.
//
// Unfitted, its upper left corner lies at the node's origin and y runs down, so that an effect is centred by
// placing the node at (-width / 2, height / 2).
class LWFNode : public Node {
public:
    // Asked for each picture file: its default path, that path's folder ending in "/", the bare file name.
    // Returns the path to load.
    using TextureHandler =
        std::function<std::string(std::string fullPath, std::string folder, std::string file)>;

    // Null: missing, or not a movie. Also the test whether a file is one, so it has no side effects.
    static LWFNode* create(const std::string& path, TextureHandler textureHandler = nullptr);

    float getMovieWidth() const { return movieSize.width; }
    float getMovieHeight() const { return movieSize.height; }
    float getFrameRate() const { return frameRate; }
    int getFrameCount() const { return frameCount; }
    // Scales the movie to the stage's height or width and centres it in the rectangle (0, 0) to (w, h) of the
    // node.
    void fitForHeight(float w, float h);
    void fitForWidth(float w, float h);

    // Several per event are called in the order added.
    void addEventHandler(const std::string& event, std::function<void()> handler);
    void stop();
    void rewindAll();  // to the first frame, playing
    // Seconds from the start, -1 when the movie lacks the event.
    float getFirstEventTime(const std::string& event) const;
    std::vector<std::string> getEventNames() const;  // in time order, "END" left out

    void onEnter() override;
    void update(float seconds) override;
    void draw() override;

private:
    struct Key {
        float frame, value;
        EaseCurve ease;  // rules the way to the next one
    };
    struct Picture {
        std::string path, frame;  // the frame of a sheet, where the path is one
        Vec2 centre;
        std::array<std::vector<Key>, 7> ways;  // by `Way`; empty where it stands still
        Color3B color = Color3B::white;
        bool isAdditive = false;
        RefPtr<SpriteFrame> image;
        bool isLoaded = false;
    };
    struct TimedEvent {
        int frame = 0;
        std::string name;
    };

    enum Way { wayX, wayY, wayScale, wayRotation, wayOpacity, wayScaleX, wayScaleY };

    bool read(const Value& movie, const std::string& path, const TextureHandler& textureHandler);
    static bool readWays(const Value& value, Picture& picture);
    static void load(Picture& picture);
    void drawPicture(const Picture& picture, float frame);
    void fit(float factor, float w, float h);
    // False when a handler stopped, rewound or removed the movie: the rest of the update is dropped.
    bool raiseEventsUpTo(float frame);
    bool raise(const std::string& event);

    Size movieSize;
    float frameRate = 30;
    int frameCount = 1;
    bool loops = false;
    std::vector<Picture> pictures;
    std::vector<TimedEvent> events;  // in time order
    std::vector<std::pair<std::string, std::function<void()>>> handlers;

    float fitScale = 1;
    Vec2 corner;  // the movie's upper left one, in the node
    float elapsed = 0;
    std::size_t nextEvent = 0;
    bool isPlaying = true, isFirstUpdate = true;
    unsigned changes = 0;  // raised by everything that ends the present update
};

}  // namespace engine
