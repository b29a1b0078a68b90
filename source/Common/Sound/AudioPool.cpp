#include "Common/Sound/AudioPool.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"

constexpr float Inaudible = 0.05f;  // volume at which a fade-out may end

std::shared_ptr<AudioSource> AudioPool::Spawn(std::shared_ptr<const Clip> clip, const VoiceOptions& options)
{
    auto source = std::make_shared<AudioSource>();
    source->Options = options;
    source->Volume = options.Volume;
    source->PlayingVoice = Output.Play(std::move(clip), options);
    _sources.push_back(source);
    return source;
}

void AudioPool::FadeIn(AudioSource& source, double seconds, double delay)
{
    if (seconds <= 0) return;
    source.Fade = AudioSource::Fading::In;
    source.FadeWait = delay;
    source.FadeTime = seconds;
    source.Options.Volume = 0;
    source.PlayingVoice.Set(source.Options);
}

void AudioPool::FadeOut(AudioSource& source, double seconds)
{
    source.Fade = AudioSource::Fading::Out;
    source.FadeWait = source.Faded = 0;
    source.FadeTime = seconds;
    source.FadeFrom = source.Options.Volume;
    if (seconds <= 0) source.PlayingVoice.Stop();
}

bool AudioPool::Step(AudioSource& source)
{
    bool isFadingOut = source.Fade == AudioSource::Fading::Out;  // then its sound has forgotten it
    bool isOver = source.ReleaseAt >= 0 && Loop.Time() >= source.ReleaseAt - FrameLoop::Slack;
    if (source.ReleaseAt < 0 || isFadingOut) isOver = !source.PlayingVoice.IsPlaying();
    if (isOver)
    {
        if (source.Player && !isFadingOut) source.Player->_state->Playing.erase(source.Id);
        if (source.Options.Loop) source.PlayingVoice.Stop();  // anything else rings out
        return false;
    }
    if (source.Target) source.Options.Place = source.Target->Position() + source.Offset;
    double delta = Loop.Delta();
    if (source.FadeWait > 0) source.FadeWait -= Loop.RealDelta(), delta = 0;
    if (source.Fade != AudioSource::Fading::No && source.FadeWait <= 0)
    {
        source.Faded += delta;
        double share = source.FadeTime > 0 ? std::min(source.Faded / source.FadeTime, 1.0) : 1;
        source.Options.Volume = float(isFadingOut ? source.FadeFrom * (1 - share) : source.Volume * share);
        if (isFadingOut && (share >= 1 || source.Options.Volume < Inaudible))
        {
            source.PlayingVoice.Stop();
            return false;
        }
        if (share >= 1) source.Fade = AudioSource::Fading::No;
    }
    source.PlayingVoice.Set(source.Options);
    return true;
}

void AudioPool::Tick()
{
    if (Camera* camera = _screen ? _screen->Main() : nullptr) Output.Listener = camera->Owner().Position();
    for (size_t i = 0; i < _queueing.size(); ++i)
        if (const AudioPlayer* player = _queueing[i].Get()) player->StepQueue();
    std::erase_if(_queueing, [](auto& player) { return !player || !player->_state->IsQueueing; });
    std::erase_if(_sources, [this](auto& source) { return !Step(*source); });
}

Task<> AudioPool::WaitUntil(double gameTime)
{
    double left = gameTime - Loop.Time();
    if (left > 0) co_await Delay(left);
}
