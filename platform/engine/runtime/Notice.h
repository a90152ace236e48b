#pragma once

#include "platform/engine/base/Geometry.h"

#include <string>

// A few words over whatever scene runs. They take no touch, and outlive changes of scenes.
namespace engine::notice {

void show(const std::string& text, float seconds);  // in place of the ones before
std::string shown();                                // "" when their time is over

// Called by the director: with real seconds, once a frame.
void count(float seconds);
void draw(const Size& window);
// For tests: nothing is shown.
void reset();

}  // namespace engine::notice
