#pragma once
#include "Engine/Interface/Button.h"

// One tile for each clip that changes more than a place, a size or a colour. The button plays them all again.
class ClipsPage : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override { f.FIELDS(_tiles, _btnAgain); }

private:
    void PlayAgain();

    Ref<SceneObject> _tiles;  // each plays when it is shown
    Ref<Button> _btnAgain;
};
