#pragma once
#include "Gameplay/Pieces/CustomPieceFactory.h"

class Screen;

// Makes what a level will soon show before anybody needs it: first the kinds of pieces, one a frame, then the pictures
// of all that the board has in stock.
class PiecePreparer : public Object, public IStart
{
public:
    PiecePreparer(CustomPieceFactory& factory, std::vector<Core::PieceId> pieces, SceneObject& board, Screen* screen)
        : _factory(factory), _pieces(std::move(pieces)), _board(board), _screen(screen)
    {}
    void Start() override { Prepare().Forget(); }

private:
    Task<> Prepare();

    CustomPieceFactory& _factory;
    std::vector<Core::PieceId> _pieces;
    Ref<SceneObject> _board;
    Screen* _screen;  // none: nothing is drawn
};
