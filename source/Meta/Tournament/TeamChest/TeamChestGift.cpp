#include "Meta/Tournament/TeamChest/TeamChestGift.h"

#include "Common/Dialogs/ToastGift.h"
#include "Common/Menu/Widgets/Bump.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Framework/Tournament/ITournamentApi.h"
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"
#include "Meta/Tournament/Parts/TournamentPrizes.h"

void TeamChestGift::Created()
{
    _closedSprite = _imgIcon->Shown;
    auto showGifts = [this] {
        if (!_gifts.empty()) TournamentGiftPanel::Around(Owner()).ShowPanel(_gifts, Owner());
    };
    Owner().Get<Button>().AddListener(showGifts, Life());
}

void TeamChestGift::SetItemData(int itemScore, bool opened, std::vector<BankItem> gifts)
{
    _itemScore = itemScore;
    _opened = opened;
    _gifts = std::move(gifts);
    _txtScore->SetText(std::to_string(itemScore));
    _isReached = false;  // it may have been, in the week before
    ShowState();
}

void TeamChestGift::ShowScore(int currentScore)
{
    if (_isReached || currentScore < _itemScore) return;
    _isReached = true;
    ShowState();
    if (_opened) return;
    Bump::Play(_imgIcon->Owner());
    _readySound->PlayForget();
}

void TeamChestGift::ShowState()
{
    _readyPanel->SetActive(IsReady());
    _claimPanel->SetActive(_isReached && _opened);
    _imgIcon->Shown = _isReached && _opened ? _claimedSprite : _closedSprite;
}

Task<bool> TeamChestGift::ClaimGift()
{
    const Response response =
        co_await _prizes->Claim([this] { return _tournamentApi->OpenInTeamTournamentChest(_index); },
            ConnectionType::InvisibleForceRetryCancel);
    if (!response.IsSuccessful()) co_return false;

    _opened = true;
    _imgIcon->Shown = _claimedSprite;
    Bump::Play(_imgIcon->Owner());
    _openSound->PlayForget();
    co_await ToastGift::PlayToasts(_gifts, _toast, *_toastPlace, _toastPlace->Position(), _delayBetweenItems, Life());
    ShowState();
    co_return true;
}

void TeamChestGift::Fields(FieldList& f)
{
    f.FIELDS(_index, _imgIcon, _claimedSprite, _txtScore, _readyPanel, _claimPanel, _toastPlace, _toast, _readySound,
        _openSound, _delayBetweenItems);
}
