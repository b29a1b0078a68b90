#include "Gameplay/UI/HudServices.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/SettingKeys.h"
#include "Common/Toolkit/TimeUtility.h"
#include "Gameplay/Pieces/PieceView.h"

HudServices::HudServices(Scope& scene)
    : Wallet(scene.Get<UserWallet>()), Bank(scene.Get<BankDef>()), BankApi(scene.Get<IBankApi>()),
      Storage(scene.Get<IStorageApi>()), Time(scene.Get<IOnlineTime>()), Level(scene.Get<CurrentLevel>()),
      Results(scene.Get<LevelResults>()), Levels(scene.Get<LevelsData>()), PlayerLevels(scene.Get<::PlayerLevels>()),
      Texts(scene.Get<DynamicTexts>()), Preferences(scene.Get<PlayerPrefsPro>()), Loading(scene.Get<LoadingPanel>()),
      Scenes(scene.Get<VelmoraScenes>()), LevelLoaded(scene.Get<Topic<DoneLoadGame>>()),
      Gift(scene.Get<SeagullGiftData>()), Streak(scene.Get<WinStreakData>()), Items(scene.Get<ItemsCollection>()),
      _scene(scene), _motions(scene.Get<Motions>()), _language(scene.Get<Language>())
{}

bool HudServices::IsTutorialLevel() const
{
    return Level.TutorialLevel < Levels.TutorialLevelCount &&
           (Level.Level == 0 || Preferences.GetInt(SettingKey::ShowTutorial) == 1);
}

std::string HudServices::LevelTitle() const
{
    const int tutorialLevel = IsTutorialLevel() ? Level.TutorialLevel : Levels.TutorialLevelCount;
    return PlayerLevels.TitleOf(Level.Level, tutorialLevel);
}

std::string HudServices::LevelTitle(const std::string& difficulty) const
{
    return difficulty.empty() ? LevelTitle() : LevelTitle() + ": <color=#ff8833>" + difficulty + "</color>";
}

std::string HudServices::DifficultyTitle(LevelDifficulty difficulty) const
{
    return difficulty == LevelDifficulty::Easy ? "" : Texts.GetText(NameOf(difficulty) + "Title");
}

void HudServices::Say(std::string_view key) const { _scene.Get<Toast>().Show(Texts.GetText(key)); }

std::string HudServices::TimeLeft(int64_t seconds) const
{
    return _scene.Get<TimeUtility>().GetTimeString(seconds, true);
}

PictureRef HudServices::IconOf(Core::PieceId piece) const
{
    ItemsCollection::Found look = Items.GetPiece(piece);
    const PieceView* view = look ? look->Root().Find<PieceView>() : nullptr;
    return view ? view->PieceIcon() : nullptr;
}

void HudServices::Animate(CharacterAnimation state) const
{
    if (auto* character = _scene.Find<ICharacterManager>()) character->SetAnimState(state).Forget();
}

bool HudServices::IsCharacterNervous() const
{
    auto* character = _scene.Find<ICharacterManager>();
    return character && character->IsNervous();
}

// The dialog comes as a Ref: by reference this task would hold the whole level in memory, which is to be freed here.
Task<> HudServices::GoToMenu(Ref<AnimatedDialog> from)
{
    LoadingPanel::Handle cover = co_await Loading.Activate(LoadingType::ToMenu);
    _motions.KillAll();
    if (from) from->CloseAnimatedAsync().Forget();
    co_await Scenes.LoadMenu(true);
    co_await NextFrame();
}

Task<> HudServices::LoadLevel(AnimatedDialog& from)
{
    Ref<AnimatedDialog> dialog = from;
    Task<DoneLoadGame> stands = LevelLoaded.Next();
    _motions.KillAll();
    if (dialog) dialog->CloseAnimatedAsync().Forget();
    co_await Scenes.LoadGame();
    co_await stands;
}
