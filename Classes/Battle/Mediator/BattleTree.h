#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <vector>

// Parts of a battle's models, by their types' names.

Battle::Model* makePart(const char* type);
Battle::Model* addPart(Battle::Model* parent, const char* type);
std::vector<Battle::Model*> partsOf(const Battle::Model* parent, const char* type);
Battle::Model* partOf(const Battle::Model* parent, const char* type);  // the first; null without one
