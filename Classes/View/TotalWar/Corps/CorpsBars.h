#pragma once

#include "platform/engine/Names.h"

#include <string>

// The bars of the screens that form corps: no footer, and not always the header. `beside`, on the right of
// the caption, may be null.
void showCorpsBars(const std::string& caption, bool hasHeader, Node* beside);
