#pragma once
// The preferences that hold the player's settings.
namespace SettingKey
{
inline constexpr char Locale[] = "selected-locale";
inline constexpr char Hints[] = "HintStatus";
inline constexpr char ShowTutorial[] = "ShowTutorial";  // 1 while the warm-ups are played again
}  // namespace SettingKey

// The preferences that tell of a lesson seen, where another feature waits for it.
namespace LessonKey
{
inline constexpr char Team[] = "TeamTutorial";
inline constexpr char SeabirdGift[] = "SeabirdGiftTutorial";
}  // namespace LessonKey
