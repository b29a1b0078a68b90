#include "MiniGames/Feeder/FeederThumbnail.h"
#include "MiniGames/Feeder/FeederData.h"

void FeederThumbnail::Started()
{
    _feederData->SetNewFood(*_random);
    for (const Ref<Image>& image : _catFoods) image->Shown = _feederData->GetCatFood();
    for (const Ref<Image>& image : _birdFoods) image->Shown = _feederData->GetBirdFood();
}
