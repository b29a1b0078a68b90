#include "App/Features.h"
#include "Common/Menu/Menu.h"
#include "Common/Tutorial/Tutorial.h"
#include "Gameplay/UI/Gameplay.h"
#include "Meta/Home/Home.h"

std::span<const Feature> Features()
{
    static const Feature features[] = {
        MenuFeature,
        TutorialFeature,
        GameplayFeature,
        HomeFeature,
    };
    return features;
}
