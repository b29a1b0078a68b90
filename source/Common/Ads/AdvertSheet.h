#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Slider.h"

class DynamicTexts;

// A short sheet in the place of an advert. It closes by itself once it has been watched.
class AdvertSheet : public AnimatedUIAsync<AdvertSheet>
{
public:
    Task<bool> Watch();  // false when the player closes it earlier

    void Fields(FieldList& f) override;

private:
    Ref<Slider> _progress;
    Ref<Scrivo_MeshText> _timeLeft;
    double _length = 5;  // real seconds
    Service<const DynamicTexts> _texts;
};
