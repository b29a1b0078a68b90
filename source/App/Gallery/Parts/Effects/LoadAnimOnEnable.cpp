#include "App/Gallery/Parts/Effects/LoadAnimOnEnable.h"

void LoadAnimOnEnable::Started()
{
    if (_menuOpened)
        _menuOpened->Subscribe(Life(), [this](auto&) {
            if (Owner().IsActive()) OnEnabled();
        });
}

void LoadAnimOnEnable::OnEnabled() { _anim->Play(); }

void LoadAnimOnEnable::OnDisabled()
{
    if (_anim) _anim->Pause();
}
