#include "Engine/Sound/Clip.h"
#include <algorithm>
#include <cstring>
#include <future>
#include <stdexcept>
#include <vorbis/vorbisfile.h>

namespace
{
// What the decoder reads from.
struct Source
{
    const std::string& File;
    size_t At = 0;

    static size_t Read(void* to, size_t size, size_t count, void* source)
    {
        auto& from = *static_cast<Source*>(source);
        size_t bytes = std::min(size * count, from.File.size() - from.At);
        std::copy_n(from.File.data() + from.At, bytes, static_cast<char*>(to));
        from.At += bytes;
        return size ? bytes / size : 0;
    }
    static int Seek(void* source, ogg_int64_t offset, int whence)
    {
        auto& from = *static_cast<Source*>(source);
        auto end = ogg_int64_t(from.File.size());
        ogg_int64_t place = offset + (whence == SEEK_SET ? 0 : whence == SEEK_CUR ? ogg_int64_t(from.At) : end);
        if (place < 0 || place > end) return -1;
        from.At = size_t(place);
        return 0;
    }
    static long Tell(void* source) { return long(static_cast<Source*>(source)->At); }
};

struct Vorbis
{
    explicit Vorbis(const std::string& file) : From{file}
    {
        ov_callbacks calls{Source::Read, Source::Seek, nullptr, Source::Tell};
        IsOpen = ov_open_callbacks(&From, &File, nullptr, 0, calls) == 0;
    }
    ~Vorbis()
    {
        if (IsOpen) ov_clear(&File);
    }
    Vorbis(const Vorbis&) = delete;

    Source From;
    OggVorbis_File File{};
    bool IsOpen;
};

bool IsWave(const std::string& file) { return file.size() > 12 && !std::memcmp(file.data(), "RIFF", 4); }

Clip::Samples ReadWave(const std::string& file)
{
    auto number = [&](size_t at, size_t bytes) {
        uint32_t value = 0;
        for (size_t i = 0; i < bytes; ++i) value |= uint32_t(uint8_t(file[at + i])) << (8 * i);
        return value;
    };
    Clip::Samples samples{{}, 0, 0};
    for (size_t at = 12; at + 8 <= file.size();)
    {
        size_t size = std::min<size_t>(number(at + 4, 4), file.size() - at - 8), begin = at + 8;
        if (!std::memcmp(file.data() + at, "fmt ", 4) && size >= 16)
        {
            if (number(begin, 2) != 1 || number(begin + 14, 2) != 16) return {};
            samples.Channels = int(number(begin + 2, 2));
            samples.Rate = int(number(begin + 4, 4));
        }
        if (!std::memcmp(file.data() + at, "data", 4))
        {
            samples.Values.resize(size / 2);
            std::memcpy(samples.Values.data(), file.data() + begin, size / 2 * 2);
        }
        at = begin + size + size % 2;
    }
    return samples;
}

Clip::Samples Decode(const std::string& file)
{
    Vorbis vorbis(file);
    const vorbis_info* info = vorbis.IsOpen ? ov_info(&vorbis.File, -1) : nullptr;
    if (!info) return {};
    Clip::Samples samples{{}, info->channels, int(info->rate)};
    samples.Values.resize(size_t(ov_pcm_total(&vorbis.File, -1)) * size_t(info->channels));
    char* to = reinterpret_cast<char*>(samples.Values.data());
    size_t room = samples.Values.size() * sizeof(int16_t), done = 0;
    while (done < room)
    {
        int section = 0;
        long read = ov_read(&vorbis.File, to + done, int(std::min<size_t>(room - done, 1 << 16)), 0, 2, 1, &section);
        if (read == OV_HOLE) continue;
        if (read <= 0) break;
        done += size_t(read);
    }
    samples.Values.resize(done / sizeof(int16_t));
    return samples;
}

// In seconds; 0 when it cannot be played.
double LengthOf(const std::string& file)
{
    int channels = 0, rate = 0;
    double frames = 0;
    if (IsWave(file))
    {
        const Clip::Samples samples = ReadWave(file);
        channels = samples.Channels, rate = samples.Rate;
        frames = double(samples.Values.size()) / std::max(channels, 1);
    }
    else if (Vorbis vorbis(file); const vorbis_info* info = vorbis.IsOpen ? ov_info(&vorbis.File, -1) : nullptr)
    {
        channels = info->channels, rate = int(info->rate);
        frames = double(ov_pcm_total(&vorbis.File, -1));
    }
    return channels < 1 || channels > 2 || rate < 1 || frames < 1 ? 0 : frames / rate;
}
}  // namespace

struct Clip::Decoding
{
    std::future<Samples> Result;
};

Clip::Clip(std::string name, double length) : Name(std::move(name)), Length(length) {}

Clip::Clip(std::string name, std::string file) : Name(std::move(name)), Length(LengthOf(file)), _file(std::move(file))
{
    if (Length <= 0) throw std::runtime_error(Name + " is no sound that can be played");
}

Clip::~Clip() = default;

const Clip::Samples* Clip::Ready() const
{
    if (!_samples && IsWave(_file)) _samples = ReadWave(_file);
    if (_samples) return &*_samples;
    if (!_decoding) _decoding.reset(new Decoding{std::async(std::launch::async, Decode, std::cref(_file))});
    if (_decoding->Result.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return nullptr;
    _samples = _decoding->Result.get();
    _decoding.reset();
    return &*_samples;
}
