#include "Server/Calls/Ids.h"
#include "Engine/Base/ParseNumber.h"
#include <algorithm>

namespace Server
{
std::string IdKind::operator()(int64_t row) const { return row ? std::string(Prefix) + std::to_string(row) : ""; }

int64_t IdKind::Parse(std::string_view id) const
{
    return id.starts_with(Prefix) ? std::max<int64_t>(0, ParseNumber(id.substr(Prefix.size())).value_or(0)) : 0;
}

uint64_t Scramble(int64_t first, int64_t second)
{
    uint64_t value = uint64_t(first) * 0x9e3779b97f4a7c15 + uint64_t(second) * 0xd1b54a32d192ed03 + 1;
    value = (value ^ value >> 30) * 0xbf58476d1ce4e5b9;
    value = (value ^ value >> 27) * 0x94d049bb133111eb;
    return value ^ value >> 31;
}

uint64_t Scramble(int64_t first, std::string_view second)
{
    uint64_t value = Scramble(first);
    for (char letter : second) value = Scramble(int64_t(value), int64_t(uint8_t(letter)));
    return value;
}
}  // namespace Server
