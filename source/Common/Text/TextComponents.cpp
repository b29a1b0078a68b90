#include "Common/Text/TextComponents.h"
#include "Common/Links/PrivacyController.h"
#include "Common/Text/Localisers.h"
#include "Common/Text/ScrivoInputField.h"
#include "Common/Text/ScrollingField.h"
#include "Common/Text/ShinyScrivo.h"

void AddTextComponents(ComponentTypes& types)
{
    types.Add<Scrivo>();
    types.Add<Scrivo_MeshText>();
    types.Add<AnimatedText>();
    types.Add<Scrivo_AnimatedText>();
    types.Add<ScrivoInputField>();
    types.Add<ScrollingField>();
    types.Add<LocalizeText>();
    types.Add<LocalizePicture>();
    types.Add<ShinyScrivo>();
    types.Add<PrivacyController>();
}
