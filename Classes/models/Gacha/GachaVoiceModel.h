#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A voice that may be heard when a unit has been drawn.
class GachaVoiceModel : public Quorvane::ModelBase {
public:
    static GachaVoiceModel* create();
    // Those of the draw, and those that belong to every draw.
    static engine::Vector<GachaVoiceModel*> getAvailableGachaVoices(int gachaId, int unitId);

    int getGachaVoiceId() const { return gachaVoiceId; }
    void setGachaVoiceId(int value) { gachaVoiceId = value; }
    int getGachaId() const { return gachaId; }
    void setGachaId(int value) { gachaId = value; }
    int getUnitId() const { return unitId; }
    void setUnitId(int value) { unitId = value; }
    const std::string& getFilename() const { return filename; }
    void setFilename(const std::string& text) { filename = text; }

private:
    int gachaVoiceId = 0;
    int gachaId = 0;
    int unitId = 0;
    std::string filename;
};
