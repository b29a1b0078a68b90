#pragma once
// The names of the objects that rewards fly to. Give one to an object of a template and it is found, and bumps when a
// reward lands. Of several with one name the last that is shown wins, so a dialog's counter goes before the page's.
namespace RewardTarget
{
inline constexpr char Coins[] = "Coin_Panel_Icon";
inline constexpr char Hearts[] = "Heart_Panel_Icon";
inline constexpr char Gems[] = "Img_Gem";
inline constexpr char Crowns[] = "Img_Hat";
inline constexpr char StarChest[] = "Img_Chest_Star";
inline constexpr char Madness[] = "Madness_Panel_Icon";
inline constexpr char LevelTournament[] = "Img_Tournament_Icon";
inline constexpr char TeamChest[] = "Img_TeamChest_Icon";
inline constexpr char TeamsTournament[] = "Img_TeamsTournament_Icon";
inline constexpr char ZestlePass[] = "Img_ZestlePass_Icon";
inline constexpr char Magnet[] = "Img_Magnet_Target";
inline constexpr char MergeButton[] = "Btn_Merge";
inline constexpr char PlayButton[] = "Btn_Play";
inline constexpr char ProfileTab[] = "Tab_Profile";
}  // namespace RewardTarget
