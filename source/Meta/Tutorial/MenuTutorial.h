#pragma once
#include "Common/Tutorial/TutorialLogic.h"

class FlightTargets;
class Pointer;
class UserWallet;

// A tutorial that may point at a button of another template, which it finds by name when it is shown. With nothing to
// point at, its bubble gets a button of its own, so that the player is never stuck.
class MenuTutorial : public TutorialLogic
{
public:
    void Fields(FieldList& f) override;

protected:
    int Amount(std::string_view id) const;  // in the wallet
    int Level() const;

    Task<> ShowTutorial(CancelToken token) override;
    void OnTutorialLoaded() override;

private:
    Task<> OfferWayOutIfStuck(Ref<TutorialView> view);
    bool CanReachTarget(const TutorialView& view) const;

    std::string _target;  // the name of the button, or of an object in it
    Service<UserWallet> _userWallet;
    Service<FlightTargets> _targets;
    Service<Pointer> _pointer;
};
