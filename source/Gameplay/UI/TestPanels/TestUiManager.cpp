#include "Gameplay/UI/TestPanels/TestUiManager.h"
#include "Engine/Interface/Button.h"
#include "Gameplay/UI/TestPanels/SoundStackTest.h"
#include "Gameplay/UI/TestPanels/TestAudioSetting.h"

void TestUiManager::Created()
{
    OpenWith("btn_id_panel", "play_id_panel");
    OpenWith("btn_test", "test_panel");
    for (TestAudioSetting* volume : Owner().AllInChildren<TestAudioSetting>())
        volume->Owner().Get<Button>().AddListener([volume] { volume->TestMusic(); }, volume->Life());
    for (SoundStackTest* stack : Owner().AllInChildren<SoundStackTest>())
        stack->Owner().Get<Button>().AddListener([stack] { stack->TestPlay(); }, stack->Life());
}

void TestUiManager::OpenWith(const char* button, const char* panel)
{
    const Ref<SceneObject> opened = Need(Owner().Child(panel), panel);
    Need(Owner().Child(button), button).Get<Button>().AddListener([opened] { opened->SetActive(true); }, Life());
}
