#pragma once
#include "Common/Analytics/ABTests/ABTestData.h"
#include "Common/Sound/PlayAmbientAudio.h"
#include "Engine/Interface/Image.h"
#include "Framework/Utility/AddressableLoader.h"

// A test that gives its target the value of the player's group, as soon as it is made.
template <class TOut, class TIn> class ABTest : public ABTestData<TIn>
{
public:
    void Created() override
    {
        if (std::optional<TIn> data = this->ResolveData()) ExecuteTask(*data);
    }
    void Fields(FieldList& f) override
    {
        ABTestData<TIn>::Fields(f);
        f.FIELDS(_source);
    }

protected:
    virtual void ExecuteTask(const TIn& data) = 0;
    TOut _source;
};

class SceneObjectTest : public ABTest<Ref<SceneObject>, bool>
{
    void ExecuteTask(const bool& isShown) override;
};

class ImageTest : public ABTest<Ref<Image>, PictureRef>
{
    void ExecuteTask(const PictureRef& picture) override { _source->Shown = picture; }
};

class AudioSourceTest : public ABTest<Ref<PlayAmbientAudio>, std::shared_ptr<const AudioPlayer>>
{
    void ExecuteTask(const std::shared_ptr<const AudioPlayer>& sound) override { _source->Replace(sound); }
};

// Replaces a sound like AudioSourceTest, but loads only that of the player's group.
class AsyncAudioSourceTest : public ABTest<Ref<PlayAmbientAudio>, AddressableLoader>
{
    void ExecuteTask(const AddressableLoader& sound) override;
};

// Changes the clip of a sound for all who play it.
class AudioPlayerTest : public ABTest<std::shared_ptr<const AudioPlayer>, std::shared_ptr<const Clip>>
{
    void ExecuteTask(const std::shared_ptr<const Clip>& clip) override { _source->SetAudioClips({clip}); }
};
