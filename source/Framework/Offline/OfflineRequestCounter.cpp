#include "Framework/Offline/OfflineRequestCounter.h"
#include <charconv>

OfflineRequestCounter::OfflineRequestCounter(PlayerPrefsPro& preferences) : _preferences(preferences)
{
    const std::string stored = preferences.GetString(Key, "0");
    std::from_chars(stored.data(), stored.data() + stored.size(), _requestCounter);  // 0 when it is no number
}

// The largest number is never handed out: the search for the oldest request begins with it.
uint64_t OfflineRequestCounter::GetCounter()
{
    const uint64_t index = _requestCounter == UINT64_MAX ? 0 : _requestCounter;
    _requestCounter = index + 1 == UINT64_MAX ? 0 : index + 1;
    _preferences.SetString(Key, std::to_string(_requestCounter));
    return index;
}

void OfflineRequestCounter::StayAfter(uint64_t index)
{
    if (index >= _requestCounter) _requestCounter = index + 1;
}
