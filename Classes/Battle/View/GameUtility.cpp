#include "Classes/Battle/View/GameUtility.h"

#include "Classes/Battle/Common/Unit/PlayerInformations.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdio>

using Quorvane::Localized;

namespace {

// By series: the balloon of each of its messages.
constexpr struct {
    const char* balloons;
    const char* key;  // null: "MSG_" and the whole number
} kSeries[] = {
    {"", nullptr},
    {"1122121111", nullptr},
    {"23213321222", nullptr},
    {"32132133122", nullptr},
    {"31211111", nullptr},
    {"22222231111", "MSG_Nirra_%02d"},
    {"3113331311", "MSG_Brennik_%02d"},
};

// '1' to '3'; 0 for a message that there isn't.
char balloonOf(Battle::BattleChatMessages message) {
    if (message == Battle::BattleChatMessages::Thinking) return '1';
    int value = static_cast<int>(message), series = value / 100, place = value % 100;
    if (series < 1 || series >= static_cast<int>(std::size(kSeries)) || place < 1) return 0;
    std::string balloons = kSeries[series].balloons;
    return place <= static_cast<int>(balloons.size()) ? balloons[static_cast<std::size_t>(place) - 1] : '\0';
}

}  // namespace

engine::BezierConfig GameUtility::GetBezierPositions(Vec2 from, Vec2 to, float sideways) {
    float x = from.x < to.x ? from.x - sideways : from.x + sideways;
    return {to, from, {x, (from.y + to.y) / 2}};
}

void GameUtility::showPicture(engine::Sprite* sprite, engine::Texture* picture, float width) {
    const Size size = picture->getContentSize();
    sprite->setTexture(picture);
    sprite->setTextureRect(Rect(Vec2(), size));
    sprite->setScale(width / size.width);
}

std::string GameUtility::getChatMessageKey(BattleChatMessages message) {
    if (!balloonOf(message)) return "";
    if (message == BattleChatMessages::Thinking) return "THINKING";
    int value = static_cast<int>(message);
    const char* pattern = kSeries[value / 100].key;
    return pattern ? Quorvane::Number::format(value % 100, pattern) : "MSG_" + std::to_string(value);
}

std::string GameUtility::getBalloonImagePath(BattleChatMessages message) {
    char balloon = balloonOf(message);
    return balloon ? std::string("asset/images/ui/bgi_MessageBalloon_0") + balloon + ".png" : "";
}

engine::Label* GameUtility::scaleBalloonSize(engine::Label* label, BattleChatMessages message) {
    constexpr float kSmallest = 0.5f;
    std::string text = Localized::textOf("ChatMessage", getChatMessageKey(message));
    label->setString(text);
    int longest = 0;
    for (const std::string& line : split(text, '\n')) {
        longest = std::max(longest, Quorvane::StringUtil::length(line.c_str()));
    }
    auto length = static_cast<float>(longest);
    float scale = longest < 5 ? 1.25f + (4 - length) * 0.05f : 1.075f - (length - 5) * 0.075f;
    label->setScale(std::max(kSmallest, scale));
    return label;
}

std::string GameUtility::getStampTimeline(StampTimeline timeline) {
    switch (timeline) {
        case StampTimeline::Normal:
            return "Normal";
        case StampTimeline::Positive:
            return "Positive";
        case StampTimeline::Negative:
            return "Negative";
    }
    return "";
}

std::string GameUtility::parsePlayerInformations(std::string text) {
    return Battle::fillInPlayerInformations(std::move(text));
}

std::vector<std::string> GameUtility::split(const std::string& text, char separator) {
    return Quorvane::String::separate(text, separator);
}

std::vector<std::vector<std::string>> GameUtility::CsvConvertToVector(const std::string& text) {
    std::vector<std::vector<std::string>> rows;
    char lineEnd = text.find('\n') != std::string::npos ? '\n' : '\r';
    if (text.find(lineEnd) == std::string::npos) return rows;
    for (const std::string& line : split(text, lineEnd)) rows.push_back(split(line, ','));
    return rows;
}
