#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Framework/Utility/PlayerPrefsPro.h"

struct AudioPlayer::Settings
{
    Clips _clips;
    SoundGroup _mixerType = SoundGroup::Sound;
    bool _liveLinkOutputMixer = false;
    bool _loop = false, _liveLinkLoop = true, _saveLoop = false;
    bool _singleton = false, _allowInterrupt = true, _saveSingleton = false;
    float _volume = 1;
    bool _liveLinkVolume = true, _saveVolume = false;
    float _minDistance = 1, _maxDistance = 500;
    bool _liveLinkDistances = true, _saveDistances = false;
    Vector2 _pitch{1, 1};
    bool _liveLinkPitch = true, _savePitch = false;
    float _dopplerLevel = 0;
    bool _liveLinkDopplerLevel = true, _saveDopplerLevel = false;
    float _playFadeTime = 0, _interruptFadeTime = 0.2f;
    int _randomizedSaveKey = 0;
    bool Queue = false;
    double Interval = 0, CancleAfter = 0;  // seconds
};

void AudioPlayer::Fields(FieldList& f)
{
    Settings& s = *_settings;
    f("_clips", s._clips)("_mixerType", s._mixerType)("_liveLinkOutputMixer", s._liveLinkOutputMixer);
    f("_loop", s._loop)("_liveLinkLoop", s._liveLinkLoop)("_saveLoop", s._saveLoop);
    f("_singleton", s._singleton)("_allowInterrupt", s._allowInterrupt)("_saveSingleton", s._saveSingleton);
    f("_volume", s._volume)("_liveLinkVolume", s._liveLinkVolume)("_saveVolume", s._saveVolume);
    f("_minDistance", s._minDistance)("_maxDistance", s._maxDistance);
    f("_liveLinkDistances", s._liveLinkDistances)("_saveDistances", s._saveDistances);
    f("_pitch", s._pitch)("_liveLinkPitch", s._liveLinkPitch)("_savePitch", s._savePitch);
    f("_dopplerLevel", s._dopplerLevel)("_liveLinkDopplerLevel", s._liveLinkDopplerLevel);
    f("_saveDopplerLevel", s._saveDopplerLevel);
    f("_playFadeTime", s._playFadeTime)("_interruptFadeTime", s._interruptFadeTime);
    f("_randomizedSaveKey", s._randomizedSaveKey);
    f("Queue", s.Queue)("Interval", s.Interval)("CancleAfter", s.CancleAfter);
}

// ---- handles ----

bool AudioHandle::IsPlaying() const
{
    if (!_player) return false;
    auto& playing = _player->_state->Playing;
    auto found = playing.find(_id);
    return found != playing.end() && found->second->PlayingVoice.IsPlaying();
}

double AudioHandle::GetCurrentTime() const
{
    return IsPlaying() ? _player->_state->Playing.at(_id)->PlayingVoice.Position() : 0;
}

double AudioHandle::ClipLength() const
{
    if (!_player || size_t(_clipIndex) >= _player->GetClips().size() || !_player->GetClips()[_clipIndex]) return 0;
    return _player->GetClips()[_clipIndex]->Length;
}

bool AudioHandle::Stop() const { return _player && _player->Stop(_id, _player->InterruptFadeTime()); }
bool AudioHandle::Stop(double fadeOutTime) const { return _player && _player->Stop(_id, fadeOutTime); }
Task<> AudioHandle::WaitUntilCompletion() const
{
    return _player && !_player->Loop() ? _player->_pool->WaitUntil(_completionTime) : Task<>();
}

NoClipsFoundException::NoClipsFoundException(const AudioPlayer& player)
    : std::runtime_error("No clips found in Audio Player `" + player.Name + "`.")
{}
ClipNotFoundException::ClipNotFoundException(const AudioPlayer& player, const std::string& clipName)
    : std::runtime_error("Clip with name `" + clipName + "` was not found in Audio Player `" + player.Name + "`.")
{}
ClipNullException::ClipNullException(const AudioPlayer& player, int clipIndex)
    : std::runtime_error("Audio Player `" + player.Name + "` has a null clip at `" + std::to_string(clipIndex) + "`")
{}

// ---- playing ----

AudioPlayer::AudioPlayer(AudioPool& pool, std::string name)
    : Name(std::move(name)), _pool(pool), _settings(std::make_unique<Settings>())
{}

AudioPlayer::~AudioPlayer()
{
    if (!_pool) return;                         // the game is over
    for (auto& [id, source] : _state->Playing)  // nobody could stop a loop any more; the others play to their end
        if (source->Options.Loop) _pool->FadeOut(*source, _settings->_interruptFadeTime);
}

AudioHandle AudioPlayer::Play(
    std::string_view clipName, std::optional<Vector3> position, SceneObject* tracking, double delay) const
{
    if (_settings->_clips.empty()) throw NoClipsFoundException(*this);
    int index = clipName.empty() ? _pool->RandomNumbers.Next(0, int(_settings->_clips.size())) : FindIndex(clipName);
    if (index < 0) throw ClipNotFoundException(*this, std::string(clipName));
    return Play(index, position, tracking, delay);
}

AudioHandle AudioPlayer::Play(int index, std::optional<Vector3> position, SceneObject* tracking, double delay) const
{
    if (!_settings->Queue || !_state->Last.IsPlaying()) return PlayNow(index, position, tracking, delay);
    auto& times = _state->QueuePlayTime;
    double now = _pool->Loop.RealTime();
    double next = (times.empty() ? _state->Last.StartTime() : times.back()) + _settings->Interval;
    if (next <= now) return PlayNow(index, position, tracking, delay);
    if (_settings->CancleAfter <= 0 || next <= now + _settings->CancleAfter)
    {
        times.push_back(next);
        if (!std::exchange(_state->IsQueueing, true))
        {
            _state->QueuedIndex = index;
            _state->Queued = {position, tracking, delay};
            _state->QueueUntil = _pool->Loop.Time() + next - now;
            _pool->Queue(*this);
        }
    }
    return _state->Last;
}

// Plays what is due; each wait runs in game time.
void AudioPlayer::StepQueue() const
{
    auto& times = _state->QueuePlayTime;
    try
    {
        while (!times.empty() && _pool->Loop.Time() >= _state->QueueUntil - FrameLoop::Slack)
        {
            Start(_state->QueuedIndex, _state->Queued);
            times.erase(times.begin());
            if (!times.empty()) _state->QueueUntil = _pool->Loop.Time() + times.front() - _pool->Loop.RealTime();
        }
    }
    catch (...)
    {
        times.clear();
        Log::Exception(std::current_exception(), "playing " + Name + " later");
    }
    _state->IsQueueing = !times.empty();
}

AudioHandle AudioPlayer::PlayNow(int index, std::optional<Vector3> position, SceneObject* tracking, double delay) const
{
    return Start(index, {position, tracking, delay});
}

AudioHandle AudioPlayer::Start(int index, const Request& request) const
{
    const Settings& s = *_settings;
    if (s._clips.empty()) throw NoClipsFoundException(*this);
    if (s._singleton && _state->Singleton.IsPlaying())
    {
        if (!s._allowInterrupt || index == _state->Singleton.ClipIndex()) return _state->Singleton;
        _state->Singleton.Stop();
    }
    if (index < 0 || size_t(index) >= s._clips.size() || !s._clips[index]) throw ClipNullException(*this, index);

    const auto& clip = s._clips[index];
    VoiceOptions options = Configure(nullptr);
    options.Delay = std::max(request.Delay, 0.0);
    options.Place = request.Position;
    if (request.Tracking) options.Place = request.Tracking->Position() + request.Position.value_or(Vector3());

    auto source = _pool->Spawn(clip, options);
    source->Target = request.Tracking;
    source->Offset = request.Position.value_or(Vector3());
    source->Player = *this;
    source->Id = _state->NextId++;
    double length = clip->Length / std::clamp(options.Pitch, 0.01f, 1.0f);  // a low one takes longer
    if (!s._loop) source->ReleaseAt = _pool->Loop.Time() + length + options.Delay;
    _pool->FadeIn(*source, s._playFadeTime, options.Delay);
    _state->Playing[source->Id] = source;

    AudioHandle handle;
    handle._player = *this;
    handle._id = source->Id;
    handle._clipIndex = index;
    handle._startTime = _pool->Loop.RealTime();
    handle._completionTime = _pool->Loop.Time() + clip->Length;
    if (s._singleton) _state->Singleton = handle;
    return _state->Last = handle;
}

bool AudioPlayer::EndsByItself() const
{
    if (Loop()) Log::Error("{0} is a loop: it needs somebody who stops it", Name);
    return !Loop();
}

bool AudioPlayer::Stop(int id, double fadeTime) const
{
    auto found = _state->Playing.find(id);
    if (found == _state->Playing.end()) return false;
    _pool->FadeOut(*found->second, fadeTime);
    _state->Playing.erase(found);
    return true;
}

void AudioPlayer::StopSingleton() const
{
    if (_settings->_singleton && _state->Singleton.IsPlaying()) _state->Singleton.Stop();
}

int AudioPlayer::FindIndex(std::string_view clipName) const
{
    auto& clips = _settings->_clips;
    auto found = std::find_if(clips.begin(), clips.end(), [&](auto& clip) { return clip && clip->Name == clipName; });
    return found == clips.end() ? -1 : int(found - clips.begin());
}

// ---- settings ----

// The options of a new play. For a voice that already sounds, only the live-linked settings change.
VoiceOptions AudioPlayer::Configure(const VoiceOptions* live) const
{
    const Settings& s = *_settings;
    VoiceOptions options = live ? *live : VoiceOptions();
    if (!live || s._liveLinkPitch) options.Pitch = _pool->RandomNumbers.Next(s._pitch.X, s._pitch.Y);
    if (!live || s._liveLinkVolume) options.Volume = s._volume;
    if (!live || s._liveLinkDistances) options.MinDistance = s._minDistance, options.MaxDistance = s._maxDistance;
    if (!live || s._liveLinkLoop) options.Loop = s._loop;
    if (!live || s._liveLinkDopplerLevel) options.Doppler = s._dopplerLevel;
    if (!live || s._liveLinkOutputMixer) options.Group = s._mixerType;
    return options;
}

void AudioPlayer::Reconfigure() const
{
    for (auto& [id, source] : _state->Playing)
    {
        VoiceOptions options = Configure(&source->Options);
        if (_settings->_liveLinkVolume) source->Volume = options.Volume;
        if (source->Fade != AudioSource::Fading::No) options.Volume = source->Options.Volume;  // on its way there
        source->Options = options;
        source->PlayingVoice.Set(options);
    }
}

template <class T> void AudioPlayer::Change(T& setting, T value, bool reconfigures) const
{
    setting = value;
    Save();
    if (reconfigures) Reconfigure();
}

const AudioPlayer::Clips& AudioPlayer::GetClips() const { return _settings->_clips; }
void AudioPlayer::SetAudioClips(Clips clips) const { _settings->_clips = std::move(clips); }
bool AudioPlayer::Loop() const { return _settings->_loop; }
bool AudioPlayer::Singleton() const { return _settings->_singleton; }
bool AudioPlayer::AllowInterrupt() const { return _settings->_allowInterrupt; }
float AudioPlayer::Volume() const { return _settings->_volume; }
float AudioPlayer::MinDistance() const { return _settings->_minDistance; }
float AudioPlayer::MaxDistance() const { return _settings->_maxDistance; }
Vector2 AudioPlayer::Pitch() const { return _settings->_pitch; }
float AudioPlayer::DopplerLevel() const { return _settings->_dopplerLevel; }
float AudioPlayer::PlayFadeTime() const { return _settings->_playFadeTime; }
float AudioPlayer::InterruptFadeTime() const { return _settings->_interruptFadeTime; }

void AudioPlayer::SetLoop(bool loop) const
{
    if (loop != Loop()) Change(_settings->_loop, loop, true);
}
void AudioPlayer::SetSingleton(bool singleton) const { Change(_settings->_singleton, singleton, false); }
void AudioPlayer::SetVolume(float volume) const { Change(_settings->_volume, volume, true); }
void AudioPlayer::SetMinDistance(float distance) const { Change(_settings->_minDistance, distance, true); }
void AudioPlayer::SetMaxDistance(float distance) const { Change(_settings->_maxDistance, distance, true); }
void AudioPlayer::SetPitch(Vector2 pitch) const
{
    if (!(pitch == Pitch())) Change(_settings->_pitch, pitch, true);
}
void AudioPlayer::SetDopplerLevel(float level) const { _settings->_dopplerLevel = level; }
void AudioPlayer::SetAllowInterrupt(bool allow) const { _settings->_allowInterrupt = allow; }
void AudioPlayer::SetPlayFadeTime(float seconds) const { _settings->_playFadeTime = seconds; }
void AudioPlayer::SetInterruptFadeTime(float seconds) const { _settings->_interruptFadeTime = seconds; }

std::string AudioPlayer::PersistentPrefix() const { return std::to_string(_settings->_randomizedSaveKey) + "_"; }

void AudioPlayer::LoadParameters() const
{
    if (!_pool->Stored) return;
    Settings& s = *_settings;
    const Preferences& stored = _pool->Stored->Shared();
    auto read = [&](bool saved, const char* key, auto& value) {
        if (!saved) return;
        if constexpr (std::same_as<decltype(value), bool&>)
            value = stored.Get(PersistentPrefix() + key, int32_t(value)) == 1;
        else value = stored.Get(PersistentPrefix() + key, value);
    };
    read(s._saveLoop, "loop", s._loop);
    read(s._saveSingleton, "singleton", s._singleton);
    read(s._saveVolume, "volume", s._volume);
    read(s._saveDistances, "minDistance", s._minDistance);
    read(s._saveDistances, "maxDistance", s._maxDistance);
    read(s._savePitch, "pitchX", s._pitch.X);
    read(s._savePitch, "pitchY", s._pitch.Y);
    read(s._saveDopplerLevel, "dopplerLevel", s._dopplerLevel);
}

void AudioPlayer::Save() const
{
    const Settings& s = *_settings;
    bool any =
        s._saveLoop || s._saveSingleton || s._saveVolume || s._saveDistances || s._savePitch || s._saveDopplerLevel;
    if (!any || !_pool || !_pool->Stored) return;
    auto write = [&](bool saved, const char* key, auto value) {
        if (saved) _pool->Stored->Shared().Set(PersistentPrefix() + key, value);
    };
    write(s._saveLoop, "loop", int32_t(s._loop));
    write(s._saveSingleton, "singleton", int32_t(s._singleton));
    write(s._saveVolume, "volume", s._volume);
    write(s._saveDistances, "minDistance", s._minDistance);
    write(s._saveDistances, "maxDistance", s._maxDistance);
    write(s._savePitch, "pitchX", s._pitch.X);
    write(s._savePitch, "pitchY", s._pitch.Y);
    write(s._saveDopplerLevel, "dopplerLevel", s._dopplerLevel);
    _pool->Stored->Save();
}
