#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// A new piece appears in its cell as soon as that is free.
class CreatePieceAnimation : public AnimationHandlerOf<Core::CreatePieceChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::CreatePiece; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::CreatePieceChange> change) override;

private:
    Task<> Show(GridView& grid, std::shared_ptr<Core::CreatePieceChange> change, std::shared_ptr<Tasks> beside) const;
};
