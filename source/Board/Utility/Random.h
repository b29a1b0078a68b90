#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Core
{
// The words of the generator, then the two places in them. Boards keep one a column.
using RandomState = std::array<int, 58>;

// The board's generator: a subtractive one whose every draw is fixed by the seed.
class Random
{
public:
    Random();  // from a seed that nobody can repeat
    explicit Random(int seed) { SetSeed(seed); }
    explicit Random(std::string_view seed);
    explicit Random(const RandomState& state) { LoadState(state); }
    virtual ~Random() = default;

    int Seed = 0;  // the last one given; setting it does not seed
    void SetSeed(int seed);
    virtual void ChangeSeed(int seed) { SetSeed(seed); }

    int Next() { return Sample(_state); }  // 0 .. 2147483646
    int Next(int maxValue) { return Next(0, maxValue); }
    int Next(int minValue, int maxValue);  // below maxValue; one sample even when only one answer is left
    double NextDouble() { return Unit(_state); }
    void NextDoubles(std::span<double> buffer);
    double NextDouble(double minValue, double maxValue) { return (maxValue - minValue) * NextDouble() + minValue; }
    float NextFloat() { return float(NextDouble()); }
    float NextFloat(float minValue, float maxValue) { return (maxValue - minValue) * NextFloat() + minValue; }
    uint8_t NextByte();
    void NextBytes(std::span<uint8_t> buffer);
    bool NextBool();
    std::string NextString(std::span<const char> possibleCharacters, int length);

    auto& Choose(auto& items) { return items.at(size_t(Next(0, int(items.size())))); }
    void Shuffle(auto& items)
    {
        for (int n = int(items.size()); n > 1;)
        {
            int k = Next(0, n--);
            std::swap(items[size_t(k)], items[size_t(n)]);
        }
    }

    RandomState SaveState() const { return _state; }
    void SaveState(RandomState& buffer) const { buffer = _state; }
    void LoadState(const RandomState& state) { _state = state; }
    static RandomState GetInitialRandomStateForSeed(int seed);

    // Draw from a state in place, as a generator that loads it, draws and saves it would.
    static int Sample(RandomState& state);
    static double Unit(RandomState& state) { return Sample(state) * (1.0 / 2147483647); }
    static int Next(RandomState& state, int minValue, int maxValue);

private:
    RandomState _state{};
    int _callCount = 0;
};
}  // namespace Core
