#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <memory>
#include <string>

// A battle's models from a file, as assets/battles/ holds them. What every battle has may be left out, and a
// skill may have its "text" in place of its effects. Null without a floor, a unit or an enemy's form;
// `problem` then says what is missing, with the file's name.
std::unique_ptr<Battle::Model> readBattleFile(const std::string& path, std::string& problem);
