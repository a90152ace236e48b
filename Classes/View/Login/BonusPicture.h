#pragma once

class LoginBonusModel;
class Thumbnail;
namespace Quorvane {
class QuorSprite;
}

// Shows what a login brings: its own picture if it has one, else the reward's.
void showBonusPicture(const LoginBonusModel& bonus, Quorvane::QuorSprite* icon, Thumbnail* thumbnail);
