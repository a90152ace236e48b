#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <vector>

// To whom an advertisement may be shown.
class AdvertisingsConditionsModel : public Quorvane::ModelBase {
public:
    static AdvertisingsConditionsModel* create();

    void getParams();                  // reads the conditions of the player's country
    bool shouldShowAdvertise() const;  // nobody calls it yet

protected:
    AdvertisingsConditionsModel() { getParams(); }

private:
    struct Condition {
        int purchase, rank, loginDays;
    };
    std::vector<Condition> conditions;
};
