#pragma once
#include "Common/Ads/IAdNetwork.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Slider.h"

class DynamicTexts;

// A short sheet in the place of an advert. It closes by itself once it has been watched.
class AdvertSheet : public AnimatedUIAsync<AdvertSheet>
{
public:
    Task<bool> Watch();  // false when the player closes it earlier

    void Init(const DynamicTexts& texts) { _texts = &texts; }
    void Fields(FieldList& f) override;

private:
    const DynamicTexts* _texts = nullptr;
    Ref<Slider> _progress;
    Ref<Scrivo_MeshText> _timeLeft;
    double _length = 5;  // real seconds
};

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
