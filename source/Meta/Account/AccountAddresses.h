#pragma once
#include <string>

// The operators' addresses, from assets/settings/account. A service.
struct AccountAddresses
{
    std::string VersionServer, GameSite;    // authored empty: the game's own server
    std::string FollowPage, PrivacyPolicy;  // empty: there is no such page

    void Fields(auto& f)
    {
        f("VersionServer", VersionServer)("GameSite", GameSite);
        f("FollowPage", FollowPage)("PrivacyPolicy", PrivacyPolicy);
    }
};
