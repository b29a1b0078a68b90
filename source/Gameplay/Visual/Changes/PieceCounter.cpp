#include "Gameplay/Visual/Changes/PieceCounter.h"

using namespace Core;

void PieceCounter::OnPieceDestroyed(PieceId kind, int count, Vector3 place, const PictureRef& icon)
{
    if (_record && _record->OnPieceDestroyed(NameOf(kind), count)) ShowEventItem(place, icon, count).Forget();
}

static std::optional<BoosterType> BoosterOf(PieceId kind)
{
    switch (kind)
    {
    case PieceId::Bomb:
    case PieceId::BombMadeByDisco: return BoosterType::Bomb;
    case PieceId::RocketHorizontal:
    case PieceId::RocketVertical:
    case PieceId::RocketHorizontalMadeByDisco:
    case PieceId::RocketVerticalMadeByDisco: return BoosterType::Rocket;
    case PieceId::Disco: return BoosterType::Disco;
    case PieceId::Propeller:
    case PieceId::PropellerMadeByDisco: return BoosterType::Propeller;
    default: return {};
    }
}

void PieceCounter::OnBoosterCreated(PieceId kind, Vector3 place, const PictureRef& icon)
{
    auto booster = BoosterOf(kind);
    if (!_record || !booster) return;
    if (_record->OnBoosterCreated(NameOf(*booster), 1) && booster == BoosterType::Propeller)
        ShowEventItem(place, icon, 1).Forget();
}

Task<> PieceCounter::ShowEventItem(Vector3 place, PictureRef icon, int count)
{
    if (!_eventItems)
    {
        Log::Error("Animate Event Item is null.");
        co_return;
    }
    IAnimateEventItem& item = _eventItems->Create();
    Task<> playing = item.Play(place, icon, count);
    co_await playing.Ended();
    item.Dispose();
}
