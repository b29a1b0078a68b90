#pragma once
#include "Board/Changes/Changes.h"
#include "Gameplay/Visual/GridView.h"

// Plays changes of one class for one piece in its own way: a component of the piece's template.
template <std::derived_from<Core::Change> T> class PieceAnimationHandler : public Component
{
public:
    bool IsPrimary() const { return _isPrimary; }  // others are only called by those

    // The view may show another piece before a play of its last one has ended: then the later play does the closing.
    virtual Task<> Play(GridView& grid, std::shared_ptr<T> change)
    {
        const int version = ++_version;
        Task<> playing = PlayInternal(grid, change);
        co_await playing.Ended();
        if (version == _version) co_await PostPlay(grid, change);
        co_await playing;  // passes on what went wrong
    }
    void Fields(FieldList& f) override { f.FIELDS(_isPrimary); }

protected:
    virtual Task<> PlayInternal(GridView& grid, std::shared_ptr<T> change) = 0;
    virtual Task<> PostPlay(GridView&, std::shared_ptr<T>) { return {}; }

private:
    bool _isPrimary = true;
    int _version = 0;  // plays begun
};
