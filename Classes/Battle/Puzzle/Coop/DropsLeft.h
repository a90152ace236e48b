#pragma once

#include <map>

// How many special panels the board's statuses have left. Only the board that draws new panels counts them;
// the others take its counts over, or they would drop more when their turn comes.
namespace DropsLeft {

std::map<int, int> collect();  // by the panel's kind and colour; only limited ones
void apply(const std::map<int, int>& left);

}  // namespace DropsLeft
