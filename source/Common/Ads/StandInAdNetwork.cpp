#include "Common/Ads/StandInAdNetwork.h"
#include <cmath>

Task<std::string> StandInAdNetwork::Initialize(Account) { co_return ""; }

Task<std::string> StandInAdNetwork::Load(std::string)
{
    co_await NextFrame(Life());
    co_return "";
}

Task<IAdNetwork::Showing> StandInAdNetwork::Show(std::string)
{
    Ref<AdvertSheet> sheet = co_await _sheets->Create();
    const bool isWatched = co_await sheet->Watch();
    co_return Showing{isWatched, {}};
}
