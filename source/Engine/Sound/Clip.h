#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

// A sound that can be played: OGG Vorbis or WAV with 16 bits. Long ones are decoded beside the game.
class Clip
{
public:
    struct Samples
    {
        std::vector<int16_t> Values;  // one after another, channels in turn
        int Channels = 1, Rate = 44100;
    };

    Clip(std::string name, std::string file);  // throws when it is neither
    Clip(std::string name, double length);     // silence
    ~Clip();

    std::string Name;
    double Length = 0;  // seconds

    const Samples* Ready() const;  // none while it is being decoded

private:
    friend class Speaker;
    struct Decoding;
    mutable std::unique_ptr<Decoding> _decoding;  // none when it is done
    mutable Samples _samples;
    mutable std::shared_ptr<struct ClipBuffer> _buffer;  // the speaker's copy
};
