#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

#include <functional>

class Button;

// What a list shows instead of its rows: waiting, no network with a button to try again, or nothing to list.
class LoadPanel : public Component
{
public:
    // Fetches and fills the list, and answers whether the server did. The token is cancelled by a newer load and when
    // the panel is hidden or gone: look at it before filling.
    using Loader = std::function<Task<bool>(CancelToken)>;

    Task<> Load(Loader loader);  // trying again runs the same loader
    Task<> Reload();             // the same again, while the old rows stay and no panel shows
    void Cancel() { _load.Cancel(); }
    void ShowEmpty(bool isEmpty);  // for the loader to call

    void Created() override;
    void OnDisabled() override { Cancel(); }
    void Fields(FieldList& f) override;

private:
    Task<bool> Try(CancelToken load);

    Ref<SceneObject> _waitPanel, _noNetPanel, _emptyPanel;
    Ref<Button> _btnTryAgain;
    Loader _loader;
    Latest _load;
};
