#include "Framework/Offline/OfflineRequestCounter.h"
#include "Engine/Base/ParseNumber.h"

OfflineRequestCounter::OfflineRequestCounter()
{
    _requestCounter = ParseNumber<uint64_t>(_preferences->GetString(Key)).value_or(0);
}

// The largest number is never handed out: the search for the oldest request begins with it.
uint64_t OfflineRequestCounter::GetCounter()
{
    const uint64_t index = _requestCounter == UINT64_MAX ? 0 : _requestCounter;
    _requestCounter = index + 1 == UINT64_MAX ? 0 : index + 1;
    _preferences->SetString(Key, std::to_string(_requestCounter));
    return index;
}

void OfflineRequestCounter::StayAfter(uint64_t index)
{
    if (index >= _requestCounter) _requestCounter = index + 1;
}
