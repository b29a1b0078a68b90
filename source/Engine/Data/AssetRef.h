#pragma once
#include "Engine/Base/FieldName.h"
#include <memory>

// A member that refers to an asset, authored as its address. Whoever uses one that was left out learns its name.
template <class T> class AssetRef : public std::shared_ptr<const T>
{
public:
    AssetRef() = default;
    AssetRef(std::nullptr_t) {}
    AssetRef(std::shared_ptr<const T> asset) : std::shared_ptr<const T>(std::move(asset)) {}

    const T& operator*() const
    {
        if (!*this) [[unlikely]]
            _name.Throw(typeid(T), false);
        return *this->get();
    }
    const T* operator->() const { return &**this; }

    void SetFieldName(const char* name, const Object* holder) { _name.Set(name, holder); }

private:
    FieldName _name;
};
