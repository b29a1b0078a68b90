#pragma once
#include <chrono>
#include <cstdint>
#include <stdexcept>
#include <utility>

// For looks only: sparkles, sounds, waits. The board has generators of its own.
class Random
{
public:
    Random() : Random(uint64_t(std::chrono::steady_clock::now().time_since_epoch().count())) {}
    explicit Random(uint64_t seed) : _state(seed) {}

    int Next(int from, int below)  // "from" itself when there is nothing between
    {
        uint64_t range = below > from ? uint64_t(int64_t(below) - from) : 1;
        return int(from + int64_t((Draw() >> 32) * range >> 32));
    }
    float Next(float from, float to) { return from + (to - from) * Unit(); }
    float Unit() { return float(Draw() >> 40) * 0x1p-24f; }  // from 0, below 1
    bool Chance(float share) { return Unit() < share; }
    template <class List> auto& Pick(List& list)
    {
        if (list.size() == 0) throw std::logic_error("there is nothing to pick from");
        return list[Next(0, int(list.size()))];
    }
    template <class List> void Shuffle(List& list)
    {
        for (int i = int(list.size()) - 1; i > 0; --i) std::swap(list[i], list[Next(0, i + 1)]);
    }

private:
    uint64_t Draw()
    {
        uint64_t value = _state += 0x9e3779b97f4a7c15;
        value = (value ^ value >> 30) * 0xbf58476d1ce4e5b9;
        value = (value ^ value >> 27) * 0x94d049bb133111eb;
        return value ^ value >> 31;
    }
    uint64_t _state;
};
