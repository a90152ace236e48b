#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <memory>
#include <string>

// A stage's battle without the way there, for who tunes its numbers. "1-3" names the stage;
// "1:9,3:9,5:4,13:30" characters with their levels: up to three, the leader first, then a helper.
bool isStageName(const std::string& text);
// The seed draws the enemies. Null when there is no such stage or nobody of that kind; `problem` then says
// so.
std::unique_ptr<Battle::Model> makeStageBattle(const std::string& stage, const std::string& team,
                                               const std::string& seed, std::string& problem);
