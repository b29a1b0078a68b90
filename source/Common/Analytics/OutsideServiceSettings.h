#pragma once
#include "Engine/Data/Fields.h"
#include <map>

// Addresses and keys of the operators' services: an asset. An empty address means the game's own server.
struct OutsideServiceSettings
{
    struct AttributionTokens
    {
        std::map<std::string, std::string> LevelCompleted;  // by the level's number
        std::vector<std::string> AdViewed;
        void Fields(auto& f) { f("LevelCompleted", LevelCompleted)("AdViewed", AdViewed); }
    };

    std::string ReportServer;
    std::string TableService, TableId, TableToken;
    AttributionTokens Attribution;
    std::string Survey;  // a web page; empty: there is none

    void Fields(auto& f)
    {
        f("ReportServer", ReportServer)("TableService", TableService)("TableId", TableId)("TableToken", TableToken);
        f("Attribution", Attribution)("Survey", Survey);
    }
};
