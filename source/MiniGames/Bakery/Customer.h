#pragma once
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Motion.h"
#include "MiniGames/Bakery/BakeryData.h"

class AudioPlayer;
class BakeryManager;
class Scrivo;
class Slider;
class Timeline;

// Stands at the counter until the order is complete, or the patience is used up and the run lost.
class Customer : public Component
{
public:
    void Order(BakeryManager& manager, const CustomerData& data, size_t number);  // the number picks its look
    bool ReceiveOrder();  // of one bread; refused when no more are wanted
    void OnWaitFinished();
    bool IsWaiting() const { return _orderCount > 0; }
    double PatienceLeft() const { return _wait.Length() - _wait.Place(); }  // seconds

    void Fields(FieldList& f) override;

private:
    struct Look
    {
        PictureRef Head, Glad, Worried;  // the last when little patience is left
        Colour Coat;
        void Fields(FieldList& f) { f.FIELDS(Head, Glad, Worried, Coat); }
    };
    void ShowPatience(float share);
    void ShowMood(const PictureRef& mood);

    std::vector<Look> _looks;
    Look _look;
    Ref<Image> _head, _coat;
    Ref<Slider> _waitSlider;
    Ref<Image> _waitFill;
    PictureRef _lateFill;  // of the bar, when little patience is left
    Ref<Scrivo> _orderText;
    Ref<Image> _orderImage, _customerImage;  // the second shows the mood, in place of the order
    PictureRef _customerHappy, _customerSad;
    Ref<Timeline> _thanks, _farewell;
    AssetRef<AudioPlayer> _comeSound, _takeSound, _happySound, _sadSound;

    Ref<BakeryManager> _manager;
    CustomerData _data;
    int _orderCount = 0;  // breads still wanted; -1 once the wait has run out
    Motion _wait;
};
