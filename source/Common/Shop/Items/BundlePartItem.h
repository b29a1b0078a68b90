#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Image;
class PrizeIcons;
class Scrivo;

// One booster or power-up of a bundle.
class BundlePartItem : public Component
{
public:
    static constexpr int Unlimited = -1;  // as a count

    void SetItemData(const std::string& id, int count);

    void Fields(FieldList& f) override;

private:
    Ref<Image> _imgIcon;
    Ref<Scrivo> _txtCount;
    Ref<SceneObject> _infiniteObj;
    Service<PrizeIcons> _icons;
};
