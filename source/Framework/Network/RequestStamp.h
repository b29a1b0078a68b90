#pragma once
#include <cstdint>
#include <string>

// What a queued request tells the server about itself. A call that is made at once has an empty one.
struct RequestStamp
{
    std::string Id;      // drawn at random: by it the server knows a request that it has carried out before
    int64_t MadeAt = 0;  // Unix seconds; the server applies the rules of that moment, as the device did
};

// Whether a request is made can hang on others that are made before it. They are named by their ids.
struct CallCondition
{
    std::string OnlyAfter{};  // if that one is refused, this one is not made
    std::string InsteadOf{};  // nor if that one succeeds
};
