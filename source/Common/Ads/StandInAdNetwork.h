#pragma once
#include "Common/Ads/AdvertSheet.h"
#include "Common/Ads/IAdNetwork.h"

// Stands in for every advert network: it always has an advert, which is the sheet, and talks to nobody.
class StandInAdNetwork : public Object, public IAdNetwork
{
public:
    explicit StandInAdNetwork(AdvertSheet::Factory& sheets) : _sheets(sheets) {}

    Task<std::string> Initialize(Account account) override;
    Task<std::string> Load(std::string adId) override;
    Task<Showing> Show(std::string adId) override;

private:
    AdvertSheet::Factory& _sheets;
};
