#pragma once

#include "Classes/models/Gift/GiftItemModel.h"

#include <array>

class PlayerModel;

// What there is to say of a kind of reward. Whoever adds a kind writes its row here, its name into the texts
// of "Formatter", its picture into a list of assets/pictures, and for the built-in server a line in
// server/Rules.cpp. What is counted with the player also has its balance in PlayerModel and in
// server/World.h, and the login tells it: server/answers/Login.cpp and Keeper/Login/LoginAnswer.cpp.
struct RewardKind {
    GiftType type;
    const char* word;          // in answers and master data
    const char* name;          // its text's key in "Formatter"; null: the thing has a name of its own
    const char* picture;       // null: the thing has one of its own
    const char* largePicture;  // fills an item's place; null: there is none but that one
    const char* balance;       // in answers; null: it isn't counted with the player
    void (PlayerModel::*setBalance)(int);

    static constexpr std::size_t kCount = static_cast<std::size_t>(GiftType::Last) + 1;
    static const std::array<RewardKind, kCount>& all();
    static const RewardKind& of(GiftType type) { return all()[static_cast<std::size_t>(type)]; }
};
