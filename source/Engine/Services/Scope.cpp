#include "Engine/Services/Scope.h"
#include "Engine/Base/Log.h"

Scope::Scope(FrameLoop& loop) : MemoryOwner(&loop)
{
    Provide(loop);
    Provide(*this);
}

Scope::Scope(Scope& parent) : MemoryOwner(&parent.Loop()), _parent(&parent)
{
    parent.NeedLife();
    parent.Hold();
    parent._children.push_back(this);
    Provide(*this);
}

Scope::~Scope()
{
    while (!_services.empty()) _services.pop_back();
    if (_parent) _parent->Release();
}

void Scope::NeedLife() const
{
    if (_isDisposing) throw Gone("the scope is disposed");
}

void Scope::Start()
{
    for (size_t i = 0; i < _starts.size() && !_isDisposing; ++i) _starts[i]->Start();
}

void Scope::Enter(const char* type, const volatile void* value)
{
    _entries.push_back({type, const_cast<void*>(value)});
}

void Scope::Leave(const char* type, const volatile void* value)
{
    std::erase_if(_entries, [&](const Entry& entry) { return entry.Type == type && entry.Value == value; });
}

void* Scope::FindEntry(const char* type) const
{
    for (const Scope* scope = this; scope; scope = scope->_parent)
        for (size_t i = scope->_entries.size(); i-- > 0;)
            if (scope->_entries[i].Type == type) return scope->_entries[i].Value;
    return nullptr;
}

static std::string Pointed(const std::type_info& pointer)
{
    std::string name = TypeName(pointer);
    name.pop_back();  // the star
    return name;
}

void Scope::Miss(const std::type_info& pointer) { throw std::logic_error("no " + Pointed(pointer) + " in scope"); }

void* ServiceDetail::FindForNew(const char* type, const std::type_info& pointer, bool isNeeded)
{
    if (!MemoryOwner::IsAnythingBuilt())
        throw std::logic_error(
            Format("{0} has no scope to come from: only members of a component, or of what Scope::Add "
                   "makes, find services by themselves. Call Scope::Get<{0}>()",
                Pointed(pointer)));
    const Scope* scope = MemoryOwner::ScopeOfNew();
    if (!scope) return nullptr;
    void* found = scope->FindEntry(type);
    if (!found && isNeeded) Scope::Miss(pointer);
    return found;
}

void Scope::TickEveryFrame(ITick& service, const std::type_info& type)
{
    Loop().Every(FrameLoop::Hook::Tick, Life(), [&service, &type] {
        try
        {
            service.Tick();
        }
        catch (...)
        {
            Log::Exception(std::current_exception(), TypeName(type));
        }
    });
}

void Scope::Dispose()
{
    if (std::exchange(_isDisposing, true)) return;
    if (_parent) std::erase(_parent->_children, this);  // first: the parent may end in here too
    while (!_children.empty()) _children.back()->Dispose();
    _closing.Cancel();
    for (size_t i = _services.size(); i-- > 0;)
    {
        Held& held = *_services[i];
        if (held.Disposed)
        {
            try
            {
                held.Disposed->Dispose();
            }
            catch (...)
            {
                Log::Exception(std::current_exception(), "disposing");
            }
        }
        if (held.Living) End(*held.Living);
    }
    End(*this);
    Release();
}

void OwnedScope::reset()
{
    if (Ref<Scope> scope = std::exchange(_scope, {})) scope->Dispose();
}
