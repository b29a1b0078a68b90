#include "Gameplay/UI/GameplayCoreInstaller.h"
#include "Engine/Data/Assets.h"
#include "Gameplay/UI/Character/CharacterManager.h"
#include "Gameplay/UI/ComposeLevel.h"

void GameplayCoreInstaller::Created()
{
    _gameOpened->Subscribe(Life(), [this](const GameOpened& opened) { OnGameOpened(opened); });
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { DestroyLastCore(); });
    _playSeabirdAnim->Subscribe(
        Life(), [this](const Core::PlaySeabirdAnim& play) { OnPlaySeabirdAnim(play.Index).Forget(); });
}

void GameplayCoreInstaller::OnGameOpened(const GameOpened& opened)
{
    if (opened.HardStart) return;
    DestroyLastCore();
    try
    {
        _gamePlayCore = Scope::Open(Owner().In(), ComposeLevel, *_place);
    }
    catch (...)
    {
        // The error is passed on to the code that opened the scene; the player goes back to the menu.
        _scenes->LoadMenu(true).Forget();
        if (_loadingPanel) _loadingPanel->Deactivate();
        throw;
    }
}

void GameplayCoreInstaller::StartGame()
{
    if (!_gamePlayCore) OnGameOpened({});
    _gameOpened->Publish({.HardStart = true});
    Owner().In().Get<Topic<Core::NeedLevelData>>().Publish();
}

Task<> GameplayCoreInstaller::OnPlaySeabirdAnim(int index)
{
    const int gifts = std::clamp(index + 1, 1, 3);  // the board counts them from 0
    Owner().In().Get<CharacterManager>().PlaySeabirdAnim(gifts);
    PlayWoosh().Forget();
    co_await Delay(_animTime, Life());
    if (_wooshSFX) _wooshSFX->Play();
    for (size_t i = 0; i < _seabirdGifts.size(); ++i) _seabirdGifts[i]->SetActive(int(i) + 1 == gifts);
    if (_seabirdAnim) _seabirdAnim->Play();
}

Task<> GameplayCoreInstaller::PlayWoosh()
{
    co_await Delay(0.8, Life());
    if (_wooshSFX) _wooshSFX->Play();
}

void GameplayCoreInstaller::Fields(FieldList& f)
{
    f.FIELDS(_place, _seabirdAnim, _seabirdGifts, _wooshSFX, _animTime);
}
