#include "MiniGames/Bakery/Kneader.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Motion/Skeleton.h"
#include "MiniGames/Bakery/BakeryManager.h"
#include "MiniGames/Bakery/Bread.h"

void Kneader::Fields(FieldList& f)
{
    f.FIELDS(_sg, _bowl, _doughPlace, _sound, _idle, _clicked, _workingStart, _workingIdle, _workingEnd);
}

void Kneader::Created() { _manager = Owner().FindInParents<BakeryManager>(); }

void Kneader::OnClicked()
{
    if (_state == KneaderState::Working || _doughPlace->Occupied) return;
    _manager->OnKneaderClicked();
    Knead().Forget();
}

Task<> Kneader::Knead()
{
    _state = KneaderState::Working;
    _doughPlace->Occupied = true;  // or a bread could be put where the dough is about to land
    _sound->Play();
    _sg->Play(_clicked, false);
    _sg->Queue(_workingStart, false);
    _sg->Queue(_workingIdle, false);
    const Motion end = _sg->Queue(_workingEnd, false);
    _sg->Queue(_idle, true);

    const CancelSource wanted(_work.Token(), Life());
    co_await end.Done(wanted.Token());
    OnComplete();
}

void Kneader::OnComplete()
{
    _state = KneaderState::Ready;
    _doughPlace->Clear();
    _manager->PutBread(*_doughPlace, BreadState::Dough, _bowl->Position());
}

void Kneader::Stop()
{
    if (std::exchange(_state, KneaderState::Ready) == KneaderState::Ready) return;
    _work.Cancel();
    _work.Renew();
    _doughPlace->Clear();
    _sg->Play(_idle, true);
}
