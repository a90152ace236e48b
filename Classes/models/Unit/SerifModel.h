#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A line that a unit says.
class SerifModel : public Quorvane::ModelBase {
public:
    static SerifModel* create();

    // Puts the lines of a kind, of a character or of a skin, into the list's place. Without any the list
    // stays, and the answer is false.
    static bool loadOfCharacter(int characterId, const std::string& type, engine::Vector<SerifModel*>& list);
    static bool loadOfSkin(int skinId, const std::string& type, engine::Vector<SerifModel*>& list);

    const std::string& getSerifId() const { return id; }
    void setSerifId(const std::string& text) { id = text; }
    const std::string& getSerif() const { return serif; }
    void setSerif(const std::string& text) { serif = text; }
    const std::string& getSerifType() const { return type; }
    void setSerifType(const std::string& text) { type = text; }
    const std::string& getFrame() const { return frame; }  // of the speech balloon
    void setFrame(const std::string& text) { frame = text; }

private:
    static bool load(const std::string& table, const std::string& owner, int ownerId, const std::string& type,
                     engine::Vector<SerifModel*>& list);

    std::string id, serif, type, frame;
};
