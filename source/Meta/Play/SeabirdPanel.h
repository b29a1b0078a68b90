#pragma once
#include "Meta/Play/SeabirdGiftDialog.h"

class IStorageApi;
class PlayerPrefsPro;
class Scrivo;
class SeagullGiftData;
class UserWallet;

// The play dialog's row with the steps of the seabird's gift that wins in a row have earned.
class SeabirdPanel : public Component
{
public:
    void Init(UserWallet& wallet, SeagullGiftData& giftData, IStorageApi& storage, PlayerPrefsPro& preferences,
        SeabirdGiftDialog::Factory& infoFactory);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnSeabirdInfoClick();

    Ref<Scrivo> _txtSeabirdProgress;
    std::vector<Ref<SceneObject>> _seabirdProgressObjs;
    Ref<Button> _btnShowSeabirdInfo;

    UserWallet* _wallet = nullptr;
    SeagullGiftData* _giftData = nullptr;
    IStorageApi* _storage = nullptr;
    PlayerPrefsPro* _preferences = nullptr;
    SeabirdGiftDialog::Factory* _infoFactory = nullptr;
};
