#include "Engine/Sound/Speaker.h"
#include <AL/al.h>
#include <AL/alext.h>
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

namespace
{
constexpr size_t MostSources = 48;  // more than anyone can tell apart

template <class F> F Call(ALCdevice* device, const char* name)
{
    return reinterpret_cast<F>(alcGetProcAddress(device, name));
}

// Drivers complain at length about a missing sound card; the game says it in one line.
class QuietErrors
{
public:
    QuietErrors() : _kept(dup(STDERR_FILENO))
    {
        std::fflush(stderr);
        int nowhere = open("/dev/null", O_WRONLY);
        if (_kept >= 0 && nowhere >= 0) dup2(nowhere, STDERR_FILENO);
        if (nowhere >= 0) close(nowhere);
    }
    ~QuietErrors()
    {
        if (_kept < 0) return;
        std::fflush(stderr);
        dup2(_kept, STDERR_FILENO);
        close(_kept);
    }
    QuietErrors(const QuietErrors&) = delete;

private:
    int _kept;
};
}  // namespace

// The samples of one clip, as the sound card has them.
struct ClipBuffer
{
    ClipBuffer(unsigned id, std::weak_ptr<int> speakerAlive) : Id(id), SpeakerAlive(std::move(speakerAlive)) {}
    ~ClipBuffer()
    {
        if (!SpeakerAlive.expired()) alDeleteBuffers(1, &Id);
    }
    unsigned Id;
    std::weak_ptr<int> SpeakerAlive;  // the speaker it was made for
};

std::unique_ptr<Speaker> Speaker::Open()
{
    ALCdevice* device = [] {
        QuietErrors quiet;
        return alcOpenDevice(nullptr);
    }();
    if (!device) return nullptr;
    const int attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};  // many sounds at once are softened, not cut off
    std::unique_ptr<Speaker> speaker(new Speaker(device, attributes));
    return speaker->_context ? std::move(speaker) : nullptr;
}

std::unique_ptr<Speaker> Speaker::OpenBuffer(int rate)
{
    auto open = Call<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT");
    ALCdevice* device = open ? open(nullptr) : nullptr;
    if (!device) return nullptr;
    int attributes[] = {
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, rate, 0};
    std::unique_ptr<Speaker> speaker(new Speaker(device, attributes));
    return speaker->_context ? std::move(speaker) : nullptr;
}

Speaker::Speaker(ALCdevice* device, const int* attributes)
    : _device(device), _context(alcCreateContext(device, attributes))
{
    if (!_context) return;
    alcMakeContextCurrent(_context);
    alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
    _sources.reserve(MostSources);
    for (size_t i = 0; i < MostSources; ++i)
    {
        Source source;
        alGenSources(1, &source.Id);
        if (alGetError() != AL_NO_ERROR) break;
        _sources.push_back(std::move(source));
    }
    // The usual resampler adds false tones to whatever is not played at the very rate of the card.
    const int finest = alGetInteger(AL_NUM_RESAMPLERS_SOFT) - 1;
    for (const Source& source : _sources) alSourcei(source.Id, AL_SOURCE_RESAMPLER_SOFT, finest);
}

Speaker::~Speaker()
{
    for (Source& source : _sources) alDeleteSources(1, &source.Id);
    _sources.clear();
    _alive.reset();
    if (_context)
    {
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(_context);
    }
    alcCloseDevice(_device);
}

bool Speaker::IsConnected() const
{
    int isConnected = 0;
    alcGetIntegerv(_device, ALC_CONNECTED, 1, &isConnected);
    return isConnected;
}

// The source of this play; a free one when it has none yet.
Speaker::Source* Speaker::At(size_t slot, uint64_t play)
{
    if (slot >= _bySlot.size()) _bySlot.resize(slot + 1);
    Source*& known = _bySlot[slot];
    if (known && known->Play == play) return known;
    known = nullptr;
    for (Source& source : _sources)
    {
        int state = AL_STOPPED;
        if (source.Play) continue;
        alGetSourcei(source.Id, AL_SOURCE_STATE, &state);
        if (state == AL_PLAYING) continue;  // plays out
        source.Play = play;
        source.Gain = -1;
        alSourcei(source.Id, AL_SOURCE_RELATIVE, true);
        return known = &source;
    }
    return nullptr;
}

bool Speaker::Begin(Source& source, const Clip& clip, double place, bool loop)
{
    if (!clip._buffer || clip._buffer->SpeakerAlive.expired())
    {
        const Clip::Samples* samples = clip.Ready();
        if (!samples) return false;
        unsigned id = 0;
        alGenBuffers(1, &id);
        alBufferData(id, samples->Channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples->Values.data(),
            int(samples->Values.size() * sizeof(int16_t)), samples->Rate);
        clip._buffer = std::make_shared<ClipBuffer>(id, _alive);
        clip._samples.reset();
    }
    alSourcei(source.Id, AL_BUFFER, int(clip._buffer->Id));
    source.Buffer = clip._buffer;  // only now may the last one go
    alSourcei(source.Id, AL_LOOPING, loop);
    if (place > 0.02) alSourcef(source.Id, AL_SEC_OFFSET, float(place));
    return true;
}

// Where a sound is heard from: as far away as it is, but always before the listener. What happens at the edge of a
// board is so not heard in one ear only.
static Vector3 Heard(Vector3 from)
{
    constexpr float widest = 0.8f, across = 5;  // radians, and units until then
    float distance = Vector2(from).Length(), angle = widest * std::clamp(from.X / across, -1.0f, 1.0f);
    return {distance * std::sin(angle), 0, -distance * std::cos(angle)};
}

void Speaker::Follow(
    size_t slot, uint64_t play, const Clip& clip, double place, const VoiceOptions& options, float gain)
{
    Vector3 at = options.Place ? Heard(*options.Place - _listener) : Vector3();
    Source* source = At(slot, play);
    if (!source) return;
    bool isNew = source->Gain < 0;
    if (isNew && !Begin(*source, clip, place, options.Loop)) return;
    if (source->Gain != gain) alSourcef(source->Id, AL_GAIN, source->Gain = gain);
    if (isNew || source->Options.Pitch != options.Pitch) alSourcef(source->Id, AL_PITCH, options.Pitch);
    if (isNew || source->Options.Loop != options.Loop) alSourcei(source->Id, AL_LOOPING, options.Loop);
    if (isNew || source->At != at)
    {
        source->At = at;
        alSource3f(source->Id, AL_POSITION, at.X, at.Y, at.Z);
    }
    if (isNew || source->Options.MinDistance != options.MinDistance ||
        source->Options.MaxDistance != options.MaxDistance)
    {
        alSourcef(source->Id, AL_REFERENCE_DISTANCE, options.MinDistance);
        alSourcef(source->Id, AL_MAX_DISTANCE, options.MaxDistance);
    }
    source->Options = options;
    if (isNew) alSourcePlay(source->Id);
}

void Speaker::Stop(size_t slot, bool atOnce)
{
    if (slot >= _bySlot.size() || !_bySlot[slot]) return;
    Source& source = *std::exchange(_bySlot[slot], nullptr);
    source.Play = 0;
    if (!atOnce && !source.Options.Loop) return;
    alSourcef(source.Id, AL_GAIN, 0);  // plays out unheard: one that is cut off clicks
    alSourcei(source.Id, AL_LOOPING, false);
}

void Speaker::SetPaused(bool paused)
{
    auto change = Call<LPALCDEVICEPAUSESOFT>(_device, paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT");
    if (change) change(_device);
}

void Speaker::Render(int16_t* to, int frames)
{
    if (auto render = Call<LPALCRENDERSAMPLESSOFT>(_device, "alcRenderSamplesSOFT")) render(_device, to, frames);
}
