#pragma once
#include "Common/Ads/IAdNetwork.h"
#include "Engine/Scene/Component.h"

class AnalyticsManager;

enum class AdPlacement : uint8_t { OutOfMove, Merge };

// The adapter of one advert network. It starts the network, keeps an advert loaded and shows it; whatever has failed is
// tried again the next time an advert is asked for.
class AdManagerBase : public Component
{
public:
    bool IsReady();  // begins to load when there is none
    Task<bool> ShowRewardedAd(AdPlacement adPlacement);

    void Started() override { Initialize().Forget(); }

protected:
    virtual IAdNetwork::Account Account() const = 0;
    virtual std::string AdId() const = 0;
    virtual std::string Tag() const = 0;              // names the network in reports and the log
    virtual bool LoadsAhead() const { return true; }  // else only when it is asked for an advert

private:
    Task<> Initialize();
    Task<> Load();

    Service<IAdNetwork> _network;
    Service<AnalyticsManager> _analytics;
    bool _initialized = false, _initializing = false, _loading = false, _isReady = false;
};
