#pragma once
#include "Engine/Scene/Component.h"
#include <functional>

class Button;
class EmblemView;
struct Emblem;

// One choice of the profile editor.
class ProfileItem : public Component
{
public:
    std::function<void()> SelectAction;

    void SetSelected(bool isSelected);

    void Created() override;
    void Fields(FieldList& f) override;

protected:
    virtual void SelectAvatar();
    void Show(const Emblem& picture, bool isLocked);

    Ref<EmblemView> _picture;
    Ref<SceneObject> _lockPanel;

private:
    Ref<Button> _btnSelect;
    Ref<SceneObject> _selectedBorder;
};
