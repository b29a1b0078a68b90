#pragma once
#include "Common/Ads/AdManagerBase.h"
#include "Engine/Data/Fields.h"

// The three networks differ in the ids of the game's account with them, which the template adverts/manager sets.

class AdUnitAdManager : public AdManagerBase
{
public:
    void Fields(FieldList& f) override { f.FIELDS(_adUnitId); }

private:
    IAdNetwork::Account Account() const override { return {}; }
    std::string AdId() const override { return _adUnitId; }
    std::string Tag() const override { return "AdUnit"; }

    std::string _adUnitId;
};

class ZoneAdManager : public AdManagerBase
{
public:
    void Fields(FieldList& f) override { f.FIELDS(_appKey, _zoneId); }

private:
    IAdNetwork::Account Account() const override { return {_appKey}; }
    std::string AdId() const override { return _zoneId; }
    std::string Tag() const override { return "Zone"; }
    bool LoadsAhead() const override { return false; }

    std::string _appKey, _zoneId;
};

class PlacementAdManager : public AdManagerBase
{
public:
    void Fields(FieldList& f) override { f.FIELDS(_androidGameID, _androidVideoPlacement, _testMode); }

private:
    IAdNetwork::Account Account() const override { return {_androidGameID, _testMode}; }
    std::string AdId() const override { return _androidVideoPlacement; }
    std::string Tag() const override { return "Placement"; }

    std::string _androidGameID, _androidVideoPlacement;
    bool _testMode = true;
};
