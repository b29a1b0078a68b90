#include "Common/Controls/TabController.h"
#include "Engine/Motion/Tween.h"

const NameTable& NamesOf(SwapMode)
{
    static const NameTable names = NameTable::Flags({{"swapObject", SwapMode::SwapObject},
        {"swapColor", SwapMode::SwapColor}, {"swapIcon", SwapMode::SwapIcon}, {"swapScale", SwapMode::SwapScale},
        {"sequencer", SwapMode::Sequencer}, {"swapMaterial", SwapMode::SwapMaterial}});
    return names;
}

void TabItem::Fields(FieldList& f)
{
    f("itemName", ItemName)("handler", Handler)("activeObject", ActiveObject)("deactiveObject", DeactiveObject);
    f("icon", Icon)("swapMatImage", SwapMatImage)("scaleObject", ScaleObject)("sequencer", Sequencer);
}

const TabItem* TabController::FindItem(std::string_view name)
{
    auto found = std::find_if(Items.begin(), Items.end(), [&](const TabItem& item) { return item.ItemName == name; });
    _selectedIndex = found == Items.end() ? -1 : int(found - Items.begin());
    return found == Items.end() ? nullptr : &*found;
}

void TabController::ActivateItem(std::string_view name)
{
    if (SelectedItem() && SelectedItem()->ItemName == name) return;
    const TabItem* item = FindItem(name);
    if (!item) return;
    DeactivateAllItems();
    Show(*item, true);
    _selectedItem = _selectedIndex;
    OnSelectedItemChanged.Publish({*item, _selectedIndex});
}

void TabController::ActivateItem(int index)
{
    if (index >= 0 && index < int(Items.size())) ActivateItem(Items[size_t(index)].ItemName);
}

void TabController::DeactivateAllItems()
{
    for (const TabItem& item : Items) Show(item, false);
}

void TabController::ReleaseSelectedItem() { _selectedItem = _selectedIndex = -1; }

void TabController::Show(const TabItem& item, bool active)
{
    if (Has(_swapMode, SwapMode::SwapObject))
    {
        if (item.ActiveObject) item.ActiveObject->SetActive(active);
        if (item.DeactiveObject) item.DeactiveObject->SetActive(!active);
    }
    if (item.Icon && Has(_swapMode, SwapMode::SwapIcon)) item.Icon->Shown = active ? _activeSprite : _deactiveSprite;
    if (item.Icon && Has(_swapMode, SwapMode::SwapColor)) item.Icon->Tint = active ? _activeColor : _deactiveColor;
    if (item.SwapMatImage && Has(_swapMode, SwapMode::SwapMaterial))
    {
        const Material& material = active ? _activeMaterial : _deactiveMaterial;
        item.SwapMatImage->Glow = material.Glow;
        item.SwapMatImage->Grey = material.Grey;
    }
    if (item.ScaleObject && Has(_swapMode, SwapMode::SwapScale))
        Scale(*item.ScaleObject, active ? _activeScale : _deactiveScale, _tweenScaleTime);
    if (item.Sequencer && Has(_swapMode, SwapMode::Sequencer))
    {
        if (active) item.Sequencer->Play();
        else item.Sequencer->PlayBackwards(1, false);
    }
    if (item.Handler) item.Handler->SetActive(active);
}

void TabController::Fields(FieldList& f)
{
    f("swapMode", _swapMode)("items", Items)("activeSprite", _activeSprite)("deactiveSprite", _deactiveSprite);
    f("activeColor", _activeColor)("deactiveColor", _deactiveColor);
    f("activeMaterial", _activeMaterial)("deactiveMaterial", _deactiveMaterial);
    f("activeScale", _activeScale)("deactiveScale", _deactiveScale)("tweenScaleTime", _tweenScaleTime);
}

void TabController::Actions(ActionList& a)
{
    a("ActivateItem", static_cast<void (TabController::*)(int)>(&TabController::ActivateItem));
}
