#pragma once
// The levels of the mixer. The preferences keep them under the same names.
namespace MixerKey
{
inline constexpr char Sound[] = "SoundVolume";
inline constexpr char Music[] = "MusicVolume";
inline constexpr char Merge[] = "MergeVolume";
}  // namespace MixerKey
