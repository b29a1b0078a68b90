/*
 * A subtractive generator whose sequence depends only on the seed. Its state holds 55 words at 1
 * to 55, with two running positions at 56 and 57. Each sample subtracts one word from another and
 * stores the result back, and the ranged and typed draws are scaled from such samples.
 */
#include "Board/Utility/Random.h"
#include <random>
#include <stdexcept>

namespace Core
{
// Overflow wraps in 32 bits: seeds rely on it.
static constexpr int Wrap(unsigned value) { return int(value); }
static constexpr int Big = 2147483647;

Random::Random() : Random(int(std::random_device()())) {}
// The standard does not fix this hash, so equal text may give other seeds with another standard
// library.
Random::Random(std::string_view seed) : Random(int(unsigned(std::hash<std::string_view>()(seed)))) {}

RandomState Random::GetInitialRandomStateForSeed(int seed)
{
    RandomState table{};
    // The smallest int has no positive counterpart, so Big stands in for it. A seed and its
    // negative give the same table.
    int mj = 161803398 - (seed == -Big - 1 ? Big : seed < 0 ? -seed : seed);
    table[55] = mj;
    int mk = 1;
    for (int i = 1; i < 55; ++i)
    {
        // 21 and 55 share no factor, so this visits each place from 1 to 54 once: 21, 42, 8 and so
        // on.
        int& word = table[size_t(21 * i % 55)];
        word = mk;
        mk = Wrap(unsigned(mj) - unsigned(mk));
        if (mk < 0) mk = Wrap(unsigned(mk) + Big);
        mj = word;
    }
    for (int pass = 0; pass < 4; ++pass)
        for (size_t i = 1; i < 56; ++i)
        {
            table[i] = Wrap(unsigned(table[i]) - unsigned(table[1 + (i + 30) % 55]));
            if (table[i] < 0) table[i] = Wrap(unsigned(table[i]) + Big);
        }
    // Position 57 stays 0, so the first sample subtracts word 22 from word 1.
    table[56] = 21;
    return table;
}

void Random::SetSeed(int seed)
{
    Seed = seed;
    _state = GetInitialRandomStateForSeed(seed);
}

int Random::Sample(RandomState& state)
{
    int& inext = state[57];
    int& inextp = state[56];
    if (++inext >= 56) inext = 1;
    if (++inextp >= 56) inextp = 1;
    int sample = Wrap(unsigned(state[size_t(inext)]) - unsigned(state[size_t(inextp)]));
    // Big itself is excluded and negatives are lifted by Big: -5 becomes 2147483642.
    if (sample == Big) --sample;
    if (sample < 0) sample = Wrap(unsigned(sample) + Big);
    return state[size_t(inext)] = sample;
}

int Random::Next(RandomState& state, int minValue, int maxValue)
{
    if (maxValue < minValue) throw std::out_of_range("minValue cannot be greater than maxValue (minValue)");
    // In 64 bits, since the distance between two ints can exceed an int.
    int64_t range = int64_t(maxValue) - minValue;
    if (range <= Big) return minValue + int(Unit(state) * double(range));

    // One sample cannot cover a range above Big, so a second one supplies the sign. The shifted
    // value runs from 0 to 4294967292, and dividing by one more keeps maxValue out of reach.
    double value = Sample(state);
    if (Sample(state) % 2 == 0) value = -value;
    return Wrap(unsigned(minValue) + unsigned(int64_t((value + 2147483646) / 4294967293 * double(range))));
}

int Random::Next(int minValue, int maxValue)
{
    int next = Next(_state, minValue, maxValue);
    // Counted after the draw, so a rejected range leaves the count alone.
    ++_callCount;
    return next;
}

void Random::NextDoubles(std::span<double> buffer)
{
    for (double& value : buffer) value = NextDouble();
}

uint8_t Random::NextByte()
{
    ++_callCount;
    return uint8_t(NextDouble() * 256);
}

void Random::NextBytes(std::span<uint8_t> buffer)
{
    for (uint8_t& value : buffer) value = NextByte();
}

bool Random::NextBool()
{
    ++_callCount;
    return NextDouble() >= 0.5;
}

std::string Random::NextString(std::span<const char> possibleCharacters, int length)
{
    if (length < 0) throw std::out_of_range("length");
    std::string text;
    while (length-- > 0) text += possibleCharacters[size_t(Next(0, int(possibleCharacters.size())))];
    return text;
}
}  // namespace Core
