#pragma once
#include "Engine/Scene/Scene.h"

// A game that is mere logic. DefaultUI gives it a place to draw into, says its sentence, and has the buttons around it.
class MiniGameDefault : public Component
{
public:
    std::string Tutorial;   // the key of its sentence
    Ref<SceneObject> Root;  // what it draws into; empty at first

    void Init(SceneObject& root)
    {
        Root = root;
        Start();
    }
    virtual void Start() {}
    virtual void AfterTutorial() {}  // the player has tapped the sentence away
    virtual void Retry() {}

    void Fields(FieldList& f) override { f.FIELDS(Tutorial); }
};
