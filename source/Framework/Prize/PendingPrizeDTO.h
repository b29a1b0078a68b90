#pragma once
#include "Framework/Bank/BankItem.h"

struct PrizeDTO
{
    std::vector<BankItem> Rewards;
    void Fields(FieldList& f);
};

// A prize the server holds for the player until it is claimed by its id.
struct PendingPrizeDTO
{
    std::string Id;
    PrizeDTO Prize;
    void Fields(FieldList& f);
};
