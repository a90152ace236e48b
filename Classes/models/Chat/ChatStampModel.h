#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

// A picture that players send each other, perhaps with a voice.
class ChatStampModel : public Quorvane::ModelBase {
public:
    enum class StampType { Lobby, Battle };

    static ChatStampModel* create();
    static std::string fromType(StampType type);

    // What the master data offers now.
    static std::vector<std::string> getTabs(StampType type);
    static engine::Vector<ChatStampModel*> getAvailableStamps(const std::string& tab, StampType type);

    const std::string& getTab() const { return tab; }
    void setTab(const std::string& text) { tab = text; }
    const std::string& getFilename() const { return filename; }
    void setFilename(const std::string& text) { filename = text; }
    const std::string& getVoice() const { return voice; }  // in the player's language; "" for none
    void setVoice(const std::string& text) { voice = text; }

private:
    std::string tab, filename, voice;
};
