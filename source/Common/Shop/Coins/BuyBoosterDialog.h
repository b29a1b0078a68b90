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
class BuyBoosterDialog : public AnimatedUIAsync<std::string, BuyBoosterDialog>
{
public:
    void Init(std::string itemName, CoinPurchases& purchases, ShopOpener& shop, ProgressionDataManager& progression,
        const DynamicTexts& texts, const Language& language, PrizeIcons& icons);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> Btn_Buy_Click();

    Ref<Scrivo> _txtTitle, _txtDesc, _txtCost;
    Ref<Image> _imgIcon;
    Ref<Button> _btnBuy;
    std::shared_ptr<const AudioPlayer> _boughtSound;

    std::string _itemName;
    CoinPurchases* _purchases = nullptr;
    ShopOpener* _shop = nullptr;
    ProgressionDataManager* _progression = nullptr;
    const DynamicTexts* _texts = nullptr;
    const Language* _language = nullptr;
    PrizeIcons* _icons = nullptr;
};
