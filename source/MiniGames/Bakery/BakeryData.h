#pragma once
#include "Engine/Data/Fields.h"

struct CustomerData
{
    int OrderCount = 1;      // breads wanted
    int WaitDuration = 0;    // seconds
    int AppearanceTime = 0;  // second of the run's clock, from 1

    void Fields(FieldList& f) { f.FIELDS(OrderCount, WaitDuration, AppearanceTime); }
};

// Who comes in one run, and what they pay: an asset.
struct BakeryData
{
    int RewardPerBread = 5;  // of an order that is complete
    int Penalty = 2;         // for each burned bread
    std::vector<CustomerData> Customers;

    void Fields(FieldList& f) { f.FIELDS(RewardPerBread, Penalty, Customers); }
};
