#include "Meta/Rewards/Chest/TournamentGiftPanel.h"
#include "Common/Controls/PopUp.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"
#include "Meta/Rewards/Chest/TournamentGiftItem.h"
#include "Meta/Widgets/FindAround.h"

TournamentGiftPanel& TournamentGiftPanel::Around(const SceneObject& object)
{
    return FindAround<TournamentGiftPanel>(object);
}

void TournamentGiftPanel::Created()
{
    _btnClose->AddListener([this] { ClosePopUp(Owner()); }, Life());
}

void TournamentGiftPanel::ShowPanel(std::span<const BankItem> prizes, const SceneObject& target)
{
    SetPrizes(prizes);
    OpenPopUp(Owner());
    _panelTrans->SetPosition(target.Position());
    Rebuild(_layoutGroup.Get());
    KeepOnScreen();
}

void TournamentGiftPanel::SetPrizes(std::span<const BankItem> prizes)
{
    SceneObject& grid = _layoutGroup->Owner();
    while (!grid.Children().empty()) grid.Children().back()->DestroyNow();

    const int count = int(prizes.size());
    for (const BankItem& prize : prizes)
        _giftItem->Copy(Owner().In(), grid).Get<TournamentGiftItem>().SetItemData(prize, count, _maxColumnItems);
    _layoutGroup->Columns = std::max(1, std::min(count, _maxColumnItems));
}

void TournamentGiftPanel::KeepOnScreen()
{
    constexpr float Margin = 12;
    SceneObject& bubble = _layoutGroup->Owner();
    const Vector2 size = bubble.Get<Rectangle>().Size();
    const float scale = Owner().WorldScale().X;  // pixels a unit
    const Vector2 target = Vector2(_panelTrans->Position()) / scale, screen = _screen->Size() / scale;

    const float half = size.X / 2 + Margin;
    const float x = std::max(half, std::min(target.X, screen.X - half));
    bubble.SetLocalPosition({x - target.X, bubble.LocalPosition().Y});

    // Without room above the target it hangs below; its prizes are turned back to stand upright.
    const float flip = target.Y + bubble.LocalPosition().Y + size.Y + Margin > screen.Y ? -1 : 1;
    _panelTrans->SetLocalScale({1, flip, 1});
    for (SceneObject* entry : bubble.Children()) entry->SetLocalScale({1, flip, 1});
}

void TournamentGiftPanel::Fields(FieldList& f)
{
    f.FIELDS(_panelTrans, _layoutGroup, _giftItem, _btnClose, _maxColumnItems);
}
