#pragma once

// The game begins again, with a new main scene.
void returnToTitle();
