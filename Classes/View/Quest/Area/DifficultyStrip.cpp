/*
 * Chooses one look for a quest's difficulty strip from the difficulties and frames of its stages.
 * showDifficulties hides every part, gathers facts over all stages, and then takes the first look
 * that fits: Omega, disasters, story, an own title, or the normal strip. getLockedLevels supplies
 * the set that decides which levels carry a lock. Both it and showLevels turn a difficulty into a
 * position in kLevels or back, so that table must keep the order of the enum.
 */
#include "Classes/View/Quest/Area/DifficultyStrip.h"

#include "Classes/View/Widget/ExchangeFrame.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <map>
#include <optional>
#include <set>

using Drelm::Framework::UI::UILayer;
using Feature = UnlockContentsModel::Function;

namespace {

// By QuestDifficulty: its part of the strip, and the feature that opens it
constexpr std::pair<const char*, Feature> kLevels[] = {
    {"Basic", Feature::Basic},       {"Expert", Feature::Expert},          {"Legend", Feature::Legend},
    {"Wizard", Feature::Wizard},     {"SuperWizard", Feature::ChoWiz},     {"UltraWizard", Feature::GokuWiz},
    {"Disaster", Feature::Disaster}, {"ChoDisaster", Feature::ChoDisaster}};

bool isDisaster(QuestDifficulty level) {
    return level == QuestDifficulty::Disaster || level == QuestDifficulty::ChoDisaster;
}

void showLevels(UILayer* strip, const std::set<QuestDifficulty>& levels,
                const std::set<QuestDifficulty>& locked, bool disasters) {
    for (QuestDifficulty level : levels) {
        // Levels past ChoDisaster have no entry in kLevels and would index beyond its end. Of the
        // rest, only the half asked for is shown.
        if (level > QuestDifficulty::ChoDisaster || isDisaster(level) != disasters) continue;
        const char* name = kLevels[static_cast<int>(level)].first;
        strip->setShown(name, true);
        // Set either way, so an opened level loses its lock: for "Legend" the node is
        // "Legend_Lock".
        strip->setShown(std::string(name) + "_Lock", locked.count(level) > 0);
    }
}

std::string ownPictureOf(AreaModel* area) {
    const std::string file =
        ImageStore::getImage("btn_quest_level_other_" + std::to_string(area->getAreaId()) + ".png");
    // The placeholder picture becomes an empty string, so callers can simply test for empty.
    return file == Quorvane::DownloadedFiles::noImage ? "" : file;
}

// The plate keeps its size and its corners, whatever picture it gets.
void showOther(UILayer* strip, const std::string& title, const std::string& picture) {
    strip->setShown("Other", true);
    strip->setText("OtherLabel", title);
    auto* plate = strip->GetUIComponent<engine::NineSlice>("OtherBase");
    auto* frames = engine::SpriteFrameCache::getInstance();
    // The sheet has to be loaded before its frame can be found by name.
    frames->addSpriteFramesWithFile("05_quest/Quset_Level/quest_level.plist");
    engine::SpriteFrame* frame = frames->getSpriteFrameByName("btn_quest_level_other.png");
    // If the own picture can't be made into a sprite, the common frame from the sheet stays.
    if (engine::Sprite* own = picture.empty() ? nullptr : engine::Sprite::create(picture))
        frame = own->getSpriteFrame();
    exchangeFrame(plate, frame);
}

}  // namespace

std::set<QuestDifficulty> getLockedLevels() {
    std::set<QuestDifficulty> locked;
    for (std::size_t level = 0; level < std::size(kLevels); ++level) {
        // Any state but Unlocked counts as locked.
        if (UnlockContentsModel::getState(kLevels[level].second) != UnlockContentsModel::State::Unlocked)
            locked.insert(static_cast<QuestDifficulty>(level));
    }
    return locked;
}

void showDifficulties(UILayer* strip, AreaModel* area, const std::set<QuestDifficulty>& locked) {
    // The branches below only show parts and return early, so everything must be hidden first.
    for (const auto& level : kLevels) strip->setShown(level.first, false);
    for (const char* name :
         {"Other", "Disasters", "Story", "Omega", "Normal_Level_Off", "Normal_Level_Active"}) {
        strip->setShown(name, false);
    }
    std::set<QuestDifficulty> levels;
    // An unset `picture` means that it hasn't been looked up yet, an empty one that the quest has
    // none. Thus the lookup runs once, however many stages there are.
    std::optional<std::string> other, picture;
    bool isOmega = false, isStory = false, isNormal = false, hasDisaster = false;
    for (StageModel* stage : area->getStages()) {
        const QuestDifficulty level = stage->getQuestDifficulty();
        levels.insert(level);
        isNormal |= level < QuestDifficulty::Disaster;
        hasDisaster |= isDisaster(level);
        if (level != QuestDifficulty::Other) continue;
        if (!picture) picture = ownPictureOf(area);
        const QuestDifficultyFrame frame = stage->getQuestDifficultyFrame();
        // An own picture goes before the frame, so such a quest becomes neither Omega nor Story by
        // this stage. When several stages get here, the last title stays.
        if (!picture->empty() || frame == QuestDifficultyFrame::Etc) {
            other = stage->getQuestDifficultyTitle();
            continue;
        }
        isOmega |= frame == QuestDifficultyFrame::Omega;
        isStory |= frame == QuestDifficultyFrame::Story;
    }
    // Omega wins even if other stages have normal levels.
    if (isOmega) return strip->setShown("Omega", true);
    // One stage below Disaster is enough for the normal strip: Legend with Disaster shows Legend
    // alone, since showLevels then leaves disasters out.
    if (!isNormal && hasDisaster) {
        strip->setShown("Disasters", true);
        return showLevels(strip, levels, locked, true);
    }
    if (!isNormal && isStory) return strip->setShown("Story", true);
    if (!isNormal && other) return showOther(strip, *other, picture.value_or(""));
    // Also reached by a quest without stages, which gets the two bases and no level.
    strip->setShown("Normal_Level_Off", true);
    strip->setShown("Normal_Level_Active", true);
    showLevels(strip, levels, locked, false);
}
