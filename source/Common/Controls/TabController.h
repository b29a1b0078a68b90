#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Timeline.h"

// What changes in a tab when it is chosen, besides its page.
enum class SwapMode : uint8_t {
    SwapObject = 1,
    SwapColor = 2,
    SwapIcon = 4,
    SwapScale = 8,
    Sequencer = 16,
    SwapMaterial = 32
};
const NameTable& NamesOf(SwapMode);

struct TabItem
{
    std::string ItemName;
    Ref<SceneObject> Handler;  // its page, shown while it is selected
    Ref<SceneObject> ActiveObject, DeactiveObject;
    Ref<Image> Icon, SwapMatImage;
    Ref<SceneObject> ScaleObject;
    Ref<Timeline> Sequencer;

    void Fields(FieldList& f);
};

struct TabSelected
{
    const TabItem& Item;
    int Index;
};

// Tabs of which one is selected; also the faces of a panel that has several.
class TabController : public Component
{
public:
    // How the images of swapMaterial are drawn.
    struct Material
    {
        Colour Glow{0, 0, 0, 0};
        bool Grey = false;
        void Fields(auto& f) { f("Glow", Glow)("Grey", Grey); }
    };

    std::vector<TabItem> Items;
    Topic<TabSelected> OnSelectedItemChanged;

    void ActivateItem(std::string_view name);  // nothing when it is selected already
    void ActivateItem(int index);
    const TabItem* FindItem(std::string_view name);  // also moves SelectedIndex
    void DeactivateAllItems();
    void ReleaseSelectedItem();  // the next activation of any tab runs in full
    const TabItem* SelectedItem() const { return _selectedItem < 0 ? nullptr : &Items[size_t(_selectedItem)]; }
    int SelectedIndex() const { return _selectedIndex; }  // of the last search; -1 when it failed

    static bool Has(SwapMode set, SwapMode flag) { return (int(set) & int(flag)) > 0; }
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override;

private:
    void Show(const TabItem& item, bool active);

    SwapMode _swapMode{};
    int _selectedItem = -1, _selectedIndex = -1;
    PictureRef _activeSprite, _deactiveSprite;
    Colour _activeColor, _deactiveColor;
    Material _activeMaterial, _deactiveMaterial;
    Vector3 _activeScale{1, 1, 1}, _deactiveScale{1, 1, 1};
    float _tweenScaleTime = 0.2f;  // seconds
};
