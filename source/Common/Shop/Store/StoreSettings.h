#pragma once
#include "Common/Shell/CustomBuildData.h"
#include "Framework/SDictionary.h"

// Where the game is found in the app stores; an authored asset.
struct StoreSettings
{
    SDictionary<StoreType, std::string> Hosts;  // of the stores' web pages
    std::string AppStoreId;
    std::string CurrencyCode;  // in which the stand-in store names its prices

    void Fields(auto& f) { f("Hosts", Hosts)("AppStoreId", AppStoreId)("CurrencyCode", CurrencyCode); }
};
