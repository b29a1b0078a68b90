#include "Common/Shop/Coins/BuyBoosterDialog.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/PrizeIcons.h"
#include "Common/Shop/Coins/CoinPurchases.h"
#include "Common/Shop/Storefront/ShopOpener.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"

void BuyBoosterDialog::Started()
{
    _txtTitle->SetText(_texts->GetText(_params.ItemName + "_Title"));
    _txtDesc->SetText(_texts->GetText(_params.ItemName + "_Desc"));
    _imgIcon->Shown = _icons->Of(_params.ItemName);

    const std::optional<int> cost = _purchases->GetCost(_params.ItemName);
    _txtCost->SetText(cost ? _language->Number(*cost) : "-");
    _btnBuy->Interactable = cost.has_value();
    OnPress(*_btnBuy, [this] { return Btn_Buy_Click(); });
}

Task<> BuyBoosterDialog::Btn_Buy_Click()
{
    const std::optional<int> cost = _purchases->GetCost(_params.ItemName);
    if (cost && !_purchases->CanAfford(*cost))
        co_return co_await _shop->OpenShop({.Cart = CartType::BuyBooster, .ToastKey = "OutOfCoin"});

    if (!co_await _purchases->BuyUnits(_params.ItemName)) co_return;
    _progression->OnPowerUpBuyed(_params.ItemName);
    _boughtSound->PlayForget();
    if (Exists()) co_await CloseAnimatedAsync();  // the button stays deaf meanwhile
}

void BuyBoosterDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtTitle, _txtDesc, _txtCost, _imgIcon, _btnBuy, _boughtSound);
}
