#include "Meta/Merge/Gems/ConvertGemDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Group.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/Response.h"
#include "Meta/Merge/DimmedButton.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeItemPicture.h"
#include "Meta/Widgets/ButtonedEnumeration.h"

void ConvertGemDialog::Created()
{
    AnimatedDialog::Created();
    _episode = _areas->Item(_params.EpisodeId);
}

void ConvertGemDialog::Started()
{
    OnValueChanged(0);
    if (!_episode) return;
    OnPressOnce(*_btnConvert, [this] { return BtnConvertClicked(); });
    _enumeration->OnValueChanged = [this](int amount) { OnValueChanged(amount); };
    _enumeration->SetMinValue(0);
    _enumeration->SetMaxValue((*_wallet)[BankId::Gem]);
    _imgIcon->ShowEgg(*_episode);
    _txtDesc->SetText(FillIn(_texts->GetText("ConvertGemDesc"), EggName(*_episode, *_texts)));
}

void ConvertGemDialog::OnValueChanged(int amount)
{
    _txtGemCount->SetText(std::to_string(amount));
    SetUsableOrDim(*_btnConvert, amount > 0);
}

Task<> ConvertGemDialog::BtnConvertClicked()
{
    const int amount = _enumeration->CurrentValue();
    CloseAnimated();
    co_await Caught(_bank->Exchange(BankItem{BankId::Gem, amount}, BankItem{_episode->MergeItemKey, amount}));
}

void ConvertGemDialog::Fields(FieldList& f) { f.FIELDS(_imgIcon, _enumeration, _btnConvert, _txtGemCount, _txtDesc); }
