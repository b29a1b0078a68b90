#include "Common/Shop/Store/Checkout.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Progress/SeasonSettlement.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Common/Shop/Store/OfferMarks.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Data/Files.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/IBankApi.h"

constexpr double StorePatience = 7;  // real seconds
constexpr const char* ReservedRoom = "reserved-room";

static Task<> CancelWhenPatienceEnds(Checkout& checkout, std::shared_ptr<CancelSource> source)
{
    const CancelSource waiting(source->Token(), checkout.Life());
    co_await RealDelay(StorePatience, waiting.Token());
    source->Cancel();
}

// A task of its own, so that a listener's failure is logged and goes no further.
static Task<> TellListener(Checkout&, Checkout::Listener listener, PurchaseResult result)
{
    if (listener) listener(result);
    co_return;
}

Task<bool> Checkout::WaitForStore()
{
    const auto timeout = std::make_shared<CancelSource>();
    CancelWhenPatienceEnds(*this, timeout).Forget();
    const bool isReady = co_await _store->WaitUntilInitialized(timeout->Token());
    timeout->Cancel();
    co_return isReady;
}

bool Checkout::IsOnOffer(const StoreItemData& entry)
{
    return std::ranges::any_of(
        GetAvailableItems(), [&](const StoreItemData& one) { return one.Product.Id == entry.Product.Id; });
}

Task<PurchaseResult> Checkout::Buy(StoreItemData entry, Listener listener)
{
    if (_isBuying) throw std::logic_error("A purchase is under way");
    const Task<PurchaseResult> purchase = AskStore(entry.Product.Id);
    _isBuying = true;
    co_await purchase.Ended();
    _isBuying = false;
    FreeRoomOnDisk();

    const PurchaseResult result = co_await purchase;
    TellListener(*this, std::move(listener), result).Forget();
    if (result == PurchaseResult::Succeed) DonePurchase(*entry.ShopItemDef);
    co_return result;
}

Task<PurchaseResult> Checkout::AskStore(std::string productId)
{
    if (ReserveRoomOnDisk()) co_return co_await _store->Purchase(std::move(productId));
    _toast->Show(_texts->GetText("CannotSaveProgress"));
    co_return PurchaseResult::Failed;
}

// No money is taken for goods that the next start would not find. So the room for saving them is kept until the store
// has answered, however full the disk gets meanwhile.
bool Checkout::ReserveRoomOnDisk()
{
    constexpr size_t BytesOfASave = 128 << 10;  // generously
    try
    {
        _files->Write(_files->Data() / ReservedRoom, std::string(BytesOfASave, ' '), Files::Flush::Later);
        return true;
    }
    catch (const std::exception& error)
    {
        Log::Warning("Nothing is sold: {0}", error.what());
        return false;
    }
}

void Checkout::FreeRoomOnDisk()
{
    std::error_code ignored;
    std::filesystem::remove(_files->Data() / ReservedRoom, ignored);
}

// Nothing here waits: the goods, the mark of a one-time offer and the hour of the pass are saved together, in the frame
// in which the store has answered.
void Checkout::DonePurchase(const ShopItemDefBase& item)
{
    BankItemsDTO goods(item.GetBankItems(), {{BankReasonKey, "purchase"}, {"item", item.Sku}});
    if (item.Type == ShopItemType::TravelDeal) goods.WithItem(OfferMark::TravelDeal, 1);
    if (item.Type == ShopItemType::SpecialBundle) goods.WithItem(OfferMark::SpecialBundle, 1);
    if (item.Type == ShopItemType::ZestlePass)
    {
        _settlement->Settle();  // a month may have ended while the game ran; its reset must not undo the new pass
        _zestlePassLogic->SetZestlePassBuyTs();
        _zestlePassLogic->ActivateZestlePass().Forget();
    }
    _bankApi->Source(std::move(goods)).Forget();
}
