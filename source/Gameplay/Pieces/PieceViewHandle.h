#pragma once
#include "Gameplay/Pieces/PieceView.h"

// A piece view for as long as it shows the same piece: a view that has gone back to its pool is gone for this handle,
// even when it shows another piece by now.
class PieceViewHandle
{
public:
    PieceViewHandle() = default;
    PieceViewHandle(PieceView& view) : InstanceId(view.UniqueId), _piece(view) {}

    Core::PieceInstanceId InstanceId = Core::PieceInstanceId::None;

    bool IsValid() const { return Get() != nullptr; }
    explicit operator bool() const { return IsValid(); }
    PieceView* Get() const
    {
        PieceView* view = _piece.Get();
        return view && view->UniqueId == InstanceId && !InstanceId.IsNone() ? view : nullptr;
    }
    PieceView& operator*() const
    {
        ThrowIfNull();
        return *Get();
    }
    PieceView* operator->() const { return &**this; }
    Core::PiecePointer Pointer() const
    {
        PieceView* view = Get();
        return view ? view->Pointer() : Core::PiecePointer{Core::PieceInstanceId::None, {}};
    }

    // Whoever animates a piece that was taken away meanwhile ends as if cancelled. So does using a handle with -> or *.
    void ThrowIfNull() const
    {
        if (!IsValid()) throw Cancelled{};
    }

    std::string ToString() const
    {
        PieceView* view = Get();
        return view ? view->ToString() : "Invalid Handle";
    }

    friend bool operator==(const PieceViewHandle& a, const PieceViewHandle& b)
    {
        return a.InstanceId == b.InstanceId && a._piece == b._piece;
    }
    friend bool operator==(const PieceViewHandle& a, const PieceView* b) { return a.Get() == b; }

private:
    Ref<PieceView> _piece;
};
