#include "Gameplay/Pieces/PiecePreparer.h"
#include "Engine/Draw/Screen.h"

Task<> PiecePreparer::Prepare()
{
    if (!_screen || !_screen->IsDrawn()) co_return;
    for (Core::PieceId piece : _pieces)
        if (_factory.Prepare(piece)) co_await CheapFrame(Life());
    if (Camera* camera = _screen->Main()) _screen->Expect(*_board, camera->View());
}
