#pragma once
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Timeline.h"

// Another character in every showing, one after the other.
class InGameLoading : public Component
{
public:
    void OnEnabled() override;
    void Update() override  // a change of scenes ends all motions
    {
        if (_anim && !_anim->IsPlaying()) _anim->Play();
    }
    void Fields(FieldList& f) override;

private:
    struct CharData
    {
        PictureRef Sprite;
        std::string Name;  // key of its text
        void Fields(auto& f) { f("Sprite", Sprite)("Name", Name); }
    };
    Ref<Scrivo_MeshText> _txtCharName;
    Ref<Image> _imgChar;
    Ref<Timeline> _anim;
    std::vector<CharData> _charData;
    Service<DynamicTexts> _dynamicTexts;
    size_t _counter = 0;
};
