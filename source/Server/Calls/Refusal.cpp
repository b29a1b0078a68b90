#include "Server/Calls/Refusal.h"
#include "Engine/Base/Format.h"
#include "Engine/Base/Utf8.h"

namespace Server
{
void LimitLength(std::string_view text, size_t characters, std::string_view what)
{
    if (text.size() > characters && FromUtf8(text).size() > characters)
        throw Refusal::BadInput(Format("{0} is longer than {1} characters", what, characters), "FaultTooLong");
}
}  // namespace Server
