#pragma once
#include "Engine/Data/Random.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Sound/Sounds.h"

class AudioPlayer;
class PlayerPrefsPro;
class Screen;

// One playing sound: its voice, the object it follows and its fades.
struct AudioSource
{
    enum class Fading : uint8_t { No, In, Out };

    Voice PlayingVoice;
    VoiceOptions Options;
    Ref<SceneObject> Target;
    Vector3 Offset;
    Ref<const AudioPlayer> Player;
    int Id = 0;
    double ReleaseAt = -1;  // game seconds; below 0: when it is stopped
    Fading Fade = Fading::No;
    double FadeWait = 0;             // real seconds until it begins
    double FadeTime = 0, Faded = 0;  // game seconds
    float Volume = 1, FadeFrom = 0;  // full volume, and where a fade-out began
};

// Moves the sources of all sounds in every frame. A service.
class AudioPool : public Object, public ITick
{
public:
    AudioPool(FrameLoop& loop, Sounds& sounds, Random& random, PlayerPrefsPro* preferences = nullptr,
        Screen* screen = nullptr)
        : Loop(loop), Output(sounds), RandomNumbers(random), Stored(preferences), _screen(screen)
    {}
    void Tick() override;

    std::shared_ptr<AudioSource> Spawn(std::shared_ptr<const Clip> clip, const VoiceOptions& options);
    void FadeIn(AudioSource& source, double seconds, double delay);
    void FadeOut(AudioSource& source, double seconds);  // then it is gone
    void Queue(const AudioPlayer& player) { _queueing.emplace_back(player); }
    Task<> WaitUntil(double gameTime);

    FrameLoop& Loop;
    Sounds& Output;
    Random& RandomNumbers;
    PlayerPrefsPro* const Stored;  // none: nothing is kept

private:
    bool Step(AudioSource& source);  // false when it is gone

    Screen* _screen;  // its main camera is where the player listens
    std::vector<std::shared_ptr<AudioSource>> _sources;
    std::vector<Ref<const AudioPlayer>> _queueing;
};
