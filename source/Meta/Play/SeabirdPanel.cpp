#include "Meta/Play/SeabirdPanel.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/SettingKeys.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Format.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <algorithm>

void SeabirdPanel::Created()
{
    const int level = (*_wallet)[BankId::Level];
    const int stepBefore = _giftData->Index();
    _giftData->InitialGift(level, _preferences->HasKey(LessonKey::SeabirdGift));
    if (_giftData->Index() != stepBefore) _storage->Set(*_giftData, true).Forget();  // it is given only once
    Owner().SetActive(level >= SeagullGiftData::UnlockLevel);

    const int step = std::clamp(_giftData->Index(), 0, SeagullGiftData::MaxIndex);
    _txtSeabirdProgress->SetText(Format("{0}/{1}", step, SeagullGiftData::MaxIndex));
    for (size_t i = 0; i < _seabirdProgressObjs.size(); ++i) _seabirdProgressObjs[i]->SetActive(int(i) < step);
    OnPress(*_btnShowSeabirdInfo, [this] { return BtnSeabirdInfoClick(); });
}

Task<> SeabirdPanel::BtnSeabirdInfoClick() { co_await _infoFactory->Create(); }

void SeabirdPanel::Fields(FieldList& f) { f.FIELDS(_txtSeabirdProgress, _seabirdProgressObjs, _btnShowSeabirdInfo); }
