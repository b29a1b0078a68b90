#include "App/Gallery/Parts/Pieces/LineManager.h"
#include "Engine/Draw/Placement.h"

Vector3 LineManager::Inside(Vector3 place) const { return Placement::Of(lineRenderer->Owner().World()).Undo(place); }

void LineManager::setActive(Vector3 place)
{
    if (!lineRenderer) return;
    lineRenderer->SetEnabled(true);
    lineRenderer->Points.resize(std::max<size_t>(2, lineRenderer->Points.size()));
    lineRenderer->Points[0] = lineRenderer->Points[1] = Inside(place);
}

void LineManager::SetPos(Vector3 place)
{
    if (!lineRenderer || !lineRenderer->IsEnabled()) return;
    if (++index >= lineRenderer->Points.size()) lineRenderer->Points.resize(index + 1);
    lineRenderer->Points[index] = Inside(place);
}

void LineManager::Desible()
{
    if (!lineRenderer) return;
    lineRenderer->SetEnabled(false);
    lineRenderer->Points.resize(2);
    index = 0;
}
