#pragma once
#include "Common/Dialogs/Spawnable.h"

// One element of a list: shows the item it is given.
template <class TData, class TClass> class ListElementBaseAsync : public MonoSpawnableAsync<TClass>
{
public:
    virtual void UpdateContent(const TData& data) = 0;
};
template <class TData, class TClass> class ListElementBase : public MonoSpawnable<TClass>
{
public:
    virtual void UpdateContent(const TData& data) = 0;
};

// Shows a list of items: one element each, in their order. Elements come from the factory found in the scope, and go
// back when the list gets shorter. BaseBoard does the same with a row template and no classes of its own.
template <class TDataContext, class TElement> class ListViewBaseAsync : public Component
{
public:
    const std::vector<TDataContext>& Data() const { return _data; }
    void SetData(std::vector<TDataContext> data)
    {
        _data = std::move(data);
        Reload().Forget();
    }

    // May run twice at once: each step looks at the counts afresh.
    Task<> Reload()
    {
        std::erase_if(_elementsInUse, [](const Ref<TElement>& element) { return !element; });
        while (_elementsInUse.size() < _data.size()) co_await Add();
        while (_elementsInUse.size() > _data.size())
        {
            _elementsInUse.back()->Dispose();
            _elementsInUse.pop_back();
        }
        for (size_t i = 0; i < _data.size(); ++i) _elementsInUse[i]->UpdateContent(_data[i]);
    }
    const std::vector<Ref<TElement>>& Elements() const { return _elementsInUse; }

    void Ending() override  // elements below it would end with it, and none would go back to its pool
    {
        for (auto& element : std::exchange(_elementsInUse, {}))
            if (element) element->Dispose();
    }
    void Fields(FieldList& f) override { f.FIELDS(_parent); }

private:
    Task<> Add()
    {
        auto& factory = this->Owner().In().template Get<typename TElement::Factory>();
        Ref<TElement> element;
        if constexpr (std::same_as<decltype(factory.Create()), TElement&>) element = factory.Create();
        else element = co_await factory.Create();
        if (!this->Exists())
        {
            element->Dispose();  // the list has gone meanwhile
            throw Cancelled();
        }
        element->Owner().SetParent(_parent ? *_parent : this->Owner());
        _elementsInUse.push_back(element);
        co_return;
    }

    Ref<SceneObject> _parent;  // none: the list's own object
    std::vector<Ref<TElement>> _elementsInUse;
    std::vector<TDataContext> _data;
};

// A list view over a factory that answers at once.
template <class TDataContext, class TElement> using ListViewBase = ListViewBaseAsync<TDataContext, TElement>;
