#pragma once
#include <type_traits>
#include <typeinfo>

namespace ServiceDetail
{
template <class T> inline constexpr char IdOf{};  // one address for each type: compared faster than its name

// Looks in the scope of the object that is being made, and throws when there is no such object. Finds nothing inside a
// template: nothing runs there.
void* FindForNew(const char* type, const std::type_info& pointer, bool isNeeded);
}  // namespace ServiceDetail

// A service that a component or another service uses: `Service<UserWallet> _wallet;` is found when its owner is made.
// Without that service the making fails, and says what is missing. Only members find it: elsewhere call Scope::Get.
template <class T> class Service
{
public:
    Service() : Service(true) {}
    T* operator->() const { return _service; }
    operator T*() const { return _service; }
    explicit operator bool() const = delete;  // never null but in a template: there, compare with nullptr

protected:
    explicit Service(bool isNeeded)
        : _service(static_cast<T*>(
              ServiceDetail::FindForNew(&ServiceDetail::IdOf<std::remove_const_t<T>>, typeid(T*), isNeeded)))
    {}

private:
    T* _service;
};

// One that may be missing; then it is null.
template <class T> class OptionalService : public Service<T>
{
public:
    OptionalService() : Service<T>(false) {}
    explicit operator bool() const { return this->operator->(); }
};

// What the maker of a copy hands over: `const Params _params = Given();`
struct Given
{
    template <class T> operator T() const
    {
        const void* given = ServiceDetail::FindForNew(&ServiceDetail::IdOf<T>, typeid(T*), true);
        return given ? *static_cast<const T*>(given) : T();
    }
};

// What a service may derive from; its scope finds these by itself.
struct IStart
{
    virtual void Start() = 0;  // once, when the whole scope is composed

protected:
    ~IStart() = default;
};

struct ITick
{
    virtual void Tick() = 0;  // every frame

protected:
    ~ITick() = default;
};

struct IDispose
{
    virtual void Dispose() = 0;  // once, when the scope ends

protected:
    ~IDispose() = default;
};
