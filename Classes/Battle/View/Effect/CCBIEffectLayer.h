#pragma once

#include "Classes/Battle/View/Effect/EffectLayer.h"

#include <map>

namespace Drelm::Framework::UI {
class UILayer;
}

// An effect from a layout file: its autoplay timeline.
class CCBIEffectLayer : public EffectLayer {
public:
    static CCBIEffectLayer* create(const std::string& path);
    virtual bool init(const std::string& path);

    void addEventHandler(const std::string& name, EventHandler handler) override;
    int getEffectType() const override { return 1; }
    float getEventFirstOcurrenceTime(const std::string& name) const override;

    // For effects whose parts show something: a unit's portrait, a number.
    Drelm::Framework::UI::UILayer* getLayout() const { return layout; }

private:
    void onEvent(const std::string& name);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::map<std::string, std::vector<EventHandler>> eventHandlers;
};
