#pragma once
#include "Engine/Interface/Button.h"

class LoadingPanel;
class MiniGameBehaviour;
class MiniGameVisit;
class Screen;
class Template;

// What stands around every game: a camera for games without their own, the place of the dialogs, and the way out.
class MiniGameFrame : public Component
{
public:
    SceneObject& Dialogs() const { return *_dialogs; }
    void DeactivateCamera() { _camera->SetActive(false); }
    bool IsAsking() const { return _question.IsPending(); }  // whether to leave: time stands still, and no move counts

    Task<> Uncovered();  // ends once the loading overlay has gone: a game that needs no tap begins then

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Leave();
    Task<bool> AskToLeave(const MiniGameBehaviour& game);

    Ref<SceneObject> _camera, _dialogs;
    Ref<Button> _btnExit;
    std::vector<AssetRef<Template>> _prepared;  // the dialogs, made ready behind the overlay
    Service<MiniGameVisit> _visit;
    Service<LoadingPanel> _loading;
    Service<Screen> _screen;

    Task<bool> _question;
};

// The scene of the selected game. Throws when there is none or it cannot be loaded.
void ComposeMiniGameScene(Scope& scene);
