#pragma once

#include "Classes/Battle/View/Chat/BattleChatMessages.h"
#include "platform/engine/Names.h"
#include "platform/engine/action/TimedActions.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class Sprite;
class Texture;
}  // namespace engine

// The animations of a stamp in a balloon.
enum class StampTimeline : int { Normal = 0, Positive = 1, Negative = 2 };

// What several screens of the battle need. It remembers nothing.
class GameUtility {
public:
    using BattleChatMessages = Battle::BattleChatMessages;

    // The flight of an effect: it first swings away from the target by this much.
    static engine::BezierConfig GetBezierPositions(Vec2 from, Vec2 to, float sideways);

    // The whole picture, whatever its size, as wide as that.
    static void showPicture(engine::Sprite* sprite, engine::Texture* picture, float width);

    // Each is "" for a message that there isn't.
    static std::string getChatMessageKey(BattleChatMessages message);  // in the texts' section "ChatMessage"
    static std::string getBalloonImagePath(BattleChatMessages message);
    static bool isDefinedChatMessage(BattleChatMessages message) {
        return !getChatMessageKey(message).empty();
    }
    // Writes the message into the label and fits it into the balloon.
    static engine::Label* scaleBalloonSize(engine::Label* label, BattleChatMessages message);
    static std::string getStampTimeline(StampTimeline timeline);

    // Fills in "[player_name]", "[leader_level]" and the like.
    static std::string parsePlayerInformations(std::string text);

    // Every field, empty ones and the last included.
    static std::vector<std::string> split(const std::string& text, char separator);
    // Rows of fields. A text without any line break has no rows. Nobody calls it yet.
    static std::vector<std::vector<std::string>> CsvConvertToVector(const std::string& text);
};
