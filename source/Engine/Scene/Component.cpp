#include "Engine/Scene/Component.h"
#include "Engine/Base/Errors.h"
#include "Engine/Base/Log.h"
#include "Engine/Scene/SceneObject.h"

void Component::SetEnabled(bool enabled)
{
    _isEnabled = enabled;
    _owner->Turn(*this, _owner->IsActive());
}

void Component::Run(Hook hook) noexcept
{
    try
    {
        (this->*hook)();
    }
    catch (...)
    {
        LogFault();
    }
}

void Component::Create(const std::string& file)
{
    _isCreated = true;
    try
    {
        Created();
    }
    catch (const Refused&)
    {
        throw;
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), file + " " + Describe());
    }
}

void Component::TellParentChanged(bool keptPlace) noexcept
{
    if (!_isCreated || !Exists()) return;
    try
    {
        ParentChanged(keptPlace);
    }
    catch (...)
    {
        LogFault();
    }
}

void Component::LogFault() const noexcept { Log::Exception(std::current_exception(), Describe()); }

std::string Component::Describe() const { return _owner->Name + " " + Object::Describe(); }
