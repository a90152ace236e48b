#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// A player in the room of a battle that several play.
class CoopPlayerModel : public Quorvane::ModelBase {
public:
    const std::string& getPeerId() const { return peerId; }
    void setPeerId(const std::string& id) { peerId = id; }

private:
    std::string peerId;
};
