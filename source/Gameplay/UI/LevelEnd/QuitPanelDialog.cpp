#include "Gameplay/UI/LevelEnd/QuitPanelDialog.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Pointer.h"
#include "Gameplay/UI/HudServices.h"

void QuitPanelDialog::Started()
{
    _quit->AddListener([this] { OnQuitClicked().Forget(); }, Life());
    _stay->AddListener([this] { CloseAnimated(); }, Life());
    if (_services->Level.TookHeart) return;
    _txtLoss->SetText(_services->Texts.GetText("QuitDescFree"));
    _imgLoss->Shown = _free;
}

void QuitPanelDialog::Fields(FieldList& f)
{
    f.FIELDS(_quit, _stay, _txtLoss, _imgLoss, _free, _panelSwitcherAnim, _imgSeabirdGift, _seabirdGiftSprites);
}

Task<> QuitPanelDialog::OnQuitClicked()
{
    int gift = _services->Gift.BackupIndex();
    if (gift >= 1 && _panelSwitcherAnim && !std::exchange(_panelSwitched, true))
    {
        if (!_seabirdGiftSprites.empty())
            _imgSeabirdGift->Shown = _seabirdGiftSprites[std::min(size_t(gift), _seabirdGiftSprites.size()) - 1];
        Owner().In().Get<Pointer>().EndTaps();  // the warning is to be read
        _panelSwitcherAnim->Play();
        co_return;
    }
    if (!std::exchange(_quit->Interactable, false)) co_return;
    _userQuitPub->Publish();
    Task<> closing = CloseAnimatedAsync();  // the next one opens meanwhile: the level stays dark
    Ref<ReplayDialog> replay = co_await _replayFactory->Create();
    replay->InitState(LevelCompletionState::Left);
    co_await closing;
}
