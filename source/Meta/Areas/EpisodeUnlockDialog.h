#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AreaLogic;
class AreasCollection;
class DynamicTexts;
class Random;
class SceneView;
class Scrivo;
class Skeleton;

// Introduces the episode that has just begun: its character wakes up. It closes at once when none has begun.
class EpisodeUnlockDialog : public AnimatedUIAsync<EpisodeUnlockDialog>
{
public:
    void Created() override;
    void Started() override { Introduce().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> Introduce();

    Ref<Skeleton> _skeleton;
    Ref<SceneView> _view;
    Ref<Scrivo> _txtName, _txtDesc;
    Ref<Button> _btnContinue;

    Service<AreasCollection> _areasCollection;
    Service<const AreaLogic> _areaLogic;
    Service<DynamicTexts> _dynamicTexts;
    Service<Assets> _assets;
    Service<Random> _random;
};
