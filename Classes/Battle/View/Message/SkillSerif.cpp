/*
 * Picks what a unit says with a skill, works out its voice id and balloon picture, and writes it
 * into a layout. Both pick methods copy text, id and frame from a line and only then call speakAs,
 * which builds on the id and the frame. The result can be written at once, while the voice waits
 * for shout.
 */
#include "Classes/Battle/View/Message/SkillSerif.h"

#include "Classes/Battle/Common/Skill/SkillSerifNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Unit/SerifModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <cstdlib>
#include <iterator>
#include <utility>

namespace Battle {

serifStruct serifStruct::pick(const std::vector<SkillSerifNode*>& lines, int skinId, RandomKey chance,
                              const std::string& folder, const std::string& size) {
    // There must be at least one line, as nothing here handles an empty list.
    const int chosen = RandomGenerator::getInstance(chance)->getRandomInt(static_cast<int>(lines.size()));
    const SkillSerifNode* line = lines[static_cast<std::size_t>(chosen)];
    serifStruct serif;
    serif.serifText = line->GetModel()->GetValue<std::string>("serif");
    serif.serifId = line->getSerifId();
    serif.balloonFrame = line->GetModel()->GetValue<std::string>("frame");
    serif.speakAs(skinId, folder, size);
    return serif;
}

serifStruct serifStruct::pick(const Vector<SerifModel*>& lines, int skinId, const std::string& folder,
                              const std::string& size) {
    // An empty list would mean a division by zero, so callers check for that first.
    const SerifModel* line = lines[static_cast<std::size_t>(std::rand()) % lines.size()];
    serifStruct serif;
    serif.serifText = line->getSerif();
    serif.serifId = line->getSerifId();
    serif.balloonFrame = line->getFrame();
    serif.speakAs(skinId, folder, size);
    return serif;
}

void serifStruct::speakAs(int skinId, const std::string& folder, const std::string& size) {
    // Skin 12 turns the id "345" into "12-345"; 0 and below keep the unit's own voice.
    if (skinId >= 1) serifId = std::to_string(skinId) + "-" + serifId;
    for (const char* shape : {"maru", "giza", "kumo"}) {
        // A frame with none of these names leaves the picture's path empty, and write then hides
        // the balloon but still sets the text. With "giza" and size "S" the file is
        // "CutInFukidashi_giza_S.png" in the folder.
        if (balloonFrame == shape) balloonImage = folder + "CutInFukidashi_" + shape + "_" + size + ".png";
    }
}

void serifStruct::write(Drelm::Framework::UI::UILayer* layout) const {
    if (auto* picture = layout->GetUIComponentAtAll<engine::Sprite>("fukidashi")) {
        if (!balloonImage.empty()) picture->setTexture(balloonImage);
        picture->setVisible(!balloonImage.empty());
    }
    for (const char* name : {"serif_ttf", "serif_ttf_shadow"}) {
        if (auto* label = layout->GetUIComponentAtAll<engine::Label>(name)) label->setString(serifText);
    }
}

void serifStruct::shout(std::string& voiceId, int maxSame, float musicFactor, float effectsFactor) {
    // The id is emptied before anything else, so a second call for the same line stays silent.
    const std::string voice = std::exchange(voiceId, "");
    if (voice.empty()) return;
    auto* audio = Quorvane::AudioManager::getInstance();
    const bool isDownloaded = audio->isCloudCkSound(voice);
    audio->playEffect(voice.c_str(), maxSame, isDownloaded, musicFactor, isDownloaded, effectsFactor, nullptr,
                      false);
}

void tintByElement(Node* plate, std::size_t element) {
    constexpr engine::Color3B kColors[] = {
        {255, 255, 255}, {252, 42, 49}, {37, 231, 121}, {25, 150, 252}, {254, 224, 66}};
    // Elements 0 to 4 have a colour. With a higher one the plate keeps the colour it has.
    if (plate && element < std::size(kColors)) plate->setColor(kColors[element]);
}

}  // namespace Battle
