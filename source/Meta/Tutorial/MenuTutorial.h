#pragma once
#include "Common/Tutorial/TutorialLogic.h"

class FlightTargets;
class Pointer;
class UserWallet;

// A tutorial that may point at a button of another template, which it finds by name. Who presses that button unasked
// needs no lesson any more. With nothing to point at, its bubble gets a button of its own, so that the player is never
// stuck.
class MenuTutorial : public TutorialLogic
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

protected:
    int Amount(std::string_view id) const;  // in the wallet
    int Level() const;

    virtual void MarkAsSeen() {}  // may be called again when it is marked already
    Task<> ShowTutorial(CancelToken token) override;
    void OnTutorialLoaded() override;
    void DisposeTutorial() override;

private:
    Task<> OfferWayOutIfStuck(Ref<TutorialView> view);
    bool CanReachTarget(const TutorialView& view) const;

    std::string _target;  // the name of the button, or of an object that holds it
    Service<UserWallet> _userWallet;
    Service<FlightTargets> _targets;
    Service<Pointer> _pointer;
};
