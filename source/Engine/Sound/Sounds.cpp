#include "Engine/Sound/Sounds.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Data/Names.h"
#include "Engine/Sound/MixerKeys.h"
#include "Engine/Sound/Speaker.h"
#include <algorithm>
#include <array>

constexpr float Silence = -80;  // decibels

// In the order of the groups.
constexpr std::array<std::string_view, 3> ParameterNames{MixerKey::Sound, MixerKey::Music, MixerKey::Merge};

static bool SoundAlike(const VoiceOptions& a, const VoiceOptions& b)
{
    constexpr float SameNote = 0.05f;  // less than a semitone
    return !a.Loop && !b.Loop && a.Group == b.Group && a.Delay == b.Delay && std::abs(a.Pitch - b.Pitch) < SameNote;
}

const NameTable& NamesOf(SoundGroup) { return EnumTable<SoundGroup>(); }

bool Voice::IsPlaying() const { return _of && _of->Find(_place, _play); }

double Voice::Position() const
{
    auto* slot = _of ? _of->Find(_place, _play) : nullptr;
    return slot ? std::max(slot->Place, 0.0) : 0;
}

const VoiceOptions& Voice::Options() const
{
    static const VoiceOptions none;
    auto* slot = _of ? _of->Find(_place, _play) : nullptr;
    return slot ? slot->Options : none;
}

void Voice::Set(const VoiceOptions& options) const
{
    if (auto* slot = _of ? _of->Find(_place, _play) : nullptr) slot->Options = options;
}

void Voice::Stop() const
{
    if (_of && _of->Find(_place, _play)) _of->End(_place, true);
}

Sounds::Sounds(FrameLoop& loop, bool isSilent) : _loop(loop), _isSilent(isSilent)
{
    if (isSilent) return;
    _speaker = Speaker::Open();
    if (!_speaker) Log::Info("no sound card: the game plays in silence until there is one");
}

Sounds::Sounds(FrameLoop& loop, std::unique_ptr<Speaker> speaker)
    : _loop(loop), _speaker(std::move(speaker)), _isSilent(!_speaker)
{}

Sounds::~Sounds() = default;

void Sounds::Start()
{
    _loop.Every(FrameLoop::Hook::Sound, Life(), [this] { Advance(); });
}

Voice Sounds::Play(std::shared_ptr<const Clip> clip, const VoiceOptions& options)
{
    if (!clip) throw std::invalid_argument("no clip to play");
    size_t place = 0;
    while (place < _slots.size() && _slots[place].Played) ++place;
    if (place == _slots.size()) _slots.emplace_back();
    _slots[place] = {std::move(clip), options, ++_plays, _loop.Frame(), -std::max(options.Delay, 0.0)};
    return Voice(*this, place, _plays);
}

// Headphones are plugged in or out, or the desktop's sound server starts late or anew: the voices go on at the next
// card.
void Sounds::KeepCard()
{
    constexpr double pause = 2;
    if (_isSilent || _loop.RealTime() < _nextLook) return;
    _nextLook = _loop.RealTime() + pause;
    if (_speaker && _speaker->IsConnected()) return;
    _speaker.reset();
    _speaker = Speaker::Open();
}

// One after another: each is decoded in a thread of its own, and a level loads dozens of clips at once.
void Sounds::PrepareNext()
{
    while (!_unprepared.empty())
    {
        const auto clip = _unprepared.front().lock();
        if (clip && !clip->IsPrepared()) return;
        _unprepared.pop_front();
    }
}

Sounds::Slot* Sounds::Find(size_t place, uint64_t play)
{
    return place < _slots.size() && _slots[place].Played && _slots[place].Play == play ? &_slots[place] : nullptr;
}

void Sounds::End(size_t place, bool atOnce)
{
    _slots[place].Played.reset();
    if (_speaker) _speaker->Stop(place, atOnce);
}

size_t Sounds::Playing() const
{
    return size_t(std::count_if(_slots.begin(), _slots.end(), [](const Slot& slot) { return bool(slot.Played); }));
}

std::vector<std::string> Sounds::Parameters() { return {ParameterNames.begin(), ParameterNames.end()}; }

void Sounds::SetLevel(std::string_view parameter, float decibels)
{
    auto found = std::find(ParameterNames.begin(), ParameterNames.end(), parameter);
    if (found != ParameterNames.end()) _levels[found - ParameterNames.begin()] = decibels;
}

float Sounds::Level(std::string_view parameter) const
{
    auto found = std::find(ParameterNames.begin(), ParameterNames.end(), parameter);
    return found != ParameterNames.end() ? _levels[found - ParameterNames.begin()] : 0;
}

void Sounds::SetPaused(bool paused)
{
    if (_speaker) _speaker->SetPaused(paused);
}

void Sounds::Advance()
{
    KeepCard();
    if (_speaker) _speaker->SetListener(Listener);
    PrepareNext();
    for (size_t i = 0; i < _slots.size(); ++i)
    {
        Slot& slot = _slots[i];
        if (!slot.Played) continue;
        double pitch = std::max(slot.Options.Pitch, 0.01f), length = slot.Played->Length;
        if (slot.Begun != _loop.Frame())  // the frame it was started in was over before
        {
            double wait = std::min(std::max(-slot.Place, 0.0), _loop.RealDelta());
            slot.Place += wait + (_loop.RealDelta() - wait) * pitch;
        }
        if (slot.Place >= length - FrameLoop::Slack)
        {
            if (!slot.Options.Loop || length <= 0)
            {
                End(i, false);
                continue;
            }
            slot.Place = std::max(std::fmod(slot.Place, length), 0.0);
        }
        if (!_speaker || slot.Place < 0) continue;
        // Copies of a clip that begin together would add up to one blast: only the last is heard.
        auto isLaterCopy = [&slot](const Slot& other) {
            return other.Played == slot.Played && other.Begun == slot.Begun && other.Play > slot.Play &&
                   SoundAlike(other.Options, slot.Options);
        };
        if (std::ranges::any_of(_slots, isLaterCopy)) continue;
        float level = _levels[size_t(slot.Options.Group)];
        float gain = level <= Silence ? 0 : slot.Options.Volume * std::pow(10.0f, level / 20);
        VoiceOptions heard = slot.Options;
        heard.Pitch /= StretchByMotion(slot);
        _speaker->Follow(i, slot.Play, *slot.Played, slot.Place, heard, gain);
    }
}

// The Doppler effect: a receding source sounds lower, an approaching one higher.
float Sounds::StretchByMotion(Slot& slot) const
{
    constexpr float speedOfSound = 343;
    if (!slot.Options.Place || slot.Options.Doppler <= 0) return 1;
    float distance = (Vector2(*slot.Options.Place) - Vector2(Listener)).Length(), seconds = float(_loop.RealDelta());
    float before = std::exchange(slot.Distance, distance);
    if (before < 0 || seconds <= 0) return 1;
    return std::clamp(1 + slot.Options.Doppler * (distance - before) / seconds / speedOfSound, 0.5f, 2.0f);
}
