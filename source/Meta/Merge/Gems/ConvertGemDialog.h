#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AreasCollection;
class ButtonedEnumeration;
class DynamicTexts;
class IBankApi;
class MergeItemPicture;
class Scrivo;
class UserWallet;
struct Area;

// Buys eggs of the episode that it is opened for, one for a gem.
class ConvertGemDialog : public AnimatedUIAsync<ConvertGemDialog>
{
public:
    struct Params
    {
        std::string EpisodeId;
    };

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void OnValueChanged(int amount);
    Task<> BtnConvertClicked();

    Ref<MergeItemPicture> _imgIcon;
    Ref<ButtonedEnumeration> _enumeration;
    Ref<Button> _btnConvert;
    Ref<Scrivo> _txtGemCount, _txtDesc;

    const Params _params = Given();
    Service<UserWallet> _wallet;
    Service<IBankApi> _bank;
    Service<AreasCollection> _areas;
    Service<const DynamicTexts> _texts;

    const Area* _episode = nullptr;
};
