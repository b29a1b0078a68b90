#include "MiniGames/Bakery/Customer.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Bakery/BakeryManager.h"

void Customer::Fields(FieldList& f)
{
    f.FIELDS(
        _looks, _head, _coat, _thanks, _farewell, _waitFill, _lateFill, _comeSound, _takeSound, _happySound, _sadSound);
    f("WaitSlider", _waitSlider)("OrderText", _orderText)("OrderImage", _orderImage);
    f("CustomerImage", _customerImage)("CustomerHappy", _customerHappy)("CustomerSad", _customerSad);
}

void Customer::Order(BakeryManager& manager, const CustomerData& data, size_t number)
{
    _manager = manager;
    _data = data;
    _orderCount = data.OrderCount;
    _orderText->SetText(std::to_string(_orderCount));

    _look = _looks.at(number % _looks.size());
    _head->Shown = _look.Head;
    _coat->Tint = _look.Coat;
    _comeSound->Play();

    _wait = Animate(*this, 1, 0, data.WaitDuration, [this](float share) { ShowPatience(share); }, {.Curve = Linear});
    _wait.OnEnd([this] { OnWaitFinished(); });
}

bool Customer::ReceiveOrder()
{
    if (!IsWaiting()) return false;
    _orderText->SetText(std::to_string(--_orderCount));
    _thanks->Play();
    (IsWaiting() ? _takeSound : _happySound)->Play();
    if (IsWaiting()) return true;

    _wait.Kill();
    _head->Shown = _look.Glad;
    ShowMood(_customerHappy);
    _farewell->Play();
    _manager->CustomerSatisfied(_data);
    Owner().Destroy(1);
    return true;
}

void Customer::OnWaitFinished()
{
    _orderCount = -1;
    ShowMood(_customerSad);
    if (!_manager->HasEnded()) _sadSound->Play();
    _manager->SetLost();
}

void Customer::ShowPatience(float share)
{
    constexpr float Late = 0.3f;
    _waitSlider->Set(share);
    if (share >= Late) return;
    _waitFill->Shown = _lateFill;
    _head->Shown = _look.Worried;
}

void Customer::ShowMood(const PictureRef& mood)
{
    _orderImage->Owner().SetActive(false);
    _customerImage->Shown = mood;
    _customerImage->Owner().SetActive(true);
}
