#include "MiniGames/JumpUp/JumpUpEndZone.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/JumpUp/JumpUpManager.h"
#include "MiniGames/JumpUp/JumpUpPlayer.h"

void JumpUpEndZone::Fields(FieldList& f)
{
    f.FIELDS(_sound);
    f("IsDeadly", _isDeadly);
}

void JumpUpEndZone::Created()
{
    Owner().Get<Body>().Entered.Subscribe(Life(), [this](const Contact& contact) {
        if (auto* player = contact.Other->Owner().Find<JumpUpPlayer>()) OnReached(*player);
    });
}

void JumpUpEndZone::OnReached(JumpUpPlayer& player)
{
    JumpUpManager& game = *Owner().FindInParents<JumpUpManager>();
    if (game.Lost) return;
    game.OnLost();
    Owner().Get<Particles>().Play();
    _sound->Play();
    if (_isDeadly) player.ShowDead();
}
