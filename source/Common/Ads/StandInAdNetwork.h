#pragma once
#include "Common/Ads/AdvertSheet.h"
#include "Common/Ads/IAdNetwork.h"
#include "Engine/Services/Service.h"

// Stands in for every advert network: it always has an advert, which is the sheet, and talks to nobody.
class StandInAdNetwork : public Object, public IAdNetwork
{
public:
    Task<std::string> Initialize(Account account) override;
    Task<std::string> Load(std::string adId) override;
    Task<Showing> Show(std::string adId) override;

private:
    Service<AdvertSheet::Factory> _sheets;
};
