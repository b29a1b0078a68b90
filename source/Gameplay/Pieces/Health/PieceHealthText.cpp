#include "Gameplay/Pieces/Health/PieceHealthText.h"
#include "Gameplay/Pieces/PieceView.h"

void PieceHealthText::Created()
{
    if (!_pieceView) _pieceView = Owner().FindInParents<PieceView>();
    if (!_pieceHealth) _pieceHealth = Owner().FindInParents<PieceHealth>();
    if (_pieceHealth)
    {
        _shown = _destroyedIndex = _pieceHealth->StartingHealth();
        _pieceHealth->Changed.Subscribe(Life(), [this](const HealthChanged& change) { UpdateHealth(change.Health); });
    }
    if (_pieceView)  // ready for the next piece before its health is told
        _pieceView->BackToPool.Subscribe(Life(), [this](const PieceReturned&) {
            _cts.Cancel();
            _cts.Renew();
            _shown = _destroyedIndex = _pieceHealth ? _pieceHealth->StartingHealth() : 0;
        });
}

void PieceHealthText::UpdateHealth(int health)
{
    _cts.Cancel();
    _cts.Renew();
    if (_txtHealth) _txtHealth->Value = _language ? _language->Number(health) : std::to_string(health);
    bool isHurt = health < std::exchange(_shown, health);  // a fresh piece does not flinch
    for (int i = std::min(_destroyedIndex, int(_items.size())) - 1; i >= 0; --i)
    {
        PieceAnimationController* item = _items[size_t(i)].Get();
        if (i >= health) _destroyedIndex = i;
        if (!item) continue;
        if (i >= health) item->Play(PieceAnimation::Destroy, _cts.Token()).Forget();
        else if (isHurt && item->CurrentState() != PieceAnimation::Damage)
            item->Play(PieceAnimation::Damage, _cts.Token()).Forget();
    }
}

void PieceHealthText::PlayHit()
{
    for (int i = 0; i < std::min(_destroyedIndex, int(_items.size())); ++i)
        if (PieceAnimationController* item = _items[size_t(i)].Get()) item->Play(PieceAnimation::Hit).Forget();
}

void PieceHealthText::Fields(FieldList& f) { f.FIELDS(_pieceView, _pieceHealth, _items, _txtHealth); }

void PieceHealthText::Actions(ActionList& a) { a("PlayHit", &PieceHealthText::PlayHit); }
