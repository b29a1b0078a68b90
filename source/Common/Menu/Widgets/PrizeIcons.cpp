#include "Common/Menu/Widgets/PrizeIcons.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Utility/StaticVariables.h"

PictureRef PrizeIcons::Of(const std::string& id)
{
    std::string reason = "settings/variables.json has no " + id + "_Icon";
    try
    {
        if (PictureRef icon = _variables->GetAddressableVariable<Picture>(id + "_Icon", *_assets)) return icon;
    }
    catch (const std::exception& error)
    {
        reason = error.what();
    }
    if (_reported.insert(id).second) Log::Error("The prize {0} has no icon: {1}", id, reason);
    return _variables->GetAddressableVariable<Picture>("UnknownPrize_Icon", *_assets);
}

PictureRef PrizeIcons::PileOf(const BankItem& prize)
{
    static constexpr int LeastCoinsOfPiles[] = {100, 300, 1000, 5000, 11000};
    const auto pile = std::ranges::count_if(LeastCoinsOfPiles, [&](int least) { return prize.Value >= least; });
    return IsCoin(prize) && pile > 0 ? Of(Format("CoinPile{0}", pile)) : Of(prize.Id);
}
