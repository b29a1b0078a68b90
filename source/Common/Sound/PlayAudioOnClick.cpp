#include "Common/Sound/PlayAudioOnClick.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Toggle.h"

template <class T> static bool Allows(const SceneObject& object)
{
    const T* control = object.Find<T>();
    return !control || (control->Interactable && control->IsEnabled());
}

void PlayAudioOnClick::PointerDown(PointerEvent&)
{
    _play = Group::Allows(Owner()) && Allows<Button>(Owner()) && Allows<Toggle>(Owner()) && Allows<Slider>(Owner()) &&
            Allows<InputField>(Owner());
}

void PlayAudioOnClick::PointerClick(PointerEvent&)
{
    if (_play) PlayChosen("PlayAudioOnClick", nullptr);
}
