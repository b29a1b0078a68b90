#pragma once
#include "Gameplay/Core/Changes.h"
#include "Gameplay/Visual/GridView.h"

// Plays changes of one class for one piece in its own way: a component of the piece's template.
template <std::derived_from<Core::Change> T>
class PieceAnimationHandler : public Component
{
public:
    bool IsPrimary() const { return _isPrimary; }               // others are only called by those
    virtual Task<> Play(GridView& grid, std::shared_ptr<T> change) = 0;
    void Fields(FieldList& f) override { f("_isPrimary", _isPrimary); }

private:
    bool _isPrimary = true;
};
