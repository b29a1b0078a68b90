#pragma once
#include "Server/Calls/Call.h"

// Each of two players has a row for the other, with the state as they see it. Only a block is one-sided.
namespace Server::Friends
{
std::string GetAll(Call& call);
std::string GetOne(Call& call);
std::string GetRecommended(Call& call);  // strangers of about the caller's level

void Add(Call& call, PlayerId other);  // asks, or accepts when the other has asked
void Delete(Call& call, PlayerId other);
void Block(Call& call, PlayerId other);
}  // namespace Server::Friends
