#pragma once
// When the frames of a window begin: sixty in a second, all equally long. A screen shows a frame at one of its own
// refreshes, so a fast one lets the same number of refreshes pass each time: one of 120 in a second every other, one of
// 144 too, which makes 72 frames.
class FramePace
{
public:
    // Times are in seconds. A frame ends when its picture is handed over, which usually waits for the screen.
    void Begin(double now) { _begin = now; }
    void End(double now) { _end = now; }
    double NextBegin(int refreshesASecond) const;  // 0: the screen does not tell

private:
    double _begin = 0, _end = 0;
};
