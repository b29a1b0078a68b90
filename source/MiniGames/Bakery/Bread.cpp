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

constexpr float SizeInside = 0.8f;  // of what is seen in the bowl and in the oven

const NameTable& NamesOf(BreadState) { return EnumTable<BreadState>(); }

void Bread::Fields(FieldList& f)
{
    f.FIELDS(_liftSound, _landSound);
    f("Sprites", _sprites);
}

void Bread::Spawn(BreadPlace& place, BreadState state, Vector3 from)
{
    _state = state;
    Owner().Get<Image>().Shown = _sprites.Or(state, nullptr);
    Owner().SetPosition(from);
    Owner().SetLocalScale(SizeInside);
    Owner().SetActive(true);
    SetEnabled(true);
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
    if (const auto place = std::exchange(_place, {})) place->Clear();
    Owner().SetActive(false);
    Owner().FindInParents<ObjectPooler>()->BackToPool(Owner(), Tag);
}

void Bread::PointerDragBegin(PointerEvent&)
{
    _pointer->Hold();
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
        if (HandTo(*object)) return;
    for (const SceneObject* object : below)
        if (AddToPlate(object->Find<BreadPlace>())) return;
    Settle();
}

bool Bread::HandTo(const SceneObject& taker)
{
    auto* oven = taker.Find<Oven>();
    auto* customer = taker.Find<Customer>();
    if (oven && _state == BreadState::Dough && oven->AddDough()) Leave(oven->Mouth(), SizeInside);
    else if (customer && _state == BreadState::Cooked && customer->ReceiveOrder()) Leave(taker.Position(), 0);
    else return false;
    return true;
}

// For the game it has gone; its picture still shrinks into the taker.
void Bread::Leave(Vector3 to, float size)
{
    constexpr double Seconds = 0.12;  // the oven shows it afterwards
    SetEnabled(false);
    std::exchange(_place, {})->Clear();
    StopMoving();
    _flight = Move(Owner(), to, Seconds);
    _growth = Scale(Owner(), size, Seconds);
    _growth.OnEnd([this] { BackToPool(); });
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
