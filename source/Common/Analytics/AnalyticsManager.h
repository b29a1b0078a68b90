#pragma once
#include "Common/Analytics/IEventServices.h"
#include "Common/Shell/CustomBuildData.h"
#include "Engine/Services/Service.h"
#include <functional>

class AnalyticsServicesManager;
class FrameLoop;
class Language;
struct OutsideServiceSettings;

// The named events that the game reports. Each call returns at once; its event waits until the services are ready.
class AnalyticsManager : public Object
{
public:
    void SetStoreName(StoreType storeName);

    // Start times are game seconds.
    void SendLevelStart(const std::string& levelType, int levelNo);
    void SendLevelFailed(const std::string& levelType, int levelNo, const std::string& failReason, float startTime);
    void SendLevelFinish(const std::string& levelType, int levelNo, float startTime);

    void SendSessionEnd(float time, int passedLevels);
    void SendFirstLaunch() { SendPlain("first_launch"); }
    void SendPlayLevel2() { SendPlain("play_level2"); }
    void SendPlayLevel2_Finish() { SendPlain("play_level2_finish"); }
    void SendMergeItemUnlocked(const std::string& mergeItemId, int level);
    void SendGoogleLogin() { SendPlain("login_google"); }
    void SendGoogleLoggedIn() { SendPlain("logged_in_google"); }
    void SendAdViewed(const std::string& placement, const std::string& adHandler);

private:
    void SendPlain(const std::string& name) { Send(name, {}); }
    void Send(const std::string& name, const Json::Object& values);
    Task<> WhenReady(std::function<void()> send);
    float SecondsSince(float startTime) const;

    Service<IEventServices> _services;
    Service<const AnalyticsServicesManager> _start;
    Service<const OutsideServiceSettings> _settings;
    Service<const Language> _language;
    Service<const FrameLoop> _loop;
};
