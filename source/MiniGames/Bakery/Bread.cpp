#include "MiniGames/Bakery/Bread.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/ObjectPooler.h"
#include "MiniGames/Bakery/BreadPlace.h"
#include "MiniGames/Bakery/Customer.h"
#include "MiniGames/Bakery/Oven.h"

const NameTable& NamesOf(BreadState) { return EnumTable<BreadState>(); }

void Bread::Fields(FieldList& f) { f("Sprites", _sprites)("_liftSound", _liftSound)("_landSound", _landSound); }

void Bread::Spawn(BreadPlace& place, BreadState state, Vector3 from)
{
    _state = state;
    Owner().Get<Image>().Shown = _sprites.Or(state, nullptr);
    Owner().SetPosition(from);
    Owner().SetLocalScale(0.6f);
    Owner().SetActive(true);
    AddToPlate(&place);
}

bool Bread::AddToPlate(BreadPlace* place)
{
    if (!place || place->Occupied) return false;
    if (_place) _place->Clear();
    _place = *place;
    place->Occupied = true;
    Settle();
    return true;
}

void Bread::BackToPool()
{
    StopMoving();
    std::exchange(_place, {})->Clear();
    Owner().SetActive(false);
    Owner().FindInParents<ObjectPooler>()->BackToPool(Owner(), Tag);
}

void Bread::PointerDragBegin(PointerEvent&)
{
    StopMoving();
    Owner().SetIndex(-1);
    _growth = Scale(Owner(), 1.2f, 0.12);
    _liftSound->Play();
}

void Bread::PointerDrag(PointerEvent& event) { Owner().SetPosition(Owner().Position() + Vector3(event.Moved, 0)); }

void Bread::PointerDragEnd(PointerEvent& event)
{
    const std::vector<SceneObject*> below = _pointer->HitAll(event.Position);
    for (const SceneObject* object : below)
        if (HandTo(*object)) return BackToPool();
    for (const SceneObject* object : below)
        if (AddToPlate(object->Find<BreadPlace>())) return;
    Settle();
}

bool Bread::HandTo(const SceneObject& taker) const
{
    if (auto* oven = taker.Find<Oven>()) return _state == BreadState::Dough && oven->AddDough();
    if (auto* customer = taker.Find<Customer>()) return _state == BreadState::Cooked && customer->ReceiveOrder();
    return false;
}

void Bread::Settle()
{
    constexpr double Seconds = 0.22;
    StopMoving();
    _flight = Move(Owner(), _place->Position(), Seconds);
    _growth = Scale(Owner(), 1, Seconds, {.Curve = OutBack});
    _landSound->Play();
}

void Bread::StopMoving()
{
    _flight.Kill();
    _growth.Kill();
}
