#include "Gameplay/UI/SettingsPopOut.h"
#include "Engine/Sound/MixerKeys.h"

void SettingsPopOut::Created()
{
    _gridViewLoaded->Subscribe(Life(), [this](const Core::GridViewLoaded& loaded) { _gridView = loaded.GridView; });
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) {
        if (_highlight) _highlight->Dispose();
    });
    _objSettingsPanel->SetActive(false);
    _btnSettings->AddListener([this] { BtnSettingsClicked(); }, Life());
    _btnCloseGame->AddListener([this] { BtnCloseGameClicked().Forget(); }, Life());
    _toggleMusic->Changed.Subscribe(Life(), [this](const bool& on) { Mute(MixerKey::Music, on); });
    _toggleSound->Changed.Subscribe(Life(), [this](const bool& on) { Mute(MixerKey::Sound, on); });
}

void SettingsPopOut::Fields(FieldList& f)
{
    f.FIELDS(_btnSettings, _btnCloseGame, _objSettingsPanel, _settingSequencer, _highlightPlace, _highlightTemplate,
        _toggleMusic, _toggleSound);
}

void SettingsPopOut::BtnSettingsClicked()
{
    if (_gridView && _gridView->IsGameEnded()) return;  // the end of the level has its own dialogs
    if (!std::exchange(_btnSettings->Interactable, false)) return;
    _highlight = _highlightTemplate->Copy(Owner().In(), *_highlightPlace).Get<TutorialHighlight>();
    _highlight->OnDisposed.Subscribe(
        Life(), [this](const TutorialHighlight::Disposed&) { BtnCloseSettingsClicked().Forget(); });
    _objSettingsPanel->SetActive(true);
    _toggleMusic->Set(_audioSettings->GetVolume(MixerKey::Music) <= 0.5f, false);
    _toggleSound->Set(_audioSettings->GetVolume(MixerKey::Sound) <= 0.5f, false);
    _settingSequencer->Restore();  // the last one to close left it small
    _settingSequencer->Play();
}

Task<> SettingsPopOut::BtnCloseSettingsClicked()
{
    _highlight = {};
    co_await _settingSequencer->PlayBackwards(2).Done();
    _btnSettings->Interactable = true;
    _objSettingsPanel->SetActive(false);
}

Task<> SettingsPopOut::BtnCloseGameClicked()
{
    if (_gridView && !_gridView->IsGameEnded()) _needQuitPub->Publish();
    co_await Delay(0.1, Life());  // the question opens meanwhile: the level stays dark
    if (_highlight) _highlight->Dispose();
}
