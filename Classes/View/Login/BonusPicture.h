#pragma once

class LoginBonusModel;
class Thumbnail;
namespace engine {
class Sprite;
}

// Shows what a login brings: its own picture if it has one, else the reward's.
void showBonusPicture(const LoginBonusModel& bonus, engine::Sprite* icon, Thumbnail* thumbnail);
