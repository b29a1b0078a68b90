/*
 * Looks up and replaces headers without regard to case, and builds the two kinds of answer, one
 * with a status and one with a fault.
 */
#include "Engine/Web/WebMessages.h"
#include <algorithm>

bool EqualsIgnoringCase(std::string_view a, std::string_view b)
{
    // Folds only A to Z, so the result does not depend on the locale.
    auto lower = [](char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

std::string WebMessage::HeaderOf(std::string_view name) const
{
    for (const WebHeader& header : Headers)
        if (EqualsIgnoringCase(header.Name, name)) return header.Value;
    return {};
}

void WebMessage::SetHeader(std::string name, std::string value)
{
    auto same = std::ranges::find_if(Headers, [&](const WebHeader& one) { return EqualsIgnoringCase(one.Name, name); });
    if (same == Headers.end()) Headers.push_back({std::move(name), std::move(value)});
    else same->Value = std::move(value);
}

WebAnswer WebAnswer::Of(int status, std::string text)
{
    WebAnswer answer;
    answer.Status = status;
    answer.Text = std::move(text);
    return answer;
}

WebAnswer WebAnswer::None(std::string fault)
{
    WebAnswer answer;
    // Status stays 0 and Text unset, which marks that no answer came.
    answer.Fault = std::move(fault);
    return answer;
}
