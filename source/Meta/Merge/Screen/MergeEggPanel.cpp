#include "Meta/Merge/Screen/MergeEggPanel.h"

#include <cctype>

#include "Common/Controls/PopUp.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/Widgets/Bump.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Common/Tutorial/MergeCommons.h"
#include "Engine/Interface/Group.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Storage/StorageTopics.h"
#include "Gameplay/Merge/MergeGridDataExtension.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Meta/Merge/DimmedButton.h"
#include "Meta/Merge/Gifts/MergeAdController.h"
#include "Meta/Merge/MergeClaims.h"
#include "Meta/Merge/MergeItemPicture.h"
#include "Meta/Merge/Screen/MergeDialog.h"
#include "Meta/Merge/Screen/MergeDialogPrizeAnimation.h"
#include "Meta/Merge/Screen/MergeMagnetRun.h"
#include "Meta/Merge/Screen/MergePrizeReveal.h"

MergeEggPanel::Mode MergeEggPanel::ModeFor(const Stock& stock)
{
    if (stock.WaitingPrizes > 0) return Mode::Claim;
    const bool mustBuy = stock.Eggs <= 0 && stock.Gems > 0;
    if (stock.MagnetSeconds > 0 && (!mustBuy || stock.CanMerge)) return Mode::Magnet;
    return mustBuy ? Mode::Buy : Mode::Add;
}

void MergeEggPanel::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { SetEggPanel(); });
    _eggAnswers->Subscribe(Life(), [this](const AddMergeItem& answer) { OnAddMergeEgg(answer); });
    _boardAnswers->Subscribe(Life(), [this](const AutoMergeAvailableInGrid& answer) {
        _isRemainMerge = answer.IsAvailable;
        SetEggPanelHandler();
    });
    _btnAddEgg->AddListener([this] { AddEgg(false); }, Life());
    _btnClaimMergePrize->AddListener([this] { ClaimMergePrize(); }, Life());
    OnPress(*_btnBuyMergeItem, [this] { return ShowConvertGemDialog(); });
}

void MergeEggPanel::SetEpisode(const Area* episode)
{
    Rest();
    _episode = episode;
    _content->SetActive(episode != nullptr);
    if (!episode) return;
    _imgMergeIcon->ShowEgg(*episode);
    SetEggPanel();
}

void MergeEggPanel::Rest()
{
    _magnet->Stop();
    _episode = nullptr;
}

void MergeEggPanel::SetEggPanel()
{
    if (_episode) _askBoard->Publish();
}

void MergeEggPanel::SetEggPanelHandler()
{
    if (!_episode) return;
    const UserWallet& wallet = *_wallet;
    const int eggs = wallet[_episode->MergeItemKey];
    Show({eggs, wallet[BankId::Gem], wallet[BankId::MergeMagnet], _claims->CountWaitingPrizes(*_episode),
        _isRemainMerge});

    const bool isCompleted = MergeGridDataExtension::IsEpisodeCompleted(*_mergeGridData, *_areas, _episode->Id);
    SetUsableOrDim(*_btnBuyMergeItem, !isCompleted);
    if (isCompleted && eggs > 0) EggToGem(eggs).Forget();
}

void MergeEggPanel::Show(const Stock& stock)
{
    const Mode mode = ModeFor(stock);
    const auto offer = [](SceneObject& button, bool isOffered) {
        if (isOffered) OpenPopUp(button);
        else ClosePopUp(button);
    };
    offer(_btnAddEgg->Owner(), mode == Mode::Add);
    offer(_magnet->Owner(), mode == Mode::Magnet);
    offer(_btnBuyMergeItem->Owner(), mode == Mode::Buy);
    offer(_btnClaimMergePrize->Owner(), mode == Mode::Claim);
    if (mode != Mode::Magnet) _magnet->StopMagnet();

    _mergeBox->SetActive(mode == Mode::Claim);
    _imgMergeIcon->Owner().SetActive(mode != Mode::Claim);
    _txtEgg->SetText(std::to_string(mode == Mode::Claim ? stock.WaitingPrizes : stock.Eggs));
    _txtMagnetTimer->SetText(_texts->GetText("SecondCountTitle", stock.MagnetSeconds));
}

// A completed chain needs no more eggs: each is worth a gem. The panel is refreshed also when the server refuses this.
Task<> MergeEggPanel::EggToGem(int eggs)
{
    if (std::exchange(_isConverting, true)) co_return;
    const BankItem price{_episode->MergeItemKey, eggs}, gems{BankId::Gem, eggs};
    const Response exchange = co_await Caught(_bank->Exchange(price, gems));
    _isConverting = false;
    if (exchange.IsSuccessful() && Exists()) co_await _rewardAnimator->PlayGemReward(eggs);
}

void MergeEggPanel::AddEgg(bool isBulkAdding)
{
    constexpr int EggsOfTheLessons = 2;
    if (!_episode || (_commons->TutorialActive && _addEggCounter >= EggsOfTheLessons)) return;
    ++_addEggCounter;

    if ((*_wallet)[_episode->MergeItemKey] > 0)
    {
        _needMergeItem->Publish({_episode->MergeDataList.front().Id, isBulkAdding});
        _addItemSound->PlayForget();
    }
    else if (!isBulkAdding) ShowLowEggDialog().Forget();
}

// An egg is paid only once it lies on the board.
void MergeEggPanel::OnAddMergeEgg(const AddMergeItem& answer)
{
    if (!_episode) return;
    if (answer.Successful)
    {
        Bump::Play(_imgMergeIcon->Owner());
        Caught(_bank->Sink(PriceOf(_episode->MergeItemKey).RecordedIn(*_mergeGridData))).Forget();
    }
    else if (!answer.BulkAdd) _toast->Show(_texts->GetText("MergeSpaceNotExist"));
}

// Refused when another device has spent it.
Task<Response> MergeEggPanel::SpendMagnetSecond() { return Caught(_bank->Sink(PriceOf(BankId::MergeMagnet))); }

BankItemsDTO MergeEggPanel::PriceOf(const std::string& currency) const
{
    std::string reason = "add_" + _episode->MergeItemKey;
    for (char& letter : reason) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    return BankItemsDTO(BankItem{currency, 1}).WithReason(reason);
}

void MergeEggPanel::ClaimMergePrize()
{
    const MergePrize* prize = _episode ? _claims->TakeEpisodePrize(*_episode) : nullptr;
    if (!prize) return;
    _addItemSound->PlayForget();
    _reveal->ShowSkin(*prize).Forget();
    SetEggPanel();
}

Task<> MergeEggPanel::ShowLowEggDialog()
{
    const int index = _areas->GetIndexOf(_episode->Id);
    const Ref<LowEggDialog> dialog = co_await _lowEggFactory->Create();
    dialog->SetEpisodeIndex(index);
    dialog->SetContinueCallback([screen = Ref<MergeDialog>(Owner().FindInParents<MergeDialog>())] {
        if (screen) screen->CloseDialog();
    });
    dialog->SetGemsCallback([adverts = _adverts] { return adverts ? adverts->OpenAdPanel() : Task<>(); });
}

Task<> MergeEggPanel::ShowConvertGemDialog()
{
    if (_episode) co_await _convertFactory->Create({_episode->Id});
}

void MergeEggPanel::Fields(FieldList& f)
{
    f.FIELDS(_content, _imgMergeIcon, _mergeBox, _txtEgg, _btnAddEgg, _btnBuyMergeItem, _btnClaimMergePrize, _magnet,
        _txtMagnetTimer, _addItemSound, _adverts, _reveal, _rewardAnimator);
}
