#pragma once
#include "Engine/Scene/Template.h"
#include "Meta/Profile/Editor/EditProfileDialog.h"
#include "Meta/Profile/Editor/ProfileItem.h"

class ScrollView;

// A tab of the profile editor: a list of choices that is built anew whenever the tab is shown.
class ProfileTabHandler : public Component
{
public:
    void OnEnabled() final;
    void Fields(FieldList& f) override;

protected:
    virtual void AddItems() = 0;

    template <class Item> Item& AddNewItem(const Template& from)
    {
        Item& item = from.Copy(Owner().In(), *_parent).template Get<Item>();
        _profileItemList.emplace_back(item);
        return item;
    }

    const AvatarData& Chosen() const { return _editProfileDialog->GetCurrentAvatarData(); }
    void Choose(const ProfileItem& item, AvatarData avatar);

private:
    void DeleteAllItems();

    Ref<SceneObject> _parent;
    Ref<ScrollView> _scroll;
    Ref<EditProfileDialog> _editProfileDialog;
    std::vector<Ref<ProfileItem>> _profileItemList;
};
