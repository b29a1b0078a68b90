#pragma once
#include <string>

// The operators' addresses, from assets/settings/account. A service.
struct AccountAddresses
{
    std::string VersionServer, GameSite;  // authored empty: the game's own server
    std::string FollowPage;               // empty: there is no such page
    std::string PrivacySite;              // "https://…", with the page /privacy-policy; empty: the dialog offers none

    void Fields(auto& f)
    {
        f("VersionServer", VersionServer)("GameSite", GameSite);
        f("FollowPage", FollowPage)("PrivacySite", PrivacySite);
    }
};
