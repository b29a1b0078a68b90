#pragma once
#include "Framework/Network/Response.h"
#include "Meta/Merge/Dialogs/LowEggDialog.h"
#include "Meta/Merge/Gems/ConvertGemDialog.h"

class AreasCollection;
class AudioPlayer;
class DynamicTexts;
class IBankApi;
class MergeAdController;
class MergeClaims;
class MergeDialogPrizeAnimation;
class MergeGridData;
class MergeItemPicture;
class MergeMagnetRun;
class MergePrizeReveal;
class Scrivo;
class Toast;
class UserWallet;
struct AddMergeItem;
struct Area;
struct AutoMergeAvailableInGrid;
struct DoneWalletUpdate;
struct MergeCommons;
struct NeedMergeItem;
struct UpdateAutoMergeAvailableInGrid;

// The large button under the merge board: it lays an egg, runs the magnet, buys eggs or claims a prize of the episode.
class MergeEggPanel : public Component
{
public:
    enum class Mode : uint8_t { Add, Magnet, Buy, Claim };
    struct Stock
    {
        int Eggs = 0, Gems = 0, MagnetSeconds = 0, WaitingPrizes = 0;
        bool CanMerge = false;  // two items on the board are alike
    };
    static Mode ModeFor(const Stock& stock);

    void SetEpisode(const Area* episode);  // none hides the panel
    void Rest();                           // the board has gone for good: nothing more is laid or paid
    void AddEgg(bool isBulkAdding);
    Task<Response> SpendMagnetSecond();

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SetEggPanel();  // asks the board, whose answer refreshes the panel
    void SetEggPanelHandler();
    void Show(const Stock& stock);
    Task<> EggToGem(int eggs);
    void OnAddMergeEgg(const AddMergeItem& answer);
    BankItemsDTO PriceOf(const std::string& currency) const;  // one unit, booked as laying this episode's eggs
    void ClaimMergePrize();
    Task<> ShowLowEggDialog();
    Task<> ShowConvertGemDialog();

    Ref<SceneObject> _content, _mergeBox;
    Ref<MergeItemPicture> _imgMergeIcon;
    Ref<Button> _btnAddEgg, _btnBuyMergeItem, _btnClaimMergePrize;
    Ref<Scrivo> _txtEgg, _txtMagnetTimer;
    Ref<MergeMagnetRun> _magnet;
    Ref<MergeAdController> _adverts;
    Ref<MergePrizeReveal> _reveal;
    Ref<MergeDialogPrizeAnimation> _rewardAnimator;
    AssetRef<AudioPlayer> _addItemSound;

    Service<UserWallet> _wallet;
    Service<IBankApi> _bank;
    Service<MergeClaims> _claims;
    Service<MergeGridData> _mergeGridData;
    Service<AreasCollection> _areas;
    Service<MergeCommons> _commons;
    Service<DynamicTexts> _texts;
    Service<Toast> _toast;
    Service<LowEggDialog::Factory> _lowEggFactory;
    Service<ConvertGemDialog::Factory> _convertFactory;
    Service<Topic<NeedMergeItem>> _needMergeItem;
    Service<Topic<UpdateAutoMergeAvailableInGrid>> _askBoard;
    Service<Topic<AutoMergeAvailableInGrid>> _boardAnswers;
    Service<Topic<AddMergeItem>> _eggAnswers;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;

    const Area* _episode = nullptr;
    bool _isRemainMerge = true;
    bool _isConverting = false;
    int _addEggCounter = 0;
};
