#include "Meta/Teams/Chat/Rows/ChatUserEventMessageItem.h"

#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Language.h"
#include "Common/Text/ScrivoCore.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/Json.h"
#include "Engine/Draw/Text.h"
#include "Engine/Scene/SceneObject.h"
#include "Meta/Teams/Chat/Rows/ItemSizeFitter.h"
#include "Meta/Teams/PlayerText.h"
#include <algorithm>

void ChatUserEventMessageItem::SetItemData(MessageData data)
{
    ChatMessageItem::SetItemData(std::move(data));
    try
    {
        _eventData = FromJson<UserEventData>(Data().content);
    }
    catch (const BadData&)
    {
        Log::Warning("An event of the chat cannot be read");
    }
    ShowEvent();
}

void ChatUserEventMessageItem::ShowEvent()
{
    const std::string actor = Data().userName, other = _eventData.secondUserName.value_or("");
    std::string& shown = _txtMessage->Value;
    switch (_eventData.type)
    {
    case GroupMessageType::UserJoined: shown = Sentence("JoinedTeamDesc", actor, "", true); break;
    case GroupMessageType::UserJoinRequestAccept: shown = Sentence("JoinedTeamByDesc", other, actor, true); break;
    case GroupMessageType::UserLeft: shown = Sentence("LeftTeamDesc", actor, "", true); break;
    case GroupMessageType::UserKicked: shown = Sentence("KickedByDesc", other, actor, true); break;
    case GroupMessageType::UserBanned: shown = Sentence("BannedByDesc", other, actor, false); break;
    case GroupMessageType::GroupCreated: shown = Sentence("CreateTeamDesc", actor, "", true); break;
    default: break;
    }
    _txtMessage->RightToLeft = _language->IsRightToLeft();
    Owner().Get<ItemSizeFitter>().FitSize();
}

// Puts the first name for "#" and the second for "&" in one pass, so that neither sign counts inside a name.
std::string ChatUserEventMessageItem::Sentence(
    const char* key, const std::string& first, const std::string& second, bool isColoured) const
{
    const std::string pattern = _texts->GetText(key);
    std::string sentence;
    size_t begin = 0;
    for (size_t sign; (sign = pattern.find_first_of("#&", begin)) != pattern.npos; begin = sign + 1)
    {
        const std::string name = Shaped(PlayerText::Name(pattern[sign] == '#' ? first : second));
        sentence += Shaped(pattern.substr(begin, sign - begin));
        sentence += isColoured ? "<color=#FE40AE>" + name + "</color>" : name;
    }
    return sentence + Shaped(pattern.substr(begin));
}

// The glyphs of a piece in the order in which a text of the game's language draws them, with no markup among them.
std::string ChatUserEventMessageItem::Shaped(std::string_view piece) const
{
    std::u32string glyphs = FromUtf8(piece);
    if (std::ranges::any_of(glyphs, ScrivoCore::IsRTLCharacter)) glyphs = FromUtf8(ScrivoCore::Fix(piece));
    if (_language->IsRightToLeft()) std::ranges::reverse(glyphs);
    return Text::Literal(ToUtf8(glyphs));
}

void ChatUserEventMessageItem::Fields(FieldList& f)
{
    ChatMessageItem::Fields(f);
    f.FIELDS(_txtMessage);
}
