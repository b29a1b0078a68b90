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
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnSeabirdInfoClick();

    Ref<Scrivo> _txtSeabirdProgress;
    std::vector<Ref<SceneObject>> _seabirdProgressObjs;
    Ref<Button> _btnShowSeabirdInfo;

    Service<UserWallet> _wallet;
    Service<SeagullGiftData> _giftData;
    Service<IStorageApi> _storage;
    Service<PlayerPrefsPro> _preferences;
    Service<SeabirdGiftDialog::Factory> _infoFactory;
};
