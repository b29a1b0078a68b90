#pragma once
#include "Engine/Sound/Sounds.h"
#include <AL/alc.h>

// Makes voices heard. It follows what it is told in each frame and decides nothing.
class Speaker
{
public:
    static std::unique_ptr<Speaker> Open();                // none without a sound card
    static std::unique_ptr<Speaker> OpenBuffer(int rate);  // for Render
    ~Speaker();
    Speaker(const Speaker&) = delete;

    bool IsConnected() const;  // false once its card is gone
    void Follow(size_t slot, uint64_t play, const Clip& clip, double place, const VoiceOptions& options, float gain);
    void Stop(size_t slot, bool atOnce);  // else it plays out: the card is a little behind the clock
    void SetListener(Vector3 place) { _listener = place; }
    void SetPaused(bool paused);
    void Render(int16_t* to, int frames);  // stereo

private:
    struct Source
    {
        unsigned Id = 0;
        uint64_t Play = 0;  // 0: free
        std::shared_ptr<struct ClipBuffer> Buffer;
        VoiceOptions Options;
        Vector3 At;
        float Gain = -1;  // below 0: it has not begun
    };
    Speaker(ALCdevice* device, const int* attributes);
    Source* At(size_t slot, uint64_t play);
    bool Begin(Source& source, const Clip& clip, double place, bool loop);

    ALCdevice* _device;
    ALCcontext* _context = nullptr;
    std::shared_ptr<int> _alive = std::make_shared<int>();
    std::vector<Source> _sources;
    std::vector<Source*> _bySlot;
    Vector3 _listener;
};
