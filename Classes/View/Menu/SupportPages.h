#pragma once

#include "platform/engine/base/Value.h"

// The support desk's answers to frequent questions.
void showHelpPages();
// Who plays, and on what: whoever writes to the support desk sends it along.
ValueMap supportMetadata();
