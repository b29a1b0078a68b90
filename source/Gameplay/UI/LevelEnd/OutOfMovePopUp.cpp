#include "Gameplay/UI/LevelEnd/OutOfMovePopUp.h"

Task<> OutOfMovePopUp::Play()
{
    if (Timeline* sequence = Options().Sequence.Get()) co_await sequence->Play().Done();
    if (Exists()) Dispose();
}
