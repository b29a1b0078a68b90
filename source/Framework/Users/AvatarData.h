#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class FieldList;

enum class AvatarType { Image, URL };
enum class Style { Normal, Shiny };

// How a player is drawn. Its short names keep chat messages small.
struct AvatarData
{
    std::string UserId;  // filled in by whoever parses it
    AvatarType Type = AvatarType::Image;
    std::string Avatar;  // of the game's own set, or an address
    std::string Badge;
    ::Style Style = ::Style::Normal;
    int32_t StyleExpireTs = 0;  // in hours since 1970

    std::string ToString() const;
    static AvatarData FromString(
        std::string_view text, std::string userId);  // a plain one when the text makes no sense
    void Fields(FieldList& f);
};
