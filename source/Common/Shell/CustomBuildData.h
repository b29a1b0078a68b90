#pragma once
#include "Engine/Data/Names.h"
#include <cstdint>

enum class StoreType : uint8_t { GooglePlay, Bazaar, Myket, AppStore };
const NameTable& NamesOf(StoreType);

// Facts of the build: assets/settings/build.json.
struct CustomBuildData
{
    int BuildNumber = 1;
    StoreType StoreName = StoreType::GooglePlay;  // the app store it is made for
    void Fields(auto& f) { f("BuildNumber", BuildNumber)("StoreName", StoreName); }
};
