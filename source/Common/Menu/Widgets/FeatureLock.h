#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class DynamicTexts;
class Language;
class Scrivo;
class Toast;
class UserWallet;

// A home widget before its feature opens: hidden at first, then shown with the level that unlocks it.
class FeatureLock : public Component
{
public:
    enum class State : uint8_t { Hidden, Locked, Open };

    struct Levels
    {
        int SeenFrom = 0, OpensAt = 0;  // levels won
        int Shown = 0;                  // the number that the player reads
    };

    State Show(Levels levels);  // by the wallet's level; call it whenever the widget is refreshed
    State Current() const;
    bool Refuse() const;  // for a tap: true, with a toast, while the feature is not open

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowText();

    Ref<SceneObject> _widget;  // none: its own object
    Ref<SceneObject> _lockPanel;
    Ref<Scrivo> _txtLock;
    Levels _levels;
    Service<UserWallet> _wallet;
    Service<DynamicTexts> _texts;
    Service<Language> _language;
    Service<Toast> _toast;
};
