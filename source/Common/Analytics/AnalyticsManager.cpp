#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Analytics/AnalyticsServicesManager.h"
#include "Common/Analytics/OutsideServiceSettings.h"
#include "Common/Text/Language.h"
#include "Engine/Tasks/Waits.h"
#include <charconv>

// The analytics service takes its parameters as texts; the measurement service keeps numbers.
static Json::Object AsParameters(Json::Object values)
{
    for (auto& [name, value] : values)
    {
        if (!value.IsNumber() || name == "session_time") continue;
        char text[32];
        const bool isWhole = value.Type() != Json::Kind::Number;
        auto end = isWhole ? std::to_chars(text, std::end(text), value.AsWhole())
                           : std::to_chars(text, std::end(text), value.AsNumber(), std::chars_format::general, 7);
        value = std::string(text, end.ptr);
    }
    return values;
}

void AnalyticsManager::SetStoreName(StoreType storeName)
{
    WhenReady([this, storeName] {
        _services->SetUserProperty("store", NameOf(storeName));
        _services->SetUserProperty("language", _language->Code());
    }).Forget();
}

void AnalyticsManager::SendLevelStart(const std::string& levelType, int levelNo)
{
    Send("level_start", {{"level_type", levelType}, {"level_id", levelNo}});
}

void AnalyticsManager::SendLevelFailed(
    const std::string& levelType, int levelNo, const std::string& failReason, float startTime)
{
    Send("level_failed", {{"level_id", levelNo}, {"level_type", levelType}, {"fail_reason", failReason},
                             {"level_time", SecondsSince(startTime)}});
}

void AnalyticsManager::SendLevelFinish(const std::string& levelType, int levelNo, float startTime)
{
    Json::Object values{{"level_id", levelNo}, {"level_type", levelType}, {"level_time", SecondsSince(startTime)}};
    WhenReady([this, levelNo, values] {
        const auto& tokens = _settings->Attribution.LevelCompleted;
        _services->LogEvent("level_completed", AsParameters(values));
        if (auto token = tokens.find(std::to_string(levelNo)); token != tokens.end())
            _services->Attribute(token->second);
        _services->Measure("level_completed", values);
        if (levelNo <= 50 && levelNo % 10 == 0) _services->LogEvent(Format("level_{0}_complete", levelNo), {});
    }).Forget();
}

void AnalyticsManager::SendSessionEnd(float time, int passedLevels)
{
    Send("session_ended", {{"session_time", time}, {"levels_played", passedLevels}});
}

void AnalyticsManager::SendMergeItemUnlocked(const std::string& mergeItemId, int level)
{
    Send("merge_" + mergeItemId + "_unlocked", {{"level_id", level}});
}

void AnalyticsManager::SendAdViewed(const std::string& placement, const std::string& adHandler)
{
    for (const std::string& token : _settings->Attribution.AdViewed) _services->Attribute(token);
    WhenReady([this, adHandler, values = Json::Object{{"ad_placement", placement}}] {
        _services->LogEvent("ad_viewed", values);
        _services->Measure(adHandler, values);
    }).Forget();
}

void AnalyticsManager::Send(const std::string& name, const Json::Object& values)
{
    WhenReady([this, name, values] {
        _services->LogEvent(name, AsParameters(values));
        _services->Measure(name, values);
    }).Forget();
}

// Ready services get the event at once: when the program ends there is no next frame.
Task<> AnalyticsManager::WhenReady(std::function<void()> send)
{
    co_await WaitWhile([this] { return !_start->Ready(); }, Life());
    send();
}

float AnalyticsManager::SecondsSince(float startTime) const { return float(_loop->Time()) - startTime; }
