#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Framework/Utility/AddressableLoader.h"

class DynamicTexts;
class MiniGameVisit;
class Scrivo;

// After a lost run: once more, or back to the menu, which counts as a skip.
class MiniGameReplayDialog : public AnimatedUIAsync<MiniGameReplayDialog>
{
public:
    void SetReplayData(
        std::function<void()> replay, const std::string& descriptionKey, const AddressableLoader& thumbnail);
    void CloseAnimated() override;  // the close button

    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnReplay;
    Ref<Scrivo> _descriptionText;
    Ref<SceneObject> _thumbnailParent, _usualPicture;
    Service<MiniGameVisit> _visit;
    Service<const DynamicTexts> _texts;
};
