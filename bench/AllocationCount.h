#pragma once

#include <cstddef>

// How often the program has asked for memory with `new`, in all threads.
std::size_t allocationCount();
