#pragma once
#include <string>
#include <string_view>

namespace Server
{
// What a search compares: a name without blanks and half spaces, in small letters, with the Persian forms of the two
// letters that Arabic keyboards type in their own way. In SQL it is the function search_form.
std::string SearchForm(std::string_view name);
}  // namespace Server
