#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

// What a draw is for the screens.
enum class GachaType { Link, Rare, Paid, Ticket };

// A draw that brings units or weapons.
// Stand-in: it has an id, and no elements to draw.
class GachaModel : public Quorvane::ModelBase {
public:
    static GachaModel* create();

    int getId() const { return id; }
    void setId(int value) { id = value; }

private:
    int id = 0;
};
