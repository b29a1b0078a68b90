#pragma once
#include "Gameplay/Visual/GridView.h"
#include "Gameplay/Visual/IAnimateEventItem.h"

// Counts for the record of the level which pieces went and which boosters were made. What the running event collects
// shows its icon there.
class PieceCounter : public Object
{
public:
    void OnPieceDestroyed(Core::PieceId kind, int count, Vector3 place, const PictureRef& icon);
    void OnBoosterCreated(Core::PieceId kind, Vector3 place, const PictureRef& icon);  // other pieces are not counted

private:
    Task<> ShowEventItem(Vector3 place, PictureRef icon, int count);
    OptionalService<IViewProgressionData> _record;
    OptionalService<IAnimateEventItemFactory> _eventItems;
};
