/*
 * Replaces the text "LastLevel" anywhere in a JSON tree by the number of entries in the level
 * settings.
 */
#include "Framework/Utility/LastLevel.h"
#include "Engine/Data/Assets.h"
#include <algorithm>

int32_t CountLevels(const Assets& assets)
{
    return int32_t(std::ssize(assets.ReadJson("settings/levels")["levelsLoader"].Items()));
}

static bool MentionsLastLevel(const Json& json)
{
    return json.AsText() == "LastLevel" || std::ranges::any_of(json.Items(), MentionsLastLevel) ||
           std::ranges::any_of(json.Members(), MentionsLastLevel, &Json::Member::Value);
}

static void Fill(Json& json, int32_t count)
{
    if (!MentionsLastLevel(json)) return;
    // A text that gets this far is exactly "LastLevel", because the check above has returned for
    // others.
    if (json.IsText()) json = count;
    else if (json.IsList())
        for (Json& item : json.Items()) Fill(item, count);
    else
        for (Json::Member& member : json.Members()) Fill(member.Value, count);
}

Json WithLastLevel(Json authored, const Assets& assets)
{
    // The level settings are read only when the marker occurs at all.
    if (MentionsLastLevel(authored)) Fill(authored, CountLevels(assets));
    return authored;
}
