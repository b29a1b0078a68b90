#pragma once
#include "Common/Sound/AudioPool.h"
#include <map>

class AudioPlayer;
using MixerType = SoundGroup;

// One play of a sound. A default one answers false, 0 or nothing to everything.
class AudioHandle
{
public:
    AudioHandle() = default;

    bool IsPlaying() const;         // also while it waits for its start
    double GetCurrentTime() const;  // seconds into the clip
    double ClipLength() const;
    int ClipIndex() const { return _clipIndex; }
    double StartTime() const { return _startTime; }  // real seconds
    bool Stop() const;                               // fades out as the sound says
    bool Stop(double fadeOutTime) const;
    Task<> WaitUntilCompletion() const;  // of its clip, whether it is stopped earlier or not; not of a loop

private:
    friend class AudioPlayer;
    Ref<const AudioPlayer> _player;
    int _id = -1, _clipIndex = 0;
    double _startTime = 0, _completionTime = 0;  // the latter in game seconds
};

struct NoClipsFoundException : std::runtime_error
{
    explicit NoClipsFoundException(const AudioPlayer& player);
};
struct ClipNotFoundException : std::runtime_error
{
    ClipNotFoundException(const AudioPlayer& player, const std::string& clipName);
};
struct ClipNullException : std::runtime_error
{
    ClipNullException(const AudioPlayer& player, int clipIndex);
};

// A sound of the game: some clips and how they are played. An asset, shared by all who refer to it; so what they
// change by playing it or by its properties lies behind it.
class AudioPlayer : public Object
{
public:
    using Clips = std::vector<std::shared_ptr<const Clip>>;

    AudioPlayer(AudioPool& pool, std::string name);
    ~AudioPlayer();
    const std::string Name;

    // Without a name any of the clips. With a target it follows it, at the distance of the position.
    AudioHandle Play(std::string_view clipName = {}, std::optional<Vector3> position = {},
        SceneObject* tracking = nullptr, double delay = 0) const;
    AudioHandle Play(
        int index, std::optional<Vector3> position = {}, SceneObject* tracking = nullptr, double delay = 0) const;
    // Past the queue.
    AudioHandle PlayNow(
        int index, std::optional<Vector3> position = {}, SceneObject* tracking = nullptr, double delay = 0) const;
    // Not for a loop: nobody could stop it any more.
    void PlayForget() const
    {
        if (EndsByItself()) Play();
    }
    void PlayForget(int index) const
    {
        if (EndsByItself()) Play(index);
    }
    void PlayForget(std::string_view clipName) const
    {
        if (EndsByItself()) Play(clipName);
    }
    bool Stop(int id, double fadeTime) const;
    void StopSingleton() const;

    int FindIndex(std::string_view clipName) const;  // -1 when there is none
    const Clips& GetClips() const;
    void SetAudioClips(Clips clips) const;

    bool Loop() const;
    bool Singleton() const;
    bool AllowInterrupt() const;
    float Volume() const;
    float MinDistance() const;
    float MaxDistance() const;
    Vector2 Pitch() const;  // each play draws one between them
    float DopplerLevel() const;
    float PlayFadeTime() const;
    float InterruptFadeTime() const;
    void SetLoop(bool loop) const;
    void SetSingleton(bool singleton) const;
    void SetAllowInterrupt(bool allow) const;
    void SetVolume(float volume) const;
    void SetMinDistance(float distance) const;
    void SetMaxDistance(float distance) const;
    void SetPitch(Vector2 pitch) const;
    void SetDopplerLevel(float level) const;
    void SetPlayFadeTime(float seconds) const;
    void SetInterruptFadeTime(float seconds) const;

    std::string PersistentPrefix() const;  // of its keys among the stored preferences
    void LoadParameters() const;
    void Save() const;
    void Fields(FieldList& f);

private:
    friend class AudioHandle;
    friend class AudioPool;
    struct Settings;
    struct Request
    {
        std::optional<Vector3> Position;
        Ref<SceneObject> Tracking;
        double Delay = 0;
    };

    bool EndsByItself() const;  // logs that it does not
    AudioHandle Start(int index, const Request& request) const;
    void StepQueue() const;
    VoiceOptions Configure(const VoiceOptions* live) const;
    void Reconfigure() const;
    template <class T> void Change(T& setting, T value, bool reconfigures) const;

    Ref<AudioPool> _pool;
    const std::unique_ptr<Settings> _settings;

    struct State  // of what plays
    {
        std::map<int, std::shared_ptr<AudioSource>> Playing;
        int NextId = 0;
        AudioHandle Singleton, Last;
        std::vector<double> QueuePlayTime;  // real seconds
        bool IsQueueing = false;
        int QueuedIndex = 0;
        Request Queued;         // of the request that began the queue
        double QueueUntil = 0;  // game seconds
    };
    const std::unique_ptr<State> _state = std::make_unique<State>();
};
