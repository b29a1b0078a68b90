// Makes every sound of the game: one family of instruments (mallets, bells, plucked strings, soft drums and air)
// in one scale, D major pentatonic, so that any two heard together are in tune.
//
//     sounds FOLDER [SOURCE]      writes NAME.ogg files; does nothing when they were made from the same SOURCE
#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <numbers>
#include <sstream>
#include <string>
#include <thread>
#include <vector>
#include <vorbis/vorbisenc.h>

constexpr int Rate = 44100;
constexpr double Tau = 2 * std::numbers::pi;

double Hertz(double midi) { return 440 * std::exp2((midi - 69) / 12); }

// The n-th note of the scale from D4 upwards; below 0 downwards.
double Tone(int n)
{
    constexpr int steps[] = {0, 2, 4, 7, 9};
    int octave = n >= 0 ? n / 5 : (n - 4) / 5;
    return Hertz(62 + 12 * octave + steps[n - 5 * octave]);
}

struct Random
{
    uint32_t State = 12345;
    double Next() { return double((State = State * 1664525u + 1013904223u) >> 8) / (1u << 23) - 1; }  // −1 to 1
};

// Two channels that grow as needed. In a loop, what rings past the end is heard at its beginning.
class Track
{
public:
    explicit Track(double loop = 0) : Left(size_t(loop * Rate)), Right(Left.size()), _loop(Left.size()) {}
    std::vector<float> Left, Right;

    // Sounds "voice" (of the seconds since its start) for "length" seconds; pan −1 to 1.
    template <class Voice> void Add(double at, double length, double pan, Voice voice)
    {
        auto from = size_t(at * Rate), count = size_t(length * Rate);
        if (!_loop && from + count > Left.size()) Left.resize(from + count), Right.resize(from + count);
        double left = std::cos((pan + 1) * Tau / 8), right = std::sin((pan + 1) * Tau / 8);
        for (size_t i = 0; i < count; ++i)
        {
            double value = voice(double(i) / Rate);
            size_t place = _loop ? (from + i) % _loop : from + i;
            Left[place] += float(value * left);
            Right[place] += float(value * right);
        }
    }

private:
    size_t _loop;
};

// ---- the instruments ----

double Attack(double t, double seconds) { return t < seconds ? 0.5 - 0.5 * std::cos(t / seconds * Tau / 2) : 1; }

struct Partial
{
    double Ratio, Level, Decay;
};

void Ring(
    Track& to, double at, double hertz, double level, double decay, double pan, std::initializer_list<Partial> partials)
{
    for (Partial p : partials)
    {
        if (hertz * p.Ratio > 15000) continue;
        double ring = decay * p.Decay, step = Tau * hertz * p.Ratio;
        to.Add(at, ring * 7, pan,
            [=](double t) { return level * p.Level * Attack(t, 0.0015) * std::exp(-t / ring) * std::sin(step * t); });
    }
}

void Mallet(Track& to, double at, double hertz, double level, double decay = 0.16, double pan = 0)
{
    Ring(to, at, hertz, level, decay, pan, {{1, 1, 1}, {3.98, 0.28, 0.28}, {9.1, 0.09, 0.09}, {0.5, 0.1, 0.7}});
}

void Bell(Track& to, double at, double hertz, double level, double decay = 0.35, double pan = 0)
{
    Ring(to, at, hertz, level, decay, pan, {{1, 1, 1}, {2.003, 0.32, 0.7}, {3.01, 0.16, 0.5}, {5.4, 0.1, 0.2}});
}

// Wood: what a small speaker plays of a dull hit.
void Knock(Track& to, double at, double hertz, double level, double decay = 0.03)
{
    Ring(to, at, hertz, level, decay, 0, {{1, 1, 1}, {1.71, 0.7, 0.8}, {2.9, 0.4, 0.5}});
}

// A plucked string: its shape, drawn aside near one end, runs round a loop and is dulled on the way.
void Pluck(Track& to, double at, double hertz, double level, double length = 1.2, double bright = 0.5, double pan = 0)
{
    double period = Rate / hertz - 0.5, rest = period - std::floor(period);
    std::vector<double> string(size_t(period), 0.0);
    const double pick = 0.22 * double(string.size());
    double soft = 0, power = 0;
    for (int pass = 0; pass < 2; ++pass)  // the first only brings the filter to where it comes round again
        for (size_t i = 0; i < string.size(); ++i)
            string[i] = soft += ((double(i) < pick ? 0.78 : -0.22) - soft) * bright;
    for (double value : string) power += value * value / double(string.size());
    for (double& value : string) value *= 0.3 / std::sqrt(power);  // every note is as loud as the next
    double keep = std::exp(-6.9 / (hertz * length)), last = 0, before = 0;
    size_t place = 0;
    to.Add(at, length * 1.1, pan, [&](double t) {
        double now = string[place], read = before * rest + now * (1 - rest);  // between two samples: in tune
        before = now;
        string[place] = keep * (read + last) / 2;
        last = read;
        place = (place + 1) % string.size();
        return level * 1.6 * read * Attack(t, 0.001) * std::min(1.0, (length * 1.1 - t) * 20);
    });
}

// A soft drum: a tone that falls, or rises, as it fades.
void Thump(Track& to, double at, double from, double down, double level, double decay, double pan = 0)
{
    double phase = 0, rich = std::clamp(260 / std::max(from, down), 0.6, 1.8);
    to.Add(at, decay * 7, pan, [=](double t) mutable {
        phase += Tau * (down + (from - down) * std::exp(-t / (decay * 0.35))) / Rate;
        double body =
            std::sin(phase) + rich * std::exp(-t / (decay * 0.7)) *
                                  (0.35 * std::sin(2 * phase) + 0.3 * std::sin(3 * phase) + 0.2 * std::sin(5 * phase));
        return level * Attack(t, 0.002) * std::exp(-t / decay) * body;  // the overtones are what small speakers play
    });
}

// Air: noise through a narrow gap that moves from one pitch to another. Peak: where in its time it is loudest.
void Air(Track& to, double at, double length, double from, double down, double level, double peak = 0.3,
    double width = 0.5, double pan = 0)
{
    Random random{uint32_t(from + down * 3 + length * 1000)};
    double low = 0, band = 0;
    to.Add(at, length, pan, [=](double t) mutable {
        double part = t / length,
               f = 2 * std::sin(Tau / 4 * std::min(from * std::pow(down / from, part), 9000.0) / Rate);
        for (int i = 0; i < 2; ++i)  // twice a sample keeps it steady at high pitches
        {
            low += f * band;
            band += f * (random.Next() - low - width * band);
        }
        double shape = part < peak ? std::pow(part / peak, 2) : std::pow((1 - part) / (1 - peak), 2);
        return level * band * shape;
    });
}

// Many small hits, as of something that breaks.
void Crumble(Track& to, double at, double length, int pieces, double low, double high, double level, uint32_t seed,
    double decay = 0.02)
{
    Random random{seed};
    for (int i = 0; i < pieces; ++i)
    {
        double part = std::pow(std::abs(random.Next()), 1.6),
               pitch = low * std::pow(high / low, std::abs(random.Next()));
        Ring(to, at + part * length, pitch, level * (1 - part * 0.7) * (0.5 + 0.5 * std::abs(random.Next())), decay,
            random.Next() * 0.6, {{1, 1, 1}, {2.76, 0.4, 0.6}});
    }
}

void Run(
    Track& to, double at, int from, int count, double gap, double level, double decay = 0.3)  // up the scale on bells
{
    for (int i = 0; i < count; ++i)
    {
        double part = double(i) / std::max(1, count - 1);
        Bell(to, at + i * gap, Tone(from + i), level * (0.6 + 0.4 * part), decay, 0.8 * part - 0.4);
    }
}

// Held strings: a steady voice between two that are slightly out of tune, a quarter of a wave apart from it, so that
// together they shimmer and never cancel out. Each chord fades while the next one grows.
void Pad(Track& to, double at, double length, double hertz, double level, double pan)
{
    constexpr double fade = 0.8;
    for (double detune : {-0.0025, 0.0, 0.0031})
        to.Add(at, length + fade, std::clamp(pan + detune * 100, -1.0, 1.0), [=](double t) {
            double x = Tau * hertz * (1 + detune) * t, phase = detune == 0 ? 0 : Tau / 4;
            double shape = Attack(t, fade) * (t > length ? 1 - Attack(t - length, fade) : 1);
            return level / (detune == 0 ? 1.5 : 3) * shape *
                   (std::sin(x + phase) + 0.22 * std::sin(2 * x + phase) + 0.1 * std::sin(3 * x + phase));
        });
}

// ---- the room they all stand in, and their loudness ----

void Room(Track& track, double wet, bool loops, double size = 1)
{
    size_t length = track.Left.size();
    if (!loops)
    {
        length += size_t(0.5 * size * Rate);
        track.Left.resize(length);
        track.Right.resize(length);
    }
    size_t side = 0;
    for (auto* channel : {&track.Left, &track.Right})
    {
        std::vector<float> echo(length);
        for (double comb : {1116, 1277, 1422, 1557})
        {
            std::vector<float> line(size_t(comb * size) + side * 23);
            float dull = 0;
            size_t place = 0;
            for (int pass = loops ? 0 : 1; pass < 2; ++pass)  // a loop begins with the echo of its own end
                for (size_t i = 0; i < length; ++i)
                {
                    float out = line[place];
                    dull = out * 0.6f + dull * 0.4f;
                    line[place] = (*channel)[i] + dull * 0.72f;
                    if (++place == line.size()) place = 0;
                    if (pass) echo[i] += out * 0.25f;
                }
        }
        for (size_t spread : {556, 341})
        {
            std::vector<float> line(spread + side * 17);
            size_t place = 0;
            for (int pass = loops ? 0 : 1; pass < 2; ++pass)
                for (size_t i = pass ? 0 : length - 4 * line.size(); i < length; ++i)
                {
                    float held = line[place], in = echo[i];
                    if (pass) echo[i] = held - in * 0.5f;
                    line[place] = in + held * 0.5f;
                    if (++place == line.size()) place = 0;
                }
        }
        for (size_t i = 0; i < length; ++i) (*channel)[i] += float(wet) * echo[i];
        ++side;
    }
}

// Of the loudest stretch of so many samples, as a small speaker plays it and an ear hears it: with little below
// 200 hertz and more above 1,500.
double Loudness(std::vector<float> samples, size_t window)
{
    float low = 0, lower = 0, dull = 0;
    for (float& value : samples)
    {
        value -= low += (value - low) * 0.028f;
        value -= lower += (value - lower) * 0.028f;
        dull += (value - dull) * 0.19f;
        value += 0.5f * (value - dull);
    }
    double sum = 0, most = 1e-9;
    for (size_t i = 0; i < samples.size(); ++i)
    {
        sum += double(samples[i]) * samples[i];
        if (i >= window) sum -= double(samples[i - window]) * samples[i - window];
        most = std::max(most, sum / double(window));
    }
    return std::sqrt(most);
}

// One channel for effects, two for music.
std::vector<std::vector<float>> Finish(Track& track, double decibels, bool loops, bool stereo)
{
    std::vector<std::vector<float>> channels{track.Left, track.Right};
    if (!stereo)
    {
        channels.pop_back();
        for (size_t i = 0; i < track.Left.size(); ++i) channels[0][i] = (track.Left[i] + track.Right[i]) * 0.7071f;
    }
    if (!loops)
        for (auto& channel : channels)  // nothing below what a phone can play
        {
            float last = 0, out = 0;
            for (float& value : channel)
            {
                out = 0.995f * (out + value - last);
                last = value;
                value = out;
            }
        }
    const size_t heard = loops ? track.Left.size() : Rate / 20;  // a loop as a whole, a hit at its loudest
    double gain = std::pow(10, decibels / 20) / Loudness(channels[0], heard), peak = 0;
    for (auto& channel : channels)
        for (float value : channel) peak = std::max(peak, std::abs(value) * gain);
    gain *= std::min(1.0, 0.65 / peak);
    for (auto& channel : channels)
        for (float& value : channel) value *= float(gain);
    if (loops)
    {
        // The seam lies in the quiet before a beat: on the beat the encoder would make it heard.
        for (auto& channel : channels) std::rotate(channel.begin(), channel.end() - Rate / 25, channel.end());
        return channels;
    }

    auto& only = channels[0];
    size_t end = only.size(), fade = Rate / 50;
    while (end > fade && std::abs(only[end - 1]) < 0.0015f) --end;
    only.resize(std::min(only.size(), end + fade / 2));
    fade = std::min(fade, only.size() / 2);
    for (size_t i = 0; i < fade; ++i) only[only.size() - 1 - i] *= float(i) / float(fade);
    return channels;
}

void Write(const std::filesystem::path& path, const std::vector<std::vector<float>>& channels, float quality)
{
    std::filesystem::path part = path.string() + ".part";  // whole or not at all: another build may read it
    std::ofstream file(part, std::ios::binary);
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, long(channels.size()), Rate, quality))
        throw std::runtime_error("the encoder refuses");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);
    ogg_page page;
    auto put = [&] {
        file.write(reinterpret_cast<char*>(page.header), page.header_len);
        file.write(reinterpret_cast<char*>(page.body), page.body_len);
    };

    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (auto& header : headers) ogg_stream_packetin(&stream, &header);
    while (ogg_stream_flush(&stream, &page)) put();

    size_t length = channels[0].size();
    for (size_t at = 0, count = 1; count; at += count)
    {
        count = std::min<size_t>(4096, length - at);
        if (count)
        {
            float** buffer = vorbis_analysis_buffer(&state, int(count));
            for (size_t c = 0; c < channels.size(); ++c) std::copy_n(channels[c].data() + at, count, buffer[c]);
        }
        vorbis_analysis_wrote(&state, int(count));  // none: the end
        while (vorbis_analysis_blockout(&state, &block) == 1)
        {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet))
            {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) put();
            }
        }
    }
    while (ogg_stream_flush(&stream, &page)) put();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    file.close();
    if (!file) throw std::runtime_error("cannot write " + path.string());
    std::filesystem::rename(part, path);
}

// ---- the sounds ----

struct Sound
{
    double Decibels;  // how loud its loudest moment is; of a loop, the whole
    std::function<void(Track&)> Play;
    double Wet = 0.16;  // how much of the room is heard
    double Loop = 0;    // seconds
};

using SoundTable = std::map<std::string, Sound>;

// clang-format off
// A cascade climbs the scale and grows brighter.
void AddBoardSounds(SoundTable& all)
{
    for (int i = 0; i < 8; ++i)
        all["match" + std::to_string(i + 1)] = {-17 + 0.1 * i, [i](Track& t)
        {
            Mallet(t, 0, Tone(3 + i), 0.8, 0.13, -0.1);
            Mallet(t, 0.045, Tone(5 + i), 0.7, 0.15, 0.1);
            Bell(t, 0.05, Tone(10 + i), 0.08 + 0.025 * i, 0.22);
            Air(t, 0, 0.12, 2500, 5000, 0.06);
        }};
    for (int i = 0; i < 3; ++i)
        all["burst" + std::to_string(i + 1)] = {-23, [i](Track& t)
        {
            Thump(t, 0, 330 + 45 * i, 680 + 90 * i, 0.6, 0.022);
            Air(t, 0, 0.06, 1800, 3200, 0.15, 0.1);
        }, 0.04};
    for (int i = 0; i < 5; ++i)
        all["pop" + std::to_string(i + 1)] = {-22, [i](Track& t)
        {
            Mallet(t, 0, Tone(7 + i), 0.6, 0.06);
            Bell(t, 0.004, Tone(12 + i), 0.12, 0.1);
        }, 0.08};
    for (int i = 0; i < 3; ++i)
        all["land" + std::to_string(i + 1)] = {-28, [i](Track& t)
        {
            Thump(t, 0, 330 + 30 * i, 190 + 15 * i, 0.4, 0.025);
            Mallet(t, 0.002, Tone(4 + i), 0.4, 0.03);
        }, 0.05};
    for (int i = 0; i < 3; ++i)  // the most frequent of all
        all["swap" + std::to_string(i + 1)] = {-21, [i](Track& t)
        {
            Air(t, 0, 0.16, 900 + 100 * i, 2600, 0.5, 0.4);
            Mallet(t, 0.03, Tone(4 + i), 0.3, 0.06);
            Mallet(t, 0.09, Tone(6 + i), 0.3, 0.06);
        }};
    all["refused"] = {-20.5, [](Track& t)
    {
        for (int octave : {0, 5})
        {
            Mallet(t, 0, Tone(2 + octave), 0.6 - 0.06 * octave, 0.07);
            Mallet(t, 0.11, Tone(octave), 0.6 - 0.06 * octave, 0.09);
        }
        Thump(t, 0.11, 200, 120, 0.25, 0.04);
    }};
    all["shuffle"] = {-19, [](Track& t)
    {
        for (int i = 0; i < 9; ++i) Pluck(t, i * 0.05, Tone(3 + (i * 7) % 9), 0.4, 0.25, 0.5, i % 2 ? 0.4 : -0.4);
        Air(t, 0, 0.5, 800, 2800, 0.3, 0.5);
    }};
}

void AddBoosterSounds(SoundTable& all)
{
    all["booster"] = {-16, [](Track& t)
    {
        Run(t, 0, 5, 5, 0.04, 0.4, 0.25);
        Mallet(t, 0, Tone(0), 0.5, 0.2);
        Mallet(t, 0.18, Tone(10), 0.6, 0.22);
        Air(t, 0, 0.3, 1200, 4800, 0.15, 0.7);
    }};
    all["rocket"] = {-18, [](Track& t)
    {
        Air(t, 0, 0.75, 500, 4200, 0.8, 0.25, 0.4);
        Thump(t, 0, 300, 130, 0.3, 0.05);
        for (int i = 0; i < 6; ++i) Pluck(t, 0.03 + i * 0.045, Tone(5 + i), 0.25, 0.4, 0.6);
    }};
    all["bomb"] = {-15, [](Track& t)
    {
        Thump(t, 0, 190, 46, 1.1, 0.17);
        Thump(t, 0.005, 420, 90, 0.4, 0.05);
        Air(t, 0, 0.6, 2400, 300, 2.2, 0.03, 0.9);
        Mallet(t, 0.01, Tone(-5), 0.4, 0.2);
    }, 0.24};
    all["bigbomb"] = {-13, [](Track& t)
    {
        Air(t, 0, 0.25, 300, 2400, 0.4, 0.9);
        Thump(t, 0.22, 210, 40, 1.3, 0.28);
        Air(t, 0.22, 1.0, 2600, 220, 2.4, 0.02, 0.9);
        Run(t, 0.3, 5, 6, 0.05, 0.12);
    }, 0.3};
    all["dynamite"] = {-17, [](Track& t)
    {
        Air(t, 0, 0.3, 5200, 6400, 0.25, 0.8);
        for (int i = 0; i < 3; ++i)
        {
            Thump(t, 0.25 + i * 0.08, 230 - 30 * i, 50, 0.8, 0.09);
            Air(t, 0.25 + i * 0.08, 0.3, 2600, 400, 1.5, 0.03, 0.9);
        }
    }, 0.22};
    all["disco"] = {-16, [](Track& t)
    {
        for (int i = 0; i < 10; ++i)
        {
            Bell(t, i * 0.055, Tone(5 + (i * 3) % 10), 0.32, 0.25, i % 2 ? 0.6 : -0.6);
            Pluck(t, i * 0.055, Tone(i % 5), 0.18, 0.3);
        }
        Air(t, 0, 0.8, 1500, 5500, 0.16, 0.6);
    }, 0.26};
    all["discohit"] = {-20, [](Track& t)
    {
        Bell(t, 0, Tone(12), 0.5, 0.12);
        Bell(t, 0.03, Tone(15), 0.35, 0.12);
        Air(t, 0, 0.1, 4200, 6500, 0.12);
    }};
    all["propeller"] = {-18, [](Track& t)
    {
        for (int i = 0; i < 14; ++i) Air(t, i * 0.042, 0.05, 900 + 60 * i, 700 + 60 * i, 0.6, 0.3, 0.6);
        for (int i = 0; i < 4; ++i) Mallet(t, 0.04 + i * 0.07, Tone(4 + i * 2), 0.22, 0.08);
    }};
    all["powerup"] = {-16, [](Track& t)
    {
        Air(t, 0, 0.35, 700, 3600, 0.3, 0.8);
        for (int i = 0; i < 4; ++i) Pluck(t, i * 0.06, Tone(3 + 2 * i), 0.5, 0.7, 0.7);
        Bell(t, 0.25, Tone(14), 0.3, 0.35);
    }};
}

void AddBreakingSounds(SoundTable& all)
{
    all["box"] = {-19, [](Track& t)
    {
        Thump(t, 0, 280, 150, 0.4, 0.035);
        Knock(t, 0, 430, 0.5);
        Crumble(t, 0.02, 0.12, 7, 500, 1400, 0.3, 3, 0.012);
    }, 0.1};
    all["stone"] = {-20, [](Track& t)
    {
        Thump(t, 0, 220, 110, 0.4, 0.05);
        Knock(t, 0, 310, 0.4, 0.035);
        Crumble(t, 0.01, 0.18, 14, 420, 1300, 0.35, 9, 0.01);
        Air(t, 0, 0.2, 1500, 500, 0.5, 0.05, 0.9);
    }, 0.1};
    for (int i = 0; i < 3; ++i)  // no two break alike
    {
        all["ice" + std::to_string(i + 1)] = {-18.5, [i](Track& t)
        {
            Air(t, 0, 0.07, 5000, 3000, 0.3, 0.05);
            Crumble(t, 0, 0.16, 12, 1900, 4700, 0.3, 5 + 10 * i, 0.03);
            Bell(t, 0, Tone(11 + i), 0.2, 0.12);
        }};
        all["glass" + std::to_string(i + 1)] = {-18.5, [i](Track& t)
        {
            Crumble(t, 0, 0.3, 20, 1800, 4600, 0.22, 7 + 10 * i, 0.05);
            Bell(t, 0.01, Tone(11 + i), 0.3, 0.2);
            Air(t, 0, 0.12, 4800, 3400, 0.12, 0.05);
        }};
    }
    all["grass"] = {-22.5, [](Track& t)
    {
        Air(t, 0, 0.13, 1500, 2600, 0.5, 0.3, 0.8);
        Air(t, 0.07, 0.15, 2000, 1300, 0.4, 0.3, 0.8);
        Mallet(t, 0.02, Tone(4), 0.2, 0.05);
    }};
    all["chain"] = {-18.5, [](Track& t)
    {
        for (int i = 0; i < 5; ++i)
            Ring(t, i * 0.035 + (i % 2) * 0.008, 1250 + 190 * (i * 2 % 5), 0.4 - 0.05 * i, 0.035, i % 2 ? 0.3 : -0.3,
                {{1, 1, 1}, {1.51, 0.7, 0.8}, {2.66, 0.5, 0.6}});
        Thump(t, 0, 200, 120, 0.3, 0.03);
    }};
    all["honey"] = {-19.5, [](Track& t)
    {
        Thump(t, 0, 220, 520, 0.6, 0.05);
        Thump(t, 0.08, 280, 680, 0.5, 0.045);
        Mallet(t, 0.08, Tone(5), 0.15, 0.06);
    }};
}

void AddRewardSounds(SoundTable& all)
{
    for (int i = 0; i < 3; ++i)
        all["goal" + std::to_string(i + 1)] = {-18, [i](Track& t)
        {
            Mallet(t, 0, Tone(7 + i), 0.6, 0.12);
            Bell(t, 0.05, Tone(11 + i), 0.4, 0.2);
        }};
    all["goaldone"] = {-16, [](Track& t)
    {
        for (int i = 0; i < 3; ++i)
        {
            Mallet(t, i * 0.08, Tone(5 + i * 2), 0.6, 0.18);
            Bell(t, i * 0.08, Tone(10 + i * 2), 0.3, 0.35);
        }
    }, 0.22};
    all["coin"] = {-18, [](Track& t) { Bell(t, 0, Tone(9), 0.5, 0.07); Bell(t, 0.06, Tone(12), 0.6, 0.2); }};
    for (int i = 0; i < 3; ++i)  // a bonus level has hundreds
        all["chink" + std::to_string(i + 1)] = {-26, [i](Track& t) { Bell(t, 0, Tone(8 + i), 0.5, 0.08); }, 0.06};
    all["star"] = {-16, [](Track& t)
    {
        Run(t, 0, 8, 5, 0.045, 0.35, 0.4);
        Bell(t, 0.24, Tone(15), 0.5, 0.5);
        Mallet(t, 0.24, Tone(5), 0.5, 0.3);
    }, 0.28};
    all["fly"] = {-21, [](Track& t) { Air(t, 0, 0.4, 700, 2600, 0.5, 0.6, 0.4); Bell(t, 0.05, Tone(10), 0.1, 0.2); }};
    all["bump"] = {-21, [](Track& t) { Mallet(t, 0, Tone(9), 0.6, 0.05); Thump(t, 0, 260, 180, 0.25, 0.02); }, 0.06};
    all["heart"] = {-18, [](Track& t)
    {
        Thump(t, 0, 190, 110, 0.45, 0.05);
        Thump(t, 0.16, 200, 115, 0.5, 0.06);
        Bell(t, 0.18, Tone(8), 0.35, 0.35);
        Bell(t, 0.24, Tone(10), 0.3, 0.4);
    }};
    all["unlock"] = {-17, [](Track& t)
    {
        Crumble(t, 0, 0.06, 4, 900, 2000, 0.4, 2, 0.02);
        Thump(t, 0.05, 240, 130, 0.4, 0.04);
        Run(t, 0.1, 7, 4, 0.05, 0.4);
    }};
    all["chest"] = {-15, [](Track& t)
    {
        Thump(t, 0, 180, 90, 0.7, 0.07);
        Air(t, 0.05, 0.5, 700, 3600, 0.25, 0.7);
        Run(t, 0.14, 5, 8, 0.045, 0.35, 0.4);
        for (int n : {5, 7, 10}) Mallet(t, 0.52, Tone(n), 0.35, 0.35);
    }, 0.28};
    all["chest-land"] = {-18, [](Track& t)
    {
        Thump(t, 0, 190, 85, 0.45, 0.07);
        Knock(t, 0, 300, 0.45, 0.04);
        Mallet(t, 0, Tone(0), 0.4, 0.07);
        for (int i = 0; i < 3; ++i) Bell(t, 0.05 + i * 0.045, Tone(16 - i), 0.12, 0.07);
    }};
    all["chest-rattle"] = {-22, [](Track& t)
    {
        for (int i = 0; i < 4; ++i)
        {
            Knock(t, i * 0.085, 420 + 50 * (i % 2), 0.35, 0.02);
            Thump(t, i * 0.085, 280 + 30 * (i % 2), 170, 0.25, 0.025);
            Bell(t, 0.02 + i * 0.085, Tone(13 + i * 3 % 4), 0.18, 0.06);
        }
    }};
    all["reward-pop"] = {-24, [](Track& t) { Thump(t, 0, 420, 880, 0.5, 0.025); Mallet(t, 0, Tone(10), 0.3, 0.04); }, 0.04};
    all["coins-counted"] = {-18, [](Track& t) { Run(t, 0, 7, 4, 0.04, 0.3, 0.25); Bell(t, 0.16, Tone(12), 0.5, 0.45); }, 0.25};
}

void AddInterfaceSounds(SoundTable& all)
{
    all["press"] = {-18, [](Track& t) { Mallet(t, 0, Tone(5), 0.7, 0.035); Thump(t, 0, 320, 200, 0.25, 0.015); }, 0.04};
    all["open"] = {-17.5, [](Track& t)
    {
        Air(t, 0, 0.22, 600, 2400, 0.4, 0.5);
        for (int i = 0; i < 3; ++i) Mallet(t, 0.05 + i * 0.06, Tone(3 + 2 * i), 0.4, 0.1 + 0.02 * i);
    }};
    all["close"] = {-18.5, [](Track& t)
    {
        Air(t, 0, 0.18, 2200, 600, 0.4, 0.3);
        Mallet(t, 0.03, Tone(5), 0.4, 0.07);
        Mallet(t, 0.09, Tone(3), 0.4, 0.09);
    }};
    all["tab"] = {-18,
        [](Track& t)
        {
            Air(t, 0, 0.12, 1400, 2600, 0.35, 0.4);
            Mallet(t, 0.02, Tone(6), 0.5, 0.05);
        },
        0.06};
    all["toast"] = {-17.5, [](Track& t) { Pluck(t, 0, Tone(5), 0.6, 0.5); Pluck(t, 0.09, Tone(8), 0.6, 0.6); }};
    all["countdown"] = {-20, [](Track& t)
    {
        Ring(t, 0, Tone(5), 0.7, 0.03, 0, {{1, 1, 1}, {2.7, 0.5, 0.6}});
        Mallet(t, 0, Tone(0), 0.4, 0.06);
    }, 0.08};
}

void AddMergeSounds(SoundTable& all)
{
    all["merge"] = {-18, [](Track& t)
    {
        Thump(t, 0, 200, 380, 0.4, 0.04);
        Mallet(t, 0.03, Tone(5), 0.5, 0.12);
        Mallet(t, 0.07, Tone(8), 0.5, 0.14);
        Bell(t, 0.07, Tone(13), 0.2, 0.25);
    }};
    all["spawn"] = {-18, [](Track& t) { Thump(t, 0, 170, 420, 0.6, 0.05); Mallet(t, 0.04, Tone(7), 0.4, 0.08); }};
    all["magnet"] = {-25.5, [](Track& t)
    {
        for (int n : {0, 5, 7})
            t.Add(0, 1.2, 0,
                [hum = std::round(Tone(n) * 1.2) / 1.2](double s)  // whole waves: it goes on without a seam
                { return 0.3 * std::sin(Tau * hum * s) * (0.52 - 0.48 * std::cos(Tau * 5 / 1.2 * s)); });
    }, 0, 1.2};
}

void AddMiniGameSounds(SoundTable& all)
{
    all["flap"] = {-17, [](Track& t) { Air(t, 0, 0.13, 500, 1300, 0.5, 0.35, 0.7); }, 0.05};
    all["dough-lift"] = {-20.5, [](Track& t) { Thump(t, 0, 240, 420, 0.5, 0.05); Mallet(t, 0.04, Tone(7), 0.3, 0.06); }};
    all["dough-land"] = {-20.5, [](Track& t) { Thump(t, 0, 420, 240, 0.5, 0.05); Mallet(t, 0.002, Tone(4), 0.3, 0.05); }};
    all["chirp"] = {-20, [](Track& t) { Thump(t, 0, 1500, 2300, 0.5, 0.025); Thump(t, 0.09, 1700, 2700, 0.5, 0.035); }};
}

void AddLevelEndSounds(SoundTable& all)
{
    all["ribbon"] = {-16, [](Track& t)
    {
        Air(t, 0, 0.3, 900, 3000, 0.4, 0.5);
        for (int i = 0; i < 3; ++i) Pluck(t, 0.08 + i * 0.07, Tone(5 + 2 * i), 0.5, 0.8, 0.6);
    }};
    all["win"] = {-15, [](Track& t)                             // up the scale, then the whole chord
    {
        const int notes[] = {0, 2, 3, 5, 7, 8, 10};
        for (int i = 0; i < 7; ++i)
        {
            Mallet(t, i * 0.11, Tone(notes[i] + 2), 0.6, 0.2, 0.1 * i - 0.3);
            Pluck(t, i * 0.11, Tone(notes[i]), 0.4, 0.8, 0.6);
        }
        for (int n : {0, 3, 5, 7, 10})
        {
            Mallet(t, 0.85, Tone(n), 0.45, 0.55);
            Pluck(t, 0.85 + n * 0.006, Tone(n), 0.4, 2, 0.6);
            Bell(t, 0.85, Tone(n + 5), 0.14, 0.7);
        }
        Thump(t, 0.85, 150, 60, 0.7, 0.15);
        Run(t, 1.05, 10, 6, 0.06, 0.15, 0.5);
    }, 0.3};
    all["lose"] = {-18, [](Track& t)
    {
        const int notes[] = {5, 4, 2, 0};
        for (int i = 0; i < 4; ++i)
        {
            Mallet(t, i * 0.2, Tone(notes[i]), 0.6, 0.25);
            Pluck(t, i * 0.2, Tone(notes[i]), 0.35, 0.9, 0.6);
        }
        Thump(t, 0.6, 170, 90, 0.3, 0.12);
    }, 0.28};
    all["nomoves"] = {-18, [](Track& t)
    {
        for (int i = 0; i < 3; ++i)
        {
            Mallet(t, i * 0.16, Tone(3), 0.6, 0.1);
            Thump(t, i * 0.16, 190, 110, 0.3, 0.05);
        }
        Mallet(t, 0.48, Tone(1), 0.6, 0.3);
        Mallet(t, 0.48, Tone(6), 0.25, 0.25);
    }, 0.2};
}

SoundTable Effects()
{
    SoundTable all;
    AddBoardSounds(all);
    AddBoosterSounds(all);
    AddBreakingSounds(all);
    AddRewardSounds(all);
    AddInterfaceSounds(all);
    AddMergeSounds(all);
    AddMiniGameSounds(all);
    AddLevelEndSounds(all);
    return all;
}
// clang-format on

// ---- the music ----

// In decibels: what a player does is heard 8 to 11 above them, and on a board much happens at once.
constexpr double MenuLoudness = -33, LevelLoudness = -31.5;

struct Note
{
    double Beats;
    int Midi;  // 0: a rest
};

template <class Play> void Sing(double at, double beat, const std::vector<Note>& notes, Play play)
{
    for (Note note : notes)
    {
        if (note.Midi) play(at, Hertz(note.Midi), note.Beats * beat);
        at += note.Beats * beat;
    }
}

constexpr int D = 62, E = 64, F = 66, G = 67, A = 69, B = 71, High = 12;  // F is sharp, as the scale wants it
struct Chord
{
    int Bass, Notes[4];
};

// Harp and warm strings, and a slow tune on mallets that leaves room between its phrases.
Track Menu()
{
    constexpr double beat = 60.0 / 84;
    const Chord chords[] = {{D - 12, {D, F, A, D + High}}, {B - 24, {D, F, B, D + High}}, {G - 24, {D, G, B, D + High}},
        {A - 24, {E, A, B, E + High}}, {F - 24, {D, F, A, D + High}}, {B - 24, {F, B, D + High, F + High}},
        {E - 24, {E, G, B, D + High}}, {A - 24, {E, A, D + High, E + High}}};
    Track track(beat * 4 * 16);
    for (int bar = 0; bar < 16; ++bar)
    {
        const Chord& chord = chords[bar % 8];
        double at = bar * 4 * beat;
        for (int i = 0; i < 3; ++i) Pad(track, at, 4 * beat, Hertz(chord.Notes[i]), 0.075, 0.5 * i - 0.5);
        for (int half = 0; half < 2; ++half)
            Pluck(track, at + half * 2 * beat, Hertz(chord.Bass + 12 * half), 0.2, 1.8, 0.25);
        const int order[] = {0, 1, 2, 3, 2, 1, 2, 1};
        for (int i = 0; i < 8; ++i)
            Pluck(track, at + i * beat / 2 + (i % 2 ? 0.012 : 0), Hertz(chord.Notes[order[i]]), i % 4 ? 0.09 : 0.12,
                1.3, 0.42, 0.1 * order[i] - 0.35);
    }
    auto mallets = [&](double at, double hertz, double length) {
        Mallet(track, at, hertz, 0.2, 0.3 + length * 0.1, 0.12);
        Bell(track, at + 0.005, hertz * 2, 0.02, 0.5, -0.3);
    };
    const int d = D + High, e = E + High, f = F + High, g = G + High, a = A + High, b = B + High;
    Sing(0, beat, {{1.5, f}, {0.5, a}, {1, b}, {1, a}, {1, f}, {1, e}, {2, d}, {1, B}, {1, d}, {1, e}, {1, d}, {3, e}},
        mallets);
    Sing(16 * beat, beat,
        {{1.5, f}, {0.5, a}, {1, b}, {1, d + High}, {1, b}, {1, a}, {2, f}, {1, e}, {1, g}, {1, f}, {1, e}, {3, a}},
        mallets);
    Sing(32 * beat, beat, {{2, 0}, {1, a}, {1, f}, {3, d}, {1, 0}, {2, 0}, {1, b}, {1, g}, {3, e}}, mallets);
    Sing(48 * beat, beat, {{1, f}, {1, e}, {1, d}, {1, e}, {2, f}, {2, B}, {1, d}, {1, e}, {2, g}, {2, e}}, mallets);
    return track;
}

// Short strings and mallets at play over a light beat; nothing that asks for attention.
Track Level(double beatsAMinute)
{
    const double beat = 60 / beatsAMinute;
    const Chord chords[] = {{D - 12, {F, A, D + High, E + High}}, {G - 24, {G, B, D + High, E + High}},
        {B - 24, {F, B, D + High, F + High}}, {A - 24, {E, A, B, E + High}}};
    const Chord between[] = {{E - 12, {G, B, D + High, E + High}}, {A - 24, {E, A, D + High, E + High}},
        {B - 24, {F, B, D + High, F + High}}, {G - 24, {G, B, D + High, E + High}}};
    Track track(beat * 4 * 16);
    for (int bar = 0; bar < 16; ++bar)
    {
        const Chord& chord = (bar / 4 == 2 ? between : chords)[bar % 4];
        double at = bar * 4 * beat;
        struct
        {
            double Beat;
            int Up;
        } bass[] = {{0, 0}, {1.5, 7}, {2, 0}, {3.5, 12}};
        for (auto [place, up] : bass)
            Pluck(track, at + place * beat, Hertz(chord.Bass + up), up ? 0.12 : 0.2, 0.6, 0.4);
        for (int i = 0; i < 4; ++i)  // between the beats
            for (int n = 0; n < 3; ++n)
                Mallet(track, at + (i + 0.5) * beat, Hertz(chord.Notes[n]), 0.05, 0.09, 0.1 * n - 0.4);
        const int order[] = {0, 2, 1, 3, 2, 0, 3, 1};
        for (int i = 0; i < 8; ++i)
        {
            if ((bar + i) % 4 != 3)
                Pluck(track, at + i * beat / 2, Hertz(chord.Notes[order[(i + bar) % 8]]), 0.13, 0.5, 0.7, 0.4);
            Air(track, at + i * beat / 2, 0.05, 5000, 6500, i % 2 ? 0.11 : 0.05, 0.2, 0.7, -0.2);
        }
        Thump(track, at, 170, 90, 0.11, 0.06);
        Thump(track, at + 2.5 * beat, 170, 90, 0.08, 0.05);
        for (int i = 0; i < 2; ++i) Pad(track, at, 4 * beat, Hertz(chord.Notes[i]), 0.06, i ? 0.5 : -0.5);
    }
    auto mallets = [&](double at, double hertz, double) { Mallet(track, at, hertz, 0.15, 0.16, 0.1); };
    const int d = D + High, e = E + High, f = F + High, g = G + High, a = A + High, b = B + High;
    const std::vector<Note> first{{0.5, a}, {0.5, b}, {1, a}, {1, f}, {1, 0}, {0.5, d}, {0.5, e}, {1, f}, {1, d}};
    Sing(0, beat, first, mallets);
    Sing(8 * beat, beat, {{0.5, f}, {0.5, f}, {1, e}, {1, d}, {1, 0}, {1, B}, {1, d}, {1, e}}, mallets);
    Sing(16 * beat, beat, first, mallets);
    Sing(24 * beat, beat, {{0.5, b}, {0.5, a}, {1, f}, {1, b}, {1, 0}, {1.5, a}, {0.5, f}, {1, e}}, mallets);
    Sing(32 * beat, beat,  // a string answers
        {{1.5, e}, {0.5, d}, {2, B}, {1.5, d}, {0.5, e}, {2, A}, {1.5, f}, {0.5, e}, {1, d}, {1, B}, {1, B}, {1, d},
            {2, e}},
        [&](double at, double hertz, double) { Pluck(track, at, hertz, 0.26, 2.2, 0.6, 0.1); });
    Sing(48 * beat, beat, {{1, d}, {1, f}, {2, a}, {1, b}, {1, a}, {2, g}, {1, f}, {1, e}, {2, d}, {2, e}}, mallets);
    return track;
}

// False when a job has failed.
bool RunInParallel(const std::vector<std::function<void()>>& work)
{
    std::atomic<size_t> next = 0;
    std::atomic<bool> failed = false;
    auto run = [&] {
        try
        {
            for (size_t i; (i = next++) < work.size();) work[i]();
        }
        catch (const std::exception& error)
        {
            std::fprintf(stderr, "sounds: %s\n", error.what());
            failed = true;
        }
    };
    std::vector<std::thread> workers;
    for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 4u); ++i) workers.emplace_back(run);
    for (auto& worker : workers) worker.join();
    return !failed;
}

int main(int count, char** arguments)
{
    if (count < 2) return std::fprintf(stderr, "sounds FOLDER [SOURCE]\n"), 2;
    std::filesystem::path folder = arguments[1], stamp = folder / "made-from";
    auto read = [](const std::filesystem::path& path) {
        std::stringstream text;
        text << std::ifstream(path, std::ios::binary).rdbuf();
        return text.str();
    };
    std::string source = count > 2 ? read(arguments[2]) : "";
    if (!source.empty() && source == read(stamp))  // made by another build of the same source
    {
        std::filesystem::last_write_time(stamp, std::filesystem::file_time_type::clock::now());
        return 0;
    }
    std::filesystem::create_directories(folder);

    std::vector<std::function<void()>> work;
    work.push_back([&] {
        Track t = Menu();
        Room(t, 0.3, true, 1.6);
        Write(folder / "menu.ogg", Finish(t, MenuLoudness, true, true), 0.3f);
    });
    for (auto& [name, beatsAMinute] : {std::pair("level.ogg", 108), std::pair("level-fast.ogg", 132)})
        work.push_back([&folder, name = name, beatsAMinute = beatsAMinute] {
            Track t = Level(beatsAMinute);
            Room(t, 0.2, true, 1.3);
            Write(folder / name, Finish(t, LevelLoudness, true, true), 0.3f);
        });
    for (auto& [name, sound] : Effects())
        work.push_back([&folder, name = name, sound = sound] {
            Track track(sound.Loop);
            sound.Play(track);
            if (!sound.Loop) Room(track, sound.Wet, false);
            Write(folder / (name + ".ogg"), Finish(track, sound.Decibels, sound.Loop > 0, false), 0.2f);
        });

    if (!RunInParallel(work)) return 1;
    std::ofstream(stamp, std::ios::binary) << source;
    return 0;
}
