#include "Gameplay/UI/LevelEnd/QuitPanelDialog.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Gameplay/UI/HudServices.h"
#include "Gameplay/UI/LevelEnd/ReplayDialog.h"
#include "Gameplay/Visual/GridView.h"

void QuitPanelDialog::Init(HudServices& services, Topic<Core::UserQuit>& userQuit)
{
    _services = &services;
    _userQuitPub = &userQuit;
}

void QuitPanelDialog::Started()
{
    _quit->AddListener([this] { OnQuitClicked().Forget(); }, Life());
    _stay->AddListener([this] { CloseAnimated(); }, Life());
}

void QuitPanelDialog::Fields(FieldList& f)
{
    f("_quit", _quit)("_stay", _stay)("_panelSwitcherAnim", _panelSwitcherAnim);
    f("_imgSeabirdGift", _imgSeabirdGift)("_seabirdGiftSprites", _seabirdGiftSprites);
}

Task<> QuitPanelDialog::OnQuitClicked()
{
    int gift = _services->Gift.BackupIndex();
    if (gift >= 1 && _panelSwitcherAnim && !std::exchange(_panelSwitched, true))
    {
        if (!_seabirdGiftSprites.empty())
            _imgSeabirdGift->Shown = _seabirdGiftSprites[std::min(size_t(gift), _seabirdGiftSprites.size()) - 1];
        _panelSwitcherAnim->Play();
        co_return;
    }
    if (!std::exchange(_quit->Interactable, false)) co_return;
    auto& factory = Owner().In().Get<ReplayDialog::Factory>();
    _userQuitPub->Publish();
    Task<> closing = CloseAnimatedAsync();  // the next one opens meanwhile: the level stays dark
    Ref<ReplayDialog> replay = co_await factory.Create();
    replay->InitState(LevelCompletionState::Left);
    co_await closing;
}

// ---- who opens it ----

QuitButtonListener::QuitButtonListener(Scope& level)
    : _level(level), _gridView(level.Get<GridView>()), _pointer(level.Get<Pointer>())
{
    level.Get<Topic<Core::NeedQuitPanel>>().Subscribe(Life(), [this](const Core::NeedQuitPanel&) { Open(); });
    level.Get<Topic<Core::UserQuit>>().Subscribe(Life(), [this](const Core::UserQuit&) { _hasQuit = true; });
}

void QuitButtonListener::Tick()
{
    if (!_pointer.BackPressed() || !_level.Get<StateManager>().Is(GameStates::Level) || _gridView.IsGameEnded()) return;
    if (_level.Get<LoadingPanel>().IsActive()) return;               // the level cannot be seen yet
    if (_level.Get<LoadingPanel>().IsRCBlocked()) return;            // a lesson or a panel is about to open
    if (TutorialHighlight::IsOpen(_level.Get<SceneTree>())) return;  // the key closes that
    Open();
}

void QuitButtonListener::Open()
{
    if (!_opening.IsPending() && !_instance && !_hasQuit) _opening = Create();
}

Task<> QuitButtonListener::Create()
{
    co_await NextFrame(Life());
    _instance = co_await _level.Get<QuitPanelDialog::Factory>().Create();
}
