#pragma once
#include "Engine/Scene/Scene.h"

class Template;

// Only copies a template into a parent and empties it again.
class LayoutController : public Component
{
public:
    virtual SceneObject* AddItem();
    virtual void RefreshItems() {}
    virtual void DeleteAllItems();
    void Fields(FieldList& f) override;

private:
    AssetRef<Template> _item;
    Ref<SceneObject> _contentTrans;
};
