#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Meta/Pass/BonusBankItem.h"
#include "Meta/Pass/ZestlePassInfoDialog.h"

class BaseBoard;
class Countdown;
class IStorageApi;
class PortableShop;
class ProgressBar;
class Scrivo;
class UserWallet;
class RowSnap;
class ZestlePassData;
class ZestlePassDef;
class ZestlePassLogic;
class ZestlePassStepItem;
struct DoneWalletUpdate;
struct DoneZestlePassUpdate;

// The ladder of the season. Each time it opens, it replays the keys and steps won since the player last saw it.
class ZestlePassDialog : public AnimatedUIAsync<ZestlePassDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> CloseWithSeason();
    bool IsOutdated() const;  // the rows are last season's
    void SetDialogVisuals();
    Task<> Replay();
    Task<> MakeSteps();
    Task<> ShowKeyProgress();
    Task<> ShowContentProgress();
    void ShowStep(int index, int keys);
    void UpdateZestlePassData();

    int Keys() const;
    int LastSeenStep() const;  // never beyond the current one
    ZestlePassStepItem& StepItem(int index) const;

    Ref<BaseBoard> _stepItems;
    Ref<RowSnap> _vss;
    Ref<BonusBankItem> _bonusBankItem;
    Ref<Scrivo> _txtCurrentIndex;
    Ref<ProgressBar> _progress;
    Ref<SceneObject> _particle;  // while the bar of a new step fills
    Ref<Countdown> _timer;
    Ref<PortableShop> _offer;  // of the pass alone
    Ref<Button> _btnZestlePass, _btnInfo;
    Ref<SceneObject> _zestlePassActivatedObj;

    Service<const ZestlePassDef> _def;
    Service<const UserWallet> _wallet;
    Service<ZestlePassLogic> _logic;
    Service<ZestlePassData> _data;
    Service<IStorageApi> _storageApi;
    Service<ZestlePassInfoDialog::Factory> _infoDialog;
    Service<Topic<DoneWalletUpdate>> _walletChanged;
    Service<Topic<DoneZestlePassUpdate>> _passChanged;
    int64_t _seasonEnd = 0;
};
