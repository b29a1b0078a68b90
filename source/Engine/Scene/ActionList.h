#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Scene/Component.h"
#include <functional>

// The methods that authored events may call by name, with one value at most:
//
//     void PieceHealthText::Actions(ActionList& a) { a("PlayHit", &PieceHealthText::PlayHit); }
class ActionList
{
public:
    using Action = std::function<void(const Json& value)>;
    ActionList(Component& of, std::string_view wanted) : _of(of), _wanted(wanted) {}

    template <class C, class R> ActionList& operator()(std::string_view name, R (C::*method)())
    {
        if (name == _wanted) Found = [&of = static_cast<C&>(_of), method](const Json&) { (void)(of.*method)(); };
        return *this;
    }
    template <class C, class R, class A> ActionList& operator()(std::string_view name, R (C::*method)(A))
    {
        using Value = std::remove_cvref_t<A>;
        if (name == _wanted)
            Found = [&of = static_cast<C&>(_of), method](
                        const Json& value) { (void)(of.*method)(FromJson<Value>(value)); };
        return *this;
    }

    Action Found;

private:
    Component& _of;
    std::string_view _wanted;
};
