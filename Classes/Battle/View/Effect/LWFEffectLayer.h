#pragma once

#include "Classes/Battle/View/Effect/EffectLayer.h"

namespace engine {
class LWFNode;
}

// An effect from a movie. It has one end, "END". An event "sound:NAME" of the movie plays that sound.
class LWFEffectLayer : public EffectLayer {
public:
    static LWFEffectLayer* create(const std::string& path);
    static LWFEffectLayer* create(engine::LWFNode* movie);
    virtual bool init(const std::string& path);
    virtual bool init(engine::LWFNode* movie);

    void addEventHandler(const std::string& name, EventHandler handler) override;
    int getEffectType() const override { return 2; }
    float getEventFirstOcurrenceTime(const std::string& name) const override;

private:
    // The local path of a movie's picture; its download starts when it is missing.
    static std::string LwfLoadHandler(const std::string& path, const std::string& folder,
                                      const std::string& file);

    engine::LWFNode* movie = nullptr;
};
