#include "App/Gallery/Parts/ABTests/ABTest.h"
#include "Engine/Scene/Scene.h"

void SceneObjectTest::ExecuteTask(const bool& isShown) { _source->SetActive(isShown); }

void AsyncAudioSourceTest::ExecuteTask(const AddressableLoader& sound)
{
    _source->Replace(sound.GetAsset<AudioPlayer>(Owner().In().Get<Assets>()));
}
