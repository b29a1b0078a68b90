#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Services/Scope.h"
#include "Engine/Sound/Clip.h"
#include <deque>
#include <optional>

class Speaker;

enum class SoundGroup : uint8_t { Sound, Music, Merge };
const class NameTable& NamesOf(SoundGroup);

struct VoiceOptions
{
    SoundGroup Group = SoundGroup::Sound;
    float Volume = 1, Pitch = 1;
    bool Loop = false;
    double Delay = 0;                          // real seconds until it starts
    std::optional<Vector3> Place;              // heard from there; without one everywhere alike
    float MinDistance = 1, MaxDistance = 500;  // full volume up to the first, no softer beyond the second
    float Doppler = 0;
};

class Sounds;

// One play of a clip. Once it has ended it stays so, whatever its place is used for next.
class Voice
{
public:
    Voice() = default;
    bool IsPlaying() const;               // also while it waits for its start
    double Position() const;              // seconds into the clip
    const VoiceOptions& Options() const;  // the usual ones when it has ended
    void Set(const VoiceOptions& options) const;
    void Stop() const;

private:
    friend class Sounds;
    Voice(Sounds& of, size_t place, uint64_t play) : _of(of), _place(place), _play(play) {}
    Ref<Sounds> _of;
    size_t _place = 0;
    uint64_t _play = 0;
};

// Plays clips. Time is the loop's real time, so starts and ends are the same with and without a sound card.
class Sounds : public Object, public IStart
{
public:
    explicit Sounds(FrameLoop& loop, bool isSilent = false);
    Sounds(FrameLoop& loop, std::unique_ptr<Speaker> speaker);
    ~Sounds();
    void Start() override;

    Voice Play(std::shared_ptr<const Clip> clip, const VoiceOptions& options = {});
    void Prepare(std::weak_ptr<const Clip> clip) { _unprepared.push_back(std::move(clip)); }  // for its first play
    // The mixer's parameters are levels in decibels. One that it does not have stays at 0.
    static std::vector<std::string> Parameters();
    void SetLevel(std::string_view parameter, float decibels);
    float Level(std::string_view parameter) const;

    Vector3 Listener;             // where voices with a place are heard
    void SetPaused(bool paused);  // while the player is away
    size_t Playing() const;
    bool CanBeHeard() const { return !_isSilent; }

private:
    friend class Voice;
    struct Slot
    {
        std::shared_ptr<const Clip> Played;  // none: free
        VoiceOptions Options;
        uint64_t Play = 0, Begun = 0;
        double Place = 0;     // below 0 before its start
        float Distance = -1;  // when it was last heard
    };
    void Advance();
    void KeepCard();
    void PrepareNext();
    float StretchByMotion(Slot& slot) const;
    Slot* Find(size_t place, uint64_t play);
    void End(size_t place, bool atOnce);

    FrameLoop& _loop;
    std::unique_ptr<Speaker> _speaker;  // none without a sound card
    bool _isSilent;                     // never looks for one
    double _nextLook = 0;               // real seconds, whether the card is still there
    std::vector<Slot> _slots;
    std::deque<std::weak_ptr<const Clip>> _unprepared;
    float _levels[3] = {0, 0, 0};
    uint64_t _plays = 0;
};
