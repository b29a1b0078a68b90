#include "MiniGames/Arcade/Dialogs/Thumbnail.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Scene.h"
#include "MiniGames/Arcade/MiniGameCatalogue.h"

void ShowThumbnail(const MiniGameData& game, SceneObject& place)
{
    auto& image = place.Get<Image>();
    image.SetEnabled(game.SpriteThumbnail && game.Thumbnail.IsValid());
    if (game.SpriteThumbnail) image.Shown = game.Thumbnail.GetAsset<Picture>(place.In().Get<Assets>());
    else game.Thumbnail.InstantiateAsset(place.In(), place);
}
