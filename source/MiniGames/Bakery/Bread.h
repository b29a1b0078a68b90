#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Framework/SDictionary.h"

class AudioPlayer;
class BreadPlace;
class Pointer;

enum class BreadState : uint8_t { Dough, Cooked, Burned };
const NameTable& NamesOf(BreadState);

// A loaf that the player drags: dough into an oven, a cooked one to a customer, any of them to a free place.
// It stands below the pool that it comes from.
class Bread : public Component, public IPointerDragBegin, public IPointerDrag, public IPointerDragEnd
{
public:
    static constexpr int Tag = 0;  // in its pool

    void Spawn(BreadPlace& place, BreadState state, Vector3 from);  // it flies from there to the free place
    BreadState State() const { return _state; }
    bool AddToPlate(BreadPlace* place);  // refused when there is none or it is occupied
    void BackToPool();                   // and frees its place

    void PointerDragBegin(PointerEvent& event) override;
    void PointerDrag(PointerEvent& event) override;
    void PointerDragEnd(PointerEvent& event) override;
    void Fields(FieldList& f) override;

private:
    bool HandTo(const SceneObject& taker);
    void Leave(Vector3 to, float size);
    void Settle();
    void StopMoving();

    SDictionary<BreadState, PictureRef> _sprites;
    AssetRef<AudioPlayer> _liftSound, _landSound;

    Service<Pointer> _pointer;
    BreadState _state = BreadState::Dough;
    Ref<BreadPlace> _place;
    Motion _flight, _growth;
};
