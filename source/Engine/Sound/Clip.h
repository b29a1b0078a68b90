#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// A sound that can be played: OGG Vorbis or WAV with 16 bits. Its samples are made for the speaker only, which keeps
// them: without sound a clip plays just as long and takes no memory.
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

    const Samples* Ready() const;  // none while they are decoded beside the frames, which the first call begins
    bool IsPrepared() const { return _buffer || Ready(); }  // can be played at once; the first call begins it too

private:
    friend class Speaker;
    struct Decoding;
    std::string _file;
    mutable std::unique_ptr<Decoding> _decoding;         // reads the file: it ends first
    mutable std::optional<Samples> _samples;             // until the speaker has taken them
    mutable std::shared_ptr<struct ClipBuffer> _buffer;  // the speaker's copy
};
