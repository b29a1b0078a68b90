#pragma once
#include "Engine/Tasks/Task.h"

// An advert network, as its adapter sees it. A failure is its text; success is an empty one.
class IAdNetwork
{
public:
    struct Account  // the game's, with this network
    {
        std::string Key;
        bool IsTest = false;  // only the network's sample adverts are shown
    };
    struct Showing
    {
        bool IsRewarded = false;  // it was watched to its end
        std::string Failure;
        bool NeedsRestart = false;  // it failed because the network is no longer initialised
    };

    virtual Task<std::string> Initialize(Account account) = 0;
    virtual Task<std::string> Load(std::string adId) = 0;
    virtual Task<Showing> Show(std::string adId) = 0;  // ends when the advert has closed

protected:
    ~IAdNetwork() = default;
};
