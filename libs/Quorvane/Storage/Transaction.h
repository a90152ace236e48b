#pragma once

namespace Quorvane {

// Writes to the local data that are stored together or not at all: what isn't committed when it goes out of
// scope is taken back. One inside another belongs to it: nothing is stored before the outer one commits, and
// nothing at all when an inner one didn't.
//
//     Quorvane::Transaction writes;
//     for (UnitModel* unit : units) unit->save();
//     writes.commit();
//
// Other threads can't write meanwhile: wait for none of them inside.
class Transaction {
public:
    Transaction();
    ~Transaction();
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;

    // False when it couldn't be stored; then nothing is.
    bool commit();

private:
    bool isOpen = true;
};

}  // namespace Quorvane
