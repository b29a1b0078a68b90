#include "Common/Shop/Storefront/PurchaseResultDialog.h"
#include "Common/Controls/TabController.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Shell/CustomBuildData.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/EnumNames.h"

static int64_t CoinsIn(const std::vector<BankItem>& goods)
{
    int64_t coins = 0;
    for (const BankItem& item : goods) coins += IsCoin(item) ? item.Value : 0;
    return coins;
}

static Task<> CountCoins(Topic<RewardFlight>& flights, int64_t coins, CancelToken token)
{
    constexpr int Steps = 20;
    constexpr double Gap = 0.03;  // seconds
    for (int left = Steps; left > 0; --left)
    {
        flights.Publish({RewardFlight::Phase::Start, BankId::Coin, coins * left / Steps});
        co_await Delay(Gap, token);
    }
    flights.Publish({RewardFlight::Phase::End, BankId::Coin});
}

Task<> PurchaseResultDialog::Show(Factory& factory, PurchaseResult result, std::vector<BankItem> goods)
{
    Ref<PurchaseResultDialog> dialog = co_await factory.Create();
    dialog->SetDialogData(result);
    const int64_t coins = result == PurchaseResult::Succeed ? CoinsIn(goods) : 0;
    Topic<RewardFlight>& flights = *dialog->_flights;
    if (coins > 0) flights.Publish({RewardFlight::Phase::Start, BankId::Coin, coins});
    co_await WaitUntilGone(*dialog);
    if (coins > 0) co_await CountCoins(flights, coins, factory.Life());
}

void PurchaseResultDialog::Created()
{
    AnimatedDialog::Created();
    _btnOk->AddListener([this] { CloseAnimated(); }, Life());
}

void PurchaseResultDialog::SetDialogData(PurchaseResult result)
{
    _tabController->ActivateItem(EnumNames<PurchaseResult>[size_t(result)]);

    _txtNotSupported->SetText(FillIn(_texts->GetText("StoreNotSupported"), NameOf(_buildData->StoreName)));
}

void PurchaseResultDialog::Fields(FieldList& f) { f.FIELDS(_tabController, _txtNotSupported, _btnOk); }
