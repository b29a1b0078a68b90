#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include <string>

class RewardIcon;
struct BankItem;

// One prize of a pop-over, with a plus sign unless it ends its row or the list.
class TournamentGiftItem : public Component
{
public:
    void SetItemData(const BankItem& item, int prizeCount, int maxColumnCount);
    void SetPlayItemData(int factor, const std::string& id);  // how many times that item counts

    void Fields(FieldList& f) override;

private:
    Ref<RewardIcon> _icon;
    Ref<SceneObject> _plusObj;  // optional
};
