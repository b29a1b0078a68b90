#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Button;
class DynamicTexts;
class SceneObject;
class Toast;

// The panel on which a player reports a message. It only thanks them: the server has no call that takes reports.
class ChatReport : public Component
{
public:
    void Created() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    void ReportMessage();
    void ClosePanel();

    Ref<Button> _btnOpenReport, _btnClose, _btnReport;
    Ref<SceneObject> _reportPanel;

    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
};
