#include "Meta/Play/PlayPrizeItem.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Engine/Base/Format.h"
#include "Engine/Base/Vector2Int.h"
#include "Engine/Scene/Scene.h"

void PlayPrizeItem::SetItemData(const std::string& icon, int count)
{
    auto& view = Owner().Get<RewardIcon>();
    view.SetIcon({icon, count});
    view.SetText(Format("{0}x", count));
}
