#pragma once

#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

class SerifModel;
enum class RandomKey;
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class SkillSerifNode;

// What a unit says as it uses a skill.
struct serifStruct {
    std::string serifText, serifId;  // the id is that of the voice, too
    std::string balloonFrame = "maru", balloonImage;

    // One of the lines; who wears a skin says it in another voice. `size` is the balloon's: "S", "L".
    static serifStruct pick(const std::vector<SkillSerifNode*>& lines, int skinId, RandomKey chance,
                            const std::string& folder, const std::string& size);
    // The same outside of battles, where chance decides nothing.
    static serifStruct pick(const Vector<SerifModel*>& lines, int skinId, const std::string& folder,
                            const std::string& size);
    // Into a layout's "fukidashi", "serif_ttf" and "serif_ttf_shadow".
    void write(Drelm::Framework::UI::UILayer* layout) const;
    // Once: the id is empty afterwards. Downloaded voices lower everything else.
    static void shout(std::string& voiceId, int maxSame, float musicFactor, float effectsFactor);

private:
    void speakAs(int skinId, const std::string& folder, const std::string& size);
};

// The plate under a skill's name, in the colour of the unit's element.
void tintByElement(Node* plate, std::size_t element);

}  // namespace Battle
