/*
 * Keeps the playing state in a member instead of the model. The file name is empty unless a
 * derived class overrides getBgm().
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Plays music of its own.
class PlayBgmStatusNode : public StatusNodeBase {
public:
    explicit PlayBgmStatusNode(const char* type = "PlayBgmStatusNode") : StatusNodeBase(type) {}

    virtual std::string getBgm() const { return ""; }  // its file
    virtual bool isPlaying() const { return playing; }
    virtual void startPlay() { playing = true; }
    virtual void stopPlay() { playing = false; }

private:
    bool playing = false;
};

}  // namespace Battle
