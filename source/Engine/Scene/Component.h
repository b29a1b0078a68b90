#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Data/AssetRef.h"
#include "Engine/Services/Service.h"

class ActionList;
class DrawPart;
class FieldList;
class SceneObject;
struct ComponentType;

// A part of a scene object. Its constructor only sets defaults: it runs for templates too. The services that it needs
// are members, `Service<UserWallet> _wallet;`, and are there from the beginning.
class Component : public Object
{
public:
    SceneObject& Owner() const { return *_owner; }
    const std::string& Id() const { return _id; }  // tells several of one type apart
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool enabled);
    bool IsActive() const { return _isOn; }  // enabled, and its object is shown

    // Each runs over a whole copy before the next begins: parents first; the last two in the reverse order.
    virtual void Created() {}    // once, inside the copying call, hidden or not; may throw Refused
    virtual void OnEnabled() {}  // inside the call that shows it
    virtual void Started() {}    // once, before the first Update and the first drawing
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void ParentChanged(bool /*keptPlace*/) {}  // in the world; also when siblings change places
    virtual void OnDisabled() {}
    virtual void Destroyed() {}  // once, when Created has run
    virtual void Ending() {}     // before that, while its children still stand

    std::string Describe() const override;  // "Buttons HomeButtons": its object and its class

    virtual void Fields(FieldList&) {}                  // what a template may set, and a copy takes over
    virtual void Actions(ActionList&) {}                // what authored events may call
    virtual DrawPart* AsDrawPart() { return nullptr; }  // saves the drawing a cast for every component

private:
    friend class SceneObject;
    friend class SceneTree;
    friend class Template;
    friend struct SceneReferences;
    using Hook = void (Component::*)();
    void Run(Hook hook) noexcept;          // logs what goes wrong
    void Create(const std::string& file);  // so does this, but it passes on Refused
    void TellParentChanged(bool keptPlace) noexcept;
    void LogFault() const noexcept;

    SceneObject* _owner = nullptr;
    const ComponentType* _type = nullptr;
    Component* _newestCopy = nullptr;  // of a template's: the newest copy made of it
    std::string _id;
    bool _isEnabled = true, _isOn = false, _isCreated = false, _isStarted = false, _isRemoved = false;
};
