#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AreasCollection;
class DynamicTexts;
class SceneView;
class Scrivo;

// The whole picture of one area, with nothing of the menu in front of it.
class AreaDialog : public AnimatedUIAsync<AreaDialog>
{
public:
    void LoadArea(const std::string& episodeId, const std::string& missionId);

    void Fields(FieldList& f) override;

private:
    Ref<SceneView> _imgBG;
    Ref<Scrivo> _txtName;
    Ref<SceneObject> _imgPanel, _loadingPanel;

    Service<AreasCollection> _areasCollection;
    Service<DynamicTexts> _dynamicTexts;
};
