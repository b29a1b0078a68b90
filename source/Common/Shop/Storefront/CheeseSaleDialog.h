#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class Countdown;
class PortableShop;
class TravelDealLogic;

// The travel deal: its offers and the time left. It closes after a purchase, and when the time is up.
class CheeseSaleDialog : public AnimatedUIAsync<CheeseSaleDialog>
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<PortableShop> _portableShop;
    Ref<Countdown> _timer;
    Service<const TravelDealLogic> _travelDeal;
};
