#pragma once

namespace Quorvane {
class Fields;
class Transaction;
}  // namespace Quorvane

class UnitModel;
struct Exchange;

// The player's units and stacks, as `My` holds them: steps of the controllers that change them.

void reloadFolder();
void reloadMaterialFolder();

UnitModel* findInFolder(int seq);  // null when there is none

// A unit that is gone, sold or spent on another, with all that is stored of it. It is known by its number:
// lists hold copies. False when the local data keep something of it.
bool removeUnit(int seq, Exchange& exchange);
// False when the local data keep the old count. No stack of it: nothing to do.
bool takeMaterials(int unitId, int count);

// What a lesson has lent lies among the player's own, with numbers below 0, of stacks below -9.
void removeLentUnits();

// What every answer tells that takes units away, then all is written and announced. False when nothing could
// be stored.
bool endExchange(const Quorvane::Fields& answer, Exchange& exchange, Quorvane::Transaction& writes);

// Teams read their members anew, and so do the lists on the screens.
void announceChangedUnits();
