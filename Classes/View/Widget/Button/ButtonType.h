#pragma once

// Chooses the sound of a button's tap.
enum class ButtonType : int { Decide, Cancel };
