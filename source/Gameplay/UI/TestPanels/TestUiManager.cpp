#include "Gameplay/UI/TestPanels/TestUiManager.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Button.h"
#include "Gameplay/UI/LevelEnd/WinSequencePlayer.h"
#include "Gameplay/UI/Reporting/GameReportSender.h"
#include "Gameplay/UI/TestPanels/SoundStackTest.h"
#include "Gameplay/UI/TestPanels/TestAudioSetting.h"

static constexpr int SoundCount = int(SoundType::CoinTargetCollect) + 1;

void TestUiManager::Created()
{
    OnPress("btn_id_panel", [this] { Toggle("play_id_panel"); });
    OnPress("btn_test", [this] { Toggle("test_panel"); });
    for (TestAudioSetting* volume : Owner().AllInChildren<TestAudioSetting>())
        volume->Owner().Get<Button>().AddListener([volume] { volume->TestMusic(); }, volume->Life());
    for (SoundStackTest* stack : Owner().AllInChildren<SoundStackTest>())
        stack->Owner().Get<Button>().AddListener([stack] { stack->TestPlay(); }, stack->Life());

    ListSounds();
    OnPress("play_id_panel/btn_play", [this] { Play(); });
    OnPress("play_id_panel/btn_play_next", [this] {
        Choose(SoundType((int(_chosen) + 1) % SoundCount));
        Play();
    });
    OnPress("test_panel/btn_win", [this] { EndLevel(&WinSequencePlayer::CheatWin); });
    OnPress("test_panel/btn_lose", [this] { EndLevel(&WinSequencePlayer::CheatLoose); });
    OnPress("test_panel/btn_report", [this] { SaveReport(); });
}

SceneObject& TestUiManager::Part(const std::string& path) const { return Need(Owner().Child(path), path); }

void TestUiManager::OnPress(const std::string& button, std::function<void()> action)
{
    Part(button).Get<Button>().AddListener(std::move(action), Life());
}

void TestUiManager::Toggle(const std::string& part) const { Part(part).SetActive(!Part(part).IsActiveSelf()); }

void TestUiManager::EndLevel(Task<> (WinSequencePlayer::*cheat)())
{
    Toggle("test_panel");
    if (auto* level = _tree->First<WinSequencePlayer>()) (level->*cheat)().Forget();
}

void TestUiManager::SaveReport()
{
    if (auto* level = _tree->First<WinSequencePlayer>()) level->Owner().In().Get<GameReportSender>().SaveToFile("");
}

// ---- the board's sounds ----

void TestUiManager::ListSounds()
{
    OnPress("play_id_panel/drp_id", [this] { Toggle(SoundList); });
    for (int i = 0; i < SoundCount; ++i)
    {
        SceneObject& item = _soundItem->Copy(Owner().In(), Part(SoundList));
        item.FindInChildren<Text>()->Value = NameOf(SoundType(i));
        auto choose = [this, i] {
            Choose(SoundType(i));
            Toggle(SoundList);
        };
        item.Get<Button>().AddListener(choose, Life());
    }
    Choose(_chosen);
}

void TestUiManager::Choose(SoundType sound)
{
    _chosen = sound;
    Part("play_id_panel/drp_id/lbl_test").Get<Text>().Value = NameOf(sound);
}

void TestUiManager::Play()
{
    if (_sounds) _sounds->PlaySound(_chosen);
}
