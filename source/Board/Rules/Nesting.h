#pragma once
namespace Core
{
// Counts how deep a rule has called itself, while it lives.
class Nesting
{
public:
    explicit Nesting(int& depth) : _depth(depth) { ++_depth; }
    ~Nesting() { --_depth; }
    Nesting(const Nesting&) = delete;

private:
    int& _depth;
};
}  // namespace Core
