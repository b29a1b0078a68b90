#pragma once
#include "Engine/Data/Fields.h"
#include "Framework/Utility/GZip.h"

// Values as texts for the server and back. A text is itself its own form.
class Serialization
{
public:
    template <class T> static std::string Serialize(const T& value, bool compress = false)
    {
        std::string text;
        if constexpr (std::convertible_to<const T&, std::string_view>) text = std::string_view(value);
        else text = ToJson(value);
        return compress ? GZip::Zip(text) : text;
    }
    template <class T> static T Deserialize(std::string_view input, bool decompress = false)
    {
        return decompress ? FromJson<T>(std::string_view(GZip::Unzip(input))) : FromJson<T>(input);
    }
    template <class T> static T Deserialize(const Json& input) { return FromJson<T>(input); }
};
