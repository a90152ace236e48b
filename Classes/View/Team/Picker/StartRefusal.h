#pragma once

// Why the server lets no battle begin, and what helps.
void showStartRefusal(int code);
