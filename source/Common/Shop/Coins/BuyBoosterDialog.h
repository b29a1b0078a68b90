#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AudioPlayer;
class CoinPurchases;
class DynamicTexts;
class Image;
class Language;
class PrizeIcons;
class ProgressionDataManager;
class Scrivo;
class ShopOpener;

// Sells three of a booster or power-up, named by its id in the wallet, for coins.
class BuyBoosterDialog : public AnimatedUIAsync<BuyBoosterDialog>
{
public:
    struct Params
    {
        std::string ItemName;  // its id in the wallet
    };

    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> Btn_Buy_Click();

    Ref<Scrivo> _txtTitle, _txtDesc, _txtCost;
    Ref<Image> _imgIcon;
    Ref<Button> _btnBuy;
    AssetRef<AudioPlayer> _boughtSound;

    const Params _params = Given();
    Service<CoinPurchases> _purchases;
    Service<ShopOpener> _shop;
    Service<ProgressionDataManager> _progression;
    Service<const DynamicTexts> _texts;
    Service<const Language> _language;
    Service<PrizeIcons> _icons;
};
