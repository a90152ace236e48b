#pragma once

// Five units and three teams of them, one with an empty place, for scenes made to be looked at. The store is
// open.
void saveSampleTeams();
